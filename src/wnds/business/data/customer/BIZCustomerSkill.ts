// The skills of the customers. Each type has up to three; the later ones work when he is close enough to the player.
import { IAsync } from '../../../../api/event/IAsync';
import { MathUtils } from '../../../../api/math/MathUtils';
import { assign } from '../../../../api/utils/assign';
import { type CDBlockBuilding, CDCustomer } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { CustomerType, E_CustomerType, type GameReward } from '../../../../data/struct';
import {
  type CustomerActor,
  SBIZCusGiveTips,
  SBIZCusInvite,
  SBIZCusLeaveVenue,
  SBIZCusLoopAddRes,
  SBIZCusSkillCampHeroGiveRes,
  type SBIZWorld,
} from '../../../../data/struct_business';
import { random } from '../../../../engine';
import { E_BIZConfig, E_BIZCustomerSkillType, E_BIZVenueType, E_BIZWorldEvent, E_ResId } from '../../../../shared/enums';
import { CECustomer, CECustomerLevel } from '../../../../shared/excel_extend/customer';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { businessHooks } from '../businessHooks';
import { BIZCustomer_Mansion } from './BIZCustomer_Mansion';
import { clearParts, setPart } from './parts';
import { BIZCustomer_Venue } from './venue/BIZCustomer_Venue';

/**
 * Turns the skills in a customer's configuration into effects in the running business. A call to
 * process gathers the parameter lists of one kind that his level has opened and hands them to the
 * handler of that kind in SKILLS. Handlers for payments add to the caller's `extra`, while others
 * attach a part to the customer, such as a tip, an invitation or a payment in portions, which
 * later steps use up. Portions are paid over game time by update, or at once by payRest. The world
 * also keeps a level and a tip for the customer types, set by init and renewed when favorability
 * lifts a type to another level.
 */
const kind = E_BIZCustomerSkillType;
const { PERCENT_BASE } = E_BIZConfig;
const PORTION_MS = 618;
/**
 * Putting and removing the stop must use the same key, or he would stay held after the last
 * portion.
 */
const STANDING_REASON = 'CUSTOMER_LOOP_ADD_RES';

interface Context {
  /** The payment that is being made; skills add to `extra`. */
  readonly base?: GameReward;
  /**
   * Kept apart from `base` so that skills add up and don't multiply: with a base of 100, factors 2
   * and 3 put 100 and 200 here, whichever acts first.
   */
  readonly extra?: GameReward;
  /** The shop that is paid. */
  readonly building?: CDBlockBuilding;
}

interface Case extends Context {
  readonly actor: CustomerActor;
  /** Parameters. Lists among them end with a 0. */
  readonly p: readonly number[];
  /** How close the player and this customer are. */
  readonly level: number;
}

export class BIZCustomerSkill {
  static init(world: SBIZWorld): void {
    const { customerMgr } = world;
    const { typeInfo } = MyServer.sdPlayer.business.customerMgr;
    for (const id of typeInfo.getKeys()) initGiveTipsCount(world, id);
    IAsync.on(CustomerType.EVENT_ID, world, (id: number, property: number) => {
      // Other properties raise the same event, and types without an entry for the player are
      // passed over.
      const isCloser = property === E_CustomerType.FAVORABILITY && typeInfo.get(id);
      // The level stored in the world is still the old one here. Tips depend on the level, not on
      // the favorability itself, so a change within one level needs no new count.
      if (isCloser && BIZCustomerSkill.getCustomerLevel(id) !== customerMgr.getCustomerLevel(id)) initGiveTipsCount(world, id);
    });
  }

  /** How close the player and a customer are. */
  static getCustomerLevel(customerId: number): number {
    // A type that the player doesn't know counts as favorability 0.
    const { favorability = 0 } = MyServer.sdPlayer.business.customerMgr.getTypeInfo(customerId) ?? {};
    return CECustomerLevel.getCustomerLevel(customerId, favorability)?.level ?? 0;
  }

  /** Lets the skills of a kind act. True when one has; for a payment this means that it has grown. */
  static process(actor: CustomerActor, type: E_BIZCustomerSkillType, context: Context = {}): boolean {
    const { config, angry } = actor.customer;
    // Anger switches off whatever would go through here, whatever his level.
    if (angry) return false;
    const level = BIZCustomerSkill.getCustomerLevel(config.id);
    const act = SKILLS[type];
    let hasActed = false;
    for (const p of openSkills(config, type, level)) {
      // The call stands before the `||` on purpose: the other way round, the first success would
      // keep the later skills from acting.
      if (act) hasActed = act({ ...context, actor, p, level }) || hasActed;
      else console.warn(`未实现的技能类型 ${type} -> ${describe(config, type)}`);
    }
    return hasActed;
  }

  /** What he adds to the chance that he goes on to the street. */
  static getStreetChance({ customer: { config, angry } }: CustomerActor): number {
    const level = BIZCustomerSkill.getCustomerLevel(config.id);
    const skills = angry ? [] : openSkills(config, kind.RecruitGotoStreet, level);
    // The result is a fraction to be compared with random(), and several skills add up. Base 500
    // and 100 more for each level give 800 / PERCENT_BASE at level 3.
    return skills.reduce((sum, [base = 0, more = 0]) => sum + (base + more * level) / PERCENT_BASE, 0);
  }

  /** Pays the next portion of what a skill gives again and again. */
  static update(actor: CustomerActor): void {
    const payment = actor.customer.loopAddRes;
    // One portion at most for each call, and the wait starts anew from the time of payment, so a
    // late call doesn't catch up on missed portions.
    if (payment && actor.world.gameTime - payment.lastTime >= PORTION_MS) payPortion(actor, payment);
  }

  /** Pays at once what would still come. */
  static payRest(actor: CustomerActor): void {
    // The field is read again after each portion, because the last one clears the part and thereby
    // ends the loop.
    for (let rest = actor.customer.loopAddRes; rest; rest = actor.customer.loopAddRes) payPortion(actor, rest);
  }
}

function payPortion(actor: CustomerActor, payment: SBIZCusLoopAddRes): void {
  const { world, moveInfo } = actor;
  SDReward.addResNum(MyServer.sdPlayer.business.income.unConfirm, payment.resId, payment.resNum);
  world.dispatch(E_BIZWorldEvent.ShowCustomerSkillLoopAddRes, actor);
  payment.lastTime = world.gameTime;
  // Counts down after paying: with unAdd at 3, the first two calls return here and the third goes
  // on to clean up.
  if (--payment.unAdd > 0) return;
  // Must be read before clearParts takes the part away from him.
  const hasStood = payment.stopMove;
  moveInfo.removeStop(STANDING_REASON);
  clearParts(actor, 'loopAddRes');
  // Only who was held by the payment needs to be sent on; who walked meanwhile keeps his way. The
  // mansion is checked because its walking code uses data that belongs to that venue.
  if (hasStood && actor.currVenue.venue.venueType === E_BIZVenueType.Mansion) BIZCustomer_Mansion.gotoVenueOrStroll(actor);
}

/**
 * A handler tells whether it acted. RecruitGotoStreet has no entry, since getStreetChance reads
 * its parameters directly; sending it through process would just log the warning.
 */
const SKILLS: Partial<Record<number, (one: Case) => boolean>> = {
  // The tip is only attached here. It reaches the income later, when he has stood at its place in
  // the mansion.
  [kind.GiveTip]({ actor, p, level }) {
    const tips = SBIZCusGiveTips.create();
    tips.resNum = tipOf(p, level);
    setPart(actor, 'giveTips', tips);
    return true;
  },
  // The payment parameters start behind the list: in [4, 7, 0, 300, 2, 1, 50] device 7 is found,
  // and the chance is read from index 3.
  [kind.VenueUseDeviceDrop]: (one) => lists(one.p, getDeviceType(one)) && giveResByRate(one, behindList(one.p)),
  [kind.VenueConsumeGiveRes]: (one) => lists(one.p, one.actor.currVenue.venue.venueType) && giveResByRate(one, behindList(one.p)),
  [kind.RecruitRecoverHuoLi]: recruitRecoverHuoLi,
  [kind.RecruitGiveRes](one) {
    if (!giveVenueAddRes(one, 0)) return false;
    const { customer, moveInfo, world } = one.actor;
    // The flag makes payPortion send him on after the last portion, and tells the mansion to stop
    // his walk now.
    if (customer.loopAddRes) customer.loopAddRes.stopMove = true;
    moveInfo.putStop(STANDING_REASON, world.gameTime);
    return true;
  },
  [kind.LeaveVenueGiveRes]: leaveVenueGiveRes,
  [kind.StreetBuildingConsumeGiveRes]: (one) => lists(one.p, one.building?.id) && giveAllResByRate(one, behindList(one.p)),
  [kind.RecruitCustomer]: recruitCustomer,
  [kind.RecruitCampHeroGiveRes]: recruitCampHeroGiveRes,
  [kind.DayNightWeatherMoodGiveRes]: dayNightWeatherMoodGiveRes,
  [kind.StreetBuildingGoodPlanGiveRes](one) {
    const { streetManage } = MyServer.sdPlayer.business.streetMgr;
    const { id = 0 } = one.building ?? {};
    // Both the right and the selected plan of the building must be set; without a building the id
    // is 0.
    const isPlanned = streetManage.getRightBuilding(id) > 0 && streetManage.getSelectBuilding(id) > 0;
    return (isPlanned || E_BIZConfig.DebugCustomerSkill > 0) && giveAllResByRate(one, 0);
  },
  [kind.StreetConsumeGiveRes]: (one) => giveAllResByRate(one, 0),
  [kind.VenueUseDeviceDropNumRes]: (one) => lists(one.p, getDeviceType(one)) && giveResByRateAndNum(one, behindList(one.p)),
  [kind.SureToVisitVenue]({ actor, p }) {
    // Any count above 0 makes the mansion treat an open hall as wanted, even when he has seen as
    // many as he meant to.
    for (const venue of p) actor.customer.putHaveToVisitVenue(venue, 1);
    return p.length > 0;
  },
  [kind.SureToVisitStreetBuilding]({ actor, p }) {
    // One open building among these takes him to the street without a draw, unless he is angry.
    for (const building of p) actor.customer.putHaveToVisitBuilding(building, 1);
    return p.length > 0;
  },
};

function describe({ s1, s1Desc, s2, s2Desc, s3Desc }: CDCustomer, type: E_BIZCustomerSkillType): string {
  if (type === s1) return s1Desc;
  return type === s2 ? s2Desc : s3Desc;
}

/** Parameters of the skills of this kind that work already. */
function openSkills({ s1, p1, s2, p2, s3, p3 }: CDCustomer, type: E_BIZCustomerSkillType, level: number): (readonly number[])[] {
  // In debugging, one kind replaces the whole configuration: everyone has it with sample
  // parameters at any level, and other kinds yield nothing.
  if (E_BIZConfig.DebugCustomerSkill) return type === E_BIZConfig.DebugCustomerSkill ? [getSample(type)] : [];
  const { openSecondSkillLevel, openThirdSkillLevel } = BusinessConstant;
  const open: (readonly number[])[] = [];
  // The first skill needs no level. The lists keep the order of the slots, which matters to
  // callers that take just the first.
  if (s1 === type) open.push(p1);
  if (s2 === type && level >= openSecondSkillLevel) open.push(p2);
  if (s3 === type && level >= openThirdSkillLevel) open.push(p3);
  return open;
}

/** As the first customer has it who has the skill at all. */
function getSample(type: E_BIZCustomerSkillType): readonly number[] {
  const all = CDCustomer.dataMap
    .getValues()
    .flatMap(({ s1, p1, s2, p2, s3, p3 }) => [[s1, p1] as const, [s2, p2] as const, [s3, p3] as const]);
  // Here `kind` is the type in the slot and hides the constant of the same name above.
  return all.find(([kind]) => kind === type)?.[1] ?? [];
}

// ---- parameters ----

/** Whether the list that they begin with names the id. */
const lists = (p: readonly number[], id = 0): boolean => id > 0 && p.indexOf(id) >= 0 && p.indexOf(id) < p.indexOf(0);
/**
 * Without a 0 this gives 0, the start of the list, so ask `lists` first: it is false when the 0 is
 * missing.
 */
const behindList = (p: readonly number[]): number => p.indexOf(0) + 1;

/**
 * The count is that of the whole array, so callers add the payment's parameters to the index where
 * it starts.
 */
function has({ p, actor }: Case, count: number): boolean {
  if (p.length >= count) return true;
  console.warn(`${actor.customer.config.name} 的技能参数 ${p} 格式错误.`);
  return false;
}

/**
 * A debug rate other than 0 replaces the computed one, including what the levels add.
 */
const rolls = (rate: number): boolean => MathUtils.random(0, PERCENT_BASE) <= (E_BIZConfig.DebugCustomerSkillRate || rate);
/**
 * When he uses no device this is 0, which `lists` never accepts.
 */
const getDeviceType = ({ actor }: Case): number => BIZCustomer_Venue.getUseDevice(actor)?.usingDevice.device.typeConfig.id ?? 0;

// ---- payments: chance, factor or number, [resource,] chance for each level ----

/** One resource as many times over. */
function giveResByRate(one: Case, at: number): boolean {
  const { p, base, extra, level, actor } = one;
  if (!has(one, at + 4) || !base || !extra) return false;
  const [rate, factor, resId, more] = p.slice(at);
  // Only the increase goes to `extra`: 100 with factor 3 adds 200.
  const amount = base.getRes(resId) * (factor - 1);
  // A payment without this resource, or a factor of 1, ends here before the draw and doesn't count
  // as grown.
  if (!amount || !rolls(rate + more * level)) return false;
  SDReward.addResNum(extra, resId, amount);
  actor.customer.needAddShowResId = resId;
  return true;
}

/** All resources as many times over. */
function giveAllResByRate(one: Case, at: number): boolean {
  const { p, base, extra, level } = one;
  if (!has(one, at + 3) || !base || !extra) return false;
  // There is no resource among these parameters, so the part for the levels comes third, not
  // fourth.
  const [rate, factor, more] = p.slice(at);
  if (factor === 1 || !rolls(rate + more * level)) return false;
  // Reads from `base` and writes to `extra`, so what an earlier skill added isn't multiplied
  // again.
  for (const resId of base.getResKeys()) SDReward.addResNum(extra, resId, base.getRes(resId) * (factor - 1));
  return true;
}

/**
 * A fixed number instead of a factor, so it needs no `base`. The level raises the chance, not the
 * number.
 */
function giveResByRateAndNum(one: Case, at: number): boolean {
  const { p, extra, level, actor } = one;
  if (!has(one, at + 4) || !extra) return false;
  const [rate, count, resId, more] = p.slice(at);
  if (!count || !rolls(rate + more * level)) return false;
  SDReward.addResNum(extra, resId, count);
  actor.customer.needAddShowResId = resId;
  return true;
}

/** What the place earns in coins, several times: in the mansion that of all halls. */
function giveVenueAddRes(one: Case, at: number): boolean {
  const { p, level, actor } = one;
  if (!has(one, at + 4)) return false;
  // The third parameter is skipped, as the resource is fixed to coins below.
  const [rate, count, , more] = p.slice(at);
  const { currVenue, world } = actor;
  const isMansion = currVenue.venue.venueType === E_BIZVenueType.Mansion;
  const places = isMansion ? world.getVenueValues().filter(({ venue }) => venue.venueType < E_BIZVenueType.AutoInc) : [currVenue];
  const resNum = places.reduce((sum, { venue }) => sum + venue.addCoinV, 0);
  if (!resNum || !count || !rolls(rate + more * level)) return false;
  // The sum is paid in full with each portion: halls that earn 10 and 20 with a count of 3 give
  // three times 30.
  setPart(actor, 'loopAddRes', assign(SBIZCusLoopAddRes.create(), { unAdd: count, resId: E_ResId.Coin, resNum }));
  return true;
}

// ---- skills with rules of their own ----

/** Collects what he would pay in portions and gives it at the exit. */
function leaveVenueGiveRes(one: Case): boolean {
  const { actor, p } = one;
  const { customer, currVenue } = actor;
  if (!lists(p, currVenue.venue.venueType) || !giveVenueAddRes(one, behindList(p)) || !customer.loopAddRes) return false;
  const { resId, resNum, unAdd } = customer.loopAddRes;
  // An existing part is used again, so rewards of several skills gather in it.
  const leaving = customer.leaveVenue ?? SBIZCusLeaveVenue.create();
  customer.leaveVenue = leaving;
  SDReward.addResNum(leaving.reward, resId, resNum * unAdd);
  customer.needAddShowResId = resId;
  // The portions served only to work out the total, such as 3 times 30 = 90. Left in place, update
  // would pay them as well.
  clearParts(actor, 'loopAddRes');
  return true;
}

async function askForVitality({ actor, p, level }: Case): Promise<void> {
  const { world, uniqId, customer } = actor;
  const worldId = world.uniqId;
  // Counted from level 1, unlike the payments above: 5 with 2 more for each level makes 9 at level
  // 3.
  const vitalityNum = p[1] + p[3] * (level - 1);
  const request = { customerId: customer.config.id, vitalityNum };
  const reply = await MyServer.report('business/customer/RecoverVitalityByCustomer', request);
  // World and customer may have changed while the reply was under way, so both ids are compared
  // with those noted before the request.
  if (reply.isSucc && world.isSame(worldId) && actor.isSame(uniqId))
    world.dispatch(E_BIZWorldEvent.CustomerSkillAddVitality, actor, vitalityNum, reply.res.addV ?? 0);
}

/** The server grants it, so the payment doesn't count as grown. */
function recruitRecoverHuoLi(one: Case): boolean {
  if (has(one, 4) && random() <= (one.p[0] + one.p[2] * (one.level - 1)) / PERCENT_BASE) askForVitality(one);
  return false;
}

function recruitCustomer(one: Case): boolean {
  const { actor, p, level } = one;
  if (!has(one, 5)) return false;
  const [rate, count, starLevel, moreRate, moreCount] = p;
  // Both number and chance grow with the full level: 1 with 1 more for each level calls 3
  // customers at level 2.
  const unRecruit = count + moreCount * level;
  // Nothing is attached when no customer type is listed for the star level. The mansion later
  // narrows the choice to types that the player knows.
  if (!unRecruit || !CECustomer.underLevelMap.get(starLevel)?.length || !rolls(rate + moreRate * level)) return false;
  if (actor.customer.invite) console.warn('吆喝重复.');
  setPart(actor, 'invite', assign(SBIZCusInvite.create(), { unRecruit, starLevel }));
  return true;
}

/** The first of his camps that has a hero at work here counts. */
function recruitCampHeroGiveRes(one: Case): boolean {
  const { actor, p } = one;
  const heroes = actor.currVenue.venue.heroSkillInfo.getHeroValues();
  // Without a 0 the whole array is searched for camps.
  const end = p.includes(0) ? p.indexOf(0) : p.length;
  const isHere = (camp: number): boolean => E_BIZConfig.DebugCustomerSkill > 0 || heroes.some(({ hero }) => hero.config.camp === camp);
  const at = p.findIndex((camp, i) => i < end && isHere(camp));
  if (at < 0 || !giveAllResByRate(one, at + 1)) return false;
  setPart(actor, 'campHeroGiveRes', SBIZCusSkillCampHeroGiveRes.create());
  return true;
}

/** Condition, its value, kind of the list, the list, then factor and resource: there is no chance but that of the levels. */
function dayNightWeatherMoodGiveRes(one: Case): boolean {
  const [condition, value, listKind, ...p] = one.p;
  // Kind 1 means that the list holds venue types, otherwise ids of street buildings. Without a
  // building the place is undefined and the list doesn't match.
  const place = listKind === 1 ? one.actor.currVenue.venue.venueType : one.building?.id;
  // A condition outside 1 to 3 counts as met, and the environment isn't asked.
  const isMet = condition < 1 || condition > 3 || businessHooks.getEnvironment(condition) === value;
  // Starts at the closing 0 itself, which is then read as the base chance. In [5, 0, 3, 1, 200]
  // the payment is chance 0, factor 3, resource 1 and 200 for each level, thus 400 at level 2.
  return isMet && lists(p, place) && giveResByRate({ ...one, p }, p.indexOf(0));
}

// ---- tips ----

const tipOf = ([base = 0, more = 0]: readonly number[], level: number): number => Math.floor(base + more * level);

function initGiveTipsCount({ customerMgr }: SBIZWorld, id: number): void {
  const config = CDCustomer.getData(id);
  const level = BIZCustomerSkill.getCustomerLevel(id);
  // Only the first open tip skill counts for the total; without a configuration or such a skill
  // the tip is 0.
  const [p] = config ? openSkills(config, kind.GiveTip, level) : [];
  const tips = p ? tipOf(p, level) : 0;
  // This stored level is what the listener in init compares with, so it must be renewed together
  // with the tips.
  customerMgr.putCustomerLevel(id, level);
  // Adjusts the running total by the difference, taking the return value as the former tip: from 5
  // to 8 adds 3. Repeating it with the same level thus changes nothing.
  customerMgr.tipsCount += tips - customerMgr.putCustomerTips(id, tips);
}
