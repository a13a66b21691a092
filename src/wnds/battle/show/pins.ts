// Marks and bars that go along with an actor, sorted among the actors by his foot line. They move in the frames of their battle.
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { Ani } from '../../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../../api/nodes/ani/E_AniPlayType';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBDActor } from '../../../data/struct_battle';
import { Prefab, SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BattleType, E_BattleZIndex } from '../../../shared/enums';
import { BDPlayer } from '../data/actors/BDPlayer';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { getZIndexInCover } from '../layers/showPass';

export interface PinOptions {
  readonly on?: E_BattleZIndex;
  /** How far above the actor's middle. */
  readonly dy: (actor: SBDActor, node: SceneNode) => number;
  readonly isHidden?: (actor: SBDActor) => boolean;
  /** Otherwise it goes when the actor does. */
  readonly isOver?: (actor: SBDActor) => boolean;
  /** In front of him, or behind when below 0. */
  readonly depth?: number;
  readonly each?: (node: SceneNode, actor: SBDActor) => void;
}

export function pin<T extends SceneNode>(layer: BattleLogicLayer, actor: SBDActor, node: T, options: PinOptions): T {
  const { on = E_BattleZIndex.ImportantInfo, dy, isHidden, isOver, depth = 0, each } = options;
  const { uniqId } = actor;
  const step = (): void => {
    if (!actor.isSame(uniqId) || isOver?.(actor)) {
      node.destroy();
      return;
    }
    node.active = !isHidden?.(actor);
    if (!node.active) return;
    node.x = actor.x;
    node.y = actor.y + dy(actor, node);
    if (actor.inScreenView) node.zIndex = getZIndexInCover(actor.world, actor.y - actor.halfHeight) + depth;
    each?.(node, actor);
  };
  layer.layers[on].addChild(node);
  ITimer.frameLoop(1, node, step, null, layer.worldTimer);
  step();
  return node;
}

/** Builds from a layout that arrives when both the scene and the actor are still there. */
export function withPrefab(layer: BattleLogicLayer, path: string, actor: SBDActor | null, build: (node: SceneNode) => unknown): void {
  const uniqId = actor?.uniqId ?? 0;
  Loader.loadRes(`prefabs/${path}`, 'prefab', (_error, prefab) => {
    if (prefab instanceof Prefab && layer.isValid && (!actor || actor.isSame(uniqId))) build(NodeUtils.instantiate(prefab));
  });
}

/** A node that plays the animation of a group for ever, by the clock of the battle. It gets its size with the art. */
export function looping(layer: BattleLogicLayer, group: string, frameMs = 0): SceneNode {
  const action = group.slice(group.lastIndexOf('/') + 1);
  const node = new SceneNode(action);
  const play = (ani: Ani | null): void => {
    if (!ani || !layer.isValid) return;
    ani.setPassiveUpdate();
    node.width = ani.width;
    node.height = ani.height;
    node.addChild(ani);
    ITimer.frameLoop(1, ani, () => ani.update(layer.world.frameShowDt), null, layer.worldTimer);
  };
  Ani.createAsync(group, action, play, node, E_AniPlayType.Loop, frameMs);
  return node;
}

/** Over the own head, and over whatever stands before it. */
const MARK_ABOVE = 8;
const MARK_DEPTH = 2000;
/** The battles that go on behind other things. */
const IDLE = [E_BattleType.Auto, E_BattleType.BgHangup];

/** Below the actor's feet. */
export const BELOW = 20;
const below = ({ halfHeight }: SBDActor): number => -halfHeight - BELOW;

/** The bars of those whose player has fallen go with him, except on the own side. */
export function isWithoutPlayer(actor: SBDActor): boolean {
  const player = BDPlayer.getCtrlPlayer(actor);
  return !!player && player.campIndex > 0 && player.dead.type !== E_ActorDeadType.UnDead;
}

/** The first child of the layout is the fill; `share` says how much of it shows. */
export function addBar(
  layer: BattleLogicLayer,
  actor: SBDActor,
  share: (actor: SBDActor) => number,
  options: Partial<PinOptions> & { readonly prefab?: string; readonly ready?: (bar: SceneNode) => void } = {},
): void {
  const { prefab = 'ui/battle/hp_bar_bg', ready, each, ...placed } = options;
  withPrefab(layer, prefab, actor, (bar) => {
    const [fill] = bar.children;
    const full = fill.width;
    ready?.(bar);
    pin(layer, actor, bar, {
      dy: below,
      isHidden: ({ world }) => world.stopRunLogic,
      each(node) {
        const width = full * MathUtils.clamp(share(actor));
        if (fill.width !== width) fill.width = width;
        each?.(node, actor);
      },
      ...placed,
    });
  });
}

export const hpShare = ({ living }: SBDActor): number => (living ? living.hp / (living.maxHpV || 1) : 0);

/** Opponents have bars of another colour. */
export function colourFor({ campIndex }: SBDActor): (bar: SceneNode) => void {
  return (bar) => {
    if (campIndex > 0) Loader.loadDynamicSprite(bar.children[0], 'images/battle/hero/player/hp_bar_2');
  };
}

/** A ring on the ground: it tells teams apart where players fight each other, and shows oneself, or who holds his place in defence. */
export function initStandCircle(layer: BattleLogicLayer, actor: SBDActor): void {
  const { bossBattle, autoBattle, ctrlPlayer } = actor.world;
  const param = (bossBattle ?? autoBattle)?.param;
  if (!param || IDLE.includes(param.playType)) return;
  const isOwn = actor === ctrlPlayer;
  const isHidden = ({ dead, hero, world }: SBDActor): boolean =>
    dead.type !== E_ActorDeadType.UnDead || !!hero?.deadTime || (world.stopRunLogic && !isOwn);
  if (isOwn) {
    const mark = new MyImage('images/battle/player/own_mark');
    pin(layer, actor, mark, { dy: ({ halfHeight }) => halfHeight + MARK_ABOVE, depth: MARK_DEPTH, isHidden });
  }
  const ring = ringOf(actor, isOwn, param.fms.inFormationDefenseMode);
  if (ring) pin(layer, actor, new MyImage(ring), { on: E_BattleZIndex.Halo, dy: ({ halfHeight }) => -halfHeight, isHidden });
}

function ringOf({ campIndex, world }: SBDActor, isOwn: boolean, isDefence: boolean): string | null {
  if (isDefence) return 'images/battle/play_type/defense_mode/circle_3';
  if (isOwn) return 'images/battle/player/ring_own';
  if (!world.getCampPlayer(1)) return null;
  return `images/battle/player/${campIndex > 0 ? 'ring_rival' : 'ring_team'}`;
}
