/** Everything that has a place on the battlefield, and what all kinds of it have in common. Times are ms of world time. */
import type { SBDBase } from '../RecordBase';
import { battleRecord, flag, layered, link, num, numMap, own, readOften, ref, slot, text } from '../runtimeRecord';
import type { SBDBullet } from './bullet';
import type { SBDBattleSkill290000Statue } from './fieldSkillStates';
import type { SBDHero, SBDHeroEquipSkillPs, SBDNormalAttack } from './hero';
import { SBDDead } from './hit';
import type { SBDMapProp } from './mapProp';
import type { SBDMonster, SBDMonsterSkill128Copy } from './monster';
import type { SBDStorageDash } from './monsterSkillStates';
import type { SBDPlayer } from './player';
import { SBDBleed, SBDFrost, SBDSleep, SBDVertigo } from './status';
import type { SBDSummoned } from './summoned';
import type { SBDWorld } from './world';

/**
 * An actor has one component for its kind, and `living` when it has hit points. Maps keyed by a reason hold the time at
 * which it was entered; they count while they hold any.
 */
export class SBDActor extends battleRecord('SBDActor', {
  world: link<SBDWorld>(),
  actorMainType: num, // E_ActorMainType
  actorSubType: num, // E_IndependentType
  camp: num, // E_Camp
  aAName: text,
  createTime: num,
  dead: own(() => SBDDead),
  releaseSkill: own(() => SBDReleaseSkill),
  x: num,
  y: num,
  z: num, // height above the ground
  width: num, // without a size nobody finds the actor
  height: num,
  halfWidth: num,
  halfHeight: num,
  sizeSetDone: flag,
  logicForShowScale: num, // of the picture, 0 for 1
  attackDistance: layered,
  attackCD: layered, // ms between two normal attacks
  attackSpeed: layered, // a factor
  attackPower: layered,
  injuryFreeRate: layered, // share that is taken off every hit
  injuryFreeNum: layered,
  critRate: layered,
  critPowerRate: layered,
  normalAttackStopCrit: num,
  normalAttackRandomDirection: flag,
  move: own(() => SBDMove),
  inSky: flag,
  immunePhysicalDamage: numMap<string>(), // what every hit asks for
  immuneMagicDamage: numMap<string>(),
  canNotShow: numMap<string>(),
  vertigo: own(() => SBDVertigo),
  frost: own(() => SBDFrost),
  sleep: own(() => SBDSleep),
  bleed: own(() => SBDBleed),
  showConfig: own(() => SBDActorShowConfig),
  player: slot<SBDPlayer>(),
  hero: slot<SBDHero>(),
  summoned: slot<SBDSummoned>(),
  monster: slot<SBDMonster>(),
  bullet: slot<SBDBullet>(),
  prop: slot<SBDMapProp>(),
  attackTarget: slot<SBDAttackTarget>(),
  groundCollision: slot<SBDBase>(),
  living: slot<SBDLiving>(),
  storageDash: slot<SBDStorageDash>(), // a charge that a monster prepares or performs
  inMapBorderTime: num,
  inScreenView: flag, // as of the last rebuild of the collision tree
  campIndex: num, // 0 for the signed-in player's side
  needShowCircle: flag,
  justOneActionState: num, // unread
  heroEquipSkill: slot<SBDHeroEquipSkillPs>(),
}) {}

/** Actors as the systems of their kind know them: what every one of the kind has is typed as being there. */
export type PlayerActor = SBDActor & { readonly player: SBDPlayer; readonly living: SBDLiving };
export type HeroActor = SBDActor & { readonly hero: SBDHero };
export type SummonedActor = SBDActor & { readonly summoned: SBDSummoned; readonly living: SBDLiving };
export type MonsterActor = SBDActor & { readonly monster: SBDMonster; readonly living: SBDLiving };
export type BulletActor = SBDActor & { readonly bullet: SBDBullet };
export type PropActor = SBDActor & { readonly prop: SBDMapProp };
export type AttackTargetActor = SBDActor & { readonly attackTarget: SBDAttackTarget };

export class SBDLiving extends battleRecord('SBDLiving', {
  hp: readOften,
  maxHp: layered,
  healRate: layered,
  hpType: num, // E_BDHPType
  magicallyChange: numMap<string>(), // shown transformed
  passiveMove: numMap<string>(), // until when something moves the actor
}) {}

export class SBDMove extends battleRecord('SBDMove', {
  speed: layered, // a second
  speedFinal: num, // its last final value
  angle: num,
  radian: num,
  dx: num, // way of one step
  dy: num,
  activeTime: num, // the actor moved at this time
  radianUpdateTime: num,
  forceUpdateTime: num, // the picture is to turn now
  forceDoneTime: num,
  rotateFollow: flag, // the picture turns with the direction
  slowDown: flag,
  speedChanged: flag, // slowDown has to be looked at again
  canNotMove: numMap(),
  inSpecialMove: numMap(), // a skill moves the actor
}) {}

/** The action that an actor performs, if it does. */
export class SBDReleaseSkill extends battleRecord('SBDReleaseSkill', {
  doing: flag,
  skillId: num,
  lastReleaseSkillId: num,
  releaseIndex: num, // number of the action, negative once it was cut short
  senderActorId: num,
  actionName: text, // empty: the view chooses
  idleTime: num, // since the start of the last action
  passTime: num,
  actionCD: num, // how long it lasts, 0 while unknown
  actionPlayTime: num, // length of its animation, 0 while unknown
  actionLogicDuration: num,
  normalAttack: ref<SBDNormalAttack>(),
  normalAttackId: num,
  naMaxCount: num, // shots of a series of normal attacks
  naIndex: num,
  naSelTargetType: num, // 1: a series may hit the same target again at once
  naTarget: numMap<number>(), // targets of the series by the time they were hit
  special: numMap(), // whoever holds a key here keeps the action from ending
}) {}

export class SBDAttackTarget extends battleRecord('SBDAttackTarget', {
  type: num, // E_AttackTargetType
  attackCamp: num, // who may hit it
  statue: slot<SBDBattleSkill290000Statue>(),
  ms128Copy: slot<SBDMonsterSkill128Copy>(),
}) {}

/** How a view is drawn. Zeros and empty texts leave the choice to the view. */
export class SBDActorShowConfig extends battleRecord('SBDActorShowConfig', {
  type: num, // E_ActorShowType
  url: text,
  action: text,
  loop: num, // how often it plays, 0 for ever
  stayTime: num,
  layerZIndex: num, // E_BattleZIndex
  scaleX: num,
  scaleY: num,
  rotateAngle: num,
  anchorSet: num, // 1: across, 2: up, 3: both
  anchorX: num,
  anchorY: num,
  dx: num,
  dy: num,
  setWidth: num,
  setHeight: num,
  setWidthScale: num, // how far the art was stretched; nobody asks, as for the next
  setHeightScale: num,
  fixScale: flag,
  delay: num,
  timeScale: num,
  aniSpeed: num,
  aniYoyo: flag,
  humanoid: flag, // stands on its foot line
  autoDestroy: flag,
  imageExtendType: num, // E_ImageExtendType
  logicScale: num,
  connectActor: ref<SBDActor>(),
}) {}
