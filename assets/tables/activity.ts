/*
 * Builds the configuration rows of the timed activities: starter and carnival tasks, login and
 * sign-in rewards, payment steps, limited-time quests and the mini-program rewards. The constants
 * hold only what differs from row to row; the default export maps over them and derives ids, days
 * and amounts from the position of an entry, so moving an entry renumbers its neighbours. Task
 * tuples pass through task(), and reward pairs through rewards() or resources(), before rows()
 * receives them with the row class and the constraints for that table. Shop packs come from
 * goods() and are spread into the same array, and CDNewHappyMall points at them by id.
 */
import {
  CDDayAmountActivityReward,
  CDHeroBase,
  CDLimitTimeActQuest,
  CDLoginActivityReward,
  CDMeetingStar,
  CDNewHappyMall,
  CDNewHappyReward,
  CDPayAmountActivityReward,
  CDPayDayActivityReward,
  CDSevenDayQuest,
  CDSevenDayReward,
  CDShopGoods,
  CDSignBase,
  CDSignProccessReward,
  CDSignReward,
  CDWeaponTask,
  CDWechatActionReward,
  CDWechatGameCircleTask,
  CDWechatGameSign,
} from '../../src/data/excel';
import {
  E_ActivityId,
  E_FreeGoodsId,
  E_HeroConfigId,
  E_JumpType,
  E_LoginActivityType,
  E_RecvWechatActionRewardType,
  E_ResId,
  E_RewardType,
  E_TaskCountType,
  E_TaskType,
} from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { levelName, smallLevel } from './chapter';
import { goods } from './goods';
import { items, RESOURCES, REWARDS, type Reward, resources, rewards } from './rewards';

const { Diamond, DrawCoupon, DrawCouponSenior, DrawWeapon, CommonCampPiece, NewHappyPoint } = E_ResId;
const { OneHourCoins, OneHourBook, OneHourBattery } = E_ResId;
/**
 * The choice is made per table: the weapon and carnival tasks take History, the limited-time ones
 * take Open. task() does not set it, so a new task table has to add countType itself.
 */
const { History, Open } = E_TaskCountType;

/** A task: what it counts, how far, and where it is done. */
type Task = readonly [questType: E_TaskType, target: number, text: string, skip: E_JumpType, param?: number[]];
/**
 * Turns a tuple into the columns that the task tables share. The text is skipped because its
 * column differs: callers put one[2] into questText or into questTitle and questTxt. A tuple
 * without a fifth element gets an empty param, so recruiting 20 customers becomes target 20 with
 * param [].
 */
const task = ([questType, target, , skip, param = []]: Task) => ({ questType, target, param, skip });

/**
 * The outer index is the day, the inner one the place within it, and both go into the id: the
 * third task of day 7 becomes 703. Rewards grow with the day too, so day 7 pays 20 + 6 * 10 = 80
 * diamonds and 1 + floor(6 / 2) = 4 coupons per task. For boss levels the text and the param must
 * name the same chapter and stage, since one is what the player reads and the other is the
 * parameter of the task. The number of tasks also limits the point thresholds of CDSevenDayReward.
 */
const CARNIVAL: readonly (readonly Task[])[] = [
  [
    [E_TaskType.PassBossLevel, 1, `通过${levelName(1, 2)}`, E_JumpType.Explore, [smallLevel(1, 2)]],
    [E_TaskType.RecruitCustomer, 20, '招揽20位顾客', E_JumpType.Mansion],
    [E_TaskType.DrawCardCount, 5, '招募格斗家5次', E_JumpType.DrawHero],
  ],
  [
    [E_TaskType.HeroLevelUpCount, 20, '升级格斗家20次', E_JumpType.Hero],
    [E_TaskType.AfkRewardCount, 3, '领取挂机收益3次', E_JumpType.HangUpRewards],
    [E_TaskType.PassBossLevel, 1, `通过${levelName(1, 5)}`, E_JumpType.Explore, [smallLevel(1, 5)]],
  ],
  [
    [E_TaskType.UnlockBuilding, 2, '开张2家街区店铺', E_JumpType.Street],
    [E_TaskType.VenueAccredit, 2, '在2处派驻格斗家', E_JumpType.VenueAccredit],
    [E_TaskType.RecruitCustomer, 100, '招揽100位顾客', E_JumpType.Mansion],
  ],
  [
    [E_TaskType.WeaponMaxLevel, 10, '武器达到10级', E_JumpType.Weapon],
    [E_TaskType.TalentLevelUpCount, 10, '升级天赋10次', E_JumpType.Talent],
    [E_TaskType.PVPCount, 3, '挑战竞技场3次', E_JumpType.Arena],
  ],
  [
    [E_TaskType.MWDiceCount, 20, '掷骰子20次', E_JumpType.Monopoly],
    [E_TaskType.DealEventTotalCount, 5, '处理顾客委托5次', E_JumpType.Events],
    [E_TaskType.HeroStarLevelUpCount, 3, '格斗家升星3次', E_JumpType.Hero],
  ],
  [
    [E_TaskType.ChallengeLevelCount, 10, '宇宙试炼场通过10层', E_JumpType.Tower],
    [E_TaskType.SendCustomerGiftCount, 10, '赠送顾客礼物10次', E_JumpType.CustomerCollection],
    [E_TaskType.DrawCardCount, 50, '招募格斗家50次', E_JumpType.DrawHero],
  ],
  [
    [E_TaskType.PassBossLevel, 1, `通过${levelName(2, 5)}`, E_JumpType.Explore, [smallLevel(2, 5)]],
    [E_TaskType.UseResCount, 3000, '累计消耗3000钻石', E_JumpType.StoreDiamond, [Diamond]],
    [E_TaskType.PVPWinCount, 10, '竞技场获胜10场', E_JumpType.Arena],
  ],
];

/** Seven days of logging in: a fighter on the second and on the last day. */
const LOGIN: readonly (readonly Reward[])[] = [
  [[DrawCoupon, 10]],
  [[E_HeroConfigId.WuSong, 1, E_RewardType.Hero]],
  [
    [Diamond, 300],
    [OneHourCoins, 4],
  ],
  [[DrawWeapon, 5]],
  [[DrawCouponSenior, 5]],
  [
    [CommonCampPiece, 50],
    [OneHourBook, 2],
  ],
  [
    [E_HeroConfigId.ChangE, 1, E_RewardType.Hero],
    [Diamond, 500],
  ],
];

/** One round of the sign-in card by weekday; the amounts rise with the weeks. */
const SIGN: readonly Reward[] = [
  [OneHourCoins, 1],
  [OneHourBook, 1],
  [Diamond, 30],
  [OneHourBattery, 1],
  [DrawCoupon, 1],
  [CommonCampPiece, 5],
  [Diamond, 80],
];
/** Each task of the carnival brings so many. */
const POINTS = 10;
/**
 * Four full rounds of SIGN. It is also the last milestone of CDSignProccessReward, after 3, 7, 14
 * and 21, so a value of 21 or less would break the rising order there.
 */
const SIGN_DAYS = 28;

/**
 * The catalogue number goes into the quest id as 1000 + catalogue * 10 + index, so the third task
 * of catalogue 2 is 1022. That leaves room for ten tasks in a catalogue: an eleventh in catalogue
 * 1 would get 1020, the id of the first one in catalogue 2. The tab text is repeated on each row
 * of its catalogue, and each task pays the same 50 diamonds and 2 coupons.
 */
const LIMITED: readonly (readonly [catalogue: number, tab: string, tasks: readonly Task[]])[] = [
  [
    1,
    '经营',
    [
      [E_TaskType.RecruitCustomer, 200, '招揽200位顾客', E_JumpType.Mansion],
      [E_TaskType.BuildingWork, 5, '安排街区打工5次', E_JumpType.StreetWork],
      [E_TaskType.DealEventTotalCount, 10, '处理顾客委托10次', E_JumpType.Events],
    ],
  ],
  [
    2,
    '战斗',
    [
      [E_TaskType.AfkRewardCount, 10, '领取挂机收益10次', E_JumpType.HangUpRewards],
      [E_TaskType.PVPWinCount, 10, '竞技场获胜10场', E_JumpType.Arena],
      [E_TaskType.FastAutoBattle, 5, '快速挂机5次', E_JumpType.HangUpRewards],
    ],
  ],
  [
    3,
    '养成',
    [
      [E_TaskType.TimeSpaceRelicsCount, 10, '探索时空遗迹10次', E_JumpType.TimeSpaceRelics],
      [E_TaskType.DrawCardCount, 30, '招募格斗家30次', E_JumpType.DrawHero],
      [E_TaskType.UseResCount, 2000, '消耗2000钻石', E_JumpType.StoreDiamond, [Diamond]],
    ],
  ],
];

/** Rewards for payments: each step brings more. */
const payments = (steps: readonly number[]) =>
  steps.map((payNum, i) => ({ id: i + 1, payNum, ...rewards([Diamond, 100 * (i + 1)], [DrawCouponSenior, 2 * (i + 1)]) }));

/**
 * A check returns false when a row is fine and a message when it is not, which is why the
 * conditions end in && and a text. Ids tie some tables together: the carnival packs are 100001 to
 * 100003, and CDNewHappyMall computes 100000 + id for its three entries, so both formulas have to
 * change together. payments() numbers its steps from 1, so the step at 98 is row 3 with 300
 * diamonds and 6 coupons. The daily table puts a row with payNum 0 in front and gives it id 100,
 * clear of those numbers.
 */
export default [
  rows(
    CDWeaponTask,
    (
      [
        [E_TaskType.PassBossLevel, 1, `通过${levelName(1, 1)}`, E_JumpType.Explore, [smallLevel(1, 1)]],
        [E_TaskType.HeroLevelUpCount, 5, '升级格斗家5次', E_JumpType.Hero],
        [E_TaskType.AfkRewardCount, 1, '领取一次挂机收益', E_JumpType.HangUpRewards],
      ] satisfies Task[]
    ).map((one, i) => ({ id: i + 1, questText: one[2], countType: History, ...task(one), ...resources([Diamond, 50]) })),
    { gapless: ['id'], rewards: [RESOURCES], check: (_, all) => all.length > 3 && 'the window has three rows' },
  ),
  rows(
    CDSevenDayQuest,
    CARNIVAL.flatMap((tasks, i) =>
      tasks.map((one, at) => ({
        id: (i + 1) * 100 + at + 1,
        activityId: E_ActivityId.SevenDay_NZ,
        day: i + 1,
        questText: one[2],
        countType: History,
        ...task(one),
        rewardExp: POINTS,
        ...resources([Diamond, 20 + i * 10], [DrawCoupon, 1 + Math.floor(i / 2)]),
      })),
    ),
    { gapless: ['day'], rewards: [RESOURCES], check: ({ day }) => day > 7 && 'the window has seven tabs' },
  ),
  rows(
    CDSevenDayReward,
    [20, 50, 80, 110, 140, 170, 200].map((needExp, i) => {
      // This table calls the type column itemType, so rewardType is renamed and the remaining
      // reward columns are kept as they are. Within this callback items is that remainder and
      // hides the imported helper of the same name. The first six boxes give 3 to 8 senior
      // coupons, the sixth being 3 + 5 = 8, and the seventh gives a fighter.
      const { rewardType: itemType, ...items } = rewards(i < 6 ? [DrawCouponSenior, 3 + i] : [E_HeroConfigId.HouYi, 1, E_RewardType.Hero]);
      // Both id and level are the position of the threshold, so a value inserted in the middle
      // shifts the boxes behind it.
      return { id: i + 1, activityId: E_ActivityId.SevenDay_NZ, level: i + 1, needExp, itemType, ...items };
    }),
    {
      gapless: ['level'],
      rewards: [['itemType', 'rewardItem', 'rewardNum']],
      // The length is tested first, then each threshold against the points that can be earned.
      // With 21 tasks of 10 points that is 210, so the last box at 200 can still be opened with
      // one task left undone. Taking one task out of CARNIVAL leaves 200 and still passes; taking
      // out two leaves 190 and is reported.
      check: ({ needExp }, all) =>
        all.length !== 7 ? 'the bar has seven boxes' : needExp > POINTS * CARNIVAL.flat().length && 'the tasks bring fewer points',
    },
  ),
  ...goods(150, [
    { id: E_FreeGoodsId.NewHappyFree, name: '狂欢见面礼', gives: items(NewHappyPoint, 10, Diamond, 50), stock: 1 },
    ...[6, 30, 68].map((yuan, i) => ({
      id: 100001 + i,
      name: `狂欢礼包${i + 1}`,
      yuan,
      gives: items(NewHappyPoint, yuan * 10, Diamond, yuan * 10),
      stock: 1,
      showRebate: 30,
    })),
  ]),
  rows(
    CDNewHappyMall,
    gapless(3, (id) => ({ id, group: id < 3 ? 1 : 2, goodsId: 100000 + id })),
    { refers: { goodsId: CDShopGoods } },
  ),
  rows(
    CDNewHappyReward,
    [10, 100, 500, 1000].map((needNum, i) => ({
      id: i + 1,
      needItem: NewHappyPoint,
      needNum,
      ...rewards([CommonCampPiece, 10 * (i + 1)]),
    })),
    { rewards: [REWARDS, [null, 'needItem', 'needNum']] },
  ),
  rows(
    CDLoginActivityReward,
    LOGIN.map((day, i) => ({ id: i + 1, type: E_LoginActivityType.SevenDay, day: i + 1, ...rewards(...day) })),
    { gapless: ['day:type'], rewards: [REWARDS], check: ({ day }, all) => (all.length < 7 || day > 7) && 'the window shows seven days' },
  ),
  rows(CDSignBase, [{ period: 1, ...rewards([DrawCouponSenior, 10]) }], { rewards: [REWARDS] }),
  rows(
    CDSignReward,
    gapless(SIGN_DAYS, (day) => {
      // Days count from 1 and SIGN from 0, hence the subtraction: day 7 reads the last entry and
      // day 8 starts over with the first. Only two elements are taken from the entry, and the type
      // is fixed to Res below, so an entry of another reward type would lose its type here.
      const [rewardItem, amount] = SIGN[(day - 1) % 7];
      // The week number multiplies the amount. Day 7 gives 80 * 1 diamonds, day 8 gives 1 * 2 of
      // OneHourCoins, and day 28 gives 80 * 4 = 320 diamonds.
      return {
        id: 100 + day,
        periods: 1,
        signDay: day,
        rewardType: E_RewardType.Res,
        rewardItem,
        rewardNum: amount * Math.ceil(day / 7),
        remedyExpend: 20,
      };
    }),
    { gapless: ['signDay:periods'], rewards: [REWARDS], refers: { periods: CDSignBase } },
  ),
  rows(
    CDSignProccessReward,
    [3, 7, 14, 21, SIGN_DAYS].map((days, i) => ({
      id: i + 1,
      num: 1,
      days,
      addReward: [Diamond, DrawCoupon],
      addRewardNum: [50 * (i + 1), i + 1],
    })),
    { rewards: [[null, 'addReward', 'addRewardNum']], refers: { num: CDSignBase } },
  ),
  rows(
    CDPayAmountActivityReward,
    payments([6, 30, 98, 198, 328, 648]).map((row) => ({ ...row, activityId: 1 })),
    { rewards: [REWARDS] },
  ),
  rows(
    CDPayDayActivityReward,
    payments([1, 2, 3, 5, 7]).map((row) => ({ ...row, activityId: 1 })),
    { rewards: [REWARDS] },
  ),
  rows(
    CDDayAmountActivityReward,
    [{ id: 100, payNum: 0, ...rewards([Diamond, 10]) }, ...payments([6, 30, 68, 128])].map((row) => ({ ...row, day: 1 })),
    { rewards: [REWARDS] },
  ),
  rows(
    CDLimitTimeActQuest,
    LIMITED.flatMap(([catalogue, labelText, tasks]) =>
      tasks.map((one, i) => ({
        questId: 1000 + catalogue * 10 + i,
        cycle: 1,
        catalogue,
        labelText,
        questTitle: one[2],
        questTxt: one[2],
        countType: Open,
        ...task(one),
        ...rewards([Diamond, 50], [DrawCoupon, 2]),
      })),
    ),
    { gapless: ['catalogue:cycle'], rewards: [REWARDS] },
  ),
  rows(
    CDMeetingStar,
    [E_HeroConfigId.MoZhaTe, E_HeroConfigId.FanGao, E_HeroConfigId.AiYinSiTan].map((starId, i) => ({
      id: i + 1,
      starId,
      ...rewards([Diamond, 50 + i * 20]),
      advertisingRevenue: 20,
      durationTime: 120,
      playerNum: 10,
      handleTime: 30,
    })),
    { refers: { starId: CDHeroBase }, rewards: [REWARDS] },
  ),
  rows(
    CDWechatActionReward,
    [
      { id: E_RecvWechatActionRewardType.AddMiniGame, ...rewards([Diamond, 100], [OneHourCoins, 1]) },
      { id: E_RecvWechatActionRewardType.AddToDesk, ...rewards([Diamond, 100], [OneHourBook, 1]) },
      { id: E_RecvWechatActionRewardType.GroupShare, ...rewards([Diamond, 50]) },
      { id: E_RecvWechatActionRewardType.GameZoneFirstJoin, params: [1], ...rewards([DrawCoupon, 5], [Diamond, 100]) },
    ],
    { gapless: ['id'], needs: [E_RecvWechatActionRewardType.GameZoneFirstJoin], rewards: [REWARDS] },
  ),
  rows(
    CDWechatGameCircleTask,
    [4, 5, 6, 7, 8, 9].map((action, i) => ({ id: i + 1, action, params: [action === 4 ? 3 : 1], ...resources([Diamond, 20]) })),
    { rewards: [RESOURCES] },
  ),
  rows(
    CDWechatGameSign,
    [1, 3, 7, 15, 30].map((signNum, i) => ({ id: i + 1, signNum, ...resources([DrawCoupon, i + 1]) })),
    { rewards: [RESOURCES] },
  ),
];
