// Badges of seats of the formation.

import { E_RedPointType as K } from '../../../shared/enums';
import { refusalOfSeat } from '../../../shared/server_data/terms';
import { addRedPointRules, heroIds, oneOrAny } from '../../utils/red_point/rules';

/** Seats of the battle formation, counted from 1. */
const SEATS = [1, 2, 3, 4, 5, 6, 7, 8, 9];

// Seats count from 1 here but from 0 in the calls, so seat 3 is asked for as 2.
addRedPointRules({
  [K.BattleFormationCanUnlock]: oneOrAny(
    () => SEATS,
    (player, seat) => !refusalOfSeat(player, seat - 1),
  ),
  [K.BattleFormationCanAccreditHero]: oneOrAny(
    () => SEATS,
    (player, seat) => {
      const team = player.heroMgr.getHeroTeam(player.heroMgr.onBattleTeam);
      // No badge without a team, for a taken seat, or for a status of 0 or below.
      if (!team || team.getHero(seat - 1) > 0 || player.heroMgr.getBattleTeamSiteStatus(seat - 1) <= 0) return false;
      // Somebody must be left to seat.
      return heroIds(player).some((heroId) => !team.getHeroValues().includes(heroId));
    },
  ),
});
