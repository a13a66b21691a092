// Whom the player takes into battle: his teams, and a line-up for each mode.
import { HeroTeam, type Player } from '../../src/data/struct';
import { E_MsgCode } from '../../src/shared/enums';
import type { GameApi, GameRequest } from '../../src/shared/protocols/serviceProto_gameServer';
import { refusalOfSeat } from '../../src/shared/server_data/terms';
import { serve } from '../serve';

const { Success, ParamError, ConditionNotMet } = E_MsgCode;
const SEATS = 9;
const TEAMS = 6;

/** Everybody is owned, and nobody sits twice. */
export function isValid({ heroMgr }: Player, heroIds: readonly number[], seats = SEATS): boolean {
  // Ids of 0 or less stand for empty seats and may repeat: [3, -1, -1, 5] passes if 3 and 5 are
  // owned. They still count towards the length.
  const seated = heroIds.filter((id) => id > 0);
  return heroIds.length <= seats && new Set(seated).size === seated.length && seated.every((id) => heroMgr.getHero(id));
}

serve('hero/SaveHeroTeam', (player, { teamId, heroIdArr }) => {
  const { heroMgr } = player;
  // Teams are numbered from 0, so 5 is the last. The whole line-up is checked before a seat is
  // written.
  if (teamId >= TEAMS || !isValid(player, heroIdArr)) return ParamError;
  const team = heroMgr.getHeroTeam(teamId) ?? HeroTeam.create({ teamId });
  for (const [seat, id] of heroIdArr.entries()) team.putHero(seat, id);
  heroMgr.putHeroTeam(teamId, team);
  return Success;
});

serve('hero/UseBattleTeam', ({ heroMgr }, { teamId }) => {
  const heroes = heroMgr.getHeroTeam(teamId)?.getHeroValues() ?? [];
  // A team that was not saved and one with only empty seats are refused alike.
  if (!heroes.some((id) => id > 0)) return ConditionNotMet;
  heroMgr.onBattleTeam = teamId;
  return Success;
});

serve('hero/OpenBattleSeat', (player, { siteNum }) => {
  const refusal = refusalOfSeat(player, siteNum);
  if (!refusal) player.heroMgr.putBattleTeamSiteStatus(siteNum, 1);
  return refusal;
});

/**
 * Maps each API name to itself if its request has a heroIdArr of numbers, otherwise to never.
 * Indexing by GameApi then leaves the union of the names that fit.
 */
type LineupApi = { [K in GameApi]: GameRequest<K> extends { heroIdArr: number[] } ? K : never }[GameApi];

/** Modes that keep their line-up in the player's record. */
const MODES: Partial<Record<LineupApi, (player: Player, seat: number, heroId: number) => unknown>> = {
  'battle/MonsterInvadeSetHeroLineup': ({ battleMgr }, seat, id) => battleMgr.monsterInvade.putHero(seat, id),
  'battle/energy_challenge/EnergySetHeroLineup': ({ battleMgr }, seat, id) => battleMgr.energyChallenge.putHero(seat, id),
  'battle/time_space_relics/TimeSpaceRelicsSetHeroLineup': ({ battleMgr }, seat, id) => battleMgr.timeSpaceRelics.putHero(seat, id),
  'chicken/ChickenSetHeroLineup': ({ pvpMgr }, seat, id) => pvpMgr.putPvpChickenHero(seat, id),
  'pvp_battle_king/BattleKingSetHeroLineup': ({ pvpMgr }, seat, id) => pvpMgr.putPvpBattleKingHero(seat, id),
};
const MODE_SEATS = 6;
for (const [name, put] of Object.entries(MODES)) {
  // Object.entries gives the names back as plain strings. One of them stands in for all, as the
  // handler needs only heroIdArr.
  serve(name as 'chicken/ChickenSetHeroLineup', (player, { heroIdArr }) => {
    if (!isValid(player, heroIdArr, MODE_SEATS)) return ParamError;
    // Runs over the seats, not the array, so a shorter line-up clears the rest: [4, 9] writes 4, 9
    // and then -1 four times.
    for (let seat = 0; seat < MODE_SEATS; seat++) put(player, seat, heroIdArr[seat] ?? -1);
    return Success;
  });
}
