import type { HeroActor, SBDBattleSkill20000 } from '../../../../data/struct_battle';

/** The battle skill that grants them. */
export const FREE_RELEASES = 20_000;

/** Whether a hero may release his special skill without MP. Unless he only asks, that one is spent. */
export function takeFreeRelease(hero: HeroActor, spends = true): boolean {
  const { world, uniqId } = hero;
  const skill = world.battleSkill?.getSkill(FREE_RELEASES) as SBDBattleSkill20000 | null | undefined;
  const held = skill?.getReleaseAdd(uniqId) ?? 0;
  if (!skill || held <= 0) return false;
  if (spends) {
    skill.putReleaseAdd(uniqId, held - 1);
    hero.hero.use20000AddTime = world.gameTime;
  }
  return true;
}
