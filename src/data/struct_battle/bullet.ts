import { battleRecord, flag, num, numMap, own, ref, text } from '../runtimeRecord';
import type { SBDActor } from './actor';
import type { ActorFilter, BulletHit } from './functions';
import { SBDWarnZone } from './zone';

/** The component of an actor that is a bullet. */
export class SBDBullet extends battleRecord('SBDBullet', {
  bulletType: num, // E_BulletType
  canHitDown: flag, // may itself be hit
  followTime: num, // how long it follows its target
  followActorId: num,
  followActor: ref<SBDActor>(),
  followStopTime: num, // unread
  lockTargetId: num,
  lockTarget: ref<SBDActor>(),
  noPowerSelf: flag, // touches without damage: its effect comes with its end
  attackPower: num,
  fireActorId: num,
  fireActor: ref<SBDActor>(),
  monsterSkillId: num,
  createTime: num,
  destroyTime: num, // 0: ends when it has left the view
  nextCheckTargetTime: num,
  attackMaxCount: num, // targets that it passes through, 0 for 1
  attackDoneActor: numMap<number>(), // those that it has hit, by time
  filterTarget: ref<ActorFilter>(),
  hitTarget: ref<BulletHit>(), // none: it touches nobody
  belongSkillType: num, // E_BattleSkillType of its hits
  belongSkillId: num,
  hitParamTag: text,
  zone: own(() => SBDWarnZone), // its rectangle gives the bullet's size
  showFollowZone: flag, // the picture is stretched to the zone
  lockZoneRadian: flag,
  lockZoneScaleX: flag,
  critRate: num,
  critPowerRate: num,
  powerRate: num, // of each hit, 0 for 1
  campIndex: num,
  autoRotationSpeed: num,
  param: ref<unknown>(), // at the free use of whoever fired it
}) {}
