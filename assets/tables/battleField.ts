/*
 * Builds the rows of the battlefield: maps, their effects and props, monsters with their skills,
 * and summoned helpers. SKILLS describes each kind of skill once and feeds both CDMonsterSkillType
 * and CDMonsterSkill, while monster() turns a map of kinds and cooldowns into the numbered slots
 * of a monster row. The link between the two is skill(), which makes a row id from a kind; the
 * check on CDMonster divides by 100 to get the kind back. checkSkill and that check guard against
 * values with which a fight could stall.
 */
import {
  CDMapEffect,
  CDMapProp,
  CDMapTerrain,
  CDMapTypeInfo,
  CDMonster,
  CDMonsterSkill,
  CDMonsterSkillType,
  CDSummoned,
} from '../../src/data/excel';
import { E_MapEffectType, E_MapPropType, E_MapSurfaceType, E_MonsterType, E_SummonedConfigId } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';

/** Monsters by what they are good for; some skills need the pictures that only certain monsters have. */
export const MONSTERS = { soldier: 70101, beetle: 70201, thrower: 70301, shield: 70401 } as const;
/** Common ones with a trick, which join the crowds of later stages. */
export const TRICKSTERS = { gunner: 70121, ooze: 70311, splitter: 70221, dasher: 70111, swarm: 70211 } as const;
/** It only comes when it is called. */
const PUPPET = 70131;
/**
 * Ids only: the rows are written one by one under CDMonster, so a new boss needs an entry here and
 * a monster() call there.
 */
export const BOSSES = {
  ram: 70203,
  alchemist: 70302,
  windmill: 70306,
  smith: 70501,
  lancer: 70502,
  giant: 70602,
  meteorRam: 71203,
  puppeteer: 70312,
  iceSmith: 70511,
  skyLancer: 70512,
  stormGiant: 71602,
} as const;

/** Parameters of the monsters' skills by kind; the row's id is the kind with 01 behind it. */
const SKILLS: Record<number, [desc: string, pa: number[], castDist?: number]> = {
  101: ['朝目标射出一颗子弹', [10000, 300, 600, 0], 600],
  105: ['每隔一会儿飞奔一阵', [5000, 240, 1500]],
  106: ['从四角列队冲过战场', [3]],
  107: ['倒下后留下一片毒沼', [5000, 90, 1000, 5000]],
  108: ['倒下后分裂成小个子', [2, 4000]],
  109: ['首领现身后绕场冲锋', [5, 600, 800, 15000, 30]],
  110: ['朝目标挥出一道斩击', [120, 220, 12000, 600, 3], 300],
  111: ['召唤陨石砸向玩家', [5, 500, 110, 900, 400, 15000]],
  112: ['散射会反弹的能量弹', [3, 20, 350, 8000, 3], 700],
  113: ['投掷药瓶，留下一滩火焰', [400, 3, 90, 4000, 3000, 600], 700],
  114: ['蓄力后沿直线冲刺', [1000, 120, 700, 900, 15000], 600],
  115: ['散射久久不散的能量弹', [3, 20, 300, 8000, 4, 8000], 700],
  116: ['高高跃起，砸向玩家', [140, 500, 800, 600, 18000, 3], 700],
  117: ['掷出回旋镖', [3, 60, 20, 10000, 420, 500, 300], 700],
  118: ['召来同伴', [4, 800, PUPPET, 250, 2000]],
  119: ['倒下时爆炸', [1000, 120, 15000]],
  120: ['只在场上停留一阵', [20000]],
  121: ['齐射会爆炸的飞弹', [3, 25, 1, 900, 160, 12000, 600, 350], 500],
  122: ['地面窜出成排尖刺', [3, 600, 90, 60, 120, 9000, 600, 8, 2500], 700],
  123: ['旋转风车刀刃', [4, 300, 40, 60, 1, 1, 8000, 500, 0, 1000], 500],
  124: ['朝玩家扫射', [5, 0, 4, 900, 20, 7000, 320, 1], 700],
  125: ['雷击全场，掩体之后才安全', [700, 3, 1500, 3000, 25000, 10000, 2000, 120]],
  126: ['困住圈内的目标', [120, 900, 2500, 3, 500, 4000], 600],
  127: ['放出环绕的飞轮', [4, 45, 220, 260, 8000, 8000], 500],
  128: ['插下战旗，旗倒之前无法被伤害', [4, 7000, 0, 2]],
  129: ['进入狂怒', [5000, 12000, 800]],
  130: ['飞上天空后坠落', [600, 3, 700, 4, 220, 4, 160, 10000, 900, 30, 400, 4000]],
};
/** Of the first boss: one leap at a time, high enough to step out of the circle, and felt by whoever stays. */
const FIRST_LEAP = { id: 11602, type: 116, desc: '高高跃起，砸向玩家', pa: [110, 500, 600, 1400, 60000, 1], castDist: 700 };
/**
 * Kinds that work without being cast. They get isInitiative 0 and unwantedTarget 1, and the check
 * on CDMonster lets them have a cooldown of 0, as the monsters below do. A kind left out of this
 * list needs a cooldown above 0 on each monster that uses it; that is why 109 is given one.
 */
const PASSIVE = [105, 106, 107, 108, 119, 120];
/**
 * Kind 116 becomes 11601. The last two digits leave room for variants of a kind, as FIRST_LEAP
 * uses with 11602, and dividing by 100 and rounding down leads from either id back to 116.
 */
const skill = (kind: number): number => kind * 100 + 1;

/** Places of the speeds, radii and intervals with which a skill would never end, or act in every step. */
const ABOVE_ZERO: Readonly<Record<number, readonly number[] | undefined>> = {
  101: [1],
  105: [0],
  107: [2],
  109: [0, 1, 2],
  112: [2],
  113: [5],
  114: [3],
  115: [2],
  117: [5],
  121: [7],
  122: [6],
  123: [3],
  124: [6],
  126: [4],
  127: [2],
  130: [0, 8],
};
/** An announcement takes the place of a cut that has not landed. */
const SHORTEST_CUT_MS = 320;
/** A new set of copies begins the count anew: a weak player would never end the immunity. */
const SHORTEST_COPIES_MS = 30_000;

/**
 * Runs on each row of CDMonsterSkill, including FIRST_LEAP, and returns a message for the first
 * broken rule or false. The positions in ABOVE_ZERO are indexes into pa counted from 0, so
 * inserting a parameter in SKILLS means moving them too.
 */
function checkSkill({ type, pa }: { type: number; pa: readonly number[] }): string | false {
  // The negated comparison also catches a parameter that is absent, because undefined > 0 is
  // false; testing for <= 0 would let it through. Kinds without an entry skip the search and give
  // undefined.
  const zero = ABOVE_ZERO[type]?.find((at) => !(pa[at] > 0));
  // Position 0 is a valid find, for kinds 105, 109 and 130, so the result has to be compared with
  // undefined and not just tested for truth.
  if (zero !== undefined) return `parameter ${zero} must be above 0`;
  // Exactly 320 ms is still accepted, and the cut in SKILLS has 600. For the other kinds the
  // expression is false, which means no objection.
  return type === 110 && pa[3] < SHORTEST_CUT_MS && 'cuts follow each other too fast';
}

/** A monster with skills: kind → cooldown in ms. */
function monster(id: number, name: string, type: E_MonsterType, size: number, moveSpeed: number, skills: Record<number, number> = {}) {
  // Number-like keys come out in ascending order, whatever order they were written in. The giant
  // is written as 109, 127, 123 but gets 109, 123, 127 in slots 1 to 3.
  const kinds = Object.keys(skills).map(Number);
  // Cooldowns are looked up through kinds, so slot n here belongs to slot n of the skills: for the
  // giant 15000, 12000 and 10000. Three names are taken, so a fourth skill would be dropped
  // without a message.
  const [attack1Speed = 0, attack2Speed = 0, attack3Speed = 0] = kinds.map((kind) => skills[kind]);
  // A slot that is not filled stays 0, which the check on CDMonster reads as no skill.
  const [skill1 = 0, skill2 = 0, skill3 = 0] = kinds.map(skill);
  // Size drives the body and the reach: a size of 110 gives a 110 by 110 collision box,
  // attackDistance 130 and weight 330. Normal monsters have dropRate 7000, the others 10000. Only
  // elites carry props, and dropProp and dropOdds are matched by position, 2000 for JiTui and 1000
  // for Magnet, so both lists must stay equally long. A size of 0 would give weight 0, which the
  // table's check refuses.
  return {
    id,
    name,
    type,
    moveSpeed,
    speedAuto: moveSpeed,
    attack1Speed,
    attack2Speed,
    attack3Speed,
    skill1,
    skill2,
    skill3,
    attackDistance: size + 20,
    weight: size * 3,
    collisionWidth: size,
    collisionHeight: size,
    dropType: type + 1,
    dropRate: type === E_MonsterType.Normal ? 7000 : 10000,
    dropProp: type === E_MonsterType.Elite ? [E_MapPropType.JiTui, E_MapPropType.Magnet] : [],
    dropOdds: type === E_MonsterType.Elite ? [2000, 1000] : [],
  };
}

const { Normal, Elite, Boss } = E_MonsterType;

/**
 * Map ids are fixed before FootBall is filtered out, so its number stays empty and the later
 * surfaces keep theirs; the five layouts take 1101 to 1105. In CDMapProp the skillType is copied
 * from the id, and the param of 9001 names the props 3001, 4001 and 5001, which must stay in that
 * table. The ram is built with kind 116 for its cooldown of 4000, then has skill1 replaced after
 * the spread, so it leaps with the values of FIRST_LEAP instead of those of 11601.
 */
export default [
  rows(
    CDMapTerrain,
    [
      ...gapless(E_MapSurfaceType.Lava, (surface) => ({ mapId: 1000 + surface, mapSurfaceType: surface, mapScope: [], onlookers: '' })),
      ...gapless(5, (layout) => ({
        mapId: 1100 + layout,
        mapSurfaceType: E_MapSurfaceType.Editor_Map_1 + layout - 1,
        mapScope: [1600, 2400],
        onlookers: `map_${layout}`,
      })),
    ]
      .filter((row) => row.mapSurfaceType !== E_MapSurfaceType.FootBall)
      .map((row) => ({ ...row, canRemoveEyes: 1, mapTypeId: 1 })),
    {
      refers: { mapTypeId: CDMapTypeInfo },
      needs: [1001, 1002],
      // An empty mapScope sets no border, so the plain surfaces pass with empty onlookers. The
      // layouts are bounded by 1600 and 2400 and therefore have to name theirs.
      check: ({ mapScope, onlookers }) => mapScope.length > 0 && !onlookers && 'it would end at a wall that nobody sees',
    },
  ),
  rows(CDMapTypeInfo, [{ mapId: 1, mapArt: 1, railingRight: [0, 20], railingUp: [0, 0, 50], railingDown: [0, 0, 50] }], { needs: [1] }),
  rows(
    CDMapEffect,
    [
      { id: E_MapEffectType.Morass, name: '沼泽', desc: '陷入其中会变慢', param: [4000, 3000, 300, 200, 6000] },
      { id: E_MapEffectType.Thunder, name: '雷暴', desc: '落雷追着人劈', param: [6000, 4, 1500] },
      { id: E_MapEffectType.Wind, name: '狂风', desc: '顺风快，逆风慢', param: [8000, 3000, 3000, 3000] },
      { id: E_MapEffectType.Snow, name: '大雪', desc: '白茫茫一片' },
      { id: E_MapEffectType.Lava, name: '岩浆', desc: '地面持续灼烧', param: [3000, 200] },
      { id: E_MapEffectType.PoisonGas, name: '毒气', desc: '空气持续侵蚀', param: [3000, 200] },
    ],
    { needs: [1001, 2001, 3001, 4001, 5001, 6001] },
  ),
  rows(
    CDMapProp,
    [
      { id: 1001, name: '风眼', desc: '召来一阵龙卷风', param: [80, 80, 240, 240, 120, 500, 400, 10000] },
      { id: 2001, name: '激光', desc: '激光横扫战场', param: [2000, 300, 500, 90, 8000] },
      { id: 3001, name: '鸡腿', desc: '恢复一部分生命', param: [2000] },
      { id: 4001, name: '磁铁', desc: '吸来附近的能量', param: [1600, 1600] },
      { id: 5001, name: '炸弹', desc: '炸飞附近的怪物', param: [700, 700, 50000] },
      { id: 6001, name: '推杆', desc: '推开挡路的怪物', param: [4000, 1000, 220, 200] },
      { id: 9001, name: '补给箱', desc: '打破它看看有什么', param: [3001, 50, 4001, 30, 5001, 20], hp: 2000 },
      { id: 9101, name: '幸运转盘', desc: '转出一个技能' },
      { id: 10001, name: '暗影迷雾', desc: '遮住对手的视线', param: [0, 220, 5000] },
      { id: 11001, name: '禁锢枷锁', desc: '让对手慢下来', param: [0, 5000, 4000] },
      { id: 12001, name: '魔法变身', desc: '把对手变成小动物', param: [0, 5000] },
      { id: 13001, name: '天雷', desc: '给对手一记响雷', param: [0, 1000] },
      { id: 14001, name: '横扫千军', desc: '把对手扫到一旁', param: [0, 300, 500] },
      { id: 15001, name: '晕头转向', desc: '让对手分不清方向', param: [0, 4000] },
      { id: 21001, name: '溜冰鞋', desc: '跑得更快', param: [8000, 4000] },
      { id: 22001, name: '拳击手套', desc: '打得更疼', param: [8000, 5000] },
      { id: 23001, name: '防护罩', desc: '挡下几次攻击', param: [10000, 3] },
      { id: 24001, name: '医疗包', desc: '恢复一部分生命', param: [3000] },
    ].map((row) => ({ ...row, skillType: row.id })),
    { needs: [3001, 4001, 9001, 9101, 10001, 11001, 12001, 13001, 14001, 15001, 21001, 22001, 23001, 24001] },
  ),
  rows(
    CDMonsterSkillType,
    Object.keys(SKILLS).map((kind) => {
      // Object.keys gives strings while PASSIVE holds numbers, so without the conversion no kind
      // would be found and each would count as active.
      const isInitiative = PASSIVE.includes(Number(kind)) ? 0 : 1;
      // The two flags are opposites: kind 105 gets 0 and 1, kind 101 gets 1 and 0. The comparison
      // for justBoss is with a string because kind is still the raw key.
      return { id: Number(kind), isInitiative, unwantedTarget: 1 - isInitiative, justBoss: kind === '109' ? 1 : 0 };
    }),
  ),
  rows(
    CDMonsterSkill,
    [
      ...Object.entries(SKILLS).map(([kind, [desc, pa, castDist = 0]]) => ({
        id: skill(Number(kind)),
        type: Number(kind),
        desc,
        pa,
        castDist,
      })),
      FIRST_LEAP,
    ],
    { refers: { type: CDMonsterSkillType }, check: checkSkill },
  ),
  rows(
    CDMonster,
    [
      monster(MONSTERS.soldier, '铁皮小兵', Normal, 40, 90),
      monster(MONSTERS.beetle, '锯齿甲虫', Normal, 36, 120, { 105: 0 }),
      monster(MONSTERS.thrower, '火药桶', Normal, 44, 80, { 119: 0 }),
      monster(TRICKSTERS.gunner, '铁皮射手', Normal, 40, 70, { 101: 4000 }),
      monster(TRICKSTERS.ooze, '毒液桶', Normal, 44, 80, { 107: 0 }),
      monster(TRICKSTERS.splitter, '分裂甲虫', Normal, 36, 100, { 108: 0 }),
      monster(TRICKSTERS.dasher, '突击小兵', Normal, 40, 90, { 114: 7000 }),
      monster(TRICKSTERS.swarm, '行军甲虫', Normal, 36, 200, { 106: 0 }),
      monster(PUPPET, '提线木偶', Normal, 40, 110, { 120: 0 }),
      monster(MONSTERS.shield, '重盾卫兵', Elite, 60, 70, { 110: 4000 }),
      { ...monster(BOSSES.ram, '铁角蛮牛', Boss, 110, 110, { 116: 4000 }), skill1: FIRST_LEAP.id },
      monster(BOSSES.alchemist, '疯狂炼金师', Boss, 100, 90, { 109: 15000, 113: 7000, 115: 9000 }),
      monster(BOSSES.windmill, '风车巨人', Boss, 130, 80, { 109: 15000, 123: 9000 }),
      monster(BOSSES.smith, '熔炉铁匠', Boss, 120, 85, { 109: 15000, 121: 8000 }),
      monster(BOSSES.lancer, '枪骑将军', Boss, 110, 120, { 109: 12000, 112: 7000 }),
      monster(BOSSES.giant, '齿轮暴君', Boss, 150, 80, { 109: 15000, 127: 10000, 123: 12000 }),
      monster(BOSSES.meteorRam, '陨星蛮牛', Boss, 110, 110, { 111: 9000, 116: 14000, 117: 12000 }),
      monster(BOSSES.puppeteer, '傀儡术士', Boss, 100, 90, { 118: 15000, 124: 8000, 126: 12000 }),
      monster(BOSSES.iceSmith, '寒铁匠人', Boss, 120, 85, { 109: 15000, 122: 7000, 129: 14000 }),
      monster(BOSSES.skyLancer, '天翔将军', Boss, 110, 120, { 112: 9000, 114: 6000, 130: 20000 }),
      monster(BOSSES.stormGiant, '雷霆暴君', Boss, 150, 80, { 125: 20000, 127: 10000, 128: 60000 }),
    ],
    {
      needs: [PUPPET],
      refers: { skill1: CDMonsterSkill, skill2: CDMonsterSkill, skill3: CDMonsterSkill, dropProp: CDMapProp },
      parallel: [['dropProp', 'dropOdds']],
      // Returns the first problem found in a row, going through the slots before the weight. It
      // looks at six slots although monster() fills three, so rows that are extended by hand are
      // covered too.
      check: (row) => {
        for (const n of [1, 2, 3, 4, 5, 6] as const) {
          // Drops the variant digits: 11602 gives 116, so FIRST_LEAP is judged like the common
          // leap. An empty slot gives 0 and is passed over by both tests below.
          const kind = Math.floor(row[`skill${n}`] / 100);
          // An active skill with cooldown 0 is refused, while passive kinds such as 119 on the
          // thrower are let through.
          if (kind && !PASSIVE.includes(kind) && !row[`attack${n}Speed`]) return `skill ${n} has no cooldown`;
          // Applies to the war banners of the storm giant, whose 60000 ms is twice the minimum.
          if (kind === 128 && row[`attack${n}Speed`] < SHORTEST_COPIES_MS) return `skill ${n} makes its copies too often`;
        }
        return !row.weight && 'no weight';
      },
    },
  ),
  rows(
    CDSummoned,
    [
      { id: E_SummonedConfigId.GeDouTu, name: '格斗兔', attackType: '打拳', lifeTime: 20000 },
      { id: E_SummonedConfigId.MeiRenYu, name: '美人鱼', attackType: '挥刀', lifeTime: 20000 },
      { id: E_SummonedConfigId.ZhaDanRen, name: '炸弹人', attackType: '打拳', lifeTime: 10000 },
      { id: E_SummonedConfigId.MuJi, name: '母鸡', attackType: '投掷', lifeTime: 15000 },
      { id: E_SummonedConfigId.LiuBeiShiBing, name: '蜀国士兵', attackType: '挥刀', lifeTime: 15000 },
      { id: E_SummonedConfigId.SmallMeiRenYu, name: '小美人鱼', attackType: '挥刀', lifeTime: 15000 },
      { id: E_SummonedConfigId.HuaMuLan_Solider, name: '北魏士兵', attackType: '挥枪', lifeTime: 15000 },
    ].map((row) => {
      // The range depends on the wording of attackType. Of these rows only the hen throws, so it
      // gets 300 and the others 80; a new ranged helper must use one of these two words or it will
      // have to walk up to its target.
      const shoots = row.attackType === '发射' || row.attackType === '投掷';
      // The shared values follow the spread, so a moveSpeed or attackSpeed written into a single
      // entry above would be overwritten.
      return { ...row, followDistance: 300, moveSpeed: 200, attackDistance: shoots ? 300 : 80, attackSpeed: 1000, hitBulletNum: 1 };
    }),
  ),
];
