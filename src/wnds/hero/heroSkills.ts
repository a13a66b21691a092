// What heroes can do: six levels of their skill in battle, and as many skills for work. Each belongs to a star.
import { StringUtils } from '../../api/utils/StringUtils';
import { type CDHeroSkill, CDJobSkill, type CDStarBusinessSkill } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_HeroAttrType } from '../../shared/enums';
import { CEHeroSkill } from '../../shared/excel_extend/battle';
import { CEStarBusinessSkill } from '../../shared/excel_extend/street';
import { SDHero } from '../../shared/server_data/SDHero';
import { GameDescUtils } from '../utils/GameDescUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

/** The star of the skill that is counted from 1. */
export const starOfSkill = (number: number): number => number + 4;

/** From here on parameters are rates. */
const FIRST_RATE = 1000;

export const battleSkills = (heroId: number): CDHeroSkill[] => CEHeroSkill.heroSkills.get(heroId)?.getValues() ?? [];
export const businessSkill = (heroId: number, star: number): CDStarBusinessSkill | null =>
  CEStarBusinessSkill.starBusinessSkill.get(heroId)?.get(star) ?? null;

/** The level that the skill for work of a star has once the hero stands there: what he was trained in counts, too. */
export const businessLevel = (heroId: number, star: number): number | undefined =>
  SDHero.getHeroJobSkill(MyServer.sdPlayer, heroId, star).get(businessSkill(heroId, star)?.businessSkill) ?? undefined;

/** A skill for work that comes again with a later star keeps the picture that it had first. */
export function firstOfItsKind(heroId: number, number: number): CDStarBusinessSkill | null {
  const all = CEStarBusinessSkill.businessAllSkill.get(heroId) ?? [];
  return number > all.length ? null : businessSkill(heroId, starOfSkill(all.indexOf(all[number - 1]) + 1));
}

/** Each placeholder counts once; with a colour the values stand out. */
export function battleSkillText({ skillDescription, param }: CDHeroSkill, colour = ''): string {
  return param.reduce((text, value, i) => {
    const shown = value >= FIRST_RATE ? `${value / 100}%` : `${value}`;
    return text.replace(`s${i + 1}`, () => (colour ? `<color=${colour}>${shown}</c>` : shown));
  }, skillDescription);
}

/** "@" stands for what the hero brings to the place where he is stationed. */
export function businessSkillText(heroId: number, row: CDStarBusinessSkill | null, level = row?.skillLevel ?? 1): string {
  const job = CDJobSkill.getData(row?.businessSkill);
  const share = Math.round(SDHero.getHeroAttrNum(MyServer.sdPlayer, heroId, E_HeroAttrType.Accredit) / 100);
  return job ? GameDescUtils.getHeroJobSkillDesc(job, level).replaceAll('@', `${share}%`) : '';
}

export const skillTag = ({ skillTag: [tag = 0] }: CDHeroSkill): string | null => (tag ? GameIconUtils.getHeroBattleTag(tag) : null);

const RATES: readonly number[] = [E_HeroAttrType.CritRate, E_HeroAttrType.CritDamageRate, E_HeroAttrType.DamageReductionRate];

/** An attribute in the unit of the tables: of those that the rules give as shares, hundredths of a percent. */
export function heroAttribute(heroId: number, attribute: E_HeroAttrType, asMax = false): number {
  const value = SDHero.getHeroAttrNum(MyServer.sdPlayer, heroId, attribute, asMax);
  return RATES.includes(attribute) ? value * 10_000 : value;
}

export const asRate = (share: number): string => `+${StringUtils.toFixedWithoutEndZero(share * 100)}%`;
