/*
 * Builds the table rows for the game's constants, chat settings, error messages, service names,
 * feature locks and random names. The lists hold the data in a short form, and the exported array
 * unfolds them into rows once, when the module loads. A feature's row is joined from several
 * lists: some are looked up by the member's name, others by its numeric id, and the opening
 * condition picks the title. Two checks lean on data kept elsewhere, the friendship levels of
 * customers and the main line of quests, so a change there can make a row here be refused.
 */
import { CDApi, CDConstant, CDErrorCode, CDImConstant, CDRandName, CDUnlockFeature } from '../../src/data/excel';
import { E_ConstantParam, E_GameFeature, E_GameFeatureUnlockType, E_MsgCode, E_ResId } from '../../src/shared/enums';
import { countsAsMissing, gapless, rows } from '../../tools/tables/rows';
import { FRIENDSHIP } from './customer';
import { REWARDS, rewards } from './rewards';
import { MAIN_LINE } from './task';

/**
 * A short name for the ids of constants, which stand beside plain numbers in the lists below.
 * Those lists read it while the module loads, so it has to be declared before them.
 */
const key = E_ConstantParam;
/** For these the program has a value of its own, which it takes in place of a 0. */
const DEFAULTED: readonly number[] = [
  231,
  232,
  241,
  242,
  243,
  key.SendCustomerNum,
  key.MinOfflineIncomeTime,
  910,
  1201,
  key.GoldClickExtra,
  key.FriendNum,
  key.FriendGiftMan,
  4402,
];
/**
 * Short for the ways a feature can open. FEATURES and TITLES read it as soon as they are built, so
 * it must come first. An entry of FEATURES that names no way gets MainTask when its row is made.
 */
const unlock = E_GameFeatureUnlockType;

/** A single value or several, and what it is for. */
const CONSTANTS: readonly (readonly [id: number, name: string, value: number | readonly number[]])[] = [
  [key.HeroDebrisChange, '重复五星格斗家转换的碎片', 50],
  [key.HeroDebrisChange2, '重复六星格斗家转换的碎片', 100],
  [4503, '极限挑战每日两场的开始与结束（时）', [0, 12, 12, 24]],
  [key.WeaponDebrisChange, '重复武器转换的碎片', 50],
  [key.WeaponDebrisChange2, '重复稀有武器转换的碎片', 100],
  [key.TrainNeedDeviceProb, '专项训练要求器材的几率', 5000],
  [key.TrainNeedLevel, '专项训练要求与馆长水平的差距', 2],
  [211, '顾客第二技能所需好感等级', 5],
  [212, '顾客第三技能所需好感等级', 7],
  [key.StreetManagerPushCustomerCount, '经营策略为每家店带来的顾客', 12],
  [231, '场馆收益倍率', 1],
  [232, '街区消费倍率', 1],
  [235, '设施维修价格系数', 1000],
  [241, '顾客惊喜间隔下限', 30],
  [242, '顾客惊喜间隔上限', 35],
  [243, '顾客惊喜点击次数', 5],
  [key.SendCustomerNum, '引导赠送的顾客', 5],
  [key.MaxAfkTime, '挂机时长（分钟）', 480],
  [key.MaxTips, '每日小费上限', 1000],
  [key.VipAfkTimeLimit, '月卡挂机加成累计时长（分钟）', 2880],
  [key.MaxOfflineIncomeTime, '离线收益时长（分钟）', 480],
  [key.MinOfflineIncomeTime, '离线收益最短时长（分钟）', 5],
  [key.DefaultWeaponId, '初始武器', 1000],
  [key.QuickAfkTime, '快速挂机时长（分钟）', 240],
  [key.BattleSkillOddsAdd, '专属技能权重', 1000],
  [key.CriticalHitConst, '暴击系数', 10000],
  [key.HeartReduceConst, '减伤系数', 10000],
  [910, '格斗家复活时间（秒）', 10],
  [key.OperationChangeCoin, '经营转金币', 2500],
  [key.OperationChangeMartial, '经营转格斗书', 100],
  [key.OperationChangeEnergy, '经营转电池', 100],
  [key.AdvertAddOfflineRatio, '广告离线加成', 10000],
  [key.AdvertAddOfflineFixed, '广告离线固定奖励', 100],
  [1201, '对战生命倍率', 14],
  [1202, '竞技场每日结算时刻', 0],
  [1203, '竞技场赛季结算时刻', 0],
  [key.ModifyNameDiamond, '改名价格', 200],
  [key.EventSExpend, '领取委托大奖的价格', 50],
  [key.GoldClickMinute, '点金手收益（分钟）', [20, 30, 40, 60]],
  [key.GoldClickExtra, '点金手固定奖励', 2000],
  [1701, '繁荣度：人气值', 10],
  [1702, '繁荣度：场馆', 100],
  [1703, '繁荣度：街区等级', 20],
  [1704, '繁荣度：顾客', 10],
  [1705, '繁荣度：赚速', 1],
  [key.AutoExpendNeed, '街区名人自动招揽消耗的活力', 10],
  [key.AutoExpendCd, '街区名人自动招揽间隔（秒）', 30],
  [key.BattleSeatNeedLevel, '出战席位所需等级', [1, 1, 1, 3, 6, 10, 15, 20, 30]],
  [key.FriendNum, '好友上限', 100],
  [key.FriendGiftMan, '每日可收好友礼物', 20],
  [key.MoneyChangeVipPoint, '每元认证经验', 10],
  [4101, '周期活动安排', [3, 3, 201, 7, 3, 301]],
  [4401, '服务等待与生气时间（毫秒）', [15000, 10000]],
  [4402, '服务需求几率', 2000],
  [4403, '格斗家工作速度', [88, 3000, 50]],
  [4406, '顾客闲逛时间（毫秒）', [1000, 5000]],
  [4407, '武馆顾客去街区的几率', 2000],
  [4408, '街区顾客光顾的店铺', 3],
  // Of coins, fighting books and batteries: about half an hour's income at the end of each week.
  ...gapless(4, (season) => [4799 + season, `存钱罐第${season}季`, [20_000_000 * season, 30_000 * season, 15_000 * season]] as const),
];

/** The main quest that opens a feature, or what else does. */
const FEATURES: Record<keyof typeof E_GameFeature, readonly [name: string, opens: number, how?: E_GameFeatureUnlockType]> = {
  BackPack: ['背包', 1],
  ChallengeTop: ['霸榜挑战', 8013],
  Friend: ['好友', 20],
  FunctionPreview: ['功能预告', 2],
  Guild: ['俱乐部', 8010],
  Mail: ['邮件', 1],
  OnlineRewards: ['在线奖励', 8],
  Passport: ['通行证', 25],
  PiggyBank: ['存钱罐', 12002],
  Rank: ['排行榜', 20],
  Sign: ['签到', 6],
  Sms: ['短信', 15],
  Shop: ['商城', 8],
  Recruitment: ['招募', 9],
  RecruitmentWeapon: ['武器招募', 132],
  Hero: ['格斗家', 10],
  Player: ['馆长', 12],
  CustomerCollection: ['顾客图鉴', 13],
  SevenDaysLogin: ['七日登录', 4],
  InviteFriend: ['邀请好友', 25],
  GameStrategy: ['攻略', 5],
  WeChatCollect: ['收藏有礼', 10],
  WeChatGameZone: ['游戏圈', 10],
  WeChatGroupShare: ['群分享', 20],
  VIPWelfare: ['特权福利', 12],
  AllActivity: ['活动中心', 18],
  AccumulatedRecharge: ['累计充值', 18],
  GameBingo: ['气球宾果', 200064],
  RelicGoods: ['遗迹商店', 8020],
  TimeTreasure: ['时空寻宝', 8020],
  PVP: ['竞技场', 110],
  TowerBattle: ['宇宙试炼场', 8010],
  MonsterInvade: ['徘徊者入侵', 132],
  DominatorChallenge: ['主宰者考验', 8011],
  TimeExtreme: ['极限挑战', 200063],
  TimeSpaceRelics: ['时空遗迹', 200001],
  BattleKing: ['王者之战', 200071],
  VsBattle: ['切磋', 110],
  Exploration: ['探索', 10, unlock.SpecialFlow], // a plot
  HangupQuick: ['快速挂机', 12],
  TreasureChest: ['宝箱', 20],
  MeetingStar: ['追星大作战', 200065],
  BattleOneKeyForward: ['一键前进', 12, unlock.PlayerLevel],
  BattleSpeed2: ['战斗加速', 20, unlock.PlayerLevel],
  HeroAutoReleaseSkill: ['技能托管', 20, unlock.PlayerLevel],
  BreakStoneFund: ['陨铁基金', 12003],
  BatteryFund: ['电池基金', 200073],
  BookFund: ['格斗书基金', 200083],
  ExerciseFund: ['修炼基金', 200082],
  DiamondFund: ['钻石基金', 200081],
  FirstRechargePopup: ['首充', 11],
  HeroEquipment: ['格斗家装备', 8010],
  HeroEquipQuench: ['装备淬炼', 200067],
  HeroEquipRecast: ['装备重铸', 200077],
  CampGroup: ['阵营', 20],
  WeaponFeature: ['武器', 111],
  PlayerSkin: ['馆长皮肤', 12007],
  MansionSkin: ['武馆皮肤', 200079],
  OtherGymFeature: ['其他武馆', 200002],
  // Only the mansion asks for it, and from the first shop to the first work the player stays in the street.
  StreetWork: ['街区打工', 110],
  Street: ['街区', 25],
  Manager: ['经营总览', 18],
  Training: ['专项训练', 17],
  DeviceProject: ['设施服务', 13],
  DeviceProjectMenu: ['服务菜单', 14],
  DeviceProjectMultipleMenu: ['多项服务', 20],
  HideDeviceProjectHandGuide: ['服务熟练', 18],
  Visitor: ['访客', 5],
  Event: ['顾客委托', 8180],
  Accredit: ['派驻', 20],
  HeroTask: ['打工任务', 132],
  CustomerActivity: ['顾客活动', 500, unlock.Popularity],
  OverviewAddRedPoint: ['经营提醒', 18],
  NpcAML: ['闪耀艾美丽', 18],
  NpcXH: ['地痞小黑', 19],
  NpcXL: ['健美小李子', 20],
  MiniWorld: ['迷你世界', 8020],
  MiniWorldDailyTask: ['迷你世界每日任务', 8170],
  MiniWorldLimitTask: ['迷你世界限时任务', 8180],
  // From the first day on: the first quest is claimed there.
  MainQuest: ['主线任务', 0, unlock.Popularity],
  BusinessBook: ['经营手册', 8],
  Chat: ['聊天', 10],
  ClickGold: ['点金手', 20],
  VIP: ['格斗家协会', 12],
  PopResLessWnd: ['补给提示', 11],
};
/** From this day of the server on, and only when the client asks for it. */
const DAYS: Readonly<Record<number, number>> = {
  [E_GameFeature.StreetWork]: 1,
  [E_GameFeature.TimeTreasure]: 3,
  [E_GameFeature.RelicGoods]: 5,
};
/** What those are for that are announced when they open. */
const PURPOSES: Partial<Record<keyof typeof E_GameFeature, string>> = {
  Recruitment: '用招募信标请来新的格斗家',
  Exploration: '带上格斗家去踢馆，赢格斗书和经验',
  AllActivity: '各种限时活动和奖励都在这里',
  Player: '给馆长换武器、升天赋',
  MainQuest: '跟着任务走，武馆越开越大',
  Hero: '升级格斗家，挑选首席阵容',
  CustomerCollection: '认识顾客，送礼提升好感',
  Event: '派格斗家替顾客解决烦恼，换取报酬',
  VsBattle: '入侵、试炼场、竞技场，都从这里出发',
  Guild: '加入俱乐部，和其他馆长互相帮忙',
  SevenDaysLogin: '登录七天，天天有礼物',
  ChallengeTop: '和其他馆长比进度，按名次领奖',
  PVP: '和其他馆长的队伍一较高下',
  Street: '开店铺、派人打工，多赚一份钱',
  MonsterInvade: '击退入侵的徘徊者，领取奖励',
  HeroEquipment: '给格斗家穿上装备，战力大增',
  MiniWorld: '掷骰子走棋盘，一路捡宝贝',
  TimeSpaceRelics: '探索遗迹，寻找格斗家装备',
  BattleKing: '和其他馆长同场较量，争夺名次',
};

/** The client asks for these, too: they hang on what only it knows. On any other feature the mark would keep it shut. */
const BY_CLIENT: readonly number[] = [E_GameFeature.Accredit, E_GameFeature.Exploration];

/**
 * The wording of the lock by the way a feature opens; the number passed in is the second value of
 * its FEATURES entry. A way without an entry here falls back to the sentence about main quests in
 * the feature rows, so a new way with another meaning needs its own line.
 */
const TITLES: Partial<Record<E_GameFeatureUnlockType, (value: number) => string>> = {
  // Here the number is a level, not a quest: BattleSpeed2 opens with 20 and reads 馆长等级达到20级解锁.
  [unlock.PlayerLevel]: (level) => `馆长等级达到${level}级解锁`,
  // Here it is a popularity: CustomerActivity opens with 500 and reads 人气值达到500解锁. MainQuest uses
  // this way with 0, as no quest could come before the first one.
  [unlock.Popularity]: (popularity) => `人气值达到${popularity}解锁`,
};

/** The next big things, announced in this order. */
const PREVIEW: readonly number[] = [
  E_GameFeature.Street,
  E_GameFeature.PVP,
  E_GameFeature.MonsterInvade,
  E_GameFeature.HeroEquipment,
  E_GameFeature.Guild,
  E_GameFeature.MiniWorld,
  E_GameFeature.TimeSpaceRelics,
  E_GameFeature.BattleKing,
];

/**
 * Names of services by their path, module and call divided by a slash. Each pair becomes a row as
 * it stands, the key as api and the text as apiName, so the spelling of the key is the data.
 */
const SERVICES: Record<string, string> = {
  'backpack/UseItem': '使用道具',
  'general_count/BuyCount': '购买次数',
  'hero/UpgradeHeroLevel': '格斗家升级',
  'mail/ReceiveMailReward': '领取邮件',
  'shop/BuyGoods': '购买商品',
  'task/ReceiveMainQuestReward': '领取主线任务奖励',
};

/**
 * Split at single spaces: a doubled space would add an empty entry and shift the later pairs. The
 * length of this list decides how many rows there are, 16 now, with ids counted from 1.
 */
const SURNAMES = '铁拳 飞腿 金刚 闪电 疾风 暴躁 快乐 无敌 神秘 路过的 早起的 不服的 隔壁 退休 萌萌的 打盹的'.split(' ');
/**
 * Read by the index of the surname, so both lists must stay equally long: row 1 holds 铁拳 and 阿强,
 * row 16 打盹的 and 馆主. With a name too few the last row would get undefined, and a name too many
 * would be dropped silently.
 */
const NAMES = '阿强 小美 老王 胖虎 大壮 豆豆 师兄 师姐 掌门 教头 仙人 团子 二哈 橘猫 熊猫 馆主'.split(' ');

/**
 * A constant fills one of two columns by the type of its value: a number goes to param, a list is
 * copied to paramArr. MaxAfkTime thus becomes param 480, while GoldClickMinute becomes paramArr
 * [20, 30, 40, 60]. Code that reads a constant has to look in the matching column, so turning a
 * single value into a list moves it out of param.
 */
export default [
  rows(
    CDConstant,
    CONSTANTS.map(([id, name, value]) => ({ id, name, ...(typeof value === 'number' ? { param: value } : { paramArr: [...value] }) })),
    {
      needs: [
        211, 212, 232, 235, 401, 402, 802, 901, 902, 1003, 1004, 1401, 1701, 1702, 1703, 1704, 1705, 1901, 1902, 2001, 3701, 4800, 4801,
        4802, 4803,
      ],
      // The first operand that isn't false gives the complaint. The seat levels need one entry for
      // each of nine seats. The friendship levels that open a customer's second and third skill, 5
      // and 7 now, may equal the number of friendship levels but not exceed it, or the skill could
      // never be reached. The ids in DEFAULTED are handed on to countsAsMissing, while other
      // constants may hold a 0 without complaint.
      check: (row) =>
        (row.id === key.BattleSeatNeedLevel && row.paramArr.length !== 9 && 'there are nine seats') ||
        ((row.id === 211 || row.id === 212) && row.param > FRIENDSHIP.length && 'no customer is ever so close') ||
        (DEFAULTED.includes(row.id) && countsAsMissing(row)),
    },
  ),
  rows(
    CDImConstant,
    [
      { id: 101, name: '聊天记录条数', param: 100 },
      { id: 102, name: '聊天字数', param: 30 },
    ],
    { check: countsAsMissing },
  ),
  rows(CDErrorCode, [
    { code: E_MsgCode.FeatureLocked, msg: '功能暂未解锁，继续加油！' },
    { code: E_MsgCode.CountFull, msg: '位置已满，先腾个地方吧' },
    { code: E_MsgCode.NameUsed, msg: '这个名字太抢手，换一个吧' },
  ]),
  rows(
    CDApi,
    Object.entries(SERVICES).map(([api, apiName]) => ({ api, apiName })),
  ),
  rows(
    CDUnlockFeature,
    Object.entries(FEATURES).map(([member, [feature, opens, how = unlock.MainTask]]) => {
      // Object.entries widens the keys to string, hence the cast. It holds because FEATURES is
      // typed as a Record over the enum's member names: a new feature doesn't compile until it has
      // an entry there, and a misspelt one doesn't either.
      const id = E_GameFeature[member as keyof typeof E_GameFeature];
      // The rank is the place in PREVIEW plus one, so Street has 1, BattleKing 8, and a feature
      // that isn't announced 0; the same list decides who gets the 50 diamonds. An entry in DAYS
      // adds a second condition and also sets unLockByClient: StreetWork needs quest 110 and day
      // 1, and is marked 1. DAYS is tested for truth, so a day of 0 would count as no entry.
      // Without a purpose the text is made from the feature's name.
      return {
        id,
        feature,
        unlockConditionType: how,
        parameters: opens,
        rank: PREVIEW.indexOf(id) + 1,
        text: PURPOSES[member as keyof typeof E_GameFeature] ?? `${feature}已开放，快去看看吧！`,
        ...(DAYS[id] ? { unlockConditionType2: unlock.ServerOpenTime, parameters2: DAYS[id] } : {}),
        unLockByClient: DAYS[id] || BY_CLIENT.includes(id) ? 1 : 0,
        title: TITLES[how]?.(opens) ?? '再完成&&个主线任务解锁',
        ...(PREVIEW.includes(id) ? rewards([E_ResId.Diamond, 50]) : {}),
      };
    }),
    {
      needs: Object.values(E_GameFeature).filter((id) => typeof id === 'number'),
      rewards: [REWARDS],
      // Only under MainTask is the parameter the id of a quest; for the other ways it is a level,
      // a popularity or the like, and isn't looked up. Take a quest out of the main line or
      // renumber it, and each feature that waits for it is reported here, where otherwise it would
      // wait for a quest nobody can finish.
      check: (row) =>
        row.unlockConditionType === unlock.MainTask &&
        !MAIN_LINE.some(({ id }) => id === row.parameters) &&
        `opens after main quest ${row.parameters}, which is missing`,
    },
  ),
  rows(
    CDRandName,
    SURNAMES.map((surname, i) => ({ id: i + 1, surname, name: NAMES[i] })),
  ),
];
