// The battle king, whose games are fought on the client, and the way into the rooms of the online royale.
import { MathUtils } from '../../src/api/math/MathUtils';
import type { ValueOf } from '../../src/api/net/kinds';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDBattleKingCupReward, CDHeroBase } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_BattleType, E_MsgCode, E_PlayerPropertyId, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import type { MatchPlayer } from '../../src/shared/protocols/gameServer/royale';
import type { Outcome } from '../../src/shared/protocols/serviceProto_roomServer';
import { CommonConstant } from '../../src/shared/server_data/SDConstant';
import { SDPlayer } from '../../src/shared/server_data/SDPlayer';
import { endings } from '../endings';
import { grantPrize, spend } from '../goods';
import { Kept } from '../kept';
import { others, summaryOf, weaponOf } from '../others';
import type { Role } from '../Roles';
import { ROOMS } from '../RoomServer';
import { runSeasons } from '../seasons';
import { serve } from '../serve';
import { isInSeason, paySeason, type Royale, scoresIn, settleGame, standingOf } from '../standings';
import { keepPlaces, placeIn, seasonScores } from './rankLists';

/**
 * Two seasonal score games are set up here, and both use the same entry check: a running season, a
 * lineup and a ticket. The battle king goes through three calls: a match offers opponents, a start
 * takes the ticket and keeps the game, and a result settles that game by its log id. The best
 * score of these results opens the cup rewards. For the online royale the code checks the hour and
 * the entry, then hands out an invitation with the address of the rooms.
 */
const { BattleKing, PVPChicken } = E_ServerActivityType;
const { Success, ParamError, TokenInvalid, TimeOver, TimeNotReached, ConditionNotMet, AlreadyReceived, ConfigNotFound, ResNotEnough } =
  E_MsgCode;
const { Charm, Iq } = E_PlayerPropertyId;
const SEASON_DAYS = 7;
/**
 * The last place follows from it: four opponents and the player make ranks 1 to 5.
 */
const OPPONENTS = 4;
/**
 * Both ends belong to the list, hence the one that is added. It relies on the ids from Charm to Iq
 * being consecutive numbers.
 */
const DIMENSIONS = Array.from({ length: Iq - Charm + 1 }, (_, i) => Charm + i);

for (const royale of [BattleKing, PVPChicken] as const) {
  runSeasons(royale, SEASON_DAYS, () => [1]);
  keepPlaces(royale);
  endings[royale] = (role, _season, server) => {
    const place = placeIn(royale, role.player, server);
    // Without a place in the ranking, the end of the season pays him nothing.
    if (place) paySeason(role, royale, place);
  };
  seasonScores[royale] = (_seq, { roles }, viewer) => scoresIn(royale, roles.all, viewer);
}

const entrant = (player: Player, type: E_BattleType): ReturnType<typeof SDPlayer.playerDataToPlayerInfo> =>
  SDPlayer.playerDataToPlayerInfo(player, type);

/**
 * The first check that fails decides: season, then lineup, then ticket. Success has to be falsy,
 * since callers go on with `||`. A lacking ticket is told as ResNotEnough plus the id of the
 * resource. The ticket is only looked at here, not taken.
 */
function mayPlay(player: Player, royale: Royale, type: E_BattleType, ticket: E_ResId): E_MsgCode {
  if (!isInSeason(player, royale)) return TimeOver;
  if (!entrant(player, type).heroArr.length) return ConditionNotMet;
  return player.getRes(ticket) > 0 ? Success : ResNotEnough + ticket;
}

// ---- the battle king ----

type Snapshot = ValueOf<typeof MatchPlayer>;

const mayFight = (player: Player): E_MsgCode => mayPlay(player, BattleKing, E_BattleType.BattleKing, E_ResId.BattleKingMatch);

/**
 * Attribute ids and values, like talent ids and levels, are parallel arrays: the same index
 * belongs together, so both must keep one order.
 */
function snapshotOf(player: Player): Snapshot {
  const { talentMgr } = player;
  const summary = entrant(player, E_BattleType.BattleKing);
  return {
    ...summary,
    info: { playerId: summary.playerId, nickName: summary.nickname, avatar: summary.avatar },
    attrIdArr: DIMENSIONS,
    attrValueArr: DIMENSIONS.map((id) => player.getProperty(id)),
    lineup: summary.heroArr,
    weapon: weaponOf(player),
    talentIdArr: [...talentMgr.getTalentKeys()],
    talentLevelArr: [...talentMgr.getTalentValues()],
    talentSkillIdArr: [],
    talentSkillLevelArr: [],
  };
}

/** Somebody whom nobody plays, made to the player's measure: as many heroes as he has, and about as far. */
function rivalOf(own: Snapshot, other: Player): Snapshot {
  const { playerId, nickname = '', avatar = 1, ...look } = summaryOf(other);
  const heroes = MathUtils.getRandomList([...CDHeroBase.dataMap.getValues()], own.lineup.length) ?? [];
  const lineup = heroes.map(({ id, startLevel }, seat) => {
    // The seat is an index into the player's own lineup, so no more heroes may be drawn than he
    // has.
    const model = own.lineup[seat];
    // A model of level 50 and a roll of 85 give 42.5, which becomes 43. Rounding up also keeps a
    // rival of a level 1 hero from falling to 0.
    const level = Math.ceil((model.level * MathUtils.random(70, 100)) / 100);
    return { heroId: id, level, startLevel: Math.max(startLevel, model.startLevel), subStartLevel: 0 };
  });
  // Later entries win: the player's snapshot is the base, the other's summary replaces the fields
  // it has, and the new lineup comes last so that neither spread brings back its own heroes.
  return { ...own, ...look, playerId, nickname, avatar, info: { playerId, nickName: nickname, avatar }, lineup, heroArr: lineup };
}

serve('pvp_battle_king/BattleKingMatch', (player) => {
  const own = snapshotOf(player);
  const rivals = MathUtils.getRandomList([...others()], OPPONENTS) ?? [];
  // Matching checks for a ticket but leaves spending it to the start. The player stands first in
  // the list, before his rivals.
  return mayFight(player) || { playerArr: [own, ...rivals.map((other) => rivalOf(own, other))] };
});

interface KingGame {
  readonly logId: string;
  outcome?: Outcome;
}

/** The game that each player has started last. A result that is told twice counts once. */
const games = new Kept<KingGame>('battleKing');

/**
 * The first call settles the game and stores the outcome. A repeat gets that outcome back,
 * whatever rank and kills it brings.
 */
const settleKingGame = (role: Role, game: KingGame, rank: number, killCount: number): Outcome =>
  (game.outcome ??= settleGame(role, BattleKing, { rank, killCount, heroArr: entrant(role.player, E_BattleType.BattleKing).heroArr }));

/** A game whose end was never told, because the player left the page, is lost. */
serve('pvp_battle_king/BattleKingStartGame', (player, _request, { role }) => {
  // The check comes first, so a player who may not fight loses no ticket.
  const refusal = mayFight(player) || spend(player, [E_ResId.BattleKingMatch], [1]);
  if (refusal) return refusal;
  const last = games.get(player);
  // This must happen before `games.set`, which replaces the old game. It counts as rank 5 without
  // kills; if it already has an outcome, nothing changes.
  if (role && last) settleKingGame(role, last, OPPONENTS + 1, 0);
  const logId = crypto.randomUUID();
  games.set(player, { logId });
  return { logId };
});

serve('pvp_battle_king/BattleKingGameResult', (player, { logId, rank, killCount }, { role }) => {
  const game = games.get(player);
  // Only the game that was started last can be reported, by its own id.
  if (!role || game?.logId !== logId || rank < 1 || rank > OPPONENTS + 1 || killCount > OPPONENTS) return ParamError;
  const outcome = settleKingGame(role, game, rank, killCount);
  // A worse game does not lower the best: 120 after 150 leaves 150.
  player.pvpMgr.pvpBattleKingMaxScore = Math.max(player.pvpMgr.pvpBattleKingMaxScore, outcome.score);
  return outcome;
});

// The best score has to reach the row's score, and an equal one is enough. The mark is set before
// the grant, so asking again gives AlreadyReceived.
serve('pvp_battle_king/BattleKingRecvScoreReward', (player, { rewardId }) => {
  const { pvpMgr } = player;
  const row = CDBattleKingCupReward.getData(rewardId);
  if (!row) return ConfigNotFound;
  if (pvpMgr.pvpBattleKingMaxScore < row.score) return ConditionNotMet;
  if (pvpMgr.getPvpBattleKingScoreReward(rewardId)) return AlreadyReceived;
  pvpMgr.putPvpBattleKingScoreReward(rewardId, true);
  return grantPrize(player, row);
});

serve('pvp_battle_king/BattleKingGetLog', (_player, _request, { role }) =>
  role ? { logList: standingOf(role, BattleKing).logs.map((game) => ({ ...game, lineup: game.heroArr })) } : TokenInvalid,
);

// ---- the online royale ----

function isMatchTime(): boolean {
  const now = ITimer.getServerTime();
  const time = now - TimerUtils.getDayZeroTime(now);
  // The start belongs to a window, the end does not. Times count from midnight, so a window has to
  // begin and end on the same day.
  return CommonConstant.PVPChickenActiveTime.some(({ startTime, endTime }) => time >= startTime && time < endTime);
}

serve('chicken/ChickenStartMatch', (player, _request, { role, server, url }) => {
  if (!role) return TokenInvalid;
  if (!isMatchTime()) return TimeNotReached;
  const refusal = mayPlay(player, PVPChicken, E_BattleType.TimeExtreme, E_ResId.ChickenPVPMatch);
  // The invitation is made only when there is no refusal, because `||` stops at the first truthy
  // code.
  return refusal || { serverUrl: new URL(ROOMS, url).href, ...server.rooms.invite(role) };
});

serve('chicken/ChickenGetLog', (_player, _request, { role }) =>
  role ? { logList: [...standingOf(role, PVPChicken).logs] } : TokenInvalid,
);
