// How effects are drawn. A view is set up with the scene: it keeps a configuration for each of its pictures and listens to the battle.
// Most views are a row: the event, the art, and how it lies on its zone.
import type { EffectName } from '../../../api/audio/sounds';
import { Ani } from '../../../api/nodes/ani/Ani';
import type { SBDActor, SBDWarnZone } from '../../../data/struct_battle';
import { SBDActorShowConfig } from '../../../data/struct_battle';
import type { BattleEvents } from '../../../data/struct_battle/events';
import type { Color } from '../../../engine';
import { E_ActorShowType, E_BattleConfig, E_BattleZIndex, E_ImageExtendType } from '../../../shared/enums';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { ActorShow } from '../layers/ActorShow';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { type OnZone, ShowActorUtils } from '../layers/ShowActorUtils';

/** Sets the view up; with an actor, for his events instead of the world's. */
export type View = (layer: BattleLogicLayer, actor?: SBDActor) => void;

export const together =
  (...views: readonly View[]): View =>
  (layer, actor) => {
    for (const view of views) view(layer, actor);
  };

type Event = keyof BattleEvents;

type Values = {
  [K in keyof SBDActorShowConfig as SBDActorShowConfig[K] extends number | string | boolean | null ? K : never]?: SBDActorShowConfig[K];
};
export type Art = Omit<Values, 'uniqId' | 'destroyed'>;

// ---- art ----

export const picture = (url: string, layerZIndex: E_BattleZIndex, more: Art = {}): Art => ({
  type: E_ActorShowType.Image,
  url,
  layerZIndex,
  ...more,
});
export const animation = (url: string, layerZIndex: E_BattleZIndex, more: Art = {}): Art => ({
  type: E_ActorShowType.Animation,
  url,
  layerZIndex,
  ...more,
});
/** Plays to its end and goes. */
export const ONCE: Art = { loop: 1, autoDestroy: true };
export const enlarged = (scale: number): Art => ({ scaleX: scale, scaleY: scale });
/** The art begins at the place of the view. */
export const FROM_LEFT: Art = { anchorSet: 1, anchorX: 0 };

/** Where something will rush along; it is stretched to its zone. */
export const LANE: Art = { type: E_ActorShowType.PrefabNode, url: 'prefabs/battle/warn_zone_rect', layerZIndex: E_BattleZIndex.Halo };

/** Whoever changes it changes the pictures that are made from now on. It ends with the battle. */
export function createTemplate(layer: BattleLogicLayer, art: Art, actor: SBDActor | null = null): SBDActorShowConfig {
  const template = Object.assign(SBDActorShowConfig.create(), art);
  template.connectActor = actor;
  layer.world.putFreeWhenDestroy(`show_${template.uniqId}`, template);
  // The first skill of a hero would be over before its art has come.
  if (actor && layer.activeInHierarchy && art.type === E_ActorShowType.Animation) Ani.preload(template.url);
  return template;
}

// ---- rows ----

interface EffectOptions<E extends Event> extends OnZone {
  /** Where it is, unless the event begins with the zone. */
  readonly zone?: (...args: BattleEvents[E]) => SBDWarnZone | null | undefined;
  /** What it looks like once the family of the battle skill has broken through. */
  readonly top?: readonly [url: string, family: number];
  /** Turns with its zone. */
  readonly turns?: boolean;
  /** Art that friend and foe share tells them apart by it. */
  readonly color?: Color;
  readonly sound?: EffectName;
  /** Only while somebody looks. */
  readonly ifActive?: boolean;
  readonly shown?: (show: ActorShow, layer: BattleLogicLayer, ...args: BattleEvents[E]) => void;
}

const FIRST_WEAPON = 1_000_000;
/** Weapons change their looks a level earlier than other skills. */
export function hasEvolved({ world }: BattleLogicLayer, family: number): boolean {
  const level = world.battleSkill?.getLevel(family) ?? 0;
  return family > FIRST_WEAPON ? level >= E_BattleConfig.BattleWeaponNormalLevel : level > E_BattleConfig.BattleSkillNormalLevel;
}

export function hear<E extends Event>(
  layer: BattleLogicLayer,
  event: E,
  actor: SBDActor | undefined,
  act: (...args: BattleEvents[E]) => unknown,
): void {
  const source: { on(event: number, caller: object, act: (...args: never[]) => unknown, args: null): void } = actor ?? layer.world;
  source.on(event, layer, act as (...args: never[]) => unknown, null);
}

export function effect<E extends Event>(event: E, art: Art, options: EffectOptions<E> = {}): View {
  const { zone: find, top, turns = false, color, sound: name, ifActive = false, shown } = options;
  return (layer, actor) => {
    const template = createTemplate(layer, art, actor);
    hear(layer, event, actor, (...args) => {
      if (name) BDAudioUtils.playInBattle(layer.world, name);
      if (ifActive && !layer.activeInHierarchy) return;
      const zone = find ? find(...args) : (args[0] as SBDWarnZone);
      if (!zone) return;
      if (top && hasEvolved(layer, top[1])) template.url = top[0];
      const show = ShowActorUtils.followWarnZone(layer, zone, template, options);
      show.autoRotateWithFollowRadian = turns;
      if (color) tint(show, color);
      shown?.(show, layer, ...args);
    });
  };
}

export const sound =
  <E extends Event>(event: E, name: EffectName, applies: (...args: BattleEvents[E]) => boolean = () => true): View =>
  (layer, actor) =>
    hear(layer, event, actor, (...args) => {
      if (applies(...args)) BDAudioUtils.playInBattle(layer.world, name);
    });

export const tint = (show: ActorShow, color: Color): void =>
  show.whenShown((art) => void ((art instanceof Ani ? art.showNode : art).color = color));

/** Puts the art onto the middle of a zone that begins at its place. */
export function centre({ tweenNode, scaleRotationNode }: ActorShow, { rect }: SBDWarnZone): void {
  if (rect && !rect.middle) tweenNode.x = rect.w / 2 / (scaleRotationNode.scaleX || 1);
}

interface Flight {
  readonly zone: SBDWarnZone;
  updateFunc: ((...args: never[]) => void) | null;
}

/** Rises with the height of what flies, and looks larger the higher it is. The rules call `updateFunc` after each of its moves. */
function flies(show: ActorShow, _layer: BattleLogicLayer, flight: Flight): void {
  const factor = show.scaleList.push(1) - 1;
  const rise = (): void => {
    show.posZ = flight.zone.z;
    show.scaleList[factor] = 1 + flight.zone.z / 1000;
  };
  flight.updateFunc = rise;
  rise();
}

/** For rows of what flies in an arc. */
export const THROWN = { zone: ({ zone }: Flight) => zone, fit: E_ImageExtendType.FixScale, follows: true, turns: true, shown: flies };
