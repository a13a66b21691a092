// What shows on monsters: their end, their charges, the entrance of bosses, anger and immunity.
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import type { MonsterActor, SBDActor, SBDWarnZone } from '../../../data/struct_battle';
import { animate, type SceneNode } from '../../../engine';
import { E_ActorDeadType, E_BattleConfig, E_BattleZIndex, E_BDWorldEvent, E_ImageExtendType, E_MonsterType } from '../../../shared/enums';
import { BDActor } from '../data/actors/BDActor';
import { BDAudioUtils } from '../data/utils/BDAudioUtils';
import type { ActorShow } from '../layers/ActorShow';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { ShowActorUtils } from '../layers/ShowActorUtils';
import { getZIndexInCover } from '../layers/showPass';
import { initAudioListener } from './battleSounds';
import { addBossBuffState, initShowBossHp } from './bossBar';
import { animation, createTemplate, hear, LANE, ONCE, picture } from './effects';
import { initBgHangupKillMonster } from './idleReward';
import { looping, pin } from './pins';

/** Bursts in one frame. */
const MOST_BURSTS = 9;
/**
 * Counted by the timer of the world from the start of the dash. A dash that is over by then gets
 * no smoke.
 */
const SMOKE_AFTER_MS = 500;
/** Where the smoke of a charge begins, by monster: ahead of the middle, and above the feet. */
const SMOKE: Readonly<Record<number, readonly [dx: number, dy: number] | undefined>> = {
  70101: [60, 60],
  70111: [60, 60],
  70201: [20, 100],
  70211: [20, 100],
  70302: [50, 80],
  70312: [50, 80],
  70502: [90, 70],
  70512: [90, 70],
};
/**
 * The slash covers this way in SLASH_S, in the direction of the blow, and then disappears.
 */
const SLASH_WAY = 80;
const SLASH_S = 0.15;
const INVINCIBLE = 'images/battle/buff/invincible';

export const ShowMonster = {
  CAN_SHOW_DEAD_ANI: true,

  initListener(layer: BattleLogicLayer): void {
    // The flag lives on an object that all battles share, so a value left by an earlier one would
    // otherwise carry over.
    ShowMonster.CAN_SHOW_DEAD_ANI = true;
    initBossDead(layer);
    initShowBossHp(layer);
    initBossAngry(layer);
    initStorageDash(layer);
    initDashSmoke(layer);
    // By then its window has said whether the pictures of this battle stand still.
    ITimer.callLater(layer, () => initQuickBossSlashEffect(layer));
    initBossExist(layer);
    initInvincible(layer);
    initAudioListener(layer);
    initBgHangupKillMonster(layer);
  },
};

/** Up and down in size, for ever. */
export function pulse(layer: BattleLogicLayer, node: SceneNode, scale: number, seconds: number): void {
  // One round lasts twice the given seconds: with scale 1.1 and 0.2 seconds the node grows to 1.1
  // and is back at 1 after 0.4 seconds. A scale below 1 makes it shrink first.
  const beat = [
    { to: { scale }, in: seconds },
    { to: { scale: 1 }, in: seconds },
  ];
  ShowActorUtils.animate(layer, node, beat, Infinity);
}

/** Of many deaths in one frame the latest monsters burst. */
function initBossDead(layer: BattleLogicLayer): void {
  const burst = createTemplate(layer, animation('monster_debuff/monster_dead', E_BattleZIndex.ActorCover, { ...ONCE, timeScale: 1.5 }));
  // Deaths are gathered here by uniqId until flush runs, so that the choice can be made among them
  // together.
  const dying = new Map<number, MonsterActor>();
  const flush = (): void => {
    // Higher ids come first. An object that stands for another monster by now no longer answers to
    // the id under which it was noted, and is left out.
    const latest = [...dying].sort(([a], [b]) => b - a).filter(([id, monster]) => monster.isSame(id));
    // Emptied before the flag is looked at, so deaths do not pile up while bursts are switched
    // off. A further flush in the same frame finds nothing to do.
    dying.clear();
    if (!ShowMonster.CAN_SHOW_DEAD_ANI) return;
    // Of 12 deaths the 9 with the highest ids burst, and the other 3 monsters go without a
    // picture.
    for (const [, monster] of latest.slice(0, MOST_BURSTS)) ShowActorUtils.followActor(layer, monster, burst, { angle: 0 });
  };
  layer.world.on(E_BDWorldEvent.MonsterDead, layer, (monster) => {
    // Monsters out of view are dropped here already, so they do not use up places among the
    // bursts.
    if (!layer.activeInHierarchy || !monster.inScreenView || monster.dead.type !== E_ActorDeadType.PlayDeadAni) return;
    dying.set(monster.uniqId, monster);
    ITimer.callLater(layer, flush);
  });
}

function initBossAngry(layer: BattleLogicLayer): void {
  layer.world.on(E_BDWorldEvent.MonsterAngry, layer, (monster) => {
    // The event also reports changes that leave the monster calm, and these put up no sign.
    if (!monster.monster.angry) return;
    // The part with z lifts the sign together with a monster that is off the ground.
    const dy = ({ halfHeight, z }: SBDActor): number => halfHeight + 18 + z * E_BattleConfig.PosZAddYRatio;
    pin(layer, monster, new MyImage('images/uis/battle/quick_fight/angry'), { dy });
  });
}

/** The lane of a charge that a monster prepares. */
function initStorageDash(layer: BattleLogicLayer): void {
  const lane = createTemplate(layer, LANE);
  const shown = new Map<number, ActorShow>();
  // Serves the start of a charge and each change of its size. The lane is not resized but
  // replaced, so at most one is kept for a zone.
  const show = (zone: SBDWarnZone): void => {
    shown.get(zone.uniqId)?.destroy();
    // Lanes also end by themselves, without telling this map, so finished ones are swept out
    // whenever a new one comes. Deleting during the walk is allowed for a Map.
    for (const [id, one] of shown) if (one.destroyed) shown.delete(id);
    // Asked after the old lane is gone, so a hidden layer keeps no outdated one.
    if (!layer.activeInHierarchy) return;
    const one = ShowActorUtils.followWarnZone(layer, zone, lane, { fit: E_ImageExtendType.FixAll, follows: true });
    // The monster still aims.
    one.autoRotateWithFollowRadian = true;
    shown.set(zone.uniqId, one);
  };
  hear(layer, E_BDWorldEvent.StorageDash, undefined, show);
  hear(layer, E_BDWorldEvent.StorageDashSizeUpdate, undefined, show);
}

/** It trails behind a charging monster. */
function initDashSmoke(layer: BattleLogicLayer): void {
  hear(layer, E_BDWorldEvent.DashExist, undefined, (monster) => {
    // Kept from the moment of the event: when the delay is over, the same object may stand for
    // another monster, and begin compares the two.
    const { uniqId } = monster;
    const begin = (): void => {
      const dash = monster.isSame(uniqId) ? monster.storageDash : null;
      if (dash && layer.activeInHierarchy) addSmoke(layer, monster, dash);
    };
    ITimer.once(SMOKE_AFTER_MS, layer, begin, null, layer.worldTimer, false);
  });
}

function addSmoke(layer: BattleLogicLayer, monster: MonsterActor, dash: NonNullable<SBDActor['storageDash']>): void {
  // The dash is checked by id as well, so the smoke ends when this dash is over even if its object
  // serves the next one.
  const { uniqId } = dash;
  const [ahead, above] = SMOKE[monster.monster.config.id] ?? [0, 0];
  const smoke = looping(layer, 'monster_skill/dash_smoke');
  pin(layer, monster, smoke, {
    on: E_BattleZIndex.UnderEffect,
    // Measured from the middle of the monster. With 60 above the feet and a halfHeight of 100 this
    // gives -40.
    dy: ({ halfHeight }) => above - halfHeight,
    isOver: ({ dead }) => !dash.isSame(uniqId) || dead.type !== E_ActorDeadType.UnDead,
    each(node, { move }) {
      const half = node.width / 2;
      node.angle = move.angle;
      // Added to the place that pin gives the node, at the monster. Facing right with 60 ahead and
      // a node 200 wide, x moves by 60 - 100 = -40. Facing left it moves by +40, so the smoke
      // trails on the other side.
      node.x += (move.dx > 0 ? ahead : -ahead) - Math.cos(move.radian) * half;
      node.y -= Math.sin(move.radian) * half;
    },
  });
  BDAudioUtils.playInBattle(layer.world, 'boss_impact');
}

/** In the quick fight, whose pictures stand still, monsters strike with a slash. */
function initQuickBossSlashEffect(layer: BattleLogicLayer): void {
  const { world } = layer;
  if (!world.stopRunLogic) return;
  const slash = (by: SBDActor, target: SBDActor | null): void => {
    // Without a target, as when a skill is released, getActorRadian gets null and has to find the
    // direction from the actor alone.
    const radian = BDActor.getActorRadian(by, target);
    const picture = new MyImage('images/battle/skill/slash_effect').pos(by.x, by.y - 20);
    picture.angle = (radian * 180) / Math.PI;
    // The depth is taken from the feet, y less halfHeight, and raised by 2, so the slash lies just
    // over what stands at the same height.
    layer.layers[E_BattleZIndex.FlyActor].addChild(picture, getZIndexInCover(world, by.y - by.halfHeight) + 2);
    const way = { x: SLASH_WAY * Math.cos(radian), y: SLASH_WAY * Math.sin(radian) };
    // The move is relative: at radian 0 the picture slides 80 to the right within 0.15 seconds and
    // is then destroyed.
    animate(picture, [{ by: way, in: SLASH_S }, () => picture.destroy()]);
  };
  world.on(E_BDWorldEvent.ActorStartReleaseSkill, layer, (actor) => void (actor.monster && slash(actor, null)));
  world.on(E_BDWorldEvent.MonsterCloseToPlayer, layer, slash);
}

/** A boss stays unseen behind a mark on the ground until his entrance is over. */
function initBossExist(layer: BattleLogicLayer): void {
  const { world } = layer;
  const area = createTemplate(layer, picture('images/battle/paling/boss_area', E_BattleZIndex.Halo));
  world.on(E_BDWorldEvent.ActorCreate, layer, (boss) => {
    // Actors that are no monsters have no such data. The defaults make them fail the next check.
    const { isBoss = false, bossShowTime = 0 } = boss.monster ?? {};
    if (!isBoss || bossShowTime <= 0) return;
    const mark = ShowActorUtils.followActor(layer, boss, area, { angle: 0 });
    const show = layer.getActorShow(boss);
    pulse(layer, mark.tweenNode, 1.1, 0.2);
    // The art may come later than the entrance ends. The mark is gone by then, and the boss is
    // shown at once instead of staying unseen.
    show?.whenShown((art) => void (art.opacity = mark.destroyed ? 255 : 0));
    const enter = (): void => {
      mark.destroy();
      if (show?.sysNode && !show.destroyed) show.sysNode.opacity = 255;
    };
    ITimer.once(bossShowTime, mark, enter, null, layer.worldTimer);
  });
}

function initInvincible(layer: BattleLogicLayer): void {
  const sign = createTemplate(layer, picture(INVINCIBLE, E_BattleZIndex.FlyActor));
  // Holds marks of two kinds, pictures in the boss bar and shows that follow an actor. Being
  // destroyed is all that this code asks of them.
  const marks = new Map<number, { destroy(): unknown }>();
  // Only the entry is dropped here. A mark that follows its actor ends with him through
  // endsWithActor.
  layer.world.on(E_BDWorldEvent.ActorDestroy, layer, ({ uniqId }) => void marks.delete(uniqId));
  layer.world.on(E_BDWorldEvent.InvincibleUpdate, layer, (actor) => {
    const { monster, uniqId, halfHeight } = actor;
    if (!monster) return;
    // Several causes may grant immunity at the same time, so the mark stays until the last of them
    // is gone.
    const isImmune = actor.immuneMagicDamage.size() > 0;
    if (!isImmune) {
      marks.get(uniqId)?.destroy();
      marks.delete(uniqId);
      if (monster.isBoss) addBossBuffState(actor, null);
    } else if (!marks.has(uniqId)) {
      if (monster.isBoss) {
        const mark = new MyImage(INVINCIBLE);
        marks.set(uniqId, mark);
        // A boss carries the mark in his bar and not on his body, hence the return before the
        // following sign is made.
        addBossBuffState(actor, mark);
        return;
      }
      // One template serves all monsters, so its height has to be set anew right before each use.
      sign.dy = halfHeight;
      const mark = ShowActorUtils.followActor(layer, actor, sign, { angle: 0, endsWithActor: true });
      marks.set(uniqId, mark);
      pulse(layer, mark.tweenNode, 0.95, 0.5);
    }
  });
}

/** The pass over the views moves it along. */
export function createMonsterCircle(layer: BattleLogicLayer, actor: SBDActor): void {
  if (actor.monster?.config.type !== E_MonsterType.Elite) return;
  const circle = new MyImage('images/uis/main/circle_jingying');
  // Stays hidden until it has been given a place, or it would flash up at the origin of the layer.
  circle.active = false;
  layer.layers[E_BattleZIndex.UnderEffect].addChild(circle, 999);
  // put hands back the circle that was kept under this id before, if there was one, and it is
  // destroyed so that no second one stays behind.
  layer.actorCircleMap.put(actor.uniqId, circle)?.destroy();
  actor.needShowCircle = true;
}
