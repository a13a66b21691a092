/**
 * The fighting half of the hero rules: attributes, power, pieces and line-ups. SDHero adds the business half, so nothing
 * that this module needs may need SDHero.
 */
import { HashMap } from '../../api/struct/HashMap';
import { CDConstant, CDHeroAdvance, CDHeroBase, CDHeroJob, CDHeroProType, CDHeroRosterPoint, CDJobSkill } from '../../data/excel';
import type { Hero, Player } from '../../data/struct';
import {
  E_AttrAddType,
  type E_BIZBlockAttribute,
  E_BIZConfig,
  E_BIZJobSkillType,
  E_ConstantParam,
  E_HeroAttrType,
  E_HeroCamp,
  E_ResId,
  E_VipPrivilegeType,
} from '../enums';
import { CEHeroSkill } from '../excel_extend/battle';
import { CEHeroAdvance, CEHeroBase, CEHeroLevel } from '../excel_extend/hero';
import { eachStep } from '../excel_extend/levels';
import { CEJobSkillLevel, CEStarBusinessSkill } from '../excel_extend/street';
import { type Amounts, heroesIn } from './amounts';
import { SDAttr } from './SDAttr';
import { SDHeroEquip } from './SDHeroEquip';

const type = E_HeroAttrType;
const { PERCENT_BASE } = E_BIZConfig;

/** The star that heroes come with: the first to pay roster points and to bring a level of the special skill. */
const FIRST_STAR = 5;
/** The pieces of a hero are the resource so far behind him. */
const PIECE_OFFSET = 10000;

export class SDHeroAttribute {
  /** `asMax`: as he would be at the top, owned or not. `withSkill`: with what his special skill adds in battle. Not rounded. */
  static getHeroAttrNum(player: Player, heroId: number, attribute: E_HeroAttrType, asMax = false, withSkill = false): number {
    return attributesOf(player, heroId, asMax)?.(attribute, withSkill) ?? 0;
  }

  static getHeroStarAttrNum(_player: Player, heroId: number, attribute: E_HeroAttrType, star: number, subStar: number): number {
    let sum = 0;
    eachStep(CEHeroAdvance.heroAdvance.get(heroId), star, subStar, ({ propertyType, propertyNum }) => {
      for (let i = 0; i < propertyType.length; i++) if (propertyType[i] === attribute) sum += propertyNum[i];
    });
    return sum;
  }

  static calculateHeroBaseHp(_player: Player, heroId: number, level: number): number {
    const hero = CDHeroBase.getData(heroId);
    return hero ? hero.hpBase + hero.hpGrowing * level : 0;
  }

  static calculateHeroBaseAttack(_player: Player, heroId: number, level: number): number {
    const hero = CDHeroBase.getData(heroId);
    return hero ? hero.attackBase + hero.attackGrowing * level : 0;
  }

  /** What the levels of his special skill raise for good; most levels change how the skill works instead. */
  static getHeroSkillAddAttr(player: Player, heroId: number, attribute: E_HeroAttrType): number {
    const hero = player.heroMgr.getHero(heroId);
    if (!hero) return 0;
    const levels = CEHeroSkill.heroSkills.get(heroId)?.getValues() ?? [];
    let sum = 0;
    for (let i = SDHeroAttribute.getSkillLevel(hero) - 1; i >= 0; i--)
      if (levels[i].propertyType === attribute) sum += levels[i].param[0] ?? 0;
    return sum;
  }

  static calculateHeroPower(player: Player, heroId: number, asMax = false): number {
    const get = attributesOf(player, heroId, asMax);
    if (!get) return 0;
    const weight = (attribute: E_HeroAttrType): number => CDHeroProType.getData(attribute)?.fightCoeff ?? 0;
    const strength = get(type.Attack) * weight(type.Attack) + get(type.Hp) * weight(type.Hp);
    return strength * (1 + get(type.CritRate) * get(type.CritDamageRate) + SDAttr.getToughness(get(type.DamageReductionRate)));
  }

  static getAttrByVIP(player: Player): Amounts {
    return SDAttr.getAttrByVIP(player, E_VipPrivilegeType.AllHeroAttrAdd);
  }

  /** Pieces that come in the place of a hero whom the player has already. */
  static getHeroToPieceCount(star = FIRST_STAR): number {
    const constant = star === 6 ? E_ConstantParam.HeroDebrisChange2 : E_ConstantParam.HeroDebrisChange;
    return CDConstant.getData(constant)?.param ?? 0;
  }

  static getHeroPieceId(heroId: number): number {
    return heroId + PIECE_OFFSET;
  }

  static getHeroId(pieceId: number): number {
    return pieceId - PIECE_OFFSET;
  }

  static getCampPieceId(camp: E_HeroCamp): number {
    return E_ResId.CampPiece1 + camp - E_HeroCamp.Fighter;
  }

  /** The pieces at hand that can pay a column of the next star step (`CDHeroAdvance.index`): of a camp, or of any hero. */
  static getHeroStarPieceRes(player: Player, heroId: number, column: number): Amounts {
    const { expendCamp, expendAll } = CDHeroAdvance.index;
    if (column !== expendCamp && column !== expendAll) return new HashMap();
    const hero = CDHeroBase.getData(heroId);
    if (!hero) {
      console.log('未找到对应英雄配置');
      return new HashMap();
    }
    const camps = column === expendAll ? [E_HeroCamp.Fighter, E_HeroCamp.Exorcist, E_HeroCamp.Magician] : [hero.camp];
    const heroes = column === expendAll ? CDHeroBase.dataMap : CEHeroBase.campMap.get(hero.camp);
    if (!heroes) console.log('未找到对应阵营的其他格斗家');
    return held(player, [...camps.map(SDHeroAttribute.getCampPieceId), ...piecesOf(heroes)]);
  }

  /** The pieces at hand of the hero's camp, and those that every camp takes. */
  static getHeroStartRes(player: Player, heroId: number): Amounts {
    const hero = CDHeroBase.getData(heroId);
    const heroes = hero && CEHeroBase.campMap.get(hero.camp);
    if (hero && heroes) return held(player, [...piecesOf(heroes), SDHeroAttribute.getCampPieceId(hero.camp), E_ResId.CommonCampPiece]);
    console.log(hero ? `getHeroStartRes error camp=${hero.camp}` : `getHeroStartRes error heroId=${heroId}`);
    return new HashMap();
  }

  /**
   * Job skills and their levels: those that his stars bring, or would bring with so many, and behind them those of his training. Nobody
   * writes to the map.
   */
  static getHeroJobSkill(player: Player, heroId: number, star = player.heroMgr.getHero(heroId)?.starLevel ?? 0): Amounts {
    const { workLevel = 0 } = player.heroMgr.getHero(heroId) ?? {};
    const byStar = SDHeroAttribute.getHeroJobSkillNextLevel(player, heroId, star);
    const trained = CEJobSkillLevel.heroLevelMap.get(heroId)?.get(workLevel)?.jobSkill;
    if (!trained?.length) return byStar;
    const skills = byStar.clone();
    for (const id of trained) HashMap.addV(skills, id, workLevel);
    return skills;
  }

  /** By a star alone; the map belongs to the tables. */
  static getHeroJobSkillNextLevel(player: Player, heroId: number, star: number): Amounts {
    const stars = player.heroMgr.getHero(heroId) && CEStarBusinessSkill.starAllBusinessSkill.get(heroId);
    return stars?.get(Math.min(star, stars.getKeys().at(-1) ?? 0)) ?? new HashMap();
  }

  /** What the job skills add to an attribute of the street. */
  static getJobSkillAddAttribute(player: Player, heroId: number, attribute: E_BIZBlockAttribute): number {
    if (!CDHeroBase.getData(heroId)) return 0;
    const skills = SDHeroAttribute.getHeroJobSkill(player, heroId);
    let sum = 0;
    for (const [i, skillId] of skills.getKeys().entries()) {
      const skill = CDJobSkill.getData(skillId);
      if (skill?.effectType === E_BIZJobSkillType.HeroJobAttribute && skill.param[0] === attribute)
        sum += skill.param[1] * skills.getValues()[i];
    }
    return sum;
  }

  /** How many levels of his special skill the hero has: one for each star from the first. */
  static getSkillLevel(hero: Hero): number {
    const levels = CEHeroSkill.heroSkills.get(hero.configId)?.size() ?? 0;
    return Math.min(Math.max(hero.starLevel - FIRST_STAR + 1, 0), levels);
  }

  /** The roster points that were collected for the hero's stars. */
  static calculateHeroRosterPoint(player: Player, heroId: number): number {
    const collected = player.heroMgr.getHero(heroId)?.receivedIntegralLevel ?? 0;
    let points = 0;
    for (let star = FIRST_STAR; star <= collected; star++) points += CDHeroRosterPoint.getData(star)?.starPoint ?? 0;
    return points;
  }

  /** The chief fighters, in the order of their seats. */
  static getStartingTeam({ heroMgr }: Player): number[] {
    return heroesIn(heroMgr.startingHero.getHeroValues());
  }

  static getStartingCount(player: Player): number {
    return SDHeroAttribute.getStartingTeam(player).length;
  }

  static getOnBattleTeamHeroCount(player: Player): number {
    return heroesIn(battleTeam(player)).length;
  }

  static isHeroOnDefBattleTeam(player: Player, heroId: number): boolean {
    return battleTeam(player).includes(heroId);
  }
}

const battleTeam = ({ heroMgr }: Player): readonly number[] => heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues() ?? [];

const piecesOf = (heroes: HashMap<number, unknown> | null): number[] => heroes?.getKeys().map(SDHeroAttribute.getHeroPieceId) ?? [];

function held(player: Player, pieces: readonly number[]): Amounts {
  const amounts: Amounts = new HashMap();
  for (const piece of pieces) if (player.getRes(piece) > 0) amounts.put(piece, player.getRes(piece));
  return amounts;
}

/** What the star steps up to this one add, by attribute. */
function starBonuses(heroId: number, star: number, subStar: number): Amounts {
  const bonuses: Amounts = new HashMap();
  eachStep(CEHeroAdvance.heroAdvance.get(heroId), star, subStar, ({ propertyType, propertyNum }) =>
    HashMap.mergeMapByArr(bonuses, propertyType, propertyNum),
  );
  return bonuses;
}

/** The place of a hero: as he is, or the top of the tables. */
function rankOf(hero: Hero | null, heroId: number, asMax: boolean): { level: number; star: number; subStar: number } | null {
  if (!asMax) return hero && { level: hero.level, star: hero.starLevel, subStar: hero.subStarLevel };
  const last = CEHeroAdvance.heroAdvance.get(heroId)?.getValues().at(-1)?.getValues().at(-1);
  return { level: CEHeroLevel.getHeroMaxLevel(), star: last?.star ?? FIRST_STAR, subStar: last?.minStar ?? 0 };
}

/** Gathers all that adds to a hero's attributes once, for as many of them as are asked for. */
function attributesOf(player: Player, heroId: number, asMax: boolean): ((attribute: E_HeroAttrType, withSkill?: boolean) => number) | null {
  const row = CDHeroBase.getData(heroId);
  const rank = rankOf(player.heroMgr.getHero(heroId), heroId, asMax);
  if (!row || !rank) return null;

  const stars = starBonuses(heroId, rank.star, rank.subStar);
  const worn = SDHeroEquip.getAttrByHeroAllEquip(player, heroId, E_AttrAddType.Hero);
  const granted = SDHeroAttribute.getAttrByVIP(player);
  const star = (attribute: E_HeroAttrType): number => stars.get(attribute) ?? 0;
  const equip = (attribute: E_HeroAttrType): number => worn.get(attribute) ?? 0;
  const vip = (attribute: E_HeroAttrType): number => granted.get(attribute) ?? 0;
  const skill = (attribute: E_HeroAttrType): number => SDHeroAttribute.getHeroSkillAddAttr(player, heroId, attribute);

  const raised = (base: number, flat: E_HeroAttrType, rate: E_HeroAttrType, withSkill: boolean): number => {
    const rates = 1 + star(rate) / PERCENT_BASE + equip(rate) / PERCENT_BASE + vip(rate) / PERCENT_BASE;
    const total = (base + star(flat) + equip(flat) + vip(flat)) * rates;
    return withSkill ? (total + skill(flat)) * (1 + skill(rate) / PERCENT_BASE) : total;
  };
  /** A rate, and a value that comes ever closer to the whole. Such values of the skill count outside battles as well. */
  const chance = (base: number, value: E_HeroAttrType, rate: E_HeroAttrType, withSkill: boolean): number => {
    const sum = star(value) + equip(value) + skill(value);
    const rates =
      base / PERCENT_BASE + (withSkill ? skill(rate) / PERCENT_BASE : 0) + star(rate) / PERCENT_BASE + equip(rate) / PERCENT_BASE;
    return rates + sum / (PERCENT_BASE + sum);
  };

  return (attribute, withSkill = false) => {
    switch (attribute) {
      case type.Hp:
        return raised(SDHeroAttribute.calculateHeroBaseHp(player, heroId, rank.level), type.Hp, type.HpRate, withSkill);
      case type.Attack:
        return raised(SDHeroAttribute.calculateHeroBaseAttack(player, heroId, rank.level), type.Attack, type.AttackRate, withSkill);
      case type.CritRate:
        return chance(row.crit, type.CritDamage, attribute, withSkill);
      case type.DamageReductionRate:
        return chance(0, type.DamageReductionValue, attribute, withSkill);
      case type.CritDamageRate:
        return (row.critAtt + star(attribute) + (withSkill ? skill(attribute) : 0) + equip(attribute) + vip(attribute)) / PERCENT_BASE;
      case type.AttackSpeed:
        return (
          row.attackSpeed / ((star(attribute) + (withSkill ? skill(attribute) : 0) + equip(attribute) + vip(attribute)) / PERCENT_BASE + 1)
        );
      case type.Manage:
        return (CEHeroLevel.heroAttrTotalAdd.get(rank.level)?.get(attribute) ?? 0) + star(attribute) + equip(attribute) + vip(attribute);
      case type.Accredit:
        return star(attribute);
    }
    if (attribute >= type.Hp) return star(attribute) + equip(attribute);
    const job = CDHeroJob.getData(heroId)?.job[attribute - type.Sensibility] ?? 0;
    return job + star(attribute) + equip(attribute) + SDHeroAttribute.getJobSkillAddAttribute(player, heroId, attribute - 100);
  };
}
