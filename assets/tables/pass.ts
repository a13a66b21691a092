/*
 * Builds a single 28-day pass: the season row, its levels from 0 to 40 with a free and an advanced
 * reward track, and the quests that yield experience for them. Levels and quests hang on the
 * season through `permitId`. The experience that levels need and the quests pay is balanced across
 * two places here, so neither should be changed without adding up the other.
 */
import { CDPermitBasic, CDPermitLevel, CDPermitQuest } from '../../src/data/excel';
import { E_HeroConfigId, E_JumpType, E_ResId, E_RewardType, E_TaskCountType, E_TaskType, E_UpdateType } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { REWARDS, type Reward, rewards, rewardsAs } from './rewards';

const { Diamond, OneHourCoins, OneHourBook, DrawCoupon, DrawCouponSenior, PassportToken, CommonCampPiece } = E_ResId;

/**
 * Tied to GRAND, which has one entry for each tenth level. With 50 levels the lookup would give
 * undefined, and `rewardsAs` would throw on reading it.
 */
const LEVELS = 40;
/** The two tracks go round in these; each tenth level holds something grand. */
const FREE: readonly Reward[] = [
  [OneHourCoins, 1],
  [OneHourBook, 1],
  [DrawCoupon, 1],
  [PassportToken, 5],
  [Diamond, 20],
];
/**
 * Picked by level modulo the length, so level 1 takes the second entry. The first one comes at 5,
 * 15, 25 and 35 only, because the tens go to GRAND.
 */
const ADVANCED: readonly Reward[] = [
  [PassportToken, 20],
  [DrawCouponSenior, 1],
  [CommonCampPiece, 10],
  [Diamond, 80],
  [DrawCoupon, 3],
];
/**
 * In the order of levels 10, 20, 30 and 40. Heroes need the third element, as an entry without it
 * counts as a resource.
 */
const GRAND: readonly Reward[] = [
  [E_HeroConfigId.NiuDun, 1, E_RewardType.Hero],
  [DrawCouponSenior, 10],
  [E_HeroConfigId.DaJi, 1, E_RewardType.Hero],
  [E_HeroConfigId.CaoCao, 1, E_RewardType.Hero],
];

/** Whoever does nearly all of them reaches the last level in the season's last days. */
const { Day, Week } = E_UpdateType;
/**
 * Done at every renewal, the daily quests bring 160 a day, or 4480 in 28 days, and the weekly ones
 * 750 a week, or 3000 in four. That makes 7480, against 7200 for the `needExp` of all levels
 * together.
 */
const QUESTS: readonly (readonly [name: string, type: E_TaskType, renewal: E_UpdateType, target: number, exp: number, skip: E_JumpType])[] =
  [
    ['完成每日任务', E_TaskType.RecvDayTaskReward, Day, 4, 45, E_JumpType.DailyTask],
    ['招揽顾客', E_TaskType.RecruitCustomer, Day, 50, 45, E_JumpType.Mansion],
    ['领取挂机收益', E_TaskType.AfkRewardCount, Day, 3, 35, E_JumpType.HangUpRewards],
    ['抵御入侵', E_TaskType.MonsterInvadeCount, Day, 2, 35, E_JumpType.MonsterInvade],
    ['挑战竞技场', E_TaskType.PVPCount, Week, 10, 250, E_JumpType.Arena],
    ['掷骰子', E_TaskType.MWDiceCount, Week, 40, 250, E_JumpType.Monopoly],
    ['招募格斗家', E_TaskType.DrawCardCount, Week, 10, 250, E_JumpType.DrawHero],
  ];

/**
 * The only season names itself as the next, so that the reference finds a row.
 */
export default [
  rows(CDPermitBasic, [{ id: 1, name: '格斗家通行证·第一期', nextId: 1, duration: 28, addLevel: 10 }], {
    refers: { nextId: CDPermitBasic },
  }),
  rows(
    CDPermitLevel,
    [
      { id: 100, permitId: 1, level: 0 },
      ...gapless(LEVELS, (level) => {
        // Affects the advanced track alone; the free one keeps its cycle on these levels too.
        const grand = level % 10 === 0;
        // The need rises at each tenth level: 100 up to level 9, 150 from level 10, and 300 at
        // level 40.
        return {
          id: 100 + level,
          permitId: 1,
          level,
          needExp: 100 + Math.floor(level / 10) * 50,
          buyExpPrice: 50,
          ...rewards(FREE[level % FREE.length]),
          ...rewardsAs('supperRewardType', 'supperReward', 'supperRewardNum', [
            grand ? GRAND[level / 10 - 1] : ADVANCED[level % ADVANCED.length],
          ]),
        };
      }),
    ],
    {
      rewards: [REWARDS, ['supperRewardType', 'supperReward', 'supperRewardNum']],
      refers: { permitId: CDPermitBasic },
      // Measures ids from the first row, so level 0 must stay in front. The two negations treat a
      // missing `needExp` like 0, and the row fails when just one of level and need is zero.
      check: ({ id, level, needExp }, all) =>
        (id !== all[0].id + level || !level !== !needExp) && 'ids rise with the levels, and level 0 needs nothing',
    },
  ),
  rows(
    CDPermitQuest,
    QUESTS.map(([questName, questType, updateType, target, rewardExp, skipWindow], i) => ({
      id: 100 + i + 1,
      permitId: 1,
      countType: E_TaskCountType.Open,
      updateType,
      questType,
      target,
      rewardExp,
      questName,
      questTxt: `${updateType === Day ? '今日' : '本周'}${questName}${target}${questType === E_TaskType.RecruitCustomer ? '位' : '次'}`,
      skipWindow,
    })),
    { refers: { permitId: CDPermitBasic } },
  ),
];
