/**
 * Texts that are put together from the tables. Templates hold numbered placeholders between two marks, & or @; the character
 * behind one tells the unit of its value: % hundredths, 秒 milliseconds, 倍 a rate over 10000 on top of the whole.
 */
import { StringUtils } from '../../api/utils/StringUtils';
import {
  CDBlockBuilding,
  CDChapterAuto,
  CDChapterShowConfig,
  CDCustomer,
  CDDevice,
  type CDEquipRandomSkill,
  CDHeroProType,
  type CDJobSkill,
  CDPlayerProperty,
  type CDSpecialTraining,
  CDVipCard,
} from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Color } from '../../engine';
import {
  E_AttrAddType,
  E_BIZCustomerSkillType,
  E_BIZCustomerUnlockCondition,
  E_GuildJob,
  E_GuildLog,
  E_HeroAttrType,
  E_PlayerPropertyId,
  E_ServerActivityType,
} from '../../shared/enums';
import { CECustomerLevel } from '../../shared/excel_extend/customer';
import { CEEquipRandomSkill } from '../../shared/excel_extend/equipment';

type Value = number | string;

const CUSTOMER_SKILLS = [
  ['s1', 's1Desc', 'p1'],
  ['s2', 's2Desc', 'p2'],
  ['s3', 's3Desc', 'p3'],
] as const;
/** Skills whose first parameter grows by a step of its own, except in the first place. */
const TWO_STEPS: readonly number[] = [E_BIZCustomerSkillType.RecruitRecoverHuoLi, E_BIZCustomerSkillType.RecruitCustomer];

const RANKS: Readonly<Record<number, string>> = {
  [E_ServerActivityType.MaxPower]: '最高7人战力',
  [E_ServerActivityType.TotalPower]: '全员总战力',
  [E_ServerActivityType.CoinEarnSpeed]: '金币赚速',
  [E_ServerActivityType.BookEarnSpeed]: '格斗书赚速',
  [E_ServerActivityType.BatteryEarnSpeed]: '电池赚速',
  [E_ServerActivityType.Chapter]: '关卡进度',
  [E_ServerActivityType.Popularity]: '人气值',
  [E_ServerActivityType.Prosperous]: '繁荣度',
};
export const GUILD_JOBS: Readonly<Record<number, string>> = {
  [E_GuildJob.President]: '会长',
  [E_GuildJob.VicePresident]: '副会长',
  [E_GuildJob.Officer]: '干事',
  [E_GuildJob.Member]: '成员',
};

const CUSTOMER_GRADES = ['普通', '优秀', '稀有', '传说'];
const TASK_GRADES = ['普通任务', '精英任务', '传奇任务'];
const WEEKDAYS = ['日', '一', '二', '三', '四', '五', '六'];
const [GREEN, BLUE, PURPLE, ORANGE, RED] = [
  new Color(47, 127, 30),
  new Color(47, 127, 208),
  new Color(154, 69, 201),
  new Color(200, 66, 26),
  new Color(194, 45, 32),
];

const at = <T>(list: readonly T[], place: number): T => list[Math.min(Math.max(Math.floor(place), 0), list.length - 1)];

export class GameDescUtils {
  /** Fills the placeholders of a template; one without a number takes the value behind the last one. */
  static replace(template: string, values: readonly Value[]): string {
    let next = 0;
    return (template || '').replace(/&([^&]*)&(?=(%?))/g, (placeholder, number: string, percent: string) => {
      const index = number ? Number(number) : next;
      next = index + 1;
      const value = values[index];
      if (value === undefined) return placeholder;
      return percent ? StringUtils.toFixedWithoutEndZero(Number(value) / 100) : String(value);
    });
  }

  static getCustomerUnlockCondition(customer: CDCustomer): string | null {
    return originOf(customer)?.[0] ?? null;
  }

  static getCustomerGetFromCondition(customer: CDCustomer): string | null {
    return originOf(customer)?.[1] ?? null;
  }

  /** Kind and text of each skill that a customer has, at a closeness; 0 stands for the player's own. */
  static getCustomerSkillDesc(customer: CDCustomer, favorability = 0): [kind: E_BIZCustomerSkillType, text: string][] {
    const own = MyServer.sdPlayer.business.customerMgr.getTypeInfo(customer.id)?.favorability ?? 0;
    const level = CECustomerLevel.getCustomerLevel(customer, favorability || own)?.level ?? 0;
    return CUSTOMER_SKILLS.flatMap(([kind, template, param], slot): [number, string][] => {
      if (!customer[kind]) return [];
      const values = customer[param];
      const [other = 0, last = 0] = values.slice(-2);
      const stepOf = (index: number, text: string): number => {
        if (slot > 0 && TWO_STEPS.includes(customer[kind])) return index === 0 ? other : last;
        return slot < 2 && text.includes('@') ? other : last;
      };
      const text = fill(customer[template], '&', (index, now) => {
        const value = values[index] + level * stepOf(index, now);
        return now.includes('%') ? value / 100 : value;
      });
      return [[customer[kind], slot < 2 ? fill(text, '@', (index) => values[index] + level * last) : text]];
    });
  }

  static getHeroJobSkillDesc({ skillEffect, readType, param }: CDJobSkill, level: number): string {
    const [other = 0, last = 0] = param.slice(-2);
    const grown = (text: string, mark: string, step: number, units: string): string =>
      fill(text, mark, (index, now) => inUnit(now, mark, units, param[index], (level - 1) * step));
    switch (readType) {
      case 0:
        return level >= 5 ? '可同时派驻在2个场馆' : skillEffect;
      case 1:
        return grown(skillEffect, '&', last, '秒%倍');
      case 2:
        return grown(grown(skillEffect, '&', other, '秒%'), '@', last, '秒%');
      default:
        return skillEffect;
    }
  }

  static getPrivilegeDesc(template: string, values: readonly number[]): string {
    return fill(template, '&', (index, now) => inUnit(now, '&', '秒%倍', values[index], 0));
  }

  static getRankTypeName(kind: E_ServerActivityType): string {
    return RANKS[kind] ?? '排名';
  }

  /** `+120/分`: an amount as it is added to an attribute. Rates are hundredths of a percent. */
  static getHeroEquipAttributeNum(kind: E_AttrAddType, attribute: number, value: number): string {
    const perMinute =
      kind === E_AttrAddType.Player
        ? attribute > E_PlayerPropertyId.BusinessPropertyStart && attribute < E_PlayerPropertyId.BusinessPropertyEnd
        : kind === E_AttrAddType.Hero && attribute === E_HeroAttrType.Manage;
    const amount = GameDescUtils.getNumStringByNumType(value, attributeRow(kind, attribute)?.numType ?? -1);
    return `${value >= 0 ? '+' : ''}${amount}${perMinute ? '/分' : ''}`;
  }

  static getHeroEquipAttributeTitle(kind: E_AttrAddType, attribute: number): string {
    return attributeRow(kind, attribute)?.name ?? '';
  }

  static getHeroEquipAttributeDesc(kind: E_AttrAddType, attribute: number, value: number): string {
    return GameDescUtils.getHeroEquipAttributeTitle(kind, attribute) + GameDescUtils.getHeroEquipAttributeNum(kind, attribute, value);
  }

  static getHeroEquipSkillDesc(skill: CDEquipRandomSkill, quenchLevel: number): string {
    return GameDescUtils.replace(skill.text, CEEquipRandomSkill.getHeroEquipParam(skill, quenchLevel));
  }

  /** Kind 2 is a rate, anything else a plain number. */
  static getNumStringByNumType(value: number, numType: number): string {
    return numType === 2 ? `${StringUtils.toFixedWithoutEndZero(value / 100)}%` : StringUtils.toFixedWithoutEndZero(value);
  }

  /** A line of the guild's log. Names of players are put in as they are, whatever marks they hold. */
  static getGuildLogDesc(template: string, kind: E_GuildLog, params: readonly Value[] | null): string {
    if (!params?.length) return template;
    return template.replace(/&([^&]*)&/g, (_, index: string) => {
      const value = params[Number(index)] ?? '';
      if (kind < E_GuildLog.Create || kind >= E_GuildLog.EnumCount) return '';
      return kind === E_GuildLog.AppointJob && typeof value === 'number'
        ? (GUILD_JOBS[value] ?? GUILD_JOBS[E_GuildJob.Member])
        : String(value);
    });
  }

  /** Where the device keeps a value of the player who is signed in. */
  static getLocalStorageKey(prefix: string): string {
    return prefix + MyServer.sdPlayer.playerId;
  }

  static getCustomerLevelDesc(starLevel: number): string {
    return at(CUSTOMER_GRADES, starLevel - 1);
  }

  static getCustomerLevelColor(starLevel: number): Color {
    return at([GREEN, BLUE, PURPLE, ORANGE], starLevel - 1);
  }

  /** Heroes have five stars at least. */
  static getHeroStarLevelColor(star: number): Color {
    return at([PURPLE, ORANGE, RED], star - 5);
  }

  static getHeroTaskQualityText(quality: number): string {
    return at(TASK_GRADES, quality - 1);
  }

  static getWeaponQualityDesc(star: number): string {
    return `${star}星`;
  }

  /** What a customer says about a training: one of two ways to ask for it, then the end at another device, or at the right one. */
  static getTrainingContentText(textIndex: number, part: 1 | 2 | 3, training: CDSpecialTraining): string {
    return (part === 1 ? training.text1[textIndex - 1] : training.text2[part - 2]) ?? '';
  }

  /** Sunday may be 0 or 7. */
  static transWeekDayToChinese(weekday: number): string {
    return WEEKDAYS[weekday % 7] ?? '';
  }
}

/**
 * Replaces the placeholders of a template one after the other. `answer` also sees the text as it is by then, since units
 * are looked for in the whole of it: the templates were written for that.
 */
function fill(template: string, mark: string, answer: (index: number, text: string) => number): string {
  let text = template;
  for (const [placeholder, index] of template.matchAll(new RegExp(`${mark}([^${mark}]*)${mark}`, 'g')))
    if (text.includes(placeholder)) text = text.replaceAll(placeholder, String(answer(Number(index), text)));
  return text;
}

/** A value that grows, in the first of the units that stands behind a placeholder. Growth makes times shorter, by seconds. */
function inUnit(text: string, mark: string, units: string, value: number, growth: number): number {
  const unit = [...units].find((one) => text[text.indexOf(one) - 1] === mark);
  if (unit === '秒') return value / 1000 - growth;
  if (unit === '%') return (value + growth) / 100;
  return unit === '倍' ? 1 + (value + growth) / 10000 : value + growth;
}

function attributeRow(kind: E_AttrAddType, attribute: number): { readonly name: string; readonly numType: number } | null {
  const player = kind === E_AttrAddType.Player ? CDPlayerProperty.getData(attribute) : null;
  if (player) return { name: player.type, numType: player.numType };
  const hero = kind === E_AttrAddType.Hero ? CDHeroProType.getData(attribute) : null;
  return hero && { name: hero.proType, numType: hero.numType };
}

/** How to win a customer: what the lock says, and what the card of a new one says. */
function originOf({ condition, conditionArg }: CDCustomer): readonly [unlock: string, from: string] | null {
  const [what = 0, level = 0] = conditionArg;
  const type = E_BIZCustomerUnlockCondition;
  switch (condition) {
    case type.DeviceLevel:
      return built(CDDevice.getData(what)?.name, level);
    case type.BuildingLevel:
      return built(CDBlockBuilding.getData(what)?.name, level);
    case type.Favorability: {
      const goal = `${CDCustomer.getData(what)?.name ?? ''}的好感度达到${level}`;
      return [`需要${goal}`, `通过${goal}级获得`];
    }
    case type.Popularity:
      return [`人气值达到${what}解锁`, `通过人气值达到${what}获得`];
    case type.BattleLevel:
    case type.ChapterLevel: {
      const small = CDChapterAuto.getData(what);
      const goal = `${CDChapterShowConfig.getData(small?.chapterId)?.name ?? ''}第${small?.level ?? ''}关`;
      return [`通过${goal}`, `通关${goal}获得`];
    }
    case type.VipCard: {
      const card = `${CDVipCard.getData(what)?.privilegeType ?? ''}特权解锁`;
      return [card, `通过${card}`];
    }
    case type.MainPlot:
      return ['主线剧情解锁', '通过主线剧情解锁'];
    case type.Activity:
      return ['特殊活动解锁', '通过特殊活动解锁'];
    default:
      return null;
  }
}

const built = (name = '', level: number): [string, string] => [`需解锁【${name}】到${level}级`, `通过解锁${level}级【${name}】获得`];
