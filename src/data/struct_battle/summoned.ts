/** Creatures that heroes, skills and other creatures bring into the battle. */
import type { CDSummoned } from '../excel';
import { battleRecord, flag, layered, link, num, numMap, ownedMap, ref, refMap, slot } from '../runtimeRecord';
import type { RvoAgent } from '../rvo/RvoAgent';
import type { SBDActor, SummonedActor } from './actor';
import type { SBDNormalAttack } from './hero';
import type {
  SBDAiDiShengGhost,
  SBDDiaoChanBattery,
  SBDGeDouTu,
  SBDHuaMuLanSummoned,
  SBDLiuBeiSoldier,
  SBDMeiRenYu,
  SBDZhaDanRen,
} from './heroCreatureStates';

/**
 * Common state of a summoned unit, with the slots from `geDouTu` on for what only one kind needs;
 * a slot can be empty, so look before reading it. The unit owns its `normalAttack` entries, but
 * merely points to its owner and its target. `attackTarget` and `attackTargetId` describe the same
 * choice and have to change together, with id 0 when there is none. `campIndex` has to agree with
 * the `SBDSummonedMgr` that lists the unit. The `not…` flags are exceptions: an ordinary unit has
 * none of them set.
 */
export class SBDSummoned extends battleRecord('SBDSummoned', {
  config: link<CDSummoned>(),
  belongActor: link<SBDActor>(), // the owner
  campIndex: num,
  followDistance: layered,
  updateFunc: ref<(unit: SummonedActor, index: number) => void>(),
  updateFuncCallTime: numMap(),
  attackTarget: ref<SBDActor>(),
  attackTargetId: num, // 0 for no target
  attackTargetDone: flag,
  followActor: flag, // walks back to its owner
  findTargetTime: num, // 0 asks for a search
  targetDistance: num,
  skillReleaseCount: num,
  use20000AddTime: num,
  attackType: num, // E_NormalAttackType
  attackSubType: num,
  normalAttack: ownedMap<SBDNormalAttack, number>(),
  doNotAddCount: flag,
  notHaveHp: flag,
  notHitOrHealing: flag,
  notBeMonsterTarget: flag,
  canNotMove: flag,
  canNotAttack: flag,
  agent: slot<RvoAgent>(),
  geDouTu: slot<SBDGeDouTu>(),
  meiRenYu: slot<SBDMeiRenYu>(),
  zhaDanRen: slot<SBDZhaDanRen>(),
  liuBeiSoldier: slot<SBDLiuBeiSoldier>(),
  huaMuLanSoldier: slot<SBDHuaMuLanSummoned>(),
  dcBattery: slot<SBDDiaoChanBattery>(),
  adsGhost: slot<SBDAiDiShengGhost>(),
}) {}

/** The summoned units of one side. */
export class SBDSummonedMgr extends battleRecord('SBDSummonedMgr', {
  campIndex: num,
  campSummoned: refMap<SummonedActor, number>(),
}) {}
