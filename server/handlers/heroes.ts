// Heroes: their levels and stars, the starting team and the roster.
import { CDHeroRoster, CDHeroRosterPoint } from '../../src/data/excel';
import { E_MsgCode, E_RewardType, E_TaskType } from '../../src/shared/enums';
import { CEHeroAdvance, CEHeroLevel, CEHeroRoster } from '../../src/shared/excel_extend/hero';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDHeroRecruit } from '../../src/shared/server_data/SDHeroRecruit';
import { priceOfHeroLevel, priceOfHeroStar, priceOfStartingTeamLevel } from '../../src/shared/server_data/terms';
import { countDeed } from '../deeds';
import { grant, noteReturned, pay } from '../goods';
import { serve } from '../serve';
import { SEATS } from '../startingTeam';

const FIRST_STAR = 5;
const { Success, ParamError, DataNotFound, ConditionNotMet, MaxLevel } = E_MsgCode;

// ---- the starting team ----

/** Whoever comes in another's place has his level. */
serve('hero/InStartingTeam', ({ heroMgr }, { heroId, siteNum }) => {
  const { startingHero: team } = heroMgr;
  const hero = heroMgr.getHero(heroId);
  if (!hero || !SEATS.includes(siteNum)) return ParamError;
  if (team.getHeroValues().includes(heroId)) return ConditionNotMet;
  // Read before putHero: afterwards the seat would hold the newcomer himself. An empty seat leaves
  // him the level he has.
  hero.level = heroMgr.getHero(team.getHero(siteNum))?.level ?? hero.level;
  team.putHero(siteNum, heroId);
  return Success;
});

serve('hero/OutStartingTeam', (player, { siteNum }) => {
  const { heroMgr } = player;
  const hero = heroMgr.getHero(heroMgr.startingHero.getHero(siteNum));
  if (!hero) return DataNotFound;
  // Looked up by the level he leaves with, so before it is set back to 1.
  const spent = CEHeroLevel.heroLevelTotalRes.get(hero.level);
  heroMgr.startingHero.putHero(siteNum, -1);
  hero.level = 1;
  // Amounts of 0 are left out. The arrays for grant are all built from these ids, so their places
  // match.
  const ids = spent?.getKeys().filter((id) => spent.get(id)) ?? [];
  for (const id of ids) noteReturned(player, id, spent?.get(id) ?? 0);
  return grant(
    player,
    ids.map(() => E_RewardType.Res),
    ids,
    ids.map((id) => spent?.get(id) ?? 0),
  );
});

serve('hero/StartingTeamLevelUp', (player) => {
  const { startingHero: team } = player.heroMgr;
  const code = pay(player, priceOfStartingTeamLevel(player));
  if (!code) team.level++;
  return code;
});

// ---- one hero ----

serve('hero/HeroLevelUp', (player, { heroId, level }) => {
  const hero = player.heroMgr.getHero(heroId);
  const code = pay(player, priceOfHeroLevel(player, heroId, level));
  if (!hero || code) return code;
  // Counts the levels gained, not the request: from 10 to 15 adds 5. It has to come before the
  // level changes, or the difference would be 0.
  countDeed(player, E_TaskType.HeroLevelUpCount, level - hero.level);
  hero.level = level;
  return Success;
});

serve('hero/HeroStarUp', (player, { heroId, resIdArr, resNumArr }) => {
  const hero = player.heroMgr.getHero(heroId);
  // The row of the next step carries both the star and the step within it, so the same code serves
  // a small step and a new star. Null means there is nothing to rise to.
  const next = hero && CEHeroAdvance.getNextLevelConfig(heroId, hero.starLevel, hero.subStarLevel);
  const code = pay(player, priceOfHeroStar(player, heroId, { ids: resIdArr, counts: resNumArr }));
  if (!next || code) return code;
  hero.starLevel = next.star;
  hero.subStarLevel = next.minStar;
  countDeed(player, E_TaskType.HeroStarLevelUpCount);
  return Success;
});

serve('hero/RecruitHero', (player, { heroId }) => {
  const visit = SDHeroRecruit.getVisit(player);
  // No visit at all ends here as well, since undefined doesn't equal the id.
  if (visit?.heroId !== heroId) return DataNotFound;
  return SDHeroRecruit.canRecruit(player, visit) ? grant(player, [E_RewardType.Hero], [heroId], [1]) : ConditionNotMet;
});

// ---- the roster ----

serve('hero/ReceiveIntegral', ({ heroMgr }, { heroId }) => {
  const hero = heroMgr.getHero(heroId);
  if (!hero) return DataNotFound;
  if (hero.receivedIntegralLevel >= hero.starLevel) return ConditionNotMet;
  // Each call claims one level. The first jumps to FIRST_STAR: from 0, max(1, 5) gives 5, and
  // later calls go on to 6 and 7 as long as starLevel is above what was last claimed.
  hero.receivedIntegralLevel = Math.max(hero.receivedIntegralLevel + 1, FIRST_STAR);
  hero.receivedIntegral += CDHeroRosterPoint.getData(hero.receivedIntegralLevel)?.starPoint ?? 0;
  return Success;
});

serve('hero/RecvIntegralReward', (player) => {
  const { heroMgr } = player;
  const next = CDHeroRoster.getData(heroMgr.integralLevel + 1);
  // The points of all heroes are added up and compared, not spent, so levelNeedAllExp has to hold
  // running totals. Each call climbs one level, and a level without a total stays out of reach
  // through Infinity.
  const points = heroMgr.getHeroKeys().reduce((sum, id) => sum + SDHero.calculateHeroRosterPoint(player, id), 0);
  if (!next) return MaxLevel;
  if (points < (CEHeroRoster.levelNeedAllExp.get(next.rosterLeave) ?? Infinity)) return ConditionNotMet;
  heroMgr.integralLevel++;
  return grant(
    player,
    next.leaveAward.map(() => E_RewardType.Res),
    next.leaveAward,
    next.awardNum,
  );
});
