/** A running battle. */
import { QuadTree } from '../../api/packages/collision/QuadTree';
import type { CDChapterProp } from '../excel';
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, num, numMap, own, ownedMap, readOften, ref, refMap, slot } from '../runtimeRecord';
import type { HeroActor, MonsterActor, PlayerActor, PropActor, SBDActor, SummonedActor } from './actor';
import type { SBDBattleSkill } from './battleSkill';
import { type SBDAutoBattleMgr, type SBDBossBattleMgr, SBDCalculatePower, SBDChapterBuff } from './bossBattle';
import { Dice } from './Dice';
import { type CampHeroMgr, SBDHeroMgr } from './hero';
import { SBDMapEffectMgr, SBDMapPropMgr } from './mapProp';
import { SBDMonsterMgr } from './monster';
import { SBDPlayType } from './playType';
import type { SBDSummonedMgr } from './summoned';

/** Times are ms of world time, lengths world units; borders are half sizes around the origin, 0 for an open side. */
export class SBDWorld extends battleRecord('SBDWorld', {
  battleMode: num, // E_BattleMode
  autoBattle: slot<SBDAutoBattleMgr>(),
  bossBattle: slot<SBDBossBattleMgr>(),
  battleCompleteState: num, // 1 won, 2 lost
  frameIndex: num, // steps so far
  asyncStepFrameIndex: num,
  stopRunLogic: flag, // a still picture: time passes, nobody moves
  wantToDestroy: flag,
  actor: ownedMap<SBDActor, number>(),
  monster: refMap<MonsterActor, number>(),
  summoned: refMap<SummonedActor, number>(),
  prop: refMap<PropActor, number>(),
  autoDestroy: ownedMap<{ destroy(): void }>(),
  deadActor: ownedMap<SBDActor, number>(), // leave after this step
  viewBorderWidth: num,
  viewBorderHeight: num,
  moveBorderWidth: num,
  moveBorderHeight: num,
  canNotMoveCameraX: flag,
  canNotMoveCameraY: flag,
  viewCenterX: num,
  viewCenterY: num,
  ctrlPlayer: ref<PlayerActor>(),
  hero: refMap<HeroActor, number>(), // of the signed-in player's side
  monsterMgr: own(() => SBDMonsterMgr),
  propMgr: own(() => SBDMapPropMgr),
  mapEffectMgr: own(() => SBDMapEffectMgr),
  standAloneFunc: refMap<(() => unknown) | null, number>(), // run in each step until they answer true
  standAlone: refMap<SBDBase>(),
  nextStandAloneClearTime: num,
  pauseGame: numMap<string>(), // the world stands while there is a key
  runSpeed: num,
  createFrameTime: num,
  gameTime: readOften,
  lastGameTime: num,
  frameShowDt: num, // how far the last frame went
  frameShowDtSecond: num,
  lastFrameShowDt: num,
  lastFrameShowDtSecond: num,
  unUseTime: num, // received and not yet stepped
  viewSale: num, // scale of the view
  viewScaleStartTime: num,
  viewScaleDuration: num,
  viewScaleStart: num,
  viewScaleFinal: num,
  battleSkill: slot<SBDBattleSkill>(), // only where skills are picked
  freeWhenDestroy: ownedMap<{ destroy(): void }>(),
  playDeadAniCount: num,
  halfViewWidth: num,
  halfViewHeight: num,
  useRvo: flag,
  chapterPropConfig: ref<CDChapterProp>(),
  lastCreatePropTime: numMap(),
  nextCheckPropTime: num,
  nextCheckPickUpPropTime: num,
  calculatePower: own(() => SBDCalculatePower),
  campPlayer: refMap<PlayerActor, number>(),
  campHero: ownedMap<CampHeroMgr, number>(),
  campSummoned: ownedMap<SBDSummonedMgr, number>(),
  playSpeed: num, // on top of 1
  chapterBuff: own(() => SBDChapterBuff),
  updateSlowDownCount: num, // looks for slowed actors left in this step
  haveOtherPlayer: flag,
  playType: own(() => SBDPlayType),
  heroMgr: own(() => SBDHeroMgr),
}) {
  readonly dice = new Dice();
  /** The actors near the view, as of the last rebuild. */
  readonly tree = new QuadTree<SBDActor>(4, 7);
}
