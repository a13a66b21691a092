/** Monsters, their skills and what a world knows about all of them. Times are ms of world time. */
import type { CDMonster, CDMonsterSkill, CDMonsterSkillType } from '../excel';
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, layered, link, list, num, numMap, ownedMap, ref, refMap, slot, text } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { RvoSimulator } from '../rvo/RvoSimulator';
import type { BulletActor, MonsterActor, SBDActor } from './actor';
import type {
  SBDMonsterSkill105,
  SBDMonsterSkill106,
  SBDMonsterSkill109,
  SBDMonsterSkill110,
  SBDMonsterSkill111,
  SBDMonsterSkill112,
  SBDMonsterSkill113,
  SBDMonsterSkill116,
  SBDMonsterSkill117,
  SBDMonsterSkill118,
  SBDMonsterSkill121,
  SBDMonsterSkill122,
  SBDMonsterSkill123,
  SBDMonsterSkill124,
  SBDMonsterSkill125,
  SBDMonsterSkill126,
  SBDMonsterSkill127,
  SBDMonsterSkill128,
  SBDMonsterSkill129,
  SBDMonsterSkill130,
} from './monsterSkillStates';

export class SBDMonster extends battleRecord('SBDMonster', {
  config: link<CDMonster>(),
  skill: ownedMap<SBDMonsterSkill, number>(),
  lastPlayerCollision: num, // last contact hit
  isBoss: flag,
  agent: slot<RvoAgent>(),
  agentDistance: num,
  activeToUseAgent: flag, // was in view
  posIndex: num, // place in the wave, from 1
  target: ref<SBDActor>(),
  targetId: num,
  nextFindTargetTime: num,
  lockMoveDir: flag, // runs straight on
  nextSetMoveRadianTime: num,
  activeType: num, // 1: awake, in battles where monsters wait for the player
  lastSkillReleaseTime: numMap<number>(),
  skillConfigCD: numMap<number>(),
  releaseSkillTime: num, // until when its turn to release a skill lasts
  putReleaseTime: num, // since when it waits for a turn; 0 and 1: it does not
  nextCalculateDistanceTime: num,
  lastCalculateInDistance: flag, // touches its target
  angry: flag,
  forceShowHp: flag,
  nextCheckBlinkMoveTime: num,
  bossShowTime: num, // above 0 it makes its entrance, untouched and idle
  pauseNearHit: numMap<string>(),
}) {}

/** One skill of one monster. Each type keeps its state in a slot of its own. */
export class SBDMonsterSkill extends battleRecord('SBDMonsterSkill', {
  actor: link<MonsterActor>(),
  skillConfig: link<CDMonsterSkill>(),
  typeConfig: link<CDMonsterSkillType>(),
  releaseUnwanted: flag, // runs by itself
  updateFunc: ref<(monster: MonsterActor, skill: SBDMonsterSkill) => void>(),
  specialTime: num,
  specialCd: layered, // above 0 it replaces the one of the table
  info105: slot<SBDMonsterSkill105>(),
  info106: slot<SBDMonsterSkill106>(),
  info109: slot<SBDMonsterSkill109>(),
  info110: slot<SBDMonsterSkill110>(),
  info111: slot<SBDMonsterSkill111>(),
  info112: slot<SBDMonsterSkill112>(),
  info113: slot<SBDMonsterSkill113>(),
  info115: slot<SBDMonsterSkill112>(),
  info116: slot<SBDMonsterSkill116>(),
  info117: slot<SBDMonsterSkill117>(),
  info118: slot<SBDMonsterSkill118>(),
  info119: slot<SBDBase>(),
  info121: slot<SBDMonsterSkill121>(),
  info122: slot<SBDMonsterSkill122>(),
  info123: slot<SBDMonsterSkill123>(),
  info124: slot<SBDMonsterSkill124>(),
  info125: slot<SBDMonsterSkill125>(),
  info126: slot<SBDMonsterSkill126>(),
  info127: slot<SBDMonsterSkill127>(),
  info128: slot<SBDMonsterSkill128>(),
  info129: slot<SBDMonsterSkill129>(),
  info130: slot<SBDMonsterSkill130>(),
}) {}

/** A monster's copy that has to be destroyed; it sits in an attack target. */
export class SBDMonsterSkill128Copy extends battleRecord('SBDMonsterSkill128Copy', {
  createTime: num,
  createIndex: num, // the set that it belongs to
  config: link<CDMonster>(),
  showScale: num,
}) {}

export class SBDMonsterMgr extends battleRecord('SBDMonsterMgr', {
  hitSkill107: numMap<number>(), // last harm by a swamp, by actor
  nextClear107Time: num,
  releaseList: list<MonsterActor>(), // wait for a turn to release a skill
  canRelease: num,
  monsterRvo: slot<RvoSimulator>(),
  monsterFindTargetCount: num, // searches left in this step
  bossMonster: ref<MonsterActor>(),
  killMonster: numMap<number>(), // by kind
  deadMonsterCount: num,
  killMonsterCount: num,
  allMonsterCount: num, // that the level will bring
  recordKillRate: num, // progress of the resumed part
  inViewCount: num,
  blinkMoveCount: num, // jumps ahead of the player left in this step
  bornPosLimit: num, // 1: appear only above the view
  bullet: refMap<BulletActor, number>(), // bullets without a hit function of their own
}) {}

/** How long the views keep a monster's animation. */
export class SBDMonsterAniInfo extends battleRecord('SBDMonsterAniInfo', {
  poolKey: text,
  generateEndTime: num, // play time from which on none will appear
}) {}
