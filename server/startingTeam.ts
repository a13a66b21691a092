// The starting team leads all heroes: whoever has no seat there has the lowest level of its seats.
import { CDChiefPower } from '../src/data/excel';
import type { Player } from '../src/data/struct';

export const SEATS = [0, 1, 2, 3, 4, 5];

/** Follows every change of seats, levels and heroes. An empty seat counts as level 1. */
export function shareLevels({ heroMgr }: Player): void {
  const { startingHero: team } = heroMgr;
  const seated = SEATS.map((seat) => team.getHero(seat));
  team.isActive = seated.every((id) => id > 0);
  if (team.isActive) team.level ||= 1;
  const lowest = Math.min(...seated.map((id) => heroMgr.getHero(id)?.level ?? 1));
  const shared = Math.max(Math.min(lowest, CDChiefPower.getData(team.level)?.shareLeavelMax ?? 1), 1);
  for (const hero of heroMgr.getHeroValues()) if (!seated.includes(hero.configId)) hero.level = shared;
}
