// Badges of seats of the formation.
import { CDConstant } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import { E_ConstantParam, E_RedPointType as K } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { addRedPointRules, heroIds, oneOrAny } from '../../utils/red_point/rules';

/** Seats of the battle formation, counted from 1. */
const SEATS = [1, 2, 3, 4, 5, 6, 7, 8, 9];

const reachesSeat = (player: Player, seat: number): boolean =>
  SDPlayer.getPlayerLevel(player) >= (CDConstant.getData(E_ConstantParam.BattleSeatNeedLevel)?.paramArr[seat - 1] ?? Infinity);
const isSeatOpen = ({ heroMgr }: Player, seat: number): boolean => heroMgr.getBattleTeamSiteStatus(seat - 1) > 0;

addRedPointRules({
  [K.BattleFormationCanUnlock]: oneOrAny(
    () => SEATS,
    (player, seat) => reachesSeat(player, seat) && !isSeatOpen(player, seat),
  ),
  [K.BattleFormationCanAccreditHero]: oneOrAny(
    () => SEATS,
    (player, seat) => {
      const team = player.heroMgr.getHeroTeam(player.heroMgr.onBattleTeam);
      if (!team || team.getHero(seat - 1) > 0 || !reachesSeat(player, seat) || !isSeatOpen(player, seat)) return false;
      return heroIds(player).some((heroId) => !team.getHeroValues().includes(heroId));
    },
  ),
});
