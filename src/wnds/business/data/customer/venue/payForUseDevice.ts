// What a customer pays for the use of a device.
import { CDAbilityChamberLevel, type CDDeviceType, type CDGameComponentLevel } from '../../../../../data/excel';
import { MyServer } from '../../../../../data/MyServer';
import { GameReward } from '../../../../../data/struct';
import type { CustomerActor, DeviceActor, VenueActor } from '../../../../../data/struct_business';
import { random } from '../../../../../engine';
import {
  E_BIZActorEvent,
  E_BIZCustomerSkillType,
  E_BIZVenueType,
  E_BIZWorldEvent,
  E_PlayerPropertyId,
  E_ResId,
} from '../../../../../shared/enums';
import { CEPlayerExp } from '../../../../../shared/excel_extend/player';
import { CEGameComponentLevel } from '../../../../../shared/excel_extend/smallGame';
import { SDPlayer } from '../../../../../shared/server_data/SDPlayer';
import { SDReward } from '../../../../../shared/server_data/SDReward';
import { SDTask } from '../../../../../shared/server_data/SDTask';
import { BIZWorld } from '../../BIZWorld';
import { BIZHeroSkill } from '../../hero/BIZHeroSkill';
import { BIZReward } from '../../venue/BIZReward';
import { BIZCustomer } from '../BIZCustomer';
import { BIZCustomerSkill } from '../BIZCustomerSkill';

/**
 * Adds up what one use of a device brings in and sends it to the pile of that device. One bag,
 * `total`, is handed from step to step and takes the primary price, the price of a paid device and
 * a fixed income from the player's properties. `extra` is handed to the skills of customer and
 * heroes and joins `total` just before the payment. The order counts, since each customer skill
 * gets the sum reached so far as its base.
 */
const { Coin, Book } = E_ResId;
const { RecruitCampHeroGiveRes, VenueUseDeviceDrop, VenueUseDeviceDropNumRes, VenueConsumeGiveRes } = E_BIZCustomerSkillType;

/** The payment flies to the pile of the device, in portions when a skill of the customer has added to it. */
export function payForUseDevice(actor: CustomerActor, device: DeviceActor): void {
  const { currVenue: hall, world } = actor;
  const { typeConfig } = device.device;
  const total = GameReward.create();
  const extra = GameReward.create();
  let hasSkillPaid = false;
  const useSkills = (...kinds: readonly E_BIZCustomerSkillType[]): void => {
    // The call stands before `||`, so a kind is processed even when an earlier one has returned
    // true. The other way round, the first success would skip the rest.
    for (const kind of kinds) hasSkillPaid = BIZCustomerSkill.process(actor, kind, { base: total, extra }) || hasSkillPaid;
  };
  hall.dispatch(E_BIZActorEvent.UpdateResSpeed);
  if (typeConfig.isPrimary) {
    payPrimary(hall, total);
    useSkills(RecruitCampHeroGiveRes);
  }
  // Not an else: a device that is both primary and paid brings both amounts, and its second group
  // of skills sees the two together as the base.
  if (typeConfig.isPay) {
    payDevice(hall, device, total);
    useSkills(VenueUseDeviceDrop, VenueUseDeviceDropNumRes);
  }
  useSkills(VenueConsumeGiveRes);
  BIZHeroSkill.addUseDevicePay(actor, extra);
  // Comes after the last skill, so this income is not part of the base that skills are handed.
  addFixedIncome(hall, total);
  SDReward.joinReward(extra, total);
  if (!SDReward.isResEmpty(total)) {
    const pay = (part: GameReward): void => BIZReward.addDeviceFlyPay(hall, device, actor, part);
    if (hasSkillPaid) BIZCustomer.loopAddRes(actor, total, pay);
    else pay(total);
    world.dispatch(E_BIZWorldEvent.CustomerPayForUseDevice, actor, total);
  }
  total.destroy();
  extra.destroy();
}

/** In coins or in books. */
function payPrimary({ venue, world }: VenueActor, total: GameReward): void {
  // The tests run from left to right, so chance is asked only when the venue has books to give and
  // the main quest allows them.
  const inBooks = venue.addBookV > 0 && SDTask.isMainQuestCanDropBook(MyServer.sdPlayer) && random() < world.bookExistRatioV;
  SDReward.addResNum(total, inBooks ? Book : Coin, inBooks ? venue.addBookV : venue.addCoinV);
  // The choice between books and coins is made once and holds for the upgrades too. With 3 books
  // from the venue and upgrades worth 1 and 0, the customer leaves 4 books and no coins.
  for (const row of getComponents(venue.venueType)) add(total, inBooks ? Book : Coin, inBooks ? row.addVenueBook : row.addVenueCoin);
}

function payDevice({ venue: { venueType } }: VenueActor, { device }: DeviceActor, total: GameReward): void {
  const { typeConfig, addCoinUsedV } = device;
  // Without a price of its own the device only raises a tip. The additions below still run, so its
  // use can bring coins all the same.
  if (addCoinUsedV > 0) add(total, Coin, addCoinUsedV);
  else BIZWorld.addOnceTip(`设施 ${typeConfig.name} 设置为付费设施，但是 add coin use === 0`);
  if (venueType === E_BIZVenueType.AbilityChamber) payAbility(typeConfig, total);
  for (const row of getComponents(venueType)) if (row.deviceType === typeConfig.id) add(total, Coin, row.addCoinUsed);
}

/** There the upgrades of the hall's game hold the coins themselves. */
function payAbility({ id }: CDDeviceType, total: GameReward): void {
  const game = MyServer.sdPlayer.business.getVenue(E_BIZVenueType.AbilityChamber)?.venueGame;
  // With components holding 5 and 8 for this device and 3 for another one, 13 coins are added.
  for (const component of game?.getComponentKeys() ?? [])
    if (CDAbilityChamberLevel.getData(component)?.deviceType === id) add(total, Coin, game?.getComponent(component) ?? 0);
}

/** What the upgrades of the hall's game have reached. */
function getComponents(venueType: number): CDGameComponentLevel[] {
  const rows = CEGameComponentLevel.venueGameComponentLevel.get(venueType);
  const game = MyServer.sdPlayer.business.getVenue(venueType)?.venueGame;
  // The ability chamber is left out because its stored values are amounts, which would be mistaken
  // for row keys below.
  if (!game || !rows || venueType === E_BIZVenueType.AbilityChamber) return [];
  // A component without a row for its present value turns into an empty list, which flatMap drops.
  return game.getComponentKeys().flatMap((component) => rows.get(component)?.get(game.getComponent(component)) ?? []);
}

function addFixedIncome({ venue: { venueType } }: VenueActor, total: GameReward): void {
  const dimensions = CEPlayerExp.addIncomeFixedNumMap.get(venueType);
  if (!dimensions) return;
  // Counts through the enum, both ends included, so the properties from Charm to Tenacity have to
  // keep consecutive numbers.
  for (let dimension = E_PlayerPropertyId.Charm; dimension <= E_PlayerPropertyId.Tenacity; dimension++) {
    // Just the entry of the level reached now is paid; entries of lower levels are not added to
    // it.
    const amounts = dimensions.get(dimension)?.get(SDPlayer.calculatePlayerLevel(MyServer.sdPlayer, dimension));
    for (const resId of amounts?.getKeys() ?? []) add(total, resId, amounts?.get(resId) ?? 0);
  }
}

function add(total: GameReward, resId: number, amount: number): void {
  if (amount > 0) SDReward.addResNum(total, resId, amount);
}
