// What a customer pays for his visit to a shop.
import { MathUtils } from '../../../../api/math/MathUtils';
import type { CDBlockBuilding, CDBlockBuildingLevel } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { GameReward } from '../../../../data/struct';
import type { BuildingActor, CustomerActor, StreetActor } from '../../../../data/struct_business';
import { random } from '../../../../engine';
import { E_BIZActorEvent, E_BIZConfig, E_BIZCustomerSkillType, E_ResId } from '../../../../shared/enums';
import { CEBlockBuildingLevel } from '../../../../shared/excel_extend/street';
import { BusinessConstant } from '../../../../shared/server_data/SDConstant';
import { SDHero } from '../../../../shared/server_data/SDHero';
import { SDReward } from '../../../../shared/server_data/SDReward';
import { SDStreet } from '../../../../shared/server_data/SDStreet';
import { BIZStreet } from '../street/BIZStreet';
import { clampRewardRes, joinBuildingReward } from '../street/streetReports';
import { BIZReward } from '../venue/BIZReward';
import { BIZCustomer } from './BIZCustomer';
import { BIZCustomerSkill } from './BIZCustomerSkill';

/**
 * Works out the payment for one visit and hands it on to be booked and shown. `addPrice` puts the
 * basic price into `total`, and the customer's skills get that as their base, with `extra` for
 * what they add. Hero and rate bonuses then work on `total` alone; only afterwards is `extra`
 * joined to it. Rounding and the limit come last, so that what is booked is what is shown.
 */
const { Coin, Book, StarSoul, EnergyShards } = E_ResId;
const kind = E_BIZCustomerSkillType;
const SKILLS = [
  kind.StreetBuildingConsumeGiveRes,
  kind.StreetBuildingGoodPlanGiveRes,
  kind.StreetConsumeGiveRes,
  kind.DayNightWeatherMoodGiveRes,
];
/** Weights of coins and of what the shop is known for, where its row has none. */
const USUAL_WEIGHTS = [20, 80];

/** Whether he has paid anything. What skills of the customer have added flies in portions. */
export function customerPayForVisitBuilding(actor: CustomerActor, shop: BuildingActor): boolean {
  const { sdPlayer } = MyServer;
  const street = actor.currVenue as StreetActor;
  const { config } = shop.building;
  const level = CEBlockBuildingLevel.getBuildingLevelConfig(config, sdPlayer);
  // Returns before the count goes up: a closed shop, or one without a level row, has neither a
  // visit nor a payment.
  if (!level || !SDStreet.isBuildingOpen(sdPlayer, config.id)) return false;
  const visits = street.venue.street;
  // The visit counts even if he pays nothing in the end. The count is raised before the event, so
  // listeners already see the new number.
  visits.putVisitCustomerCount(config.id, visits.getVisitCustomerCount(config.id) + 1);
  shop.dispatch(E_BIZActorEvent.UpdateResSpeed);
  const total = GameReward.create();
  const extra = GameReward.create();
  addPrice(config, level, total);
  let hasSkillPaid = false;
  // `process` has to stand to the left of `||`. The other way round, the first skill that pays
  // would keep the later ones from running.
  for (const skill of SKILLS)
    hasSkillPaid = BIZCustomerSkill.process(actor, skill, { base: total, extra, building: config }) || hasSkillPaid;
  SDHero.processSkillAddStreetReward(sdPlayer, config, total);
  SDStreet.processAddRewardRate(sdPlayer, total, config);
  SDReward.joinReward(extra, total);
  // The server takes whole amounts only.
  for (const [i, resId] of total.getResKeys().entries()) total.putRes(resId, Math.floor(total.getResValues()[i]));
  // `hasPaid` is read after this, so a payment that the limit or the rounding brings down to
  // nothing counts as none.
  clampRewardRes(config, total);
  const hasPaid = !SDReward.isResEmpty(total);
  if (hasPaid) {
    // The whole amount is joined once, here; the branch below only settles whether it flies in one
    // piece or in portions.
    joinBuildingReward(config.id, total);
    const pay = (part: GameReward): void => BIZReward.addBuildingFlyPay(street, shop, actor, part);
    if (hasSkillPaid) BIZCustomer.loopAddRes(actor, total, pay);
    else pay(total);
  }
  total.destroy();
  extra.destroy();
  return hasPaid;
}

/** The income of a minute, in coins or in what the shop is known for; now and then an item. */
function addPrice({ id, dropRate }: CDBlockBuilding, level: CDBlockBuildingLevel, total: GameReward): void {
  // A row with fewer than two weights falls back to the usual ones. With 20 and 80, coins come up
  // when the draw is below 20 / 100, about one visit in five.
  const [coins, others] = dropRate.length >= 2 ? dropRate : USUAL_WEIGHTS;
  // The first of these that isn't zero wins. If all three are zero it is coins, whichever way the
  // draw goes.
  const known = level.martial ? Book : level.starSoul ? StarSoul : level.energy ? EnergyShards : Coin;
  const resId = random() < coins / (coins + others) ? Coin : known;
  const fixed: Partial<Record<number, number>> = {
    [Coin]: level.coin,
    [Book]: level.martial,
    [StarSoul]: level.starSoul,
    [EnergyShards]: level.energy,
  };
  // A shop or resource without an entry in the map has speed 0, and so adds 0 when the price goes
  // by speed.
  const bySpeed = (BIZStreet.buildingResSpeedMap.get(id)?.get(resId) ?? 0) * BusinessConstant.streetIncomeRate;
  // No income a minute tells of star souls.
  const isBySpeed = E_BIZConfig.ResUseSpeed && resId !== StarSoul;
  SDReward.addResNum(total, resId, isBySpeed ? bySpeed : (fixed[resId] ?? 0));
  const { dropProb, dropItem, dropNum } = level;
  // The item comes on top of the price and is added before the skills run, so it is part of their
  // base.
  if (dropItem > 0 && dropNum > 0 && MathUtils.random(0, E_BIZConfig.PERCENT_BASE) < dropProb) SDReward.addResNum(total, dropItem, dropNum);
}
