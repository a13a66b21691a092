/*
 * Lays down what the player is asked to do and what it pays: the main line, the quests of a day,
 * the ladders of achievements and the rewards for time online. The main line is one ordered list,
 * and a step's place in it decides which quest follows and how much it pays, while its number only
 * names it. Small builders write the steps of the kinds that recur, and keep the shown text and
 * the tested goal together. The tables at the end fill in what a step leaves out and check the few
 * numbers that other parts count on.
 */
import { CDAchievementQuest, CDDayQuest, CDMainQuest, CDOnlineReward } from '../../src/data/excel';
import {
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_ExtendBuilding,
  E_HeroConfigId,
  E_JumpType,
  E_ResBuyMethod,
  E_ResId,
  E_TaskCountType,
  E_TaskType,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { levelName, smallLevel } from './chapter';
import { levelOf } from './device';
import { RESOURCES, resources } from './rewards';

const { Diamond, Coin, Book, MeteoricIron, CoinMin5, BookMin5, DrawCoupon, Experience } = E_ResId;
const T = E_TaskType;
const J = E_JumpType;
const D = E_BIZDeviceType;

/**
 * One quest of the main line. What it pays and which quest comes next are missing here on purpose:
 * both follow from its place in the list.
 */
interface Step {
  /**
   * A name for other tables to refer to, not a rank: 24 stands between 7 and 8, and 130072 between
   * 13 and 21. Only the first step must have the smallest number.
   */
  readonly id: number;
  /**
   * Ends up in the column `questTxt`, while `text` fills `questTitle`.
   */
  readonly title: string;
  readonly text: string;
  /**
   * Also decides how `param` is to be read: a device's level, a stage, a building, a customer or a
   * hero.
   */
  readonly type: E_TaskType;
  readonly skip: E_JumpType;
  /**
   * Left out, it is 1 in the table.
   */
  readonly target?: number;
  /**
   * Left out, it is an empty list. The same type may work either way: quest 111 names the one shop
   * to open, 200062 names none and asks for three.
   */
  readonly param?: number[];
  /** Counted from the quest's beginning instead of over all time. */
  readonly open?: boolean;
}
/**
 * Builds or raises a device. Level 1 reads as building it, anything higher as raising it: quest 18
 * asks for the boxing ring at level 2. As the level is the last argument, who gives one must write
 * the screen to jump to as well, even when it is the usual hall. The target stays 1, because the
 * level is already part of the parameter.
 */
const device = (id: number, type: E_BIZDeviceType, title: string, name: string, skip = J.FightHall, level = 1): Step => ({
  id,
  title,
  text: level > 1 ? `把${name}升到${level}级` : `建造${name}`,
  type: T.UnlockDevice,
  param: [levelOf(type, level)],
  skip,
});
/**
 * The name shown and the stage tested come from the same chapter and level, so they cannot drift
 * apart. The steps of this kind must climb in the list, as they do now from 1-1 to 3-5; otherwise
 * one would ask for a stage that lies before one already passed.
 */
const stage = (id: number, chapter: number, level: number, title: string): Step => ({
  id,
  title,
  text: `通过${levelName(chapter, level)}`,
  type: T.PassBossLevel,
  param: [smallLevel(chapter, level)],
  skip: J.Explore,
});
/**
 * The text is handed in rather than built from the name, because not every extension reads alike:
 * for the tip jar the player is told to put it out, not to extend it.
 */
const extend = (id: number, building: E_ExtendBuilding, title: string, text: string): Step => ({
  id,
  title,
  text,
  type: T.ExpendBuilding,
  param: [building],
  skip: J.VenueOverview,
});

/**
 * The number goes into both the text and the target. The steps ask for 5, 6 and 7 in this order.
 */
const fighters = (id: number, target: number, title: string): Step => ({
  id,
  title,
  text: `让${target}位格斗家出战`,
  type: T.OnBattleTeamHeroCount,
  target,
  skip: J.Explore,
});
/**
 * Counts over all time, so a hero who is already that far meets it at once. Keep the targets
 * rising along the list, now from 12 to 136: a smaller one behind a larger one would ask for
 * nothing new.
 */
const heroLevel = (id: number, target: number, title: string): Step => ({
  id,
  title,
  text: `1位格斗家达到${target}级`,
  type: T.HeroMaxLevel,
  target,
  skip: J.Hero,
});
/**
 * The targets rise here as well: 1, 5, 10 and 12 floors.
 */
const floors = (id: number, target: number, title: string): Step => ({
  id,
  title,
  text: `宇宙试炼场通过${target}层`,
  type: T.ChallengeLevelCount,
  target,
  skip: J.Tower,
});

/** The main line in its order. Lessons of the tutorial name some of the numbers, so those keep their place. */
export const MAIN_LINE: readonly Step[] = [
  extend(1, E_ExtendBuilding.FightingHall, '武馆开张', '扩建格斗馆'),
  device(2, D.BoxingRing, '第一块招牌', '擂台'),
  device(3, D.WoodenDummy, '牛魔王的要求', '木人桩'),
  device(4, D.WelcomeDesk, '笑迎八方客', '迎宾台'),
  extend(5, E_ExtendBuilding.Tip, '小费多多', '摆出小费罐'),
  { id: 6, title: '人气初现', text: '招揽5位顾客', type: T.RecruitCustomer, target: 5, skip: J.Mansion },
  device(7, D.Sandbag, '练出汗来', '沙袋'),
  extend(24, E_ExtendBuilding.Plaza, '门面要紧', '扩建广场'),
  { id: 8, title: '更上一层楼', text: '主楼评级达到2级', type: T.BusinessLevel, target: 2, skip: J.Mansion },
  stage(9, 1, 1, '街头恶霸'),
  { id: 10, title: '寻找高手', text: '招募1次格斗家', type: T.DrawCardCount, skip: J.DrawHero },
  stage(11, 1, 2, '乘胜追击'),
  { id: 12, title: '放着也能赢', text: '领取1次挂机收益', type: T.AfkRewardCount, skip: J.HangUpRewards },
  { id: 13, title: '严师出高徒', text: '升级3次格斗家', type: T.HeroLevelUpCount, target: 3, skip: J.Hero },
  { id: 130072, title: '首席阵容', text: '让1位格斗家当首席', type: T.StartTeamHeroCount, skip: J.Hero },
  { id: 21, title: '门口的丑小鸭', text: '和丑小鸭聊聊', type: T.CustomerChat, param: [E_BIZCustomerType.ChouXiaoYa], skip: J.FightHall },
  { id: 14, title: '丑小鸭的愿望', text: '研究冥想指导', type: T.UnlockDeviceProject, param: [1000], skip: J.FightHall },
  {
    id: 15,
    title: '贴心服务',
    text: '为丑小鸭服务1次',
    type: T.ServiceXCustomerCount,
    param: [E_BIZCustomerType.ChouXiaoYa],
    skip: J.FightHall,
  },
  { id: 16, title: '有人来信', text: '看看曹操的短信', type: T.RecvHeroMsgReward, param: [E_HeroConfigId.CaoCao], skip: J.Message },
  {
    id: 17,
    title: '老顾客的问候',
    text: '看看小红帽的短信',
    type: T.RecvCustomerMsgReward,
    param: [E_BIZCustomerType.XiaoHongMao],
    skip: J.Message,
  },
  device(18, D.BoxingRing, '擂台翻新', '擂台', J.FightHall, 2),
  { id: 19, title: '亲自揽客', text: '点击招揽5位顾客', type: T.ClickRecruitCustomer, target: 5, skip: J.Mansion, open: true },
  { id: 22, title: '诗仙驾到', text: '和李白聊聊', type: T.HeroChat, param: [E_HeroConfigId.LiBai], skip: J.Mansion },
  device(23, D.DrinksMachine, '三百杯', '饮料机'),
  stage(20, 1, 3, '步步紧逼'),
  { id: 25, title: '坐镇格斗馆', text: '派遣1位格斗家驻场', type: T.VenueAccredit, skip: J.VenueAccredit },
  extend(110, E_ExtendBuilding.Street, '走出武馆', '扩建街区'),
  { id: 111, title: '街区第一店', text: '开张装备店', type: T.UnlockBuilding, param: [E_BIZStreetBuilding.EquipmentStore], skip: J.Street },
  {
    id: 132,
    title: '打工也是修行',
    text: '安排1次街区打工',
    type: T.BuildingWork,
    param: [E_BIZStreetBuilding.EquipmentStore],
    skip: J.StreetWork,
  },
  stage(8010, 1, 4, '强敌环伺'),
  { id: 8011, title: '保卫武馆', text: '击退1次徘徊者入侵', type: T.MonsterInvadeCount, skip: J.MonsterInvade },
  // Ten at once would hold whoever has drawn one by one.
  { id: 8012, title: '广纳英才', text: '招募10次格斗家', type: T.DrawCardCount, target: 10, skip: J.DrawHero },
  { id: 8013, title: '六人成行', text: '让6位格斗家当首席', type: T.StartTeamHeroCount, target: 6, skip: J.Hero },
  fighters(8015, 5, '五虎上将'),
  stage(8020, 1, 5, '蔚蓝星之主'),
  extend(8160, E_ExtendBuilding.MiniWorld, '迷你世界大冒险', '扩建迷你世界'),
  { id: 8170, title: '第一次掷骰', text: '掷骰子1次', type: T.MWDiceCount, skip: J.Monopoly },
  { id: 8180, title: '绕场一周', text: '经过起点1次', type: T.MWPassCell, param: [1], skip: J.Monopoly },
  { id: 8210, title: '顾客的烦恼', text: '处理1次顾客委托', type: T.DealEventTotalCount, skip: J.Events },
  extend(8300, E_ExtendBuilding.GravityChamber, '挑战重力', '扩建重力室'),
  {
    id: 8430,
    title: '重力也是游戏',
    text: '在重力室玩1次小游戏',
    type: T.Venue2GameCount,
    skip: J.VenueGame,
    param: [E_BIZVenueType.GravityChamber],
  },
  stage(12002, 2, 1, '蒸汽星来客'),
  heroLevel(12003, 12, '勤学苦练'),
  { id: 12007, title: '迷你世界升级', text: '迷你世界升到2级', type: T.MWUnLuckBoard, target: 2, skip: J.Monopoly },
  stage(200001, 2, 2, '齿轮转动'),
  floors(200002, 1, '登塔'),
  device(200003, D.Sandbag, '沙袋翻新', '沙袋', J.FightHall, 2),
  stage(200060, 2, 3, '齿轮与拳头'),
  { id: 200062, title: '一条街的老板', text: '开张3家街区店铺', type: T.UnlockBuilding, target: 3, skip: J.Street },
  { id: 200061, title: '磨刀霍霍', text: '武器达到10级', type: T.WeaponMaxLevel, target: 10, skip: J.Weapon },
  heroLevel(200090, 20, '稳扎稳打'),
  stage(200063, 2, 4, '最后的齿轮'),
  extend(200064, E_ExtendBuilding.AbilityChamber, '异能觉醒', '扩建异能室'),
  fighters(200065, 6, '兵强马壮'),
  floors(200072, 5, '更上层楼'),
  heroLevel(200068, 40, '名师出高徒'),
  stage(200067, 2, 5, '蒸汽星之主'),
  device(200073, D.BoxingRing, '都市擂台', '擂台', J.FightHall, 3),
  heroLevel(200091, 46, '日有所进'),
  stage(200071, 3, 1, '毒雾边缘'),
  extend(200075, E_ExtendBuilding.Bathroom, '泡个热汤', '扩建温泉浴室'),
  heroLevel(200076, 52, '精益求精'),
  stage(200074, 3, 2, '防毒面具'),
  { id: 200078, title: '神兵利器', text: '武器达到25级', type: T.WeaponMaxLevel, target: 25, skip: J.Weapon },
  heroLevel(200092, 60, '百炼成钢'),
  stage(200077, 3, 3, '迷雾深处'),
  fighters(200080, 7, '七星聚首'),
  floors(200082, 10, '塔中豪杰'),
  heroLevel(200093, 73, '更进一步'),
  stage(200079, 3, 4, '最后的屏障'),
  extend(200081, E_ExtendBuilding.TherapyRoom, '妙手回春', '扩建理疗室'),
  heroLevel(200083, 95, '一代宗师'),
  stage(200070, 3, 5, '毒雾散尽'),
  heroLevel(200094, 96, '桃李满门'),
  device(200095, D.BoxingRing, '赛博擂台', '擂台', J.FightHall, 4),
  { id: 200084, title: '城中名馆', text: '主楼评级达到5级', type: T.BusinessLevel, target: 5, skip: J.Mansion },
  heroLevel(200085, 99, '宗师之上'),
  { id: 200097, title: '半条街的老板', text: '开张7家街区店铺', type: T.UnlockBuilding, target: 7, skip: J.Street },
  heroLevel(200096, 113, '登峰造极'),
  heroLevel(200098, 126, '青出于蓝'),
  floors(200086, 12, '塔顶在望'),
  heroLevel(200099, 136, '一代传奇'),
];

/**
 * The first hour's quests pay certain sums of what the next ones ask for: coins for the hall, from the 21st on books for the heroes,
 * behind their level iron for the weapon. Later ones would lose their worth, and pay minutes of income.
 */
const COINS = 20;
/**
 * Places of the first quest for a hero's level and of the first for the weapon, counted from 0:
 * now 42 and 49. If one of these numbers left the main line, findIndex would give -1 without any
 * error, and the stretch of books or of iron would vanish from the pay.
 */
const [BOOKS, IRON] = [12003, 200061].map((quest) => MAIN_LINE.findIndex(({ id }) => id === quest));
/**
 * Takes the place in the list from 0, not the quest's number, so a step put in early shifts the
 * pay of all behind it. The branches rely on COINS < BOOKS < IRON. With the present list, places
 * 42 to 47 pay 20 iron each and place 48 pays 54, which makes 174 before the weapon's quest. Place
 * 49 pays 1 CoinMin5, places 50 to 79 pay 2, and the last two pay 3.
 */
function payOf(quest: number): readonly [E_ResId, number] {
  // From 100 coins for the first quest to 2000 for the twentieth.
  if (quest < COINS) return [Coin, 100 * (quest + 1)];
  // From 420 books at place 20 to 840 at place 41. The quest for the hero's level itself already
  // pays iron: the books have to be there before it.
  if (quest < BOOKS) return [Book, 20 * (quest + 1)];
  // The last one before the weapon's quest pays for its ten levels: equipment may have taken the rest.
  return quest < IRON ? [MeteoricIron, quest === IRON - 1 ? 54 : 20] : [CoinMin5, Math.ceil((quest + 1 - COINS) / 30)];
}

/**
 * One quest of a day. Its number and pool come from where it stands: the second quest of the
 * fourth pool is 401. Putting a quest in front of others therefore renumbers those behind it.
 */
interface Daily {
  readonly text: string;
  /**
   * For a late quest this is also the type that must have been done once before. The quest for all
   * the others is told apart by its type as well: it alone counts over all time and pays the large
   * reward.
   */
  readonly type: E_TaskType;
  /**
   * Always written out, unlike in the main line, where a missing one means 1.
   */
  readonly target: number;
  readonly skip: E_JumpType;
  /** Only for who has done it before: the main line gets there later. */
  readonly isLate?: true;
}
/** The day takes all of the first pool and one quest of each other. Who skips one misses the reward for all, so none costs diamonds. */
const DAILY: readonly (readonly Daily[])[] = [
  [
    { text: '完成所有每日任务', type: T.AllDailyTask, target: 7, skip: J.DailyTask },
    { text: '在线5分钟', type: T.OnlineTime, target: 5, skip: J.Mansion },
    { text: '领取挂机收益2次', type: T.AfkRewardCount, target: 2, skip: J.HangUpRewards },
  ],
  [
    { text: '招揽30位顾客', type: T.RecruitCustomer, target: 30, skip: J.Mansion },
    { text: '招揽10位访客', type: T.RecruitVisitor, target: 10, skip: J.Mansion },
  ],
  [
    { text: '抵御1次徘徊者入侵', type: T.MonsterInvadeCount, target: 1, skip: J.MonsterInvade, isLate: true },
    { text: '招募1次格斗家', type: T.DrawCardCount, target: 1, skip: J.DrawHero },
  ],
  [
    { text: '快速挂机1次', type: T.FastAutoBattle, target: 1, skip: J.HangUpRewards },
    { text: '挑战竞技场1次', type: T.PVPCount, target: 1, skip: J.Arena },
  ],
  [
    { text: '安排街区打工1次', type: T.BuildingWork, target: 1, skip: J.StreetWork },
    { text: '处理1次顾客委托', type: T.DealEventTotalCount, target: 1, skip: J.Events, isLate: true },
  ],
  [
    { text: '观看1次广告', type: T.AdCount, target: 1, skip: J.Mansion },
    { text: '分享1次', type: T.ShareCount, target: 1, skip: J.Share },
  ],
];

/** What the quest for all of a day's quests asks for. */
const ALL_OTHERS = DAILY[0].length - 1 + DAILY.length - 1;

/** The ladders of achievements; # stands for the step's target. */
const LADDERS: readonly (readonly [name: string, text: string, type: E_TaskType, targets: readonly number[], param?: number[]])[] = [
  ['迎来送往', '累计招揽#位顾客', T.RecruitCustomer, [50, 200, 1000, 5000, 20000]],
  ['桃李满堂', '累计招募格斗家#次', T.DrawCardCount, [10, 50, 200, 500, 1000]],
  ['名师', '格斗家最高等级达到#级', T.HeroMaxLevel, [10, 30, 60, 100, 150]],
  ['星光熠熠', '格斗家升星#次', T.HeroStarLevelUpCount, [1, 10, 30, 100]],
  ['擂台常客', '竞技场挑战#次', T.PVPCount, [5, 30, 100, 300]],
  ['高塔征服者', '宇宙试炼场通过#层', T.ChallengeLevelCount, [5, 10, 15, 20]],
  ['挥金如土', '累计消耗#钻石', T.UseResCount, [500, 3000, 10000, 50000], [Diamond]],
  ['广结善缘', '送出#份顾客礼物', T.SendCustomerGiftCount, [5, 30, 100, 500]],
  ['掷骰大师', '掷骰子#次', T.MWDiceCount, [10, 100, 500, 2000]],
];

/**
 * The last step of the main line has 0 as its next quest. Every fifth step pays 50 diamonds
 * instead of 10, and experience grows by 20 a step from 40. Achievements are numbered by ladder
 * and rung, so the third rung of the second ladder is 203; a ladder may have up to 99. The online
 * rewards pick their minutes by id, so more than six of them need a longer list of times. Odd ones
 * add BookMin5, even ones diamonds, and the third and sixth ask for sharing instead of an advert.
 */
export default [
  rows(
    CDMainQuest,
    MAIN_LINE.map(({ id, title, text, type, target = 1, param = [], skip, open }, i) => ({
      questId: id,
      nextQuestId: MAIN_LINE[i + 1]?.id ?? 0,
      // The panel over the screens shows the title alone, so that is what says what to do.
      questTitle: text,
      questTxt: title,
      countType: open ? E_TaskCountType.Open : E_TaskCountType.History,
      questType: type,
      param,
      target,
      ...resources(payOf(i), [Diamond, i % 5 === 4 ? 50 : 10], [Experience, 40 + i * 20]),
      skip,
    })),
    {
      needs: [5, 6, 19, 25, 111, 132, 130072, 8011, 8013, 8170, 8180, 8210, 8430, 12007, 200002, 200060, 200067],
      refers: { nextQuestId: CDMainQuest },
      rewards: [RESOURCES],
      // Sees one row together with the whole table. It returns a message where a rule is broken
      // and false where all is well.
      check({ questId, questType, target }, all) {
        // Compares each row with the first, so a new step must not get a number below that of the
        // opening quest, wherever it stands in the list.
        if (questId < all[0].questId) return 'the line starts with the smallest number';
        // Ties quest 19 to its type and to a target of at least 5, which it now just meets. Its
        // text names the 5 as well, so the two change together.
        return questId === 19 && (questType !== T.ClickRecruitCustomer || target < 5) && 'an offer counts on five recruited customers';
      },
    },
  ),
  rows(
    CDDayQuest,
    DAILY.flatMap((pool, randPool) =>
      pool.map(({ text, type, target, skip, isLate }, i) => ({
        questId: (randPool + 1) * 100 + i,
        randPool,
        countType: type === T.AllDailyTask ? E_TaskCountType.History : E_TaskCountType.Open,
        questType: type,
        target,
        questTypeTxt: text,
        preQuestType: isLate ? type : 0,
        preQuestTarget: 1,
        ...(type === T.AllDailyTask
          ? resources(
              [Diamond, 200],
              [Experience, 600],
              [E_ResId.BusinessBadge, 2],
              [DrawCoupon, 2],
              [E_ResId.CommonCampPiece, 10],
              [E_ResId.BreakthroughKey, 10],
            )
          : resources([Diamond, 30], [Experience, 200])),
        advertReward: [Diamond],
        advertRewardNum: [15],
        skip,
      })),
    ),
    {
      rewards: [RESOURCES, [null, 'advertReward', 'advertRewardNum']],
      // The others are the rest of the first pool and one from each further pool: 3 - 1 + 6 - 1 =
      // 7. The target is written by hand in the first pool and also decides when the day is
      // complete, so a new pool or another quest in the first one must raise it to 8. More choices
      // inside a later pool change nothing.
      check: ({ questType, target }) => questType === T.AllDailyTask && target !== ALL_OTHERS && `the day has ${ALL_OTHERS} others`,
    },
  ),
  rows(
    CDAchievementQuest,
    LADDERS.flatMap(([name, text, questType, targets, param = []], ladder) =>
      targets.map((target, i) => ({
        questId: (ladder + 1) * 100 + i + 1,
        achievementId: ladder + 1,
        questLevel: i + 1,
        questType,
        param,
        target,
        questTypeTxt: name,
        questTxt: text.replace('#', String(target)),
        ...resources([Diamond, 20 * (i + 1)], [DrawCoupon, i + 1]),
        advertReward: [Diamond],
        advertRewardNum: [20 * (i + 1)],
      })),
    ),
    { gapless: ['achievementId', 'questLevel:achievementId'], rewards: [RESOURCES, [null, 'advertReward', 'advertRewardNum']] },
  ),
  rows(
    CDOnlineReward,
    gapless(6, (id) => ({
      id,
      onlineTime: [5, 15, 30, 60, 90, 120][id - 1],
      ...resources([CoinMin5, id], id % 2 ? [BookMin5, id] : [Diamond, 10 * id]),
      extraType: id % 3 ? E_ResBuyMethod.AD : E_ResBuyMethod.Share,
    })),
    { gapless: ['id'], rewards: [RESOURCES] },
  ),
];
