/** Heroes, their teams and their equipment. Heroes are keyed by their configuration id: each is owned once. */
import { CDEquipBasic, CDHeroBase } from '../excel';
import { stateRecord } from '../StateRecord';
import { Bool, derived, Int32, map, record, records, Uint8, Uint16, Uint32 } from '../stateFields';

export class HeroMgr extends stateRecord('HeroMgr', {
  hero: [0, records(Uint32, () => Hero)],
  unRecruitHero: [1, records(Uint32, () => UnRecruitHero)],
  startingHero: [2, record(() => StartingTeam)],
  heroTeam: [3, records(Uint8, () => HeroTeam)],
  integralLevel: [4, Uint16], // chests of the roster that were claimed
  onBattleTeam: [5, Uint8], // the formation in use
  maxUseRes: [6, map(Uint32, Uint32)],
  heroEquipMgr: [7, record(() => HeroEquipMgr)],
  battleTeamSiteStatus: [8, map(Uint32, Uint32)], // by seat, above 0 when it was opened
}) {}
export const E_HeroMgr = HeroMgr.index;

/** A battle formation: heroes by seat. An empty seat is absent, 0 or -1. */
export class HeroTeam extends stateRecord('HeroTeam', { teamId: [0, Uint8], hero: [1, map(Uint8, Int32)] }) {}

/** The team that leads the business: heroes by place, empty ones as in a formation. */
export class StartingTeam extends stateRecord('StartingTeam', {
  hero: [0, map(Uint8, Int32)],
  isActive: [1, Bool],
  level: [2, Uint16],
}) {}

/** A hero who waits in the mansion to be recruited. */
export class UnRecruitHero extends stateRecord('UnRecruitHero', { heroId: [0, Uint32] }) {}

export class Hero extends stateRecord('Hero', {
  configId: [0, Uint32],
  starLevel: [1, Uint8],
  level: [2, Uint16],
  receivedIntegralLevel: [3, Uint8], // star up to which his roster points were collected
  receivedIntegral: [4, Uint32],
  heroAgent: [5, record(() => HeroAgent)],
  subStarLevel: [6, Uint8], // step within the star
  workLevel: [7, Uint16],
  equip: [8, map(Uint8, Uint32)], // id of the piece worn by E_HeroEquipPart
  basicConfig: [9, derived(({ configId }: { configId: number }) => CDHeroBase.getData(configId))],
}) {}
export const E_Hero = Hero.index;

/** The hero as an agent of customer events. */
export class HeroAgent extends stateRecord('HeroAgent', {
  eventCount: [0, map(Uint8, Uint32)],
  experience: [1, Uint16],
  receivedLevelReward: [2, Uint16],
  tag: [3, map(Uint32, Uint32)], // unlocked labels; the value is the id once more
}) {}
export const E_HeroAgent = HeroAgent.index;

export class HeroEquipMgr extends stateRecord('HeroEquipMgr', {
  heroEquip: [0, records(Uint32, () => HeroEquip)],
  noConfirmEquipId: [1, Uint32], // the piece whose recast waits for the player's decision
  noConfirmRandomAttr: [2, records(Uint8, () => HeroEquipAttr)],
  synthesisRateAdd: [3, map(Uint8, Uint32)], // by colour of the result
}) {}
export const E_HeroEquipMgr = HeroEquipMgr.index;

export class HeroEquip extends stateRecord('HeroEquip', {
  id: [0, Uint32],
  configId: [1, Uint32],
  level: [2, Uint16],
  quenchLevel: [3, Uint16],
  randomAttr: [4, records(Uint8, () => HeroEquipAttr)],
  randomSkill: [5, map(Uint8, Uint32)],
  heroId: [6, Uint32], // who wears it, 0 when nobody does
  isLock: [7, Bool],
  basicConfig: [8, derived(({ configId }: { configId: number }) => CDEquipBasic.getData(configId))],
}) {}
export const E_HeroEquip = HeroEquip.index;

export class HeroEquipAttr extends stateRecord('HeroEquipAttr', {
  attrType: [0, Uint32], // E_AttrAddType
  attrId: [1, Uint32],
  attrValue: [2, Uint32],
}) {}
export const E_HeroEquipAttr = HeroEquipAttr.index;
