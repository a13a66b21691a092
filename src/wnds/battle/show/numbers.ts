// Numbers that rise from whoever is hit, healed or given mana. They are the most frequent pictures of a battle, so each kind keeps
// its finished ones.
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { SBDActor, SBDHit } from '../../../data/struct_battle';
import { Color, type MotionStep, SceneNode, TextLabel } from '../../../engine';
import { E_ActorMainType, E_BattleConfig, E_BattleZIndex, E_BDWorldEvent, E_MonsterType } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { getZIndexInCover } from '../layers/showPass';
import { hear } from './effects';

const SIZE = 26;
const LINE = new Color(72, 40, 13);
const CRIT = new Color(237, 39, 13);
const OWN_LOSS = new Color(253, 96, 27);
const SKILL = new Color(255, 236, 19);
const PLAIN = new Color(255, 247, 219);
const HEALING = new Color(149, 244, 65);
const MANA = new Color(46, 240, 233);
/** Prepared before the first number needs them. */
const GLYPHS = '0123456789.+-KMBTA';
const FAR_AWAY = -999_999;
const GOLDEN = 0.618;

type Steps = readonly MotionStep<'x' | 'y' | 'scale' | 'opacity'>[];

const label = (color: Color, width: number, text = ''): SceneNode => {
  const node = new SceneNode('number');
  node.color = color;
  node.add(TextLabel, { text, size: SIZE, cache: 'char', outline: { width, color: LINE } });
  return node;
};

class Numbers {
  private readonly idle: SceneNode[] = [];

  constructor(
    private readonly layer: BattleLogicLayer,
    private readonly most: number,
    private readonly create: () => SceneNode,
  ) {}

  /** From so far above the actor's middle. */
  show(actor: SBDActor, dy: number, steps: Steps, prepare: (node: SceneNode) => void, depth = 0): void {
    const texts = this.layer.layers[E_BattleZIndex.Text];
    const node = this.idle.pop() ?? this.create();
    if (!node.parent) texts.addChild(node);
    const y = actor.y + dy;
    Object.assign(node, { x: actor.x, y, opacity: 255, zIndex: getZIndexInCover(actor.world, y) + depth });
    prepare(node);
    ShowActorUtils.animate(this.layer, node, [...steps, () => this.keep(node)]);
  }

  private keep(node: SceneNode): void {
    node.opacity = 0;
    if (this.idle.length > this.most) node.destroy();
    else this.idle.push(node);
  }
}

const write = (node: SceneNode, text: string): void => {
  const found = node.get(TextLabel);
  if (found) found.text = text;
};

/** The player's side loses health in a colour of its own; skills show more than blows. */
function colourOf({ actorMainType }: SBDActor, { sender, skillId }: SBDHit): Color {
  if (actorMainType === E_ActorMainType.Player || actorMainType === E_ActorMainType.Summoned) return OWN_LOSS;
  return (sender?.player || sender?.hero) && skillId >= E_BattleConfig.HeroSpecialSkillStartId ? SKILL : PLAIN;
}

/** The player may switch the numbers of hits off. */
export const numberSettings = { CAN_SHOW_HP_UPDATE: true };

export function showNumbers(layer: BattleLogicLayer): void {
  const { world } = layer;
  const isSeen = (actor: SBDActor): boolean => layer.activeInHierarchy && actor.inScreenView;
  numberSettings.CAN_SHOW_HP_UPDATE = true;
  for (const [colour, width] of [
    [CRIT, 3],
    [OWN_LOSS, 3],
    [SKILL, 3],
    [PLAIN, 3],
    [HEALING, 5],
    [MANA, 5],
  ] as const) {
    const glyphs = label(colour, width, GLYPHS);
    glyphs.x = glyphs.y = FAR_AWAY;
    layer.layers[E_BattleZIndex.Text].addChild(glyphs);
  }

  const crits = new Numbers(layer, 64, () => {
    const splash = new MyImage('images/battle/com/baoji_di');
    const text = label(CRIT, 3);
    text.name = 'crit_label';
    text.x = text.y = 5;
    splash.addChild(text, 1);
    return splash;
  });
  world.on(E_BDWorldEvent.Crit, layer, (actor, { power, forceKill }) => {
    if (forceKill || !isSeen(actor)) return;
    const steps: Steps = [
      { by: { y: 72 }, to: { scale: 1 }, in: 0.3 },
      { to: { scale: 0.9, opacity: 0 }, in: 0.1 },
    ];
    const text = StringUtils.getBigNumberShow(Math.floor(power));
    crits.show(actor, actor.halfHeight - 18, steps, (node) => write(node.children[0], text));
  });

  const kills = new Numbers(layer, 64, () => {
    const sign = new MyImage('images/battle/buff/execute_bg');
    sign.addChild(new MyImage('images/battle/buff/execute').pos(-2, -2), 1);
    return sign;
  });
  world.on(E_BDWorldEvent.ExecuteExist, layer, (actor) => {
    const isStrong = actor.monster && (actor.monster.isBoss || actor.monster.config.type === E_MonsterType.Elite);
    if (isStrong || !isSeen(actor)) return;
    const steps: Steps = [
      { by: { y: actor.halfHeight / 2 + 10 }, to: { scale: 1 }, in: 0.3 },
      { to: { scale: 0.9, opacity: 0 }, in: 0.1 },
    ];
    kills.show(actor, GOLDEN * actor.halfHeight, steps, (node) => void (node.scale = 2.5), -1);
  });

  const hits = new Numbers(layer, 128, () => label(PLAIN, 3));
  world.on(E_BDWorldEvent.ActorReceiveHit, layer, (actor, hit) => {
    if (!numberSettings.CAN_SHOW_HP_UPDATE || hit.forceKill || !isSeen(actor)) return;
    const steps: Steps = [
      { by: { y: actor.halfHeight + 10 }, to: { scale: 1.25 }, in: 0.2 },
      { to: { scale: 1 }, in: 0.1 },
    ];
    hits.show(actor, GOLDEN * actor.halfHeight, steps, (node) => {
      node.color = colourOf(actor, hit);
      node.scale = 1;
      write(node, `-${Math.floor(hit.power)}`);
    });
    if ((actor.living?.hp ?? 0) > 0) flashWhite(layer, actor);
  });

  /** Healing and mana rise alike. */
  const gains = (colour: Color, most: number) => {
    const numbers = new Numbers(layer, most, () => label(colour, 5));
    return (actor: SBDActor, amount: number): void => {
      if (!isSeen(actor)) return;
      const steps: Steps = [{ by: { y: actor.halfHeight }, in: GOLDEN, ease: 'expoOut' }];
      numbers.show(actor, GOLDEN * actor.halfHeight, steps, (node) => write(node, `+${Math.floor(amount)}`));
    };
  };
  const heal = gains(HEALING, 32);
  const addMana = gains(MANA, 8);
  world.on(E_BDWorldEvent.ActorReceiveHealing, layer, (actor, { num }) => heal(actor, num));
  hear(layer, E_BDWorldEvent.ActorReceiveMagic, undefined, (actor, amount) => addMana(actor, amount));
}

/** A flash that is on its way is not drawn out. */
export function flashWhite(layer: BattleLogicLayer, actor: SBDActor): void {
  const show = layer.getActorShow(actor);
  if (show) show.lastHitFlashWhiteTime ||= ITimer.getFrameTime();
}
