/** What VIP cards, the VIP level and the manager privileges of the business overview grant. */
import type { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDConstant, CDVenueLevel, CDVipCard } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_BIZConfig, E_BIZPropertyId, E_ConstantParam, E_PrivilegeType, E_ResId, E_VipPrivilegeType, E_VipType } from '../enums';
import { CECustomerHandbook } from '../excel_extend/customer';
import { CEEventHouseLevel } from '../excel_extend/customerEvent';
import { CEPrivilegeLevel, CEVipLevelPrivilege, CEVipPrivilege } from '../excel_extend/vip';
import { type Amounts, scale } from './amounts';

/** A row of a card's or a level's privileges. */
export interface Privilege {
  readonly param: readonly number[];
}

const type = E_VipPrivilegeType;

export class SDManagePrivilege {
  static vipIsValid(player: Player, card: E_VipType): boolean {
    const vip = player.vipMgr.getVip(card);
    return !!vip && (card === E_VipType.LifetimeVip || vip.endTime > ITimer.getServerTime());
  }

  /** All that is granted now of a kind: by the valid cards in their order, then by the VIP level. */
  static getPrivileges(player: Player, kind: E_VipPrivilegeType): Privilege[] {
    const { vipMgr } = player;
    const cards = vipMgr.getVipKeys().filter((card) => SDManagePrivilege.vipIsValid(player, card));
    const tables = [...cards.map((card) => CEVipPrivilege.privilegeType.get(card)), CEVipLevelPrivilege.privilegeType.get(vipMgr.vipLevel)];
    return tables.flatMap((kinds: HashMap<number, HashMap<number, Privilege>> | null) => kinds?.get(kind)?.getValues() ?? []);
  }

  static hasPrivilege(player: Player, kind: E_VipPrivilegeType): boolean {
    return SDManagePrivilege.getPrivileges(player, kind).length > 0;
  }

  static getPrivilegeCount(player: Player, kind: E_VipPrivilegeType): number {
    return SDManagePrivilege.getPrivileges(player, kind).reduce((sum, { param }) => sum + (param[0] ?? 0), 0);
  }

  /** Milliseconds of idle battle that can be collected at once. */
  static getMaxAfkTime(player: Player): number {
    const { AFKBattleTimeDurationLimit } = E_PrivilegeType;
    return longest(player, AFKBattleTimeDurationLimit, E_ConstantParam.MaxAfkTime, 'fightTime');
  }

  /** Milliseconds of offline income that can be collected at once. */
  static getMaxOfflineIncomeTime(player: Player): number {
    const { OfflineEarningsDurationLimit } = E_PrivilegeType;
    return longest(player, OfflineEarningsDurationLimit, E_ConstantParam.MaxOfflineIncomeTime, 'afkTime');
  }

  /** A fraction: of the cards, the VIP level and the customer handbook together. */
  static getOfflineIncomeAddRate(player: Player): number {
    const handbook = CECustomerHandbook.getBonus(player.getRes(E_ResId.CustomerHandbookExp), E_BIZPropertyId.OfflineReward);
    return (SDManagePrivilege.getPrivilegeCount(player, type.OfflineIncome) + handbook) / E_BIZConfig.PERCENT_BASE;
  }

  /** Tips that count in a day. */
  static getMaxTips({ overviewMgr }: Player): number {
    const { TipLimit } = E_PrivilegeType;
    const level = CEPrivilegeLevel.privilegeLevel.get(TipLimit)?.get(overviewMgr.getManagerPrivilege(TipLimit));
    return (CDConstant.getData(E_ConstantParam.MaxTips)?.param ?? 0) + (level?.param[0] ?? 0);
  }

  /** What all cards together would add to the idle income, over 10000: this is advertised, whatever the player holds. */
  static getAddAfkIncomeRate(_player?: Player): number {
    return CDVipCard.dataMap
      .getKeys()
      .flatMap((card) => CEVipPrivilege.privilegeType.get(card)?.get(type.AFKIncome)?.getValues() ?? [])
      .reduce((sum, { param }) => sum + (param.length === 1 ? param[0] : 0), 0);
  }

  /** What the privileges add to an idle reward. */
  static addAfkIncome(player: Player, reward: Amounts): Amounts {
    const rate = SDManagePrivilege.getPrivilegeCount(player, type.AFKIncome) / E_BIZConfig.PERCENT_BASE;
    const extra = reward.clone();
    scale(extra, rate);
    return extra;
  }

  /** The level of the event house sets the limit, privileges raise it. */
  static getEventCountLimit(player: Player): number {
    return (eventHouse(player)?.eventLimit ?? 0) + SDManagePrivilege.getPrivilegeCount(player, type.EventCountLimit);
  }

  static isCanFastCompleteEvent(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.EventFastComplete);
  }

  static getEventFreeRefreshCount(player: Player): number {
    return eventHouse(player)?.freeResetNum ?? 0;
  }

  static getFastAfkCount(player: Player): number {
    return SDManagePrivilege.getPrivilegeCount(player, type.FastAFKCountLimit);
  }

  static getFreeFastAfkCount(player: Player): number {
    return SDManagePrivilege.getPrivilegeCount(player, type.FreeFastAFKCount);
  }

  static getGoldClickCount(player: Player): number {
    return SDManagePrivilege.getPrivilegeCount(player, type.GoldClickCount);
  }

  /** A fraction. */
  static getGoldClickIncomeAddRate(player: Player): number {
    return SDManagePrivilege.getPrivilegeCount(player, type.GoldClickIncomeAdd) / E_BIZConfig.PERCENT_BASE;
  }

  static getAdResurrectionCount(player: Player): number {
    return SDManagePrivilege.getPrivilegeCount(player, type.AdResurrectionCount);
  }

  static isFastPassMiniBoss(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.FastPassMiniBoos);
  }

  static isAutoPassMiniBoss(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.BattleAutoForward);
  }

  static isCanSkipTimeSpaceRelics(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.SkipTimeSpaceRelics);
  }

  static isCanSkipAd(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.SkipAd);
  }

  static isCanOneClickPickupRes(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.OneClickPickup);
  }

  static isCanOneKeyRepairAll(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.OneClickRepair);
  }

  static isAutoRecruitCustomer(player: Player): boolean {
    return SDManagePrivilege.hasPrivilege(player, type.AutoRecruitCustomer);
  }
}

const eventHouse = ({ eventMgr }: Player) => CEEventHouseLevel.eventHouseLevel.get(eventMgr.level);

/** A constant and the player's level of a manager privilege, both in minutes, and what the business rank adds, in ms. */
function longest(player: Player, privilege: E_PrivilegeType, constant: E_ConstantParam, column: 'fightTime' | 'afkTime'): number {
  const level = CEPrivilegeLevel.privilegeLevel.get(privilege)?.get(player.overviewMgr.getManagerPrivilege(privilege));
  if (!level) return 0;
  const minutes = (CDConstant.getData(constant)?.param ?? 0) + (level.param[0] ?? 0);
  return minutes * E_Timer.Minute + (CDVenueLevel.getData(player.business.level)?.[column] ?? 0);
}
