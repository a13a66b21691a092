import { CDGetWay, CDItemType, CDPlayerBase, CDPlayerExp, CDPlayerLevel, CDPlayerProperty } from '../../src/data/excel';
import { E_BIZVenueType, E_GetWayType, E_PlayerPropertyId, E_ResId } from '../../src/shared/enums';
import { gapless, rows } from '../../tools/tables/rows';

const id = E_PlayerPropertyId;
const LEVELS = 60;
const DIMENSION_LEVELS = 30;

/** A rate is shown in per cent. Everybody starts with the third number; the last one weighs in the player's power. */
type Property = readonly [id: E_PlayerPropertyId, type: string, rate?: boolean, start?: number, power?: number];

const PROPERTIES: readonly Property[] = [
  [id.Charm, '魅力'],
  [id.Alert, '机敏'],
  [id.Courage, '勇气'],
  [id.Tenacity, '坚韧'],
  [id.Iq, '智力'],
  [id.Popularity, '人气值'],
  [id.Reputation, '声望'],
  [id.HonorValue, '荣誉'],
  [id.Satisfaction, '满意度'],
  [id.Prosperous, '繁荣度'],
  [id.Attack, '攻击', false, 50, 10],
  [id.Health, '生命', false, 1000, 1],
  [id.DamageReduction, '减伤率', true],
  [id.CriticalChance, '暴击率', true],
  [id.CriticalDamage, '暴击伤害', true, 15000],
  [id.AttackPercentage, '攻击加成', true],
  [id.HealthPercentage, '生命加成', true],
  [id.DamageReductionValue, '减伤值'],
  [id.CriticalHitValue, '暴击值'],
  [id.MovementSpeed, '移动速度', false, 260],
  [id.AttackRange, '攻击范围', true],
  [id.AttackSpeed, '攻击间隔'],
  [id.CoinPerMin, '金币赚速'],
  [id.BookPerMin, '格斗书赚速'],
  [id.BatteryPerMin, '电池赚速'],
  [id.HealRate, '治疗效果', true],
];

/** What a dimension is good for: a property at every second level, and income of one venue at each. */
const DIMENSIONS = [
  { type5d: id.Charm, name: '魅力', addProType: id.Health, perLevel: 50, addVenueGains: E_BIZVenueType.Bathroom },
  { type5d: id.Alert, name: '机敏', addProType: id.CriticalHitValue, perLevel: 20, addVenueGains: E_BIZVenueType.GravityChamber },
  { type5d: id.Courage, name: '勇气', addProType: id.Attack, perLevel: 5, addVenueGains: E_BIZVenueType.FightHall },
  { type5d: id.Tenacity, name: '坚韧', addProType: id.DamageReductionValue, perLevel: 20, addVenueGains: E_BIZVenueType.TherapyRoom },
  { type5d: id.Iq, name: '智力', addProType: id.CriticalDamage, perLevel: 50, addVenueGains: E_BIZVenueType.AbilityChamber },
];
const RANKS = ['略有', '颇有', '满满的', '惊人的', '传说的', '宇宙级'];

/**
 * Heroes grow no further than the player's own level lets them. Behind the main line the day's tasks are all that raises it, and from
 * the level that he has then each one takes as much as the last.
 */
const experienceFor = (level: number): number => 120 * Math.min((level - 1) * level, 26 * 27 + 25 * (level - 27));

export default [
  rows(
    CDPlayerProperty,
    PROPERTIES.map(([id, type, rate = false, defaultValue = 0, fightCoeff = 0]) => ({
      id,
      type,
      numType: rate ? 2 : 1,
      defaultValue,
      fightCoeff,
      lackMsg: id <= E_PlayerPropertyId.Iq ? `${type}不足，多去街区闲逛吧` : '',
      getWay:
        id <= E_PlayerPropertyId.Iq ? [E_GetWayType.playerExercise] : id === E_PlayerPropertyId.Popularity ? [E_GetWayType.device] : [],
    })),
    { needs: [id.Attack, id.Health], refers: { getWay: CDGetWay } },
  ),
  rows(
    CDPlayerLevel,
    gapless(LEVELS, (level) => ({
      level,
      exp: experienceFor(level),
      propertyType: [id.Attack, id.Health],
      propertyNum: [5, 100],
      deviceMax: 10 + level * 3,
      heroLevelMax: Math.min(200, level * 5),
      buildingLevelMax: level,
    })),
    {
      gapless: ['level'],
      refers: { propertyType: CDPlayerProperty },
      parallel: [['propertyType', 'propertyNum']],
      check: ({ level, exp }, all) => level > 1 && all[level - 2].exp >= exp && 'the thresholds must rise',
    },
  ),
  rows(
    CDPlayerExp,
    DIMENSIONS.flatMap(({ name, perLevel, ...dimension }) =>
      gapless(DIMENSION_LEVELS, (level) => ({
        ...dimension,
        id: dimension.type5d * 100 + level,
        level,
        exp: (level - 1) * level * 20,
        name: level === 1 ? `毫无${name}` : RANKS[Math.floor((level - 1) / 5)] + name,
        ...(level % 2 ? { addProType: 0 } : { addProNum: perLevel * level }),
        ...(level % 5 ? {} : { rewardItem: E_ResId.Diamond, rewardNum: level * 10 }),
        addGainsType: E_ResId.Coin,
        addGainsNum: 100,
        addSeverFixed: 1,
      })),
    ),
    {
      gapless: ['level:type5d'],
      refers: { type5d: CDPlayerProperty, addProType: CDPlayerProperty, rewardItem: CDItemType, addGainsType: CDItemType },
    },
  ),
  // The first is who plays here, the other one everybody else.
  rows(
    CDPlayerBase,
    [1, 1111].map((id) => ({ id, attack: 50, hp: 1000, crit: 500, moveSpeed: 260 })),
    { needs: [1, 1111] },
  ),
];
