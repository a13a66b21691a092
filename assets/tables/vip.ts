import {
  CDItemType,
  CDManagePrivilege,
  CDPrivilegeLevel,
  CDShopGoods,
  CDVipCard,
  CDVipLevel,
  CDVipLevelPrivilege,
  CDVipPrivilege,
} from '../../src/data/excel';
import {
  E_HeroAttrType,
  E_PlayerPropertyId,
  E_PrivilegeType,
  E_ResId,
  E_SpecialGoodsId,
  E_VipPrivilegeType,
  E_VipType,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { REWARDS, rewards } from './rewards';
import { vipGoods, vipPackage } from './shop';

const type = E_VipPrivilegeType;
const LEVELS = 15;

/** In texts &0& stands for the first parameter; in front of a per cent sign for its hundredth. */
type Privilege = readonly [type: E_VipPrivilegeType, text: string, ...param: number[]];

const CARDS: readonly { card: E_VipType; name: string; price: number; days: number; goodsId: number; grants: readonly Privilege[] }[] = [
  {
    card: E_VipType.WeekVip,
    name: '周卡',
    price: 12,
    days: 7,
    goodsId: E_SpecialGoodsId.VipWeek,
    grants: [
      [type.DailyGetRes, '每日领取钻石', E_ResId.Diamond, 60],
      [type.FreeFastAFKCount, '每日免费快速挂机+&0&次', 1],
      [type.GoldClickCount, '点金手次数+&0&', 2],
    ],
  },
  {
    card: E_VipType.MonthVip,
    name: '月卡',
    price: 30,
    days: 30,
    goodsId: E_SpecialGoodsId.VipMonth,
    grants: [
      [type.JustGetRes, '购买后立即获得钻石', E_ResId.Diamond, 300],
      [type.DailyGetRes, '每日领取钻石', E_ResId.Diamond, 100],
      [type.AFKIncome, '挂机收益+&0&%', 1000],
      [type.BattleSpeedUp, '解锁战斗加速', 1],
      [type.HeroAutoReleaseSkill, '解锁格斗家技能托管', 1],
      [type.FastPassMiniBoos, '解锁一键前进', 1],
      [type.OneClickPickup, '解锁一键拾取', 1],
      [type.GoldClickIncomeAdd, '点金手收益+&0&%', 1000],
    ],
  },
  {
    card: E_VipType.LifetimeVip,
    name: '终身卡',
    price: 98,
    days: 0,
    goodsId: E_SpecialGoodsId.VipLifetime,
    grants: [
      [type.JustGetRes, '购买后立即获得钻石', E_ResId.Diamond, 980],
      [type.SkipAd, '永久免广告', 1],
      [type.OfflineIncome, '离线收益+&0&%', 2000],
      [type.EventFastComplete, '顾客委托立即完成', 1],
      [type.SkipTimeSpaceRelics, '时空遗迹免等待', 1],
      [type.AdResurrectionCount, '每日复活次数+&0&', 2],
      [type.PlayerAttrAdd, '馆长攻击+&1&', E_PlayerPropertyId.Attack, 200],
      [type.AutoRecruitCustomer, '解锁自动招揽顾客', 1],
      [type.GoldClickIncomeAdd, '点金手收益+&0&%', 1000],
      [type.DailyGetRes, '每日领取钻石', E_ResId.Diamond, 120],
    ],
  },
  {
    card: E_VipType.FreeVip,
    name: '福利卡',
    price: 0,
    days: 1,
    goodsId: 0,
    grants: [[type.DailyGetRes, '每日领取钻石', E_ResId.Diamond, 10]],
  },
];

/** From which level on, and what it gives there. Everybody has level 0, so counts start with what is free to all. */
const LADDER: readonly (readonly [from: number, type: E_VipPrivilegeType, text: string, at: (level: number) => number[]])[] = [
  [1, type.OfflineIncome, '离线收益+&0&%', (level) => [level * 100]],
  [0, type.GoldClickCount, '点金手每日&0&次', (level) => [5 + level]],
  [0, type.FastAFKCountLimit, '快速挂机每日可购买&0&次', (level) => [3 + Math.floor(level / 2)]],
  [0, type.FreeFastAFKCount, '快速挂机每日免费&0&次', () => [1]],
  [0, type.AdResurrectionCount, '每日可复活&0&次', (level) => [1 + Math.floor(level / 5)]],
  [3, type.GoldClickIncomeAdd, '点金手收益+&0&%', (level) => [level * 200]],
  [4, type.OneClickRepair, '解锁一键维修', () => [1]],
  [5, type.BattleAutoForward, '解锁自动推关', () => [1]],
  [6, type.PlayerAttrAdd, '馆长攻击+&1&', (level) => [E_PlayerPropertyId.Attack, level * 50]],
  [7, type.AllHeroAttrAdd, '全体格斗家攻击+&1&', (level) => [E_HeroAttrType.Attack, level * 10]],
  [8, type.AutoRecruitCustomer, '解锁自动招揽顾客', () => [1]],
  [10, type.GameStart, '战斗开始时可以选择格斗家', () => [1]],
];

/** Levels of a manager privilege: what its parameters are, and how its effect reads. */
const MANAGED: readonly (readonly [type: E_PrivilegeType, name: string, effect: string, text: string, at: (level: number) => number[]])[] =
  [
    [
      E_PrivilegeType.Promotion,
      '武馆宣传',
      '每日招揽&2&位顾客',
      '传单发得勤，顾客来得快。',
      (level) => [Math.max(10, 60 - level * 5), Math.max(20, 120 - level * 10), level * 50],
    ],
    [E_PrivilegeType.TipLimit, '小费上限', '每日小费上限+&0&', '顾客高兴，小费自然多。', (level) => [(level - 1) * 1000]],
    [
      E_PrivilegeType.OfflineEarningsDurationLimit,
      '离线收益时长',
      '离线收益时长+&0&分钟',
      '馆长不在，生意照做。',
      (level) => [(level - 1) * 30],
    ],
    [E_PrivilegeType.AFKBattleTimeDurationLimit, '挂机时长', '挂机时长+&0&分钟', '馆长不在，踢馆照踢。', (level) => [(level - 1) * 30]],
  ];

export default [
  rows(
    CDVipCard,
    CARDS.map(({ card, name, price, days, goodsId }) => ({
      vipCardId: card,
      privilegeType: name,
      price,
      durations: days,
      originalPrice: price * 2,
      goodsId,
    })),
    { needs: CARDS.map(({ card }) => card), refers: { goodsId: CDShopGoods } },
  ),
  rows(
    CDVipPrivilege,
    CARDS.flatMap(({ card, grants }) =>
      grants.map(([privilegeType, privilegeText, ...param], i) => ({
        id: card * 10 + i,
        vipCardId: card,
        privilegeType,
        param,
        privilegeText,
      })),
    ),
    { refers: { vipCardId: CDVipCard } },
  ),
  rows(
    CDVipLevel,
    Array.from({ length: LEVELS + 1 }, (_, level) => ({
      level,
      exp: 30 * level * level,
      text: `大师${level}`,
      ...(level ? rewards(...vipPackage(level)) : {}),
      goodsId: level && vipGoods(level),
      everydayExp: 5 + level,
      continuousExtraExp: 1,
      expMax: 20 + level,
    })),
    {
      needs: [0],
      refers: { goodsId: CDShopGoods },
      rewards: [REWARDS],
      check: ({ level, exp }, all) => level > 0 && all[level - 1].exp >= exp && 'the thresholds must rise',
    },
  ),
  rows(
    CDVipLevelPrivilege,
    Array.from({ length: LEVELS + 1 }, (_, level) =>
      LADDER.filter(([from]) => from <= level).map(([from, privilegeType, privilegeText, at], i) => ({
        id: level * 100 + i,
        levelId: level,
        privilegeType,
        param: at(level),
        privilegeText,
        isNew: from === level ? 1 : 0,
      })),
    ).flat(),
    { refers: { levelId: CDVipLevel } },
  ),
  rows(
    CDManagePrivilege,
    MANAGED.map(([type, name, effect, text], i) => ({ type, name, effect, nextLevelEffect: effect, text, rank: i + 1 })),
  ),
  rows(
    CDPrivilegeLevel,
    MANAGED.flatMap(([type, , , , at]) =>
      gapless(10, (level) => ({
        id: type * 100 + level,
        type,
        level,
        param: at(level),
        expendId: E_ResId.BusinessBadge,
        expendNum: (level - 1) * 5,
        needPalyerLevel: (level - 1) * 4,
      })),
    ),
    { gapless: ['level:type'], refers: { type: CDManagePrivilege, expendId: CDItemType } },
  ),
];
