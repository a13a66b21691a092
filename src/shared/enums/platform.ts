// What the platform offers: ads, shares, subscriptions, rewarded actions and reports.

/** Places where the player can watch an ad. */
export enum E_PlayAdType {
  None = 0,
  BattleReborn = 1,
  OfflineReward = 2,
  BuyRes = 3,
  GetDoubleReward = 4,
  ResLessGet = 5, // a shortage of a resource
  HangupQuick = 6,
  ExerciseCultivation = 7, // double gain of the exercise
  ReSelectStreetMgr = 8, // choosing the street's strategy anew
  StreetWorkSpeedUp = 9,
  ClickGold = 10,
  FreeVipReward = 11,
  DailyReSign = 12,
  DrawPartyTaskAd = 13,
  OnlineReward = 14,
  GameBingo = 15,
  EnumCount = 16,
}

/** How an ad's place is reported, by its number. */
export const AD_POINT_DESC = [
  '',
  '战斗复活',
  '离线奖励',
  '购买资源',
  '获取翻倍的资源',
  '资源不足',
  '快速挂机',
  '闲逛双倍收益',
  '街区重选经营策略',
  '街区完成打工',
  '点石成金',
  '免费福利卡领取奖励',
  '每日签到补签',
  '抽卡盛宴',
  '在线奖励',
  '射击游戏',
];

if (AD_POINT_DESC.length !== E_PlayAdType.EnumCount) console.warn('广告描述与枚举不匹配！');

/** Purposes of a share. Its member's name is reported. */
export enum E_WeChatShareType {
  None = 0,
  PlayerAction = 1,
  ClickGold = 2,
  DailyReSign = 3,
  FreeVipReward = 4,
  OfflineReward = 5,
  ResLess = 6,
  InvitingFriend = 7,
  HangupQuick = 8,
  GroupShare = 9,
  AddPickaxes = 10,
  DrawHero = 11,
  DrawWeapon = 12,
  OnlineReward = 13,
  GameBingo = 14,
  EnumCount = 15,
}

/** Rewarded actions; keys of the table of their rewards. */
export enum E_RecvWechatActionRewardType {
  None = 0,
  AddMiniGame = 1, // adding the game to the player's list
  AddToDesk = 2,
  GroupShare = 3,
  GameZoneFirstJoin = 4,
  EnumCount = 5,
}

/** Messages that the player may subscribe to. */
export enum E_SubscribeId {
  EnergyFull = 1,
  OfflineIncomeFull = 2,
  AfkIncomeFull = 3,
  MiniGame = 4,
  LimitRank = 5,
  VersionUpdate = 6,
  EnumCount = 7,
}

export enum E_WechatTemplate {
  EnergyFull = 1,
}

/** Kinds of reported events. */
export enum E_BuryingType {
  Achieve = 0,
  Battle = 1,
  Map = 2,
  Street = 3,
  Protagonist_cultivation = 4,
  Protagonist_Stats = 5,
  Boost = 6,
  Contracts = 7,
  Contracts_Rating = 8,
  Chest = 9,
  LoadingStart = 10,
  LoadingEnd = 11,
  Street_building_Lv = 12,
  Train = 13,
  Weapon = 14,
  Formation = 15,
  Prosperity = 16,
  MiniGame_Component = 17,
  Strategy = 18,
  Work = 19,
  Battle_Counts = 20,
  Choose_Skill_Counts = 21,
  Animation_Skip = 22,
  Diamond_Shop = 23,
  Passport_Shop = 24,
}
