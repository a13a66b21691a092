/** The player's customers: rewards for closeness, what they add, and draws among them. */
import { MathUtils } from '../../api/math/MathUtils';
import { HashMap } from '../../api/struct/HashMap';
import { type Player, UnRecruitCustomer } from '../../data/struct';
import type { E_UnRecruitCustomerType } from '../enums';
import { CECustomer, CECustomerLevel } from '../excel_extend/customer';
import type { Amounts } from './amounts';
import { SDPlayer } from './SDPlayer';

export class SDCustomer {
  /** Whether a reward for closeness waits. */
  static isRewardCanReceive(player: Player, customerType: number): boolean {
    const customer = player.business.customerMgr.getTypeInfo(customerType);
    const reached = customer && CECustomerLevel.getCustomerLevel(customerType, customer.favorability);
    if (!reached) return false;
    const rewards = CECustomerLevel.rewardLevelMap.get(reached.quality)?.getKeys() ?? [];
    return rewards.some((level) => level <= reached.level && !customer.getReceivedLevelMap(level));
  }

  /** How much closer a customer can still come. */
  static getFavorLeft(player: Player, customerType: number): number {
    const { favorability = 0 } = player.business.customerMgr.getTypeInfo(customerType) ?? {};
    return Math.max(0, (CECustomerLevel.getLastLevel(customerType)?.exp ?? 0) - favorability);
  }

  static randomCustomerByGrade(player: Player, grade: number): number {
    return draw(player, CECustomer.customerGradeWeightMap.get(grade));
  }

  static randomCustomer(player: Player): number {
    return draw(player, CECustomer.customerWeightMap);
  }

  /** They come into the mansion one after the other. */
  static addComing({ business: { customerMgr } }: Player, source: E_UnRecruitCustomerType, id: number, count: number): void {
    const waiting = customerMgr.getUnRecruitCustomer(source) ?? UnRecruitCustomer.create();
    waiting.putUnRecruitCustomer(id, waiting.getUnRecruitCustomer(id) + count);
    customerMgr.putUnRecruitCustomer(source, waiting);
  }

  /** Adds what the customers bring, by attribute. */
  static getTotalCustomerAddition(player: Player, output: Amounts = new HashMap()): Amounts {
    HashMap.mergeMap(output, SDPlayer.getBizAttrByCustomer(player));
    return output;
  }
}

/** One of the player's customers, 0 when there is none to draw. */
function draw(player: Player, weights: HashMap<number, number> | null): number {
  const known = weights?.filter(player.business.customerMgr.getTypeInfoKeys());
  return (known && MathUtils.getRandomKeyByWeight(known.getKeys(), known.getValues())) ?? 0;
}
