// Numbers that rise from whoever is hit, healed or given mana. They are the most frequent pictures of a battle.
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import type { SBDActor, SBDHit } from '../../../data/struct_battle';
import { Color, type MotionStep, Passing, SceneNode, Sprite, TextLabel } from '../../../engine';
import { E_ActorMainType, E_BattleConfig, E_BattleZIndex, E_BDWorldEvent, E_MonsterType } from '../../../shared/enums';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { getZIndexInCover } from '../layers/showPass';
import { hear } from './effects';
import { showExecuteState, showHealing, showStates } from './states';

const SIZE = 26;
/** Outlines. */
const THIN = 3;
const THICK = 5;
const LINE = new Color(72, 40, 13);
const CRIT = new Color(237, 39, 13);
const OWN_LOSS = new Color(253, 96, 27);
const SKILL = new Color(255, 236, 19);
const PLAIN = new Color(255, 247, 219);
const HEALING = new Color(149, 244, 65);
const MANA = new Color(46, 240, 233);
/** Prepared before the first number needs them. */
const GLYPHS = '0123456789.,+-KMBTAWkwb';
/**
 * Far outside the view, where the prepared glyphs can stay in the layer without being seen.
 */
const FAR_AWAY = -999_999;
const GOLDEN = 0.618;
/** Size of a character that has no picture. */
const BLANK = 28;

type Steps = readonly MotionStep<'y' | 'scale' | 'opacity'>[];
type Way = { readonly y: number };

/**
 * The colour is set on the node, not in the text, so a label can be recoloured for each hit
 * without touching its outline.
 */
const label = (color: Color, width: number, text = ''): SceneNode => {
  const node = new SceneNode('number');
  node.color = color;
  node.add(TextLabel, { text, size: SIZE, bold: true, cache: 'char', outline: { width, color: LINE } });
  return node;
};

/** Lets one rise so far, from so far above the actor's middle. The caller writes it. */
function raise(numbers: Passing, layer: BattleLogicLayer, actor: SBDActor, dy: number, rise: number, depth = 0): SceneNode {
  // The layer decides what the number is drawn over, and the rise is what the steps of its Passing
  // get as their way.
  const node = numbers.show(layer.layers[E_BattleZIndex.Text], rise);
  node.x = actor.x;
  node.y = actor.y + dy;
  // Sorted by its own height in the world, not by the actor's; depth then shifts it in front or
  // behind.
  node.zIndex = getZIndexInCover(actor.world, node.y) + depth;
  return node;
}

/**
 * Does nothing to a node without a text.
 */
const write = (node: SceneNode, text: string): void => {
  const found = node.get(TextLabel);
  if (found) found.text = text;
};

/** The player's side loses health in a colour of its own; skills show more than blows. */
function colourOf({ actorMainType }: SBDActor, { sender, skillId }: SBDHit): Color {
  if (actorMainType === E_ActorMainType.Player || actorMainType === E_ActorMainType.Summoned) return OWN_LOSS;
  // Only skills sent by a player or a hero stand out, from the id at which special skills start. A
  // monster's skill stays plain whatever its id.
  return (sender?.player || sender?.hero) && skillId >= E_BattleConfig.HeroSpecialSkillStartId ? SKILL : PLAIN;
}

export const ShowBDActor = {
  CAN_SHOW_HP_UPDATE: true,
  /** Has a picture for each character, named with a prefix. */
  battleNumLabelResNode: null as SceneNode | null,
  showExecuteState,

  init(layer: BattleLogicLayer): void {
    // This object is shared by all battles, so a scene that had switched the numbers off must not
    // pass that on to the next.
    ShowBDActor.CAN_SHOW_HP_UPDATE = true;
    prepareGlyphs(layer);
    showActorCrit(layer);
    showExecuteExist(layer);
    showActorReceiveHit(layer);
    showActorReceiveHealing(layer);
    showActorReceiveMagic(layer);
    showHealing(layer);
    showStates(layer);
  },

  /** The text as a row of pictures around the middle of a node. */
  createWithBigNumString(text: string, prefix: string, spacing = -4): SceneNode {
    const row = new SceneNode('number');
    row.scale = 0.8;
    for (const character of text) {
      // A point is looked up as dot: with the prefix a, the text 1.5 asks for a_1, a_dot and a_5.
      const model = ShowBDActor.battleNumLabelResNode?.child(`${prefix}_${character === '.' ? 'dot' : character}`);
      // A character without a picture still takes up 28 by 28, so the ones after it keep their
      // distance.
      const { width = BLANK, height = BLANK } = model ?? {};
      const glyph = assign(new SceneNode(character), { anchorX: 0, x: row.width, width, height });
      glyph.add(Sprite, { frame: model?.get(Sprite)?.frame ?? null });
      row.addChild(glyph);
      row.width += width + spacing;
      row.height = Math.max(row.height, height);
    }
    // Glyphs are lined up from 0 first and moved left by half once the full width is known. Two of
    // width 30 stand at 0 and 26, the row measures 52, and they end at -26 and 0.
    for (const glyph of row.children) glyph.x -= row.width / 2;
    return row;
  },
};

/**
 * Nothing is raised for actors off the screen or in a hidden battle, which saves the work for
 * numbers nobody could see.
 */
const isSeen = (layer: BattleLogicLayer, actor: SBDActor): boolean => layer.activeInHierarchy && actor.inScreenView;

/** All colours share their glyphs; only the outlines differ. */
function prepareGlyphs({ layers }: BattleLogicLayer): void {
  for (const width of [THIN, THICK]) {
    // One label for each outline width in use, holding all the characters a number may contain,
    // fills the character cache in advance.
    const glyphs = label(PLAIN, width, GLYPHS);
    glyphs.x = glyphs.y = FAR_AWAY;
    layers[E_BattleZIndex.Text].addChild(glyphs);
  }
}

const GOES: Steps[number] = { to: { scale: 0.9, opacity: 0 }, in: 0.1 };
/**
 * Rises while its scale goes to 1 in 0.3 s, then fades within 0.1 s.
 */
const shrinks = (way: Way): Steps => [{ by: way, to: { scale: 1 }, in: 0.3 }, GOES];

function showActorCrit(layer: BattleLogicLayer): void {
  const splash = (): SceneNode => {
    const image = new MyImage('images/battle/com/baoji_di');
    image.addChild(assign(label(CRIT, THIN), { name: 'crit_label', x: 5, y: -5 }), 1);
    return image;
  };
  const crits = new Passing(splash, shrinks, { clock: layer.worldSeconds });
  // A forced kill shows no critical number, just as it shows no ordinary one below.
  layer.world.on(E_BDWorldEvent.Crit, layer, (actor, { power, forceKill }) => {
    if (forceKill || !isSeen(layer, actor)) return;
    // The first child is the label on the splash. With a halfHeight of 50 it starts 32 above the
    // middle and climbs 72 to 104.
    write(raise(crits, layer, actor, actor.halfHeight - 18, 72).children[0], StringUtils.getBigNumberShow(Math.floor(power)));
  });
}

function showExecuteExist(layer: BattleLogicLayer): void {
  const sign = (): SceneNode => {
    const image = new MyImage('images/battle/buff/execute_bg');
    image.addChild(assign(new MyImage('images/battle/buff/execute'), { x: -2, y: -2, scale: 0.95 }), 1);
    return image;
  };
  const kills = new Passing(sign, shrinks, { clock: layer.worldSeconds });
  layer.world.on(E_BDWorldEvent.ExecuteExist, layer, (actor) => {
    // Bosses and elite monsters never get this sign.
    const isStrong = actor.monster && (actor.monster.isBoss || actor.monster.config.type === E_MonsterType.Elite);
    if (isStrong || !isSeen(layer, actor)) return;
    // Starts at 2.5 and shrinks to 1 while it rises. The depth of -1 puts it just behind what is
    // sorted at the same place.
    raise(kills, layer, actor, GOLDEN * actor.halfHeight, actor.halfHeight / 2 + 10, -1).scale = 2.5;
  });
}

/**
 * Grows by a quarter while it rises, then settles back to 1.
 */
const swells = (way: Way): Steps => [
  { by: way, to: { scale: 1.25 }, in: 0.2 },
  { to: { scale: 1 }, in: 0.1 },
];

function showActorReceiveHit(layer: BattleLogicLayer): void {
  const hits = new Passing(() => label(PLAIN, THIN), swells, { clock: layer.worldSeconds, most: 128 });
  layer.world.on(E_BDWorldEvent.ActorReceiveHit, layer, (actor, hit) => {
    if (!ShowBDActor.CAN_SHOW_HP_UPDATE || hit.forceKill || !isSeen(layer, actor)) return;
    // A 0 tells that a protection has held.
    if (hit.power >= 1 || hit.showDelZero) {
      // A power of 0.6 gets here only with showDelZero and then reads -0. With a halfHeight of 50
      // the number starts about 31 above the middle and rises 60.
      const node = raise(hits, layer, actor, GOLDEN * actor.halfHeight, actor.halfHeight + 10);
      node.color = colourOf(actor, hit);
      // Colour, scale and text are set at every showing, so nothing of an earlier hit is left on
      // the node.
      node.scale = 1;
      write(node, `-${Math.floor(hit.power)}`);
    }
    // The flash does not depend on the number: a hit too weak to be written still causes it, but
    // an actor without health left does not flash.
    if ((actor.living?.hp ?? 0) > 0) flashWhite(layer, actor);
  });
}

/** Healing and mana rise alike. */
function gains(layer: BattleLogicLayer, colour: Color, most: number): (actor: SBDActor, amount: number) => void {
  // Moves fast at first and slows towards the end, without any change of scale or opacity.
  const rises = (way: Way): Steps => [{ by: way, in: GOLDEN, ease: 'expoOut' }];
  const numbers = new Passing(() => label(colour, THICK), rises, { clock: layer.worldSeconds, most });
  return (actor, amount) => {
    // Rounded down, so 12.7 reads +12.
    if (isSeen(layer, actor)) write(raise(numbers, layer, actor, GOLDEN * actor.halfHeight, actor.halfHeight), `+${Math.floor(amount)}`);
  };
}

function showActorReceiveHealing(layer: BattleLogicLayer): void {
  const gain = gains(layer, HEALING, 32);
  // The healing event carries an object, so its num is taken out here; mana below arrives as a
  // bare amount and goes straight to the handler.
  layer.world.on(E_BDWorldEvent.ActorReceiveHealing, layer, (actor, { num }) => gain(actor, num));
}

function showActorReceiveMagic(layer: BattleLogicLayer): void {
  hear(layer, E_BDWorldEvent.ActorReceiveMagic, undefined, gains(layer, MANA, 8));
}

/** A flash that is on its way is not drawn out. */
export function flashWhite(layer: BattleLogicLayer, actor: SBDActor): void {
  const show = layer.getActorShow(actor);
  // Only an empty time is filled in. Further hits keep the first moment until the field is
  // cleared, so a quick series does not restart the flash.
  if (show) show.lastHitFlashWhiteTime ||= ITimer.getFrameTime();
}
