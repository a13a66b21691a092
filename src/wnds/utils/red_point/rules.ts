// What makes badges light up: a rule for each kind. Whoever owns the data brings the rule when the program loads, in his
// feature's `badges.ts`.
import type { HashMap } from '../../../api/struct/HashMap';
import { CDShopGoods } from '../../../data/excel';
import type { Player, TaskInfo } from '../../../data/struct';
import {
  type E_BuyItemType,
  type E_CardPoolType,
  type E_GameFeature,
  type E_LimitRankType,
  E_MsgCode,
  E_ResBuyMethod,
  type E_TaskCategory,
  type E_VipType,
  E_RedPointType as K,
} from '../../../shared/enums';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SDShop } from '../../../shared/server_data/SDShop';
import { GameParamUtils } from '../GameParamUtils';
import type { SeenMark } from '../seenMarks';

/** The thing that a badge is about, or nothing for any such thing. 0 is a thing: the mansion's number. */
type One = number | null;

/** What conditions are about; kinds that are not listed take nothing. */
export interface RedPointParams {
  [K.reachedRes]: { readonly resId: number; readonly needNum: number | (() => number); readonly venueId?: number };

  [K.VenueDeviceCanUnlock]: readonly [venueId: One, deviceId: One];
  [K.VenueDeviceCanUpgrade]: readonly [venueId: One, deviceId: One];
  [K.venueComponentCanUpgrade]: number; // hall
  [K.venueComponentCanUpgradeSmall]: readonly [venueId: number, componentId: number];
  [K.TrainingCanOperate]: { readonly deviceId: One; readonly vt: number };
  [K.TrainingCustomerIsComplete]: { readonly deviceId: One; readonly vt: number };
  [K.BuildingCanReceiveProfit]: One;
  [K.venueCanAccreditHero]: One;
  [K.buildingCanAccreditHero]: One;
  [K.HeroCanUpgradeWorkSkill]: One;
  [K.eventsAgentCanReceiveReward]: One; // hero
  [K.DeviceProjectCanUnlockOrLevelUp]: number; // type of device
  [K.VenueProjectCanUnlockOrLevelUp]: number;
  [K.CustomerCanReceiveIncreaseReward]: One;
  [K.CustomerCanSendGift]: One;

  [K.heroCanUpgrade]: One;
  [K.heroCanIncreaseStar]: One;
  [K.HeroEquip_WearEquipCanStrengthen]: One; // hero
  [K.HeroEquip_EquipCanStrengthen]: number; // piece
  [K.BattleFormationCanUnlock]: One; // seat, from 1
  [K.BattleFormationCanAccreditHero]: One;
  [K.weaponCanUpgrade]: One; // nothing: the one in use, as below
  [K.weaponCanStrengthen]: One;
  [K.weaponCanActivateResonance]: One;
  [K.NewPlayerAvatar]: One;
  [K.NewPlayerAvatarFrame]: One;
  [K.NewPlayerTitle]: One;

  [K.taskCanReceiveReward]: { readonly taskType: E_TaskCategory };
  [K.DailyLoginTip]: string; // the mark's prefix
  [K.WeeklyTaskCanReceiveReward]: One; // day
  [K.FirstChargeCanReceiveExtra]: One; // section
  [K.FirstChargeSectionRewardCanReceive]: number;
  [K.FirstChargeRewardCanReceive]: One; // gift
  [K.PrivilegeCanReceiveDailyCard]: E_VipType | null;
  [K.FreeVipCanShare]: E_VipType | null;
  [K.FundCanReceiveReward]: { readonly index: number; readonly rank: number } | null;
  [K.CanReceiveFreeGift]: number; // goods
  [K.WelfareCanReceiveFreeLimitGift]: One;

  [K.GameBingoTask]: One; // page
  [K.LimitTimeTaskReceive]: One;
  [K.DrawPartyActiveTask]: E_CardPoolType;
  [K.DrawPartyActivityTask]: E_CardPoolType;
  [K.DrawPointStoreCanExchange]: E_CardPoolType | null;
  [K.DrawCardFreeCount]: E_CardPoolType;
  [K.ChallengeTopFreeGift]: E_LimitRankType | null;

  [K.MeetingStarCanSend]: string | null;
  [K.MeetingStarCanReceive]: string | null;
  [K.DungeonUniverseCanReceiveReward]: One; // floor
  [K.chestCanOpen]: One;
  [K.MonopolyDailyTaskReward]: One; // slot of the day's tasks
  [K.MonopolyPassportReward]: One;
  [K.ArenaStoreCanExchange]: string | null;

  [K.FriendCanSendGift]: string | null;
  [K.FriendCanRecvGift]: string | null;
  [K.ChatUnReadPrivateMsg]: string | null;
  [K.messageNotRead]: readonly [senderId: number, senderType: number] | null;
  [K.mailCanReceiveReward]: string | null;
  [K.RankRewardCanReceive]: One; // ranking
  [K.CollectReward]: One; // 1: list of mini-games, 2: desktop
}

type ParamOf<Kind extends K> = Kind extends keyof RedPointParams ? RedPointParams[Kind] : null;
export type RedPointRules = { [Kind in K]?: (player: Player, param: ParamOf<Kind>) => boolean };

/** A kind with what it is about, and the feature without which it does not count; or a test of one's own. */
export type RedPointCondition =
  { [Kind in K]: readonly [kind: Kind, param?: ParamOf<Kind> | null, feature?: E_GameFeature] }[K] | readonly [test: () => boolean];

const rules: RedPointRules = {
  [K.reachedRes]: (player, { resId, needNum }) => player.getRes(resId) >= (typeof needNum === 'function' ? needNum() : needNum),
};

export function addRedPointRules(more: RedPointRules): void {
  for (const kind of Object.keys(more)) if (kind in rules) throw new Error(`two features bring the rule of badge ${kind}`);
  Object.assign(rules, more);
}

/** Kinds without a rule never light up. */
export const holds = (player: Player, kind: K, param: unknown = null): boolean =>
  (rules[kind] as ((player: Player, param: unknown) => boolean) | undefined)?.(player, param) ?? false;

export const hasRedPointRule = (kind: K): boolean => kind in rules;

// ---- what most rules are made of ----

/** One thing when it is named, else any of the candidates. */
export const oneOrAny =
  <T extends number | string>(candidates: (player: Player) => readonly T[], test: (player: Player, one: T) => boolean) =>
  (player: Player, one: T | null): boolean => {
    if (one !== null) return test(player, one);
    const all = candidates(player);
    for (let i = 0; i < all.length; i++) if (test(player, all[i])) return true;
    return false;
  };

/** Whether the player holds all of it. */
export const affordable = (player: Player, ids: readonly number[], counts: readonly number[]): boolean =>
  ids.every((id, i) => SDRes.getResNum(player, id) >= counts[i]);

/** Keys that the server has removed stay in a log with 0. */
export const loggedCount = (log: { getValues(): readonly (number | boolean)[] }): number =>
  log.getValues().reduce<number>((count, value) => count + (Number(value) > 0 ? 1 : 0), 0);

export const heroIds = (player: Player): readonly number[] => player.heroMgr.getHeroKeys();

export const isUntaken = (task: TaskInfo | null): boolean => (task?.recvTime ?? 0) <= 0;

export const isFreeThere = (player: Player, goodsId: number): boolean =>
  !CDShopGoods.getData(goodsId)?.buyPrice[0] && SDShop.getGoodsStock(player, goodsId) > 0;

/** Whether an action can still be had for sharing, or for an advertisement. */
export function canPay(player: Player, item: E_BuyItemType, way: E_ResBuyMethod.Share | E_ResBuyMethod.AD, subId = 0): boolean {
  const isSupported = way === E_ResBuyMethod.Share ? GameParamUtils.isSupportShare() : GameParamUtils.isSupportAd();
  return isSupported && SDExpendItem.check(player, item, way, subId).code === E_MsgCode.Success;
}

/** A look that was gained after its tab was last opened, and is still the player's. The first ones came with him. */
export const hasNewLook =
  (unlocks: (player: Player) => HashMap<number, number>, seen: SeenMark, isValid: (player: Player, id: number) => boolean) =>
  (player: Player): boolean => {
    const since = Math.max(seen.value, player.playerInfo.createTime);
    const looks = unlocks(player);
    return looks.getKeys().some((id) => (looks.get(id) ?? 0) > since && isValid(player, id));
  };
