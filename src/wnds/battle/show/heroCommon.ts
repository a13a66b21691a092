// What shows on every hero: health, mana, the time until he stands up again, the name of his skill when he uses it, and a glow when it
// waits for the player's tap.
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import type { HeroActor, SBDActor } from '../../../data/struct_battle';
import { animate, SceneNode, Sprite, stopMotions } from '../../../engine';
import {
  BDHeroSkillReleaseDelayTimeMax,
  E_BattleZIndex,
  E_BDActorEvent,
  E_BDHeroSkillReleaseType,
  E_BDWorldEvent,
  HERO_HAVE_HP,
} from '../../../shared/enums';
import { CEHeroSkill } from '../../../shared/excel_extend/battle';
import { fill } from '../../kit/fill';
import { GuideLight } from '../../new_guide/GuideLight';
import { NEW_GUIDE_CLICK_EVENT } from '../../new_guide/guideEvents';
import { guideNode } from '../../new_guide/guideNodes';
import { BDActor } from '../data/actors/BDActor';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { hear } from './effects';
import { pointWhile } from './guideHand';
import { addBar, BELOW, colourFor, hpShare, initStandCircle, isWithoutPlayer, looping, pin, withPrefab } from './pins';

/**
 * Pins bars, a ring, a name bubble and a glow to a hero; most of them read his state in each frame
 * instead of being told of changes. `initComListener` is the entry and picks the parts by the
 * parameters of a boss battle, if there is one. For the skill, the glow comes first, because the
 * tap area judges by it whether he is ready. A tap merely notes the game time in
 * `clickReleaseSkillTime`, and the area clears that note when it has grown too old. The heroes of
 * a scene share one count of teaching hands.
 */
const { Auto, Click } = E_BDHeroSkillReleaseType;
/** The mana bar lies under the one for health. */
const SECOND_BAR = HERO_HAVE_HP ? 16 : 0;
const MANA_S = 0.618;
const TIP_ABOVE = 18;
const BUBBLE_ABOVE = 8;
const BUBBLE_S = 1;
const FADE_S = 0.618;
/** Later on the names are known. */
const NAMES_MS = 120_000;
const GLOW_WIDTH = 0.77;
/** A lesson asks for the tap only when the player has seen the glow. */
const SEEN_MS = 100;
const TAP_NAME = 'click_hero_to_release_skill';
/** Hands in the first chapter. */
const MOST_HANDS = 3;
const LAST_TAUGHT_LEVEL = 15;

const isReady = ({ hero }: HeroActor): boolean => hero.mp >= hero.maxMpV;
/**
 * Either sign is enough: a noted time of death, or no health left. Without `living` only the time
 * counts.
 */
const isDown = ({ hero, living }: HeroActor): boolean => hero.deadTime > 0 || (!!living && living.hp <= 0);
const isFirst = (actor: HeroActor): boolean => actor.world.getHeroValues()[0] === actor;

export function initComListener(layer: BattleLogicLayer, hero: HeroActor): void {
  // Stays undefined outside a boss battle, and then he gets every part.
  const { fms } = hero.world.bossBattle?.param ?? {};
  // The mark lies on the hero's own data, so another call for the same hero adds no second circle.
  if (!hero.hero.circleAddDone) initStandCircle(layer, hero);
  hero.hero.circleAddDone = true;
  initReleaseSkillType(layer, hero);
  // This switch takes away the mana bar along with the one for health.
  if (!fms?.heroHideShowHp) {
    initMp(layer, hero);
    if (HERO_HAVE_HP) addBar(layer, hero, hpShare, { isHidden, ready: colourFor(hero) });
  }
  if (HERO_HAVE_HP) initRebornTimeout(layer, hero);
  if (!fms || fms.toTipHeroSkillName) initSpeak(layer, hero);
}

const isHidden = (actor: SBDActor): boolean => actor.world.stopRunLogic || isWithoutPlayer(actor);

function initMp(layer: BattleLogicLayer, actor: HeroActor): void {
  const { hero } = actor;
  withPrefab(layer, 'ui/battle/mp_bar_bg', actor, (bar) => {
    // Relies on the mana being the first child of the prefab.
    const [mana] = bar.children;
    // Must be read before the width is set below, as it is the measure for a full bar.
    const full = mana.width;
    const outline = NodeUtils.need(bar, 'skill_outline');
    // 30 mana of 120 on a bar 80 wide gives 20. A maximum of 0 counts as 1, which avoids a
    // division by zero, and the clamp keeps the bar inside its frame.
    const width = (): number => full * MathUtils.clamp(hero.mp / (hero.maxMpV || 1), 0, 1);
    mana.width = width();
    actor.on(E_BDActorEvent.UpdateHeroMp, bar, () => {
      // Otherwise an earlier motion would go on pulling at the same width.
      stopMotions(mana);
      if (layer.activeInHierarchy) animate(mana, [{ to: { width: width() }, in: MANA_S }]);
      else mana.width = width();
    });
    const each = (): void => void (outline.active = isReady(actor));
    pin(layer, actor, bar, { isHidden, dy: ({ halfHeight }) => -halfHeight - BELOW - SECOND_BAR, each });
    if (isFirst(actor)) guideNode('show_hero_map_bar', bar);
  });
}

/** The fallen lie on their side, away from the player, until the ring over them is full. */
function initRebornTimeout(layer: BattleLogicLayer, actor: HeroActor): void {
  const { world, hero } = actor;
  hear(layer, E_BDActorEvent.HeroDead, actor, () => {
    const { deadTime, rebornTime } = hero;
    // No wait lies ahead, so he is neither laid down nor given a ring. It also keeps the divisor
    // of the ring above 0.
    if (rebornTime <= deadTime) return;
    layDown(layer, actor);
    withPrefab(layer, 'battle/play_type/hero_dead_tip', actor, (tip) => {
      const ring = NodeUtils.need(tip, 'bar', Sprite);
      pin(layer, actor, tip, {
        dy: (_, { height }) => height / 2 + TIP_ABOVE,
        depth: 2,
        // `deadTime` was copied at his death; a different value now means that this death is over,
        // even if another has followed.
        isOver: () => hero.deadTime !== deadTime || isWithoutPlayer(actor),
        // Dead at 10000 and due at 15000, the ring is 0.4 full at 12000.
        each: () => void (ring.fillRange = Math.min(1, (world.gameTime - deadTime) / (rebornTime - deadTime))),
      });
    });
  });
  hear(layer, E_BDActorEvent.Reborn, actor, () => {
    const figure = layer.getActorShow(actor)?.skeleton;
    if (figure) assign(figure, { angle: 0, scaleY: Math.abs(figure.scaleY) });
  });
}

function layDown(layer: BattleLogicLayer, actor: HeroActor): void {
  const figure = layer.getActorShow(actor)?.skeleton;
  if (!figure) return;
  const isLeft = actor.x < (actor.world.getCampPlayer(actor.campIndex)?.x ?? 0);
  // Taken without its sign, since the figure may be mirrored already.
  const size = Math.abs(figure.scaleX);
  assign(figure, { angle: isLeft ? 90 : -90, scaleX: isLeft ? size : -size });
}

function initSpeak(layer: BattleLogicLayer, actor: HeroActor): void {
  const { world, hero, uniqId } = actor;
  const name = CEHeroSkill.heroSkills.get(hero.config.id)?.getValues()[0]?.skillName ?? '神秘技能';
  let bubble: SceneNode | null = null;
  /** Its time begins anew with each release. */
  const stay = (shown: SceneNode): void => {
    stopMotions(shown);
    // The bubble may be half faded when the next release comes.
    shown.opacity = 255;
    ShowActorUtils.animate(layer, shown, [BUBBLE_S, { to: { opacity: 0 }, in: FADE_S }, () => shown.destroy()]);
  };
  world.on(E_BDWorldEvent.HeroReleaseMpSkill, layer, (by) => {
    // The limit of 120 seconds of game time holds in boss battles only; elsewhere the names go on.
    if (!actor.isSame(uniqId) || (world.bossBattle && world.gameTime > NAMES_MS)) return true;
    // A release that nobody can see is not shown later.
    if (by !== actor || !layer.activeInHierarchy || !actor.inScreenView) return false;
    if (bubble?.isValid) stay(bubble);
    else {
      withPrefab(layer, 'battle/hero_pop_skill_name', actor, (made) => {
        // Two releases may both have asked for the prefab before the first came. The later one
        // replaces the earlier, so one bubble remains.
        if (bubble?.isValid) bubble.destroy();
        bubble = made;
        fill(made, { skill_name: name });
        pin(layer, actor, made, { dy: ({ halfHeight }, { height }) => halfHeight + height / 2 + BUBBLE_ABOVE, depth: 1 });
        stay(made);
      });
    }
    return false;
  });
}

// ---- releasing the skill by hand ----

/** Where heroes release by themselves there is nothing to see. Called again when the player's choice becomes known. */
export function initReleaseSkillType(layer: BattleLogicLayer, actor: HeroActor): void {
  const { heroMgr } = actor.world;
  // With `Auto` it leaves no mark, so a later call can still set him up. Once marked, he gets no
  // second glow or tap area in this layer.
  if (heroMgr.skillReleaseType === Auto || layer.justInitOnceMap.get(`release_${actor.uniqId}`)) return;
  layer.justInitOnceMap.put(`release_${actor.uniqId}`, true);
  const glow = showGlow(layer, actor);
  // Other camps get the glow but nothing to tap.
  if (actor.campIndex === 0) addTapArea(layer, actor, glow);
}

/** It lies under a hero whose skill waits for a tap. */
function showGlow(layer: BattleLogicLayer, actor: HeroActor): SceneNode {
  const { heroMgr } = actor.world;
  const glow = looping(layer, 'battle/skill_shadow');
  glow.scaleX = GLOW_WIDTH;
  // The mode is asked in each frame, because it may change after the glow was made.
  const isOff = (): boolean => heroMgr.skillReleaseType !== Click || !isReady(actor) || isDown(actor);
  pin(layer, actor, glow, { on: E_BattleZIndex.ActorCover, dy: () => 0, depth: -2, isHidden: isOff });
  return glow;
}

function addTapArea(layer: BattleLogicLayer, actor: HeroActor, glow: SceneNode): void {
  const { world, hero } = actor;
  const area = new SceneNode('tap_hero');
  const lit = new SceneNode('ready_hero');
  // The last moment at which the glow was seen dark.
  let darkTime = world.gameTime;
  area.addChild(lit);
  pin(layer, actor, area, {
    on: E_BattleZIndex.ActorCover,
    dy: () => 0,
    each() {
      // One and a half times his size: a half width of 40 makes an area 120 wide over a hero of
      // 80.
      area.width = lit.width = 3 * actor.halfWidth;
      area.height = lit.height = 3 * actor.halfHeight;
      if (!glow.active) darkTime = world.gameTime;
      // Dark until 5000, it lights up once the game time is past 5100. A glow that flickers off
      // starts the wait again.
      lit.active = world.gameTime - darkTime > SEEN_MS;
      // A time of 0 means that no tap is waiting.
      if (hero.clickReleaseSkillTime > 0 && world.gameTime - hero.clickReleaseSkillTime > BDHeroSkillReleaseDelayTimeMax) missTap(actor);
    },
  });
  if (isFirst(actor)) guideNode(TAP_NAME, lit);
  Button.addDefaultListener(
    area,
    () => {
      // Comes before the checks below, so the lesson counts the tap even if he lacks mana.
      if (GuideLight.listenEventName === TAP_NAME) ISync.dispatch(NEW_GUIDE_CLICK_EVENT, TAP_NAME);
      if (world.heroMgr.skillReleaseType !== Click) return;
      if (isReady(actor)) hero.clickReleaseSkillTime = world.gameTime;
      else SuspendTip.add(`${actor.aAName}法力不足，还不能释放技能！`);
    },
    'none',
  );
  teach(layer, glow);
}

/** Nobody was in his reach while the tap counted. */
function missTap(actor: HeroActor): void {
  // Cleared whether or not a tip follows; otherwise the area would come here again in the next
  // frame.
  actor.hero.clickReleaseSkillTime = 0;
  if (!actor.releaseSkill.doing && BDActor.canReleaseSkill(actor)) SuspendTip.add(`${actor.aAName}身边没有敌人，还不能释放技能！`);
}

/** In the first chapter a hand points at heroes who are ready: one at a time, and a few times only. */
function teach(layer: BattleLogicLayer, glow: SceneNode): void {
  const { chapterId, bossLevel } = MyServer.sdPlayer.chapter;
  if (chapterId !== 1 || bossLevel > LAST_TAUGHT_LEVEL) return;
  // One record for the whole layer, which is how the heroes take turns.
  const lesson = lessons.get(layer) ?? { hands: 0, glow: null };
  lessons.set(layer, lesson);
  pointWhile(
    glow,
    () => {
      // A glow that went out frees the turn for whichever hero asks next.
      if (lesson.glow && !lesson.glow.activeInHierarchy) lesson.glow = null;
      if (!lesson.glow && glow.activeInHierarchy && lesson.hands < MOST_HANDS) {
        lesson.glow = glow;
        lesson.hands++;
      }
      // True shows the hand and false keeps waiting. Null ends the pointing for good, but not
      // before the glow of the third hand has gone out.
      return lesson.glow === glow || (lesson.hands >= MOST_HANDS && !lesson.glow ? null : false);
    },
    { x: -10, y: -10, scale: 0.8, outside: true },
  );
}

/** By scene: how many hands there were, and whom the present one points at. */
const lessons = new WeakMap<BattleLogicLayer, { hands: number; glow: SceneNode | null }>();
