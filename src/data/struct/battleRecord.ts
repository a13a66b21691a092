/**
 * How a battle is started, and the snapshot of a running one. These records stay on the device, as JSON texts, which also
 * carry fractions and signs that the widths given here do not.
 */
import { stateRecord } from '../StateRecord';
import { Bool, Int32, Long, list, map, record, records, Uint8, Uint16, Uint32 } from '../stateFields';

export class BattleRecordParam extends stateRecord('BattleRecordParam', {
  chapterId: [0, Uint32], // in the tower the floor
  bossLevel: [1, Uint32],
  unSelectSkill: [2, Bool],
  unCareTalentSelectSkill: [3, Bool], // leaves out the talents, and resumes no saved battle
  unCareFirstPaySelectSkill: [4, Bool],
  playType: [5, Uint8], // E_BattleType
  fms: [6, record(() => BattleFuncModuleSwitch)],
  limitHeroSelect: [7, Bool], // canSelectHero instead of the battle team
  canSelectHero: [8, list(Int32)], // by seat, -1 for an empty one
  battleMapId: [9, Uint32], // 0 leaves the choice to the tables
  battleConfigId: [10, Uint32], // row of the play type's own table
  chapterBuff: [11, records(Uint32, () => BattleRecordChapterBuff)],
  configId: [12, Uint32], // row that the skip rule and the results read
  gifHeroId: [13, Uint32],
  gifWeaponId: [14, Uint32],
  battleKingScore: [15, Uint32],
}) {}
export const E_BattleRecordParam = BattleRecordParam.index;

/** Parts of the battle that a play type switches on. */
export class BattleFuncModuleSwitch extends stateRecord('BattleFuncModuleSwitch', {
  levelUpRes: [0, Bool],
  selectSkillWnd: [1, Bool],
  battleSelectSkill: [2, Bool],
  selectSkillNotStopBattle: [3, Bool],
  playBossComing: [4, Bool],
  askSkipDialog: [5, Bool],
  heroHoldTheLine: [6, Bool],
  setBossWorld: [7, Bool],
  createHeroInStart: [8, Bool],
  talentSkill: [9, Bool],
  monsterBlinkMove: [10, Bool],
  lockScreen: [11, Bool],
  checkClearMonster: [12, Bool],
  filterLivingTarget: [13, Bool],
  pickUpMapProp: [14, Bool],
  autoGenerateMapProp: [15, Bool],
  haveGameRecord: [16, Bool],
  checkConfigHaveBoss: [17, Bool],
  toTipHeroSkillName: [18, Bool],
  showBattleDirArrow: [19, Bool],
  playerCanReborn: [20, Bool],
  tipHeroKillEnemyNum: [21, Bool],
  showPlayProgress: [22, Bool],
  normalAttackAddHeroMp: [23, Bool],
  monsterDropMapProp: [24, Bool],
  otherCampPlayerPickUpProp: [25, Bool],
  playerShowNickname: [26, Bool],
  heroHideShowHp: [27, Bool],
  playerAutoFaceToMonster: [28, Uint8], // 1: to the last one that is not common, 2: to a random one near the centre
  playerAutoFaceToEnemy: [29, Bool],
  supportAiMove: [30, Bool],
  inFormationDefenseMode: [31, Bool],
  heroSkillReleaseCanWait: [32, Bool],
  monsterGenerateInOnePos: [33, Bool],
}) {}
export const E_BattleFuncModuleSwitch = BattleFuncModuleSwitch.index;

export class BattleRecordChapterBuff extends stateRecord('BattleRecordChapterBuff', { buffType: [0, Uint32], param: [1, list(Int32)] }) {}

/** Times in ms of the battle's own clock. */
export class BattleRecord extends stateRecord('BattleRecord', {
  gameTime: [0, Uint32],
  playTime: [1, Uint32],
  passTime: [2, Uint32],
  noMonsterSkipTime: [3, Uint32],
  bossIndex: [4, Uint8],
  chapter: [5, record(() => BattleRecordChapter)],
  hero: [6, map(Uint32, Uint8)],
  skill: [7, record(() => BattleRecordSkill)],
  talent: [8, record(() => BattleRecordTalent)],
  others: [9, record(() => BattleRecordOthers)],
}) {}
export const E_BattleRecord = BattleRecord.index;

export class BattleRecordChapter extends stateRecord('BattleRecordChapter', {
  monsterIndex: [0, Uint16],
  generateIndex: [1, Uint8],
  viewScale: [2, Int32],
  bossExist: [3, Bool],
  bossExistTime: [4, Uint32],
  leftMonster: [5, records(Uint32, () => BattleRecordMonster)],
  monsterKillProgress: [6, Uint32], // 0 to 1
}) {}
export const E_BattleRecordChapter = BattleRecordChapter.index;

/** Picked skills, by the family that they belong to. */
export class BattleRecordSkill extends stateRecord('BattleRecordSkill', {
  energy: [0, Uint32],
  levelUppLevel: [1, Uint32],
  order: [2, map(Uint32, Uint32)], // family by number of the pick
  selectTime: [3, map(Uint32, Uint32)],
  level: [4, map(Uint32, Uint8)],
}) {}

export class BattleRecordTalent extends stateRecord('BattleRecordTalent', {
  selectThreeTimes: [0, Uint32],
  reSelectTimes: [1, Uint32],
  leftDropCount: [2, Uint32],
}) {}

export class BattleRecordOthers extends stateRecord('BattleRecordOthers', {
  adRebornCount: [0, Uint8],
  resRebornCount: [1, Uint8],
  playerHp: [2, Uint32],
  releaseActiveSkillCount: [3, Uint16],
  weaponMp: [4, Uint32],
  firstPayHeroSelectActive: [5, Bool],
  weaponRebornUsed: [6, Bool],
}) {}
export const E_BattleRecordOthers = BattleRecordOthers.index;

export class BattleRecordMonster extends stateRecord('BattleRecordMonster', {
  id: [0, Uint32],
  maxHp: [1, Long],
  attack: [2, Long],
  hp: [3, Long],
}) {}
