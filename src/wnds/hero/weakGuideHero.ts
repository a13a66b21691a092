// To whom the hand leads when the player asks how to do a quest about heroes.
import type { CDMainQuest } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { Hero } from '../../data/struct';
import { E_TaskType } from '../../shared/enums';
import { CEHeroAdvance } from '../../shared/excel_extend/hero';
import { EQUIP_TASKS, HeroEquipUtils } from './equipment/HeroEquipUtils';

export const STAR_TASKS = [E_TaskType.HeroStar, E_TaskType.HeroStarLevelUpCount];
export const CHOICE_TASKS = [...STAR_TASKS, ...EQUIP_TASKS, E_TaskType.StartTeamHeroCount];

/** His next step is a small star. */
function hasSmallStep(hero: Hero | null): boolean {
  const next = hero && CEHeroAdvance.getNextLevelConfig(hero.configId, hero.starLevel, hero.subStarLevel);
  return !!next && next.star <= hero.starLevel;
}

/** `cards`: the heroes below the team, as they are listed. 0 when the quest cannot go on here, null for quests that choose nobody. */
export function weakGuideHero({ questType }: CDMainQuest, cards: readonly number[]): number | null {
  const { heroMgr } = MyServer.sdPlayer;
  if (STAR_TASKS.includes(questType)) {
    const team = heroMgr.startingHero.getHeroValues().filter((id) => id > 0);
    return [...team, ...cards].find((id) => hasSmallStep(heroMgr.getHero(id))) ?? team.at(-1) ?? cards[0] ?? 0;
  }
  if (EQUIP_TASKS.includes(questType))
    return HeroEquipUtils.selectHeroByStarFirstInPrev(
      (hero) => !!hero?.getEquipValues().some((id) => HeroEquipUtils.checkEquipCanWeakGuide(HeroEquipUtils.getEquip(id))),
      () => cards,
    );
  return questType === E_TaskType.StartTeamHeroCount ? (cards[0] ?? 0) : null;
}
