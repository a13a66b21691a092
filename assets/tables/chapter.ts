import {
  CDBossReward,
  CDChapterAuto,
  CDChapterBoss,
  CDChapterBuff,
  CDChapterPassReward,
  CDChapterProp,
  CDChapterShowConfig,
  CDEnergyExpend,
  CDMapEffect,
  CDMapProp,
  CDMapTerrain,
  CDMonster,
  CDOutboardChapter,
  CDSmallBossChapter,
} from '../../src/data/excel';
import {
  E_BIZCustomerType,
  E_ChapterBuffType,
  E_LevelType,
  E_MapEffectType,
  E_MapPropType,
  E_PlayRule,
  E_ResId,
  E_RewardType,
} from '../../src/shared/enums';
import { rows } from '../../tools/tables/rows';
import { BOSSES, MONSTERS } from './battleField';
import { REWARDS, type Reward, rewards, rewardsAs } from './rewards';
import { advisedPower, campaignStage, crowds, crowdsAndBoss, groups, powerAt, waves } from './waves';

/**
 * Each chapter has five boss levels of one small level each: four end with a small boss, the last one with the boss. The
 * campaign's screens count on that shape.
 */
const CHAPTERS = [
  {
    name: '蔚蓝星',
    test: '馆长梦开始的地方，街头恶霸正在集结。',
    mapId: 1001,
    boss: BOSSES.ram,
    small: BOSSES.lancer,
    friend: E_BIZCustomerType.Zhanzhao,
  },
  {
    name: '蒸汽星',
    test: '齿轮轰鸣的工业星球，机械失去了控制。',
    mapId: 1021,
    boss: BOSSES.smith,
    small: BOSSES.windmill,
    friend: E_BIZCustomerType.Yuantiangang,
  },
  {
    name: '毒雾星',
    test: '实验室泄漏之后，再没有人敢来这里健身。',
    mapId: 1022,
    boss: BOSSES.giant,
    small: BOSSES.alchemist,
    friend: E_BIZCustomerType.Tesila,
  },
];
const LEVELS = 5;

/** Who comes to the hall after the stages that end with a small boss, from the second stage on. */
const FANS = [
  E_BIZCustomerType.Huasheng,
  E_BIZCustomerType.Zhubajie,
  E_BIZCustomerType.Shaheshang,
  E_BIZCustomerType.Wudalang,
  E_BIZCustomerType.Kongyiji,
  E_BIZCustomerType.Tangjihede,
  E_BIZCustomerType.Zixiaxianzi,
  E_BIZCustomerType.Hamuleite,
  E_BIZCustomerType.Luomiou,
  E_BIZCustomerType.Dayu,
  E_BIZCustomerType.Huangzhong,
];

const newcomer = (customer?: E_BIZCustomerType): Reward[] => (customer ? [[customer, 1, E_RewardType.UnlockCustomer]] : []);

/** Id of a stage's small level. In some columns only a few rows name a stage, so it refuses by itself those that aren't there. */
export function smallLevel(chapter: number, level: number): number {
  if (!CHAPTERS[chapter - 1] || level < 1 || level > LEVELS)
    throw new Error(`assets/tables/chapter.ts: there is no stage ${chapter}-${level}`);
  return chapter * 10000 + level * 100 + 1;
}
/** The same of the stage with the chapter's boss. */
export const bossOf = (chapter: number): number => smallLevel(chapter, LEVELS);
/** A boss level, as the screens call it. Whoever asks for one that isn't there learns it from the exporter. */
export const levelName = (chapter: number, level: number): string => `${CHAPTERS[chapter - 1]?.name}第${level}关`;

const stages = CHAPTERS.flatMap((chapter, c) =>
  Array.from({ length: LEVELS }, (_, i) => {
    const isBoss = i === LEVELS - 1;
    const place = { chapterId: c + 1, bossLevel: i + 1, stage: c * LEVELS + i + 1 };
    return { ...chapter, ...place, isBoss, last: isBoss ? chapter.boss : chapter.small };
  }),
);
const idOf = ({ chapterId, bossLevel }: { chapterId: number; bossLevel: number }): number => smallLevel(chapterId, bossLevel);

/** He has to fall within ten seconds, in the first stage to a new player with his first hero. */
const miniBossHp = (stage: number): number => Math.round(0.21 * powerAt(campaignStage(stage)));

/** The first boss is to be remembered, not his crowds. */
const FIRST_CROWD_STAGE = 4;
function bossFight(chapterId: number, bossLevel: number, stage: number, boss: number): ReturnType<typeof waves> {
  const at = (strength: number): ReturnType<typeof waves> => waves(chapterId, bossLevel, strength, 20, crowdsAndBoss(boss));
  return chapterId > 1 ? at(stage) : [...at(FIRST_CROWD_STAGE).slice(0, -1), ...at(stage).slice(-1)];
}

/** What the first stages give, so that the first service can be researched and the business rise a rank. */
const FIRST_REWARDS: Reward[][] = [[], [[61000, 1]], [[E_ResId.BusinessBadge, 1]]];

/** The first stages pay certain sums, a part for each; the later ones would lose their worth, and pay five minutes of income so often. */
const coins = (stage: number, part: number, times: number): Reward =>
  stage > 3 ? [E_ResId.CoinMin5, times] : [E_ResId.Coin, part * stage];
const stop = ([id, count]: Reward) => ({ rewardItme: [id], rewardNum: [count] });

/** Bonuses of a battle; the numbers between two marks are the parameters in their order. */
const BUFFS: [id: E_ChapterBuffType | -1 | -2, name: string, buff: string][] = [
  [-1, '岩浆', '地面持续灼烧我方'],
  [-2, '毒气', '毒气持续侵蚀我方'],
  [E_ChapterBuffType.CritRate, '精准', '暴击率提高&1&%'],
  [E_ChapterBuffType.CritPower, '重击', '暴击伤害提高&1&%'],
  [E_ChapterBuffType.PlayerAttackSpeed, '快手', '馆长攻击速度提高&1&%'],
  [E_ChapterBuffType.HeroAttackSpeed, '激励', '格斗家攻击速度提高&1&%'],
  [E_ChapterBuffType.PlayerMoveSpeed, '疾行', '馆长移动速度提高&1&%'],
  [E_ChapterBuffType.PlayerDefense, '坚韧', '馆长受到的伤害降低&1&%'],
  [E_ChapterBuffType.PlayerHP, '强壮', '馆长生命提高&1&%'],
  [E_ChapterBuffType.PlayerCoverHPXSec, '再生', '每&1&秒恢复&2&%生命'],
  [E_ChapterBuffType.AddHealHpRate, '滋养', '受到的治疗提高&1&%'],
  [E_ChapterBuffType.DelHeroMpMax, '专注', '格斗家技能所需能量降低&1&%'],
  [E_ChapterBuffType.AddSummonedPower, '号召', '召唤物攻击提高&1&%'],
  [E_ChapterBuffType.AddPowerWhenLoseHp, '越战越勇', '每损失&1&%生命，攻击提高&2&%'],
  [E_ChapterBuffType.DelTeamCritRate, '迟钝', '全队暴击率降低&1&%'],
  [E_ChapterBuffType.AddMonsterFrostXSec, '寒潮', '每&1&秒冰冻怪物&2&秒'],
  [E_ChapterBuffType.AddMonsterVertigoXSec, '震慑', '每&1&秒击晕怪物&2&秒'],
  [E_ChapterBuffType.AddMonsterBloodXSec, '撕裂', '每&1&秒让怪物流血&2&秒'],
  [E_ChapterBuffType.AddMonsterSlowDownXSec, '泥沼', '每&1&秒减速怪物&2&秒'],
  [E_ChapterBuffType.WeaponPower, '神兵', '使用&1&武器时攻击提高&2&%'],
  [E_ChapterBuffType.WeaponHp, '护体', '使用&1&武器时生命提高&2&%'],
];

/** Rules of their own, by the chapter whose boss battle has them. */
const PLAY_RULES: Readonly<Record<number, object | undefined>> = {
  2: { playRule: E_PlayRule.LightFormation, playParam: [3, 160, 12_000, 72_000] },
  3: { playRule: E_PlayRule.FormationDefense },
};

const { JiTui, Magnet, Boom, WindEye, Laser, PushingRod, SupplyBoxA, Turntable } = E_MapPropType;
const { Morass, Wind, Snow, Thunder, Lava, PoisonGas } = E_MapEffectType;
/** What the last level of each higher floor of the tower brings, in turn: the effect of its map, and a prop. */
const TOWER_WEATHERS = [
  [Morass, PushingRod],
  [Wind, WindEye],
  [Snow, Laser],
  [Thunder, SupplyBoxA],
  [Lava, Boom],
  [PoisonGas, Turntable],
];
const towerProps = Array.from({ length: 17 }, (_, i) => {
  const [mapEffect, prop] = TOWER_WEATHERS[i % TOWER_WEATHERS.length];
  return { chapterId: 4 + i, bossLevel: 3, chapterType: 2, mapPropId: [JiTui, prop], time: [20000, 30000], mapEffect };
});

const { ShadowMist, ImprisoningShackles, MagicallyChange, Thunderbolt, SweepingAcross, Disorientation } = E_MapPropType;
const ROYALE = [ShadowMist, ImprisoningShackles, MagicallyChange, Thunderbolt, SweepingAcross, Disorientation];
const KING = [JiTui, E_MapPropType.SkatingShoes, E_MapPropType.BoxingGlove, E_MapPropType.ProtectionCover, E_MapPropType.MedicalPackage];

export default [
  rows(
    CDChapterShowConfig,
    CHAPTERS.map(({ name, test }, i) => ({ chapterId: i + 1, name, test, icon: `${i + 1}` })),
    { gapless: ['chapterId'] },
  ),
  rows(
    CDChapterAuto,
    stages.map((at) => ({
      id: idOf(at),
      chapterId: at.chapterId,
      level: at.bossLevel,
      smallLevel: 1,
      gotoBossType: at.isBoss ? 2 : 1,
      ...groups(campaignStage(at.stage), [
        [MONSTERS.soldier, 10],
        [MONSTERS.beetle, 5],
      ]),
      dropItem: [E_ResId.Coin, E_ResId.Book],
      // The last chapter pays more, to be worth a claim beside what full halls earn.
      dropNum: [Math.round(20 * 1.5 ** (at.stage - 1) * (at.chapterId > 2 ? 1.2 : 1)), 5 * at.stage],
      dropHourItem: [E_ResId.MeteoricIron, E_ResId.DeviceProjectLevelUp],
      dropHourNum: [at.stage, Math.ceil(at.stage / 5)],
      hatredDistance: 500,
      mapId: at.mapId,
      ...rewards([E_ResId.Experience, 10 * at.stage], coins(at.stage, 500, Math.ceil(at.stage / 2)), ...(FIRST_REWARDS[at.stage] ?? [])),
    })),
    {
      refers: { monster1: CDMonster, monster2: CDMonster, mapId: CDMapTerrain },
      // Without them the stage can never be won.
      owns: [CDChapterBoss, CDBossReward].map((table) => [table, { chapterId: 'chapterId', level: 'bossLevel' }] as const),
      rewards: [[null, 'dropItem', 'dropNum'], [null, 'dropHourItem', 'dropHourNum'], REWARDS],
      check(row, all) {
        if (row.level === 1 && row.gotoBossType !== 1) return 'the first boss level of a chapter must lead to small bosses';
        const before = all.some(
          (one) => one.chapterId === row.chapterId && one.level === row.level - 1 && one.smallLevel === row.smallLevel,
        );
        return row.gotoBossType !== 1 && !before && 'the boss level before lacks this small level';
      },
    },
  ),
  rows(
    CDSmallBossChapter,
    stages.flatMap((at) =>
      [
        [0, 0],
        [MONSTERS.soldier, 3],
        [MONSTERS.beetle, 5],
        [at.last, 1],
      ].map(([monster, monsterNum], goIndex) => ({
        id: idOf(at) * 10 + goIndex,
        autoChapterId: idOf(at),
        goIndex,
        mapId: at.mapId,
        monsterType: monster ? [monster] : [],
        monsterNum,
        passNeedPower: advisedPower(at.stage),
        // The run begins at the first stop.
        ...(goIndex ? stop(coins(at.stage, 200 * goIndex, 1)) : {}),
      })),
    ),
    { refers: { autoChapterId: CDChapterAuto, monsterType: CDMonster, mapId: CDMapTerrain }, rewards: [[null, 'rewardItme', 'rewardNum']] },
  ),
  rows(
    CDChapterBoss,
    stages.flatMap(({ chapterId, bossLevel, stage, isBoss, last }) =>
      isBoss
        ? bossFight(chapterId, bossLevel, campaignStage(stage), last)
        : waves(chapterId, bossLevel, campaignStage(stage), 20, [[[last, 1]]]).map((wave) => ({ ...wave, hp1: miniBossHp(stage) })),
    ),
    { refers: { monster1: CDMonster, monster2: CDMonster, monster3: CDMonster, monster4: CDMonster } },
  ),
  rows(
    CDOutboardChapter,
    stages.flatMap((at) => waves(at.chapterId, at.bossLevel, campaignStage(at.stage), 0, crowds(4))),
    { refers: { monster1: CDMonster, monster2: CDMonster, monster3: CDMonster, monster4: CDMonster } },
  ),
  rows(
    CDBossReward,
    stages.map((at) => ({
      id: at.stage,
      chapterId: at.chapterId,
      bossLevel: at.bossLevel,
      mapId: at.mapId,
      needPlayerLevel: Math.max(1, at.stage * 2 - 5),
      skipNeedPower: at.stage * 5000,
      skipHeroPower: at.stage * 3000,
      // The first boss leaves a service's book and a badge, which the tutorial explains.
      reward: [E_ResId.CoinMin10, E_ResId.BookMin10, ...(at.stage === LEVELS ? [61001, E_ResId.BusinessBadge] : [])],
      rewardNum: [2, 2, ...(at.stage === LEVELS ? [1, 1] : [])],
      ...(at.isBoss ? PLAY_RULES[at.chapterId] : {}),
    })),
    { refers: { mapId: CDMapTerrain }, rewards: [[null, 'reward', 'rewardNum']] },
  ),
  rows(
    CDChapterPassReward,
    stages.map((at) => ({
      id: at.stage,
      chapterId: at.chapterId,
      bossLevel: at.bossLevel,
      ...rewardsAs('rewardType', 'reward', 'rewardNum', [
        [E_ResId.Diamond, at.isBoss ? 200 : 50],
        ...newcomer(at.isBoss ? at.friend : FANS[at.stage - at.chapterId - 1]),
      ]),
    })),
    { rewards: [['rewardType', 'reward', 'rewardNum']] },
  ),
  rows(
    CDChapterProp,
    [
      // Who defends a formation walks nowhere, and picks nothing up.
      { chapterId: 1, bossLevel: LEVELS, chapterType: 1, mapPropId: [JiTui, Magnet], time: [20000, 25000] },
      {
        chapterId: 2,
        bossLevel: LEVELS,
        chapterType: 1,
        mapPropId: [JiTui, Magnet, SupplyBoxA, Turntable],
        time: [20000, 25000, 35000, 50000],
      },
      { chapterId: 3, bossLevel: LEVELS, chapterType: 1, mapEffect: PoisonGas, mapEffectParam: [3000, 50] },
      ...towerProps,
      ...[1, 2, 3].map((floor) => ({ chapterId: floor, bossLevel: 3, chapterType: 2, mapPropId: [JiTui], time: [20000] })),
      ...[1, 2, 3].map((level) => ({ chapterId: level, bossLevel: 1, chapterType: 3, randProp: ROYALE, time: [15000] })),
      ...[1, 2, 3].map((level) => ({ chapterId: 201, bossLevel: level, chapterType: 4, mapPropId: [JiTui, Boom], time: [20000, 15000] })),
      ...[1, 2, 3].map((level) => ({ chapterId: 301, bossLevel: level, chapterType: 5, randProp: KING, time: [8000] })),
    ].map((row, i) => ({ id: i + 1, place: [300, 300], ...row })),
    {
      refers: { mapPropId: CDMapProp, randProp: CDMapProp, mapEffect: CDMapEffect },
      check: ({ mapPropId, randProp, time }) =>
        (mapPropId.length ? mapPropId.length !== time.length : randProp.length > 0 && !time[0]) && 'props without a time',
    },
  ),
  rows(
    CDChapterBuff,
    BUFFS.map(([id, name, buff]) => ({ id, name, buff, icon: Math.max(0, id) })),
  ),
  rows(
    CDEnergyExpend,
    [
      { id: E_LevelType.NormalLevel, expend: 10, failReturn: 9 },
      { id: E_LevelType.MiniBoss, expend: 2, failReturn: 0 },
      { id: E_LevelType.TimeSpaceRelics, expend: 10, failReturn: 9 },
    ],
    { needs: [1, 5, 6] },
  ),
];
