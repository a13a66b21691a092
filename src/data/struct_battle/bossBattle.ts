/** What the two kinds of battles keep beside their actors. Times are ms of world time. */
import type { CDChapterAuto } from '../excel';
import { battleRecord, flag, layered, link, list, num, numMap, own, ownedMap, ref, slot } from '../runtimeRecord';
import type { BattleRecordParam } from '../struct';
import type { MonsterActor, SBDActor } from './actor';
import type { SBDLevelupResMgr } from './levelup';
import type { SBDWarnZone } from './zone';

/** Every battle that a screen opens. It begins once the five steps before the fight are done. */
export class SBDBossBattleMgr extends battleRecord('SBDBossBattleMgr', {
  param: link<BattleRecordParam>(),
  skipDialogDone: flag,
  dominatorSkillSelectDone: flag,
  showChapterBuffDone: flag,
  firstPayHeroSelectDone: flag,
  talentSkillSelectDone: flag,
  passTime: num, // stands still while a boss is there, like the next one
  playTime: num, // the clock of the waves
  completeTime: num,
  monsterIndex: num, // the next wave, -1 when all are out
  generateIndex: num, // parts of it that are out
  bossExist: flag,
  bossExistTime: num,
  bossActionZone: slot<SBDWarnZone>(), // where the boss fights
  paling: ownedMap<SBDWarnZone, number>(), // posts of the fence around it
  talentSkill: ownedMap<SBDTalentSkillMgr, number>(), // by side
  levelupRes: slot<SBDLevelupResMgr>(),
  nextBossIndex: num,
  bossInfo: ownedMap<SBDBossGenerateInfo, number>(),
  adRebornCount: num,
  resRebornCount: num,
  delayGenerateMonster: flag,
  firstPayHeroSelectActive: flag, // the player took a hero before the fight
  lastHaveMonsterTime: num,
  noMonsterSkipTime: num, // how far the clock was put forward while the field was empty
}) {}

export class SBDBossGenerateInfo extends battleRecord('SBDBossGenerateInfo', {
  index: num,
  monsterIndex: num, // the wave that brings the boss
  delay: num, // when it is due
  createTime: num,
  deadTime: num,
  warnDone: flag,
}) {}

/** Talents of one side that act during the fight. */
export class SBDTalentSkillMgr extends battleRecord('SBDTalentSkillMgr', {
  selectThreeTimes: num, // picks left before the fight
  reSelectTimes: num,
  unDropMonsterNum: num,
  toDropMonsterNum: num, // from this monster on, each leaves something to eat
  leftDropCount: num,
  shieldDef: num, // hits that the shield still takes
  shieldCreateTime: num,
  shieldConfigDef: num,
  shieldConfigTime: num, // 0: no shield
  shieldOpen: flag,
  smyqNextTime: num, // 0: without this talent
  smyqHpRatio: num,
  smyqDuration: num,
  fljjNextTime: num, // 0: without this talent
  fljjHeroNum: num,
  fljjMp: num,
  fljjDuration: num,
}) {}

/** A battle that fights itself. */
export class SBDAutoBattleMgr extends battleRecord('SBDAutoBattleMgr', {
  param: link<BattleRecordParam>(),
  generateTime: num,
  attackMonsterTime: num, // when the first blow fell or the player came close; nobody asks
  playerTargetId: num,
  playerTarget: ref<MonsterActor>(),
  findTargetTimeCount: num,
  smallLevelCount: num,
  chapterConfig: ref<CDChapterAuto>(),
  autoCover: own(() => SBDAutoCover),
  cleanMonsterEventDone: flag,
  lastSendPassLevelTime: num,
}) {}

export class SBDAutoCover extends battleRecord('SBDAutoCover', {
  toDestroyTime: num,
  maskDestroyTime: num, // 0 while the cover stands
  monsterList: list<SBDActor>(),
  nextCreateTime: num,
  createDuration: num,
  firstMonsterEnterTime: num,
}) {}

/** Bonuses of the whole battle that no single actor carries. */
export class SBDChapterBuff extends battleRecord('SBDChapterBuff', {
  healHpRate: layered,
  heroMpNeed: layered, // a share, below 0 for less
  summonedPower: layered, // a share
}) {}

/** Damage done, for the result screen. */
export class SBDCalculatePower extends battleRecord('SBDCalculatePower', {
  player: own(() => SBDCalculatePowerItem),
  hero: ownedMap<SBDCalculatePowerItem, number>(),
  selectSkill: numMap<number>(), // by family of the battle skill
}) {}

export class SBDCalculatePowerItem extends battleRecord('SBDCalculatePowerItem', { normal: num, skill: num }) {}
