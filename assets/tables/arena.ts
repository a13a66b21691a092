/*
 * Builds the rows for the arena, the battle king mode and the server rankings. Rank rewards are
 * spread over the bands in BANDS, and ladder() crosses these with the divisions in PLACES, once
 * for the daily and once for the cycle table. LEVELS plays the same part for the battle king mode,
 * and FIRSTS lists the goals that become CDRankSuccessReward. Names and bands are matched to their
 * numbers by position, so the order of these constants is part of the data.
 */
import {
  CDBattleKingCupReward,
  CDBattleKingGameReward,
  CDBattleKingKillBuff,
  CDBattleKingLevel,
  CDBattleKingRankReward,
  CDCycleReward,
  CDDayReward,
  CDMapTerrain,
  CDPvpConstant,
  CDPvpMap,
  CDRankReward,
  CDRankSuccessReward,
  CDWarLevel,
} from '../../src/data/excel';
import { E_ResId, E_RewardType, E_ServerActivityType } from '../../src/shared/enums';
import { countsAsMissing, gapless, rows } from '../../tools/tables/rows';
import { bossOf } from './chapter';
import { TOWER_FRAME } from './cosmetic';
import { RESOURCES, REWARDS, resources, rewards } from './rewards';

/** Last ranks of the bands that are paid alike. */
const BANDS = [1, 2, 3, 10, 50, 100];
/**
 * The index gives warPlace and the hundreds of the ladder ids, and it multiplies the coins. In
 * ladder(1000) the second division at rank 3 is row 203 with round(1000 * 2 / 3) = 667 coins and
 * (6 - 2) * 10 = 40 diamonds. The diamonds depend on the band alone, so they are equal in each
 * division and in both ladders. Another name here adds one row to CDWarLevel and six to each
 * ladder table.
 */
const PLACES = ['青铜场', '白银场', '黄金场', '王者场'];
/**
 * The index picks from further lists below, so a fourth level also needs a fourth mapId there;
 * without it the lookup gives undefined. The starting scores are 0, 500 and 1000, and the check on
 * CDBattleKingLevel insists on 0 for the first, so that a player without points has a level.
 * Higher levels cost more when lost: ranks 4 and 5 change the score by -10 and -24 at the third
 * level, and by nothing at the first.
 */
const LEVELS = ['新秀', '精英', '传奇'];

/** Rewards for each band of each division, so many coins for the first rank of the first one. */
const ladder = (coins: number) =>
  PLACES.flatMap((_, place) =>
    BANDS.map((rank, i) => ({
      id: (place + 1) * 100 + i + 1,
      warPlace: place + 1,
      rank,
      ...rewards([E_ResId.ArenaCoin, Math.round((coins * (place + 1)) / (i + 1))], [E_ResId.Diamond, (BANDS.length - i) * 10]),
    })),
  );

/** What the first player of a server earns for all of them: on his first day, and again and again for two weeks. */
const FIRSTS: readonly (readonly [kind: E_ServerActivityType, text: string, targets: readonly number[]])[] = [
  [E_ServerActivityType.MaxPower, '首位战力达到', [10_000, 40_000, 90_000, 160_000, 250_000]],
  [E_ServerActivityType.TotalPower, '首位总战力达到', [15_000, 60_000, 135_000, 240_000, 400_000]],
  [E_ServerActivityType.CoinEarnSpeed, '首位金币赚速达到', [500, 5000, 50_000, 500_000, 2_000_000]],
  [E_ServerActivityType.BookEarnSpeed, '首位格斗书赚速达到', [100, 400, 900, 1600, 2500]],
  [E_ServerActivityType.BatteryEarnSpeed, '首位电池赚速达到', [50, 200, 450, 800, 1250]],
  [E_ServerActivityType.Chapter, '首位到达', [1, 2, 3].map(bossOf)],
  [E_ServerActivityType.Popularity, '首位人气达到', [1000, 1600, 2200, 2800, 3300]],
  [E_ServerActivityType.Prosperous, '首位繁荣度达到', [2000, 20_000, 200_000, 1_000_000, 3_000_000]],
];

/**
 * Two tables subtract a fixed step per band: 600 - i * 100 for the battle king ranks and 300 - i *
 * 50 for power. With six bands they end at 100 and 50 diamonds, and a seventh would bring both to
 * 0. CDRankReward holds two rankings, so the frames for the three best of the Challenge ranking
 * start at id 101, clear of the power bands at 1 to 6. The goals of FIRSTS get rankType * 100 plus
 * their position, which leaves 99 numbers for each kind.
 */
export default [
  rows(
    CDWarLevel,
    PLACES.map((placeName, i) => ({
      warPlace: i + 1,
      placeName,
      playerNum: 100,
      robotNum: 20,
      upperPlayer: 5,
      lowerPlayer: 5,
      ...rewards([E_ResId.ArenaCoin, 20 * (i + 1)], [E_ResId.CoinMin5, i + 1]),
    })),
    { gapless: ['warPlace'], rewards: [REWARDS] },
  ),
  rows(CDDayReward, ladder(100), { rewards: [REWARDS] }),
  rows(CDCycleReward, ladder(1000), { rewards: [REWARDS] }),
  rows(
    CDPvpConstant,
    [
      { id: 1, name: '初始积分', param: 1000 },
      { id: 2, name: '上阵格斗家数', param: 6 },
      { id: 3, name: '属性加成', paramArr: [10000, 10000] },
      { id: 4, name: '刷新对手数', param: 3 },
      { id: 5, name: '机器人数', param: 20 },
    ],
    { needs: [1, 2, 3, 4, 5], check: countsAsMissing },
  ),
  rows(CDPvpMap, [{ mapId: 1, mapName: '竞技场', resourceId: 1 }]),

  rows(
    CDBattleKingLevel,
    LEVELS.map((name, i) => ({
      level: i + 1,
      name,
      chapterId: 301,
      bossLevel: i + 1,
      score: i * 500,
      mapId: [1009, 1005, 1016][i],
      poisonRange: [2200, 60000, 900],
      hpReduce: [1000, 500],
      robotSkillCd: [15000],
    })),
    { refers: { mapId: CDMapTerrain }, gapless: ['level'], check: ({ level, score }) => level === 1 && score > 0 && 'must start at 0' },
  ),
  rows(
    CDBattleKingCupReward,
    gapless(10, (id) => ({ id, score: id * 200, ...rewards([E_ResId.Diamond, 20 * id]) })),
    { rewards: [REWARDS] },
  ),
  rows(
    CDBattleKingGameReward,
    LEVELS.flatMap((_, i) =>
      gapless(5, (rank) => ({
        id: (i + 1) * 100 + rank,
        rank,
        bigLevel: i + 1,
        rewardPoint: [100, 50, 20, -5 * i, -12 * i][rank - 1],
        ...rewards([E_ResId.ArenaCoin, (i + 1) * (60 - rank * 10)]),
      })),
    ),
    { rewards: [REWARDS] },
  ),
  rows(
    CDBattleKingKillBuff,
    [
      { id: 1, text: '生命提高', param: [2000] },
      { id: 2, text: '攻击提高', param: [2000] },
      { id: 3, text: '暴击率提高', param: [1000] },
      { id: 4, text: '受到的伤害降低', param: [1000] },
    ],
    { needs: [1, 2, 3, 4] },
  ),
  rows(
    CDBattleKingRankReward,
    BANDS.map((rank, i) => ({ id: i + 1, rank, ...rewards([E_ResId.Diamond, 600 - i * 100]) })),
    { rewards: [REWARDS] },
  ),

  rows(
    CDRankReward,
    [
      ...BANDS.map((rank, i) => ({
        id: i + 1,
        rankType: E_ServerActivityType.MaxPower,
        rank,
        ...rewards([E_ResId.Diamond, 300 - i * 50]),
      })),
      ...gapless(3, (rank) => ({
        id: 100 + rank,
        rankType: E_ServerActivityType.Challenge,
        rank,
        ...rewards([TOWER_FRAME + rank - 1, 1, E_RewardType.AvatarFrame]),
      })),
    ],
    { rewards: [REWARDS] },
  ),
  rows(
    CDRankSuccessReward,
    FIRSTS.flatMap(([rankType, text, targets]) =>
      targets.map((needNum, i) => ({
        id: rankType * 100 + i + 1,
        rankType,
        rank: 1,
        needNum,
        text,
        ...resources([E_ResId.Diamond, 50 * (i + 1)]),
      })),
    ),
    { rewards: [RESOURCES] },
  ),
];
