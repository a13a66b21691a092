// To whom the hand leads when the player asks how to do a quest about heroes.
import type { CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Hero } from '../../data/struct';
import { E_TaskType } from '../../shared/enums';
import { CEHeroAdvance } from '../../shared/excel_extend/hero';
import { SDHero } from '../../shared/server_data/SDHero';
import { isOpenTo, priceOfHeroStar } from '../../shared/server_data/terms';
import { EQUIP_TASKS, HeroEquipUtils } from './equipment/HeroEquipUtils';

export const STAR_TASKS = [E_TaskType.HeroStar, E_TaskType.HeroStarLevelUpCount];
export const LEVEL_TASKS = [
  E_TaskType.HeroLevelCountByHeroCount,
  E_TaskType.HeroLevelUpCount,
  E_TaskType.HeroMaxLevel,
  E_TaskType.HeroLevel,
];
/** They go on with chief fighters alone: whoever has no seat yet is carried to one. */
export const CHIEF_TASKS = [...LEVEL_TASKS, E_TaskType.StartTeamHeroCount];
/** They go on with any hero, on his own page. */
export const HERO_TASKS = [...STAR_TASKS, ...EQUIP_TASKS];
export const CHOICE_TASKS = [...CHIEF_TASKS, ...HERO_TASKS];

/** His next step is a small star. */
function hasSmallStep(hero: Hero | null): boolean {
  const next = hero && CEHeroAdvance.getNextLevelConfig(hero.configId, hero.starLevel, hero.subStarLevel);
  return !!next && next.star <= hero.starLevel;
}

/** Only chief fighters are levelled: the one whom the quest names, the best where one high level counts, else the one who lags. */
function heroToLevel({ questType, param }: CDMainQuest, team: readonly number[]): number | null {
  const level = (id: number): number => MyServer.sdPlayer.heroMgr.getHero(id)?.level ?? 0;
  const isAboutOne = questType === E_TaskType.HeroLevel || questType === E_TaskType.HeroMaxLevel;
  if (isAboutOne && team.includes(param[0])) return param[0];
  const sign = isAboutOne ? -1 : 1;
  return team.toSorted((a, b) => sign * (level(a) - level(b)))[0] ?? null;
}

/** `cards`: the heroes below the team, as they are listed. 0 when the quest cannot go on here, null for quests that choose nobody. */
export function selectWeakGuideHero(quest: CDMainQuest, cards: readonly number[]): number | null {
  const { heroMgr } = MyServer.sdPlayer;
  const { questType } = quest;
  const team = SDHero.getStartingTeam(MyServer.sdPlayer);
  if (LEVEL_TASKS.includes(questType) && team.length) return heroToLevel(quest, team);
  if (STAR_TASKS.includes(questType)) {
    const heroes = [...team, ...cards];
    const ready = heroes.filter((id) => isOpenTo(MyServer.sdPlayer, priceOfHeroStar(MyServer.sdPlayer, id)));
    const isEasy = (id: number): boolean => hasSmallStep(heroMgr.getHero(id));
    return ready.find(isEasy) ?? ready[0] ?? heroes.find(isEasy) ?? team.at(-1) ?? cards[0] ?? null;
  }
  if (EQUIP_TASKS.includes(questType))
    return HeroEquipUtils.selectHeroByStarFirstInPrev(
      (hero) => !!hero?.getEquipValues().some((id) => HeroEquipUtils.checkEquipCanWeakGuide(HeroEquipUtils.getEquip(id))),
      () => cards,
    );
  return CHIEF_TASKS.includes(questType) ? (cards[0] ?? 0) : null;
}
