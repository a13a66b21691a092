import {
  CDChapterBuff,
  CDEnergyBoss,
  CDEnergyChapter,
  CDExerciseBasic,
  CDExerciseChapter,
  CDExerciseReward,
  CDItemType,
  CDMapTerrain,
  CDMonster,
  CDMonsterInvade,
  CDRewardWeightGroup,
  CDRunBasic,
  CDRunChapter,
  CDRunReward,
  CDRunStarLevel,
  CDTimeSpaceBasic,
  CDTimeSpaceRelics,
} from '../../src/data/excel';
import { E_ChapterBuffType, E_HeroCamp, E_HeroConfigId, E_ResId, E_RewardType } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';
import { BOSSES, MONSTERS } from './battleField';
import { REWARDS, resources, rewards, rewardsAs } from './rewards';
import { crowdsAndBoss, groups, powerAt, waves } from './waves';

const bosses = Object.values(BOSSES);
const bossOf = (n: number): number => bosses[(n - 1) % bosses.length];

/** Floors of the tower with three levels each; every level asks for another lineup. */
const FLOORS = 20;
const CAMPS = [E_HeroCamp.Fighter, E_HeroCamp.Exorcist, E_HeroCamp.Magician];
/** Up to here quests lead newcomers. With few heroes, whoever had spent the only one that another stage takes would wait for a week. */
const FOR_ALL = 5;
/**
 * What the first seat wants above that; the others take anybody. Each hero fights once on a floor, and the lists offer the best ones
 * first: so the first stage asks for them, and has the strongest monsters. It wants no more stars than many have by then: whoever
 * loses it and goes on to the others still has somebody for it.
 */
const LINEUPS = [
  { title: '强者之约', need: (floor: number) => [-1, floor > FOR_ALL ? 6 : 5] },
  { title: '同门切磋', need: (floor: number) => [floor > FOR_ALL ? CAMPS[(floor - 1) % CAMPS.length] : 0, 0] },
  { title: '来者不拒', need: () => [0, 0] },
];
const towerStage = (floor: number, level: number): number => LINEUPS.length * floor + 2 - level;

function lineup(floor: number, level: number) {
  const { title, need } = LINEUPS[level - 1];
  const heroNum = Math.min(3, Math.ceil(floor / 5));
  const [needCamp, needStar] = need(floor).map((first) => [first, ...Array<number>(heroNum - 1).fill(0)]);
  return { title, heroNum, needCamp, needStar };
}
const tower = gapless(FLOORS * LINEUPS.length, (id) => ({
  id,
  floor: Math.ceil(id / LINEUPS.length),
  level: ((id - 1) % LINEUPS.length) + 1,
}));

/** Who is so many times as strong as a level asks for need not fight it. */
const SKIP_RATE = 3;

/** Three heroes at most come along, and only one by one: the monsters are those of an earlier stage. */
const forFew = (stage: number): number => Math.ceil(0.65 * stage + 0.007 * stage ** 2);
/** The last relic and the last invasion are for the second week. */
const relicStage = (level: number): number => Math.round(3 * level + level ** 3 / 25);
const invasionStage = (level: number): number => Math.round(3 * level + level ** 3 / 8) + (level === DIFFICULTIES ? 5 : 0);
/** A dominator pays for a part of his health, too, and is for a player of every fifth stage to bring down. */
const dominatorStage = (level: number): number => Math.round(4 + 5 * level + 0.5 * level ** 2 + level ** 3 / 40);

const RANKS = ['青铜', '白银', '黄金'];
const STARS = 3;

/** Chapter of the relics' waves and of the dominator's; the campaign never uses it. */
const RELICS = 101;
const DOMINATOR = 201;
const RELIC_GROUP = 9100;
const DIFFICULTIES = 8;
const RELIC_LEVELS = 10;

const monsters = { monster1: CDMonster, monster2: CDMonster, monster3: CDMonster, monster4: CDMonster };
/** The waves of a stage name it so. */
const stage = { chapterId: 'chapterId', bossLevel: 'bossLevel' };

export default [
  rows(
    CDExerciseBasic,
    tower.map(({ id, floor, level }) => ({
      id,
      chapterId: floor,
      bossLevel: level,
      mapId: 1101 + ((floor - 1) % 5),
      skipNeedPower: SKIP_RATE * powerAt(towerStage(floor, level)),
      ...lineup(floor, level),
      buff: E_ChapterBuffType.CritRate + level - 1,
      buffParam: [1000 * Math.min(floor, 3)],
      buff2: E_ChapterBuffType.PlayerDefense,
      buff2Param: [500 * Math.min(floor, 3)],
      ...rewards(
        [E_ResId.Diamond, 10 + 5 * floor],
        [[E_ResId.CoinMin10, E_ResId.BookMin10, E_ResId.BatteryMin10][level - 1], floor],
        [E_ResId.BreakthroughKey, 4 + floor],
      ),
    })),
    {
      refers: { mapId: CDMapTerrain, buff: CDChapterBuff, buff2: CDChapterBuff },
      owns: [[CDExerciseChapter, stage]],
      gapless: ['id'],
      rewards: [REWARDS],
      check: (row) => (row.needCamp.length !== row.heroNum || row.needStar.length !== row.heroNum) && 'a rule for each seat',
    },
  ),
  rows(
    CDExerciseChapter,
    tower.flatMap(({ id, floor, level }) => waves(floor, level, forFew(towerStage(floor, level)), 15, crowdsAndBoss(bossOf(id), 3))),
    { refers: monsters },
  ),
  rows(
    CDExerciseReward,
    gapless(FLOORS, (id) => ({
      id,
      chapterId: id,
      ...rewardsAs('itemType', 'rewardItem', 'rewardNum', [
        id === 2 ? [E_HeroConfigId.NeZha, 1, E_RewardType.Hero] : [E_ResId.DrawCoupon, Math.ceil(id / 3)],
        [E_ResId.Diamond, 50 + 10 * id],
        [E_ResId.FormationBook, 50 * id],
      ]),
    })),
    { rewards: [['itemType', 'rewardItem', 'rewardNum']] },
  ),

  rows(
    CDRunBasic,
    RANKS.map((_, i) => ({
      id: i + 1,
      chapterId: i + 1,
      bossLevel: 1,
      mapId: 1016 + i,
      bigLevel: i + 1,
      robotSkillCd: [15000, 30000],
      robotDiedTime: [40, 60, 90, 120, 150, 180, 220, 260, 300],
    })),
    { refers: { mapId: CDMapTerrain }, owns: [[CDRunChapter, stage]], gapless: ['bigLevel'] },
  ),
  rows(
    CDRunChapter,
    RANKS.flatMap((_, i) => waves(i + 1, 1, i * 4 + 1, 20, crowdsAndBoss(bossOf(i + 1), 14))),
    { refers: monsters },
  ),
  rows(
    CDRunStarLevel,
    gapless(RANKS.length * STARS, (id) => {
      const bigLevel = Math.ceil(id / STARS);
      return {
        id,
        name: RANKS[bigLevel - 1],
        exp: (id - 1) * 100,
        bigLevel,
        rank: (id - 1) % STARS,
        sectionLabel: 1,
        ...rewards([E_ResId.FightRoll, 10 * id]),
      };
    }),
    { rewards: [REWARDS], check: ({ id, exp }, all) => all.some((row) => row.id < id && row.exp >= exp) && 'the scores must rise' },
  ),
  rows(
    CDRunReward,
    RANKS.flatMap((_, i) =>
      gapless(10, (rank) => ({
        id: (i + 1) * 100 + rank,
        rank,
        bigLevel: i + 1,
        rewardPoint: 110 - 10 * rank - 15 * i,
        ...rewards([E_ResId.FightRoll, (i + 1) * (22 - rank * 2)]),
      })),
    ),
    { rewards: [REWARDS] },
  ),

  rows(
    CDTimeSpaceBasic,
    gapless(RELIC_LEVELS, (level) => ({
      id: level,
      chapterId: RELICS,
      level,
      rewardGrop: [RELIC_GROUP + level],
      dropNum: [1],
      mapId: 1000 + 3 * (1 + ((level - 1) % 5)),
      expendItem: E_ResId.Energy,
      expendNum: 10,
      maxPassTime: 60 + level * 30,
      skipNeedPower: SKIP_RATE * powerAt(relicStage(level)),
      failReturn: 9,
      ...rewardsAs('firstRewardType', 'firstRewardItem', 'firstRewardNum', [[E_ResId.Diamond, 50 * level]]),
    })),
    {
      refers: { mapId: CDMapTerrain, expendItem: CDItemType },
      owns: [
        [CDTimeSpaceRelics, { chapterId: 'chapterId', level: 'bossLevel' }],
        [CDRewardWeightGroup, { rewardGrop: 'gropId' }],
      ],
      rewards: [['firstRewardType', 'firstRewardItem', 'firstRewardNum']],
      gapless: ['level'],
    },
  ),
  rows(
    CDTimeSpaceRelics,
    gapless(RELIC_LEVELS, (level) => waves(RELICS, level, forFew(relicStage(level)), 15, crowdsAndBoss(bossOf(level), 4))).flat(),
    {
      refers: monsters,
    },
  ),
  rows(
    CDRewardWeightGroup,
    gapless(RELIC_LEVELS, (level) =>
      [E_ResId.CoinMin5, E_ResId.BookMin5, E_ResId.MeteoricIron, E_ResId.Chest1].map((item, i) => ({
        id: (RELIC_GROUP + level) * 100 + i,
        gropId: RELIC_GROUP + level,
        rewardType: E_RewardType.Res,
        item,
        num: item === E_ResId.MeteoricIron ? 5 * (level + 3) : Math.ceil(level / 3),
        weight: [45, 35, 10, 10][i],
      })),
    ).flat(),
    { rewards: [['rewardType', 'item', 'num']] },
  ),

  rows(
    CDEnergyBoss,
    gapless(DIFFICULTIES, (id) => ({
      id,
      level: id,
      chapterId: DOMINATOR,
      bossLevel: id,
      mapId: 1101,
      ...groups(dominatorStage(id), [[bossOf(id), 1]]),
      attHp: [1000, 3000, 6000, 10000],
      rewardItem: [E_ResId.EnergyCrystals],
      rewardNum: [10, 30, 60, 100].map((num) => num * id),
    })),
    {
      refers: { monster1: CDMonster, mapId: CDMapTerrain, rewardItem: CDItemType },
      owns: [[CDEnergyChapter, stage]],
      parallel: [['attHp', 'rewardNum']],
    },
  ),
  rows(
    CDEnergyChapter,
    gapless(DIFFICULTIES, (level) => waves(DOMINATOR, level, dominatorStage(level), 10, crowdsAndBoss(bossOf(level), 1))).flat(),
    {
      refers: monsters,
    },
  ),

  rows(
    CDMonsterInvade,
    gapless(DIFFICULTIES, (id) => ({
      id,
      mapId: 1000 + id,
      reward: [],
      ...groups(invasionStage(id), [
        [MONSTERS.soldier, 20 + id * 5],
        [MONSTERS.shield, id * 2],
      ]),
      ...resources([E_ResId.CoinMin5, id + 1], [E_ResId.BookMin5, id + 1], [E_ResId.BatteryMin5, id + 1]),
    })),
    { refers: { mapId: CDMapTerrain, monster1: CDMonster, monster2: CDMonster }, rewards: [[null, 'rewardItem', 'rewardNum']] },
  ),
];
