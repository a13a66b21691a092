// The arena's services. A duel is paid when it begins, and counts when its result comes.

import { MathUtils } from '../../src/api/math/MathUtils';
import { SortUtils } from '../../src/api/utils/SortUtils';
import { CDPvpConstant, CDWarLevel } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { E_BuyItemType, E_MsgCode, E_TaskType } from '../../src/shared/enums';
import {
  asSeenBy,
  duels,
  enlist,
  entryOf,
  fighterOf,
  lineupOf,
  rankGroup,
  recordDuel,
  SEATS,
  setDefence,
  settle,
  strengthOf,
} from '../arena';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant } from '../goods';
import { everybody } from '../others';
import type { Session } from '../Session';
import { serve } from '../serve';
import { useExpendItem } from './counters';
import { isValid } from './lineups';

const { Success, ParamError, ConditionNotMet, PlayerNotFound } = E_MsgCode;
/** The constant that tells how many are offered. */
const OFFERED = 4;
/** They are drawn from so many who stand nearest. */
const NEIGHBOURS = 8;
const [EVEN_POINTS, LEAST_POINTS, MOST_POINTS] = [20, 10, 40];
/** What an invented opponent has of the player's power: the one who stands highest, and how much less the next. */
const [STRONGEST, STEP_DOWN] = [1.2, 0.15];
const OUTGROWN = 1.2;
/** So much more score on the other side is worth a point more. */
const SCORE_PER_POINT = 10;

eachDay(settle);

serve('pvp/PVPGetRank', (player, _request, { role }) => {
  enlist(player, role);
  const rankList = rankGroup(player).map((one) => entryOf(one, player));
  return { rankList, myRank: entryOf(player, player) };
});

serve('pvp/PVPGetLog', (player) => ({ logList: duels.get(player) ?? [] }));

serve('pvp/PVPGetDefendLineup', (player, _request, { role }) => {
  enlist(player, role);
  return { lineup: lineupOf(player) };
});

serve('pvp/PVPSetDefendLineup', (player, { heroIdArr }, { role }) => {
  if (!isValid(player, heroIdArr, SEATS)) return ParamError;
  setDefence(player, role, heroIdArr);
  return Success;
});

/** Some are stronger than the player is by now, and the last one is weaker. */
function drawOpponents(player: Player): Player[] {
  const member = enlist(player);
  member.power = strengthOf(player);
  member.seen.clear();
  const distance = ({ pvpMgr }: Player): number => Math.abs(pvpMgr.score - player.pvpMgr.score);
  const rivals = rankGroup(player).filter((one) => one !== player);
  const near = rivals.sort((a, b) => distance(a) - distance(b)).slice(0, NEIGHBOURS);
  SortUtils.shuffle(near);
  const offered = near.slice(0, CDPvpConstant.getData(OFFERED)?.param).sort((a, b) => a.pvpMgr.rank - b.pvpMgr.rank);
  for (const [i, one] of offered.entries()) asSeenBy(player, one, STRONGEST - i * STEP_DOWN);
  return offered;
}

serve('pvp/PVPGetOpponents', (player, { buyMethod }, { role }) => {
  const member = enlist(player, role);
  const code = buyMethod && useExpendItem(player, E_BuyItemType.RefreshPVPOpponent, buyMethod);
  if (code) return code;
  // Those who were shown stay, until one of them has left the group or he has outgrown them.
  const isOutgrown = strengthOf(player) > OUTGROWN * member.power;
  const group = rankGroup(player);
  const isThere = member.offered.length > 0 && member.offered.every((one) => group.includes(one));
  if (buyMethod || !isThere || isOutgrown) member.offered = drawOpponents(player);
  return { opponentArr: group.flatMap((one) => (member.offered.includes(one) ? entryOf(one, player) : [])) };
});

/** A duel whose end was never told, because the player left the page, is lost. */
serve('pvp/PVPChallenge', (player, { playerId, buyMethod }, session) => {
  const { role } = session;
  const opponent = enlist(player, role).offered.find((one) => one.playerId === playerId);
  if (!opponent) return PlayerNotFound;
  const code = useExpendItem(player, E_BuyItemType.PVPChallenge, buyMethod);
  if (code) return code;
  settleDuel(player, false, session);
  player.pvpMgr.opponentId = playerId;
  countDeed(player, E_TaskType.PVPCount);
  return { opponent: fighterOf(asSeenBy(player, opponent)) };
});

/** The winner takes the more, the further he stood behind; the loser gives half as much. Null when there is no duel. */
function settleDuel(
  player: Player,
  isWin: boolean,
  { role, server }: Session,
): { scoreChange: number; opponentScoreChange: number } | null {
  const { pvpMgr } = player;
  enlist(player, role);
  // A new week may have parted the two.
  const opponent = [...rankGroup(player), ...everybody(server)].find(({ playerId }) => playerId === pvpMgr.opponentId);
  if (!opponent) return null;
  const behind = (opponent.pvpMgr.score - pvpMgr.score) * (isWin ? 1 : -1);
  const won = MathUtils.clamp(EVEN_POINTS + Math.round(behind / SCORE_PER_POINT), LEAST_POINTS, MOST_POINTS);
  const lost = -Math.floor(won / 2);
  const scoreChange = recordDuel(player, asSeenBy(player, opponent), isWin, isWin ? won : lost);
  const opponentScoreChange = recordDuel(opponent, player, !isWin, isWin ? lost : won);
  pvpMgr.opponentId = '';
  server.sessionOf(opponent.playerId)?.pushPlayer();
  return { scoreChange, opponentScoreChange };
}

serve('pvp/PVPChallengeResult', (player, { isWin }, session) => {
  const points = settleDuel(player, isWin, session);
  if (!points) return ConditionNotMet;
  enlist(player).offered = drawOpponents(player);
  if (!isWin) return points;
  const { rewardType = [], rewardItem = [], rewardNum = [] } = CDWarLevel.getData(player.pvpMgr.rankLevel) ?? {};
  countDeed(player, E_TaskType.PVPWinCount);
  return { ...points, ...grant(player, rewardType, rewardItem, rewardNum) };
});
