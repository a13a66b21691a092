// The arena's groups: the players of one division, and those whom nobody plays. Scores stand in the players' records, line-ups
// and logs beside them.

import { ITimer } from '../src/api/timer/ITimer';
import { TimerUtils } from '../src/api/timer/TimerUtils';
import { assign } from '../src/api/utils/assign';
import { type CDDayReward, CDPvpConstant, CDWarLevel } from '../src/data/excel';
import type { Hero, Player } from '../src/data/struct';
import { E_PlayerPropertyId, E_ServerActivityType } from '../src/shared/enums';
import { CECycleReward, CEDayReward } from '../src/shared/excel_extend/arena';
import type { GameReply } from '../src/shared/protocols/serviceProto_gameServer';
import { SDPlayer } from '../src/shared/server_data/SDPlayer';
import { untilEnd } from './finals';
import { attachmentsOf } from './goods';
import { Kept } from './kept';
import { sendMail } from './mails';
import { isOfWeek, others, summaryOf, weaponOf } from './others';
import type { Role } from './Roles';
import { rivalOf } from './rivals';
import type { Session } from './Session';

const { BattlePropertyStar, BattlePropertyEnd } = E_PlayerPropertyId;

type LogEntry = GameReply<'pvp/PVPGetLog'>['logList'][number];

interface Member {
  /** Null for those whom nobody plays. */
  readonly role: Role | null;
  defence: readonly number[];
  /** Whom he may challenge. */
  offered: readonly Player[];
  /** His strength when they were drawn. */
  power: number;
  /** The invented players as he has seen them, until others are offered to him. */
  readonly seen: Map<Player, Player>;
}

const START_SCORE = 1;
const ROBOT_STEP = 15;
const LOG_LENGTH = 20;
/** What the last and the first of the invented players have of the viewer's strength. */
const [LEAST_SHARE, MOST_SHARE] = [0.8, 1.2];
/** Heroes who fight for a player. */
export const SEATS = 6;

const LINEUP = 'arena_lineup';

const members = new Map<Player, Member>();
/** The newest first. */
export const duels = new Kept<LogEntry[]>('duels');

const startScore = (): number => CDPvpConstant.getData(START_SCORE)?.param ?? 0;

/** Lets a player into the arena, unless he is there. */
export function enlist(player: Player, role: Role | null = null): Member {
  const { pvpMgr } = player;
  const known = members.get(player);
  if (known) return known;
  const defence = role ? (JSON.parse(role.storage[LINEUP] ?? '[]') as number[]) : battleTeam(player);
  const member = { role, defence, offered: [], power: 0, seen: new Map() };
  members.set(player, member);
  if (!pvpMgr.rankLevel) assign(pvpMgr, { rankLevel: 1, score: startScore() + (role ? 0 : (others().indexOf(player) - 3) * ROBOT_STEP) });
  return member;
}

export function setDefence(player: Player, role: Role | null, heroIds: readonly number[]): void {
  enlist(player, role).defence = heroIds;
  if (role) role.storage[LINEUP] = JSON.stringify(heroIds);
}

/** The best one first. */
function groupOf(player: Player): Player[] {
  for (const robot of others()) enlist(robot);
  const isRival = (one: Player): boolean => one.pvpMgr.rankLevel === player.pvpMgr.rankLevel && isOfWeek(one, player);
  const group = [...members].flatMap(([one, { role }]) => (!role || one === player || isRival(one) ? one : []));
  return group.sort((a, b) => b.pvpMgr.score - a.pvpMgr.score);
}

/** Gives each one in the player's group his place, and returns them in this order. */
export function rankGroup(player: Player): Player[] {
  const group = groupOf(player);
  for (const [i, one] of group.entries()) one.pvpMgr.rank = i + 1;
  return group;
}

const battleTeam = ({ heroMgr }: Player): readonly number[] =>
  (heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues() ?? []).filter((id) => id > 0).slice(0, SEATS);

const defendersOf = (player: Player): Hero[] =>
  (members.get(player)?.defence ?? battleTeam(player)).flatMap((id) => player.heroMgr.getHero(id) ?? []);

/** Until he has chosen, his battle team. */
function fightersOf(player: Player): Hero[] {
  const team = defendersOf(player);
  return team.length ? team : battleTeam(player).flatMap((id) => player.heroMgr.getHero(id) ?? []);
}

/** Of the six who fight here. */
export const strengthOf = (player: Player): number =>
  SDPlayer.getLineupPower(
    player,
    fightersOf(player).map(({ configId }) => configId),
  );

/** Nobody is weaker than those who stand below him, and the viewer's own place is worth what he has. */
function shareOf(viewer: Player, player: Player): number {
  const group = groupOf(viewer);
  const own = group.indexOf(viewer);
  const above = own - group.indexOf(player);
  return 1 + (above > 0 ? ((MOST_SHARE - 1) * above) / own : ((1 - LEAST_SHARE) * above) / (group.length - 1 - own || 1));
}

/** Somebody as another one meets him: whom nobody plays is as strong as the viewer, or as `share` says, until others are offered. */
export function asSeenBy(viewer: Player, player: Player, share = 0): Player {
  const { seen } = enlist(viewer);
  const index = others().indexOf(player);
  if (index < 0) return player;
  const known = seen.get(player);
  if (known) return known;
  const rival = rivalOf(viewer, fightersOf(viewer), player, index, share || shareOf(viewer, player));
  seen.set(player, rival);
  return rival;
}

/** The power is that of who fights here: heroes on further seats of the battle team stay at home. */
export function entryOf(player: Player, viewer: Player) {
  const seen = asSeenBy(viewer, player);
  const { rank, score } = player.pvpMgr;
  return { rank, score, player: { ...summaryOf(seen), ...(seen === player && { power: strengthOf(player) }) } };
}

export function lineupOf(player: Player) {
  return defendersOf(player).map(({ configId, level, starLevel, subStarLevel }) => ({
    heroId: configId,
    level,
    startLevel: starLevel,
    subStartLevel: subStarLevel,
  }));
}

export function fighterOf(player: Player): GameReply<'pvp/PVPChallenge'>['opponent'] {
  const { playerId, playerInfo, heroMgr, talentMgr, vipMgr } = player;
  const lineup = lineupOf(player).map((hero) => {
    const worn = heroMgr.getHero(hero.heroId)?.equip;
    const pieces = worn?.getKeys().flatMap((part) => {
      const piece = heroMgr.heroEquipMgr.getHeroEquip(worn.get(part) ?? 0);
      return piece ? { part, json: piece.stringify(true) } : [];
    });
    return { ...hero, equipPartArr: pieces?.map(({ part }) => part) ?? [], equipArr: pieces?.map(({ json }) => json) ?? [] };
  });
  const attributes = new Map(player.getPropertyKeys().map((id) => [id, player.getProperty(id)]));
  const strength = SDPlayer.getPlayerAttr(player);
  for (let id = BattlePropertyStar + 1; id < BattlePropertyEnd; id++) attributes.set(id, strength.get(id) ?? 0);
  return {
    playerId,
    info: { playerId, nickName: playerInfo.nickname, avatar: playerInfo.headIcon },
    playerSkin: SDPlayer.getUsePlayerSkin(player),
    attrIdArr: [...attributes.keys()],
    attrValueArr: [...attributes.values()],
    lineup,
    weapon: weaponOf(player),
    talentIdArr: [...talentMgr.getTalentKeys()],
    talentLevelArr: [...talentMgr.getTalentValues()],
    talentSkillIdArr: [...talentMgr.getTalentSkillKeys()],
    talentSkillLevelArr: [...talentMgr.getTalentSkillValues()],
    vipLevel: vipMgr.vipLevel,
  };
}

/** Changes the score, which never falls below 0, and tells by how much. */
export function recordDuel(player: Player, against: Player, isWin: boolean, points: number): number {
  const { pvpMgr } = player;
  const { player: met } = entryOf(against, player);
  const scoreChange = Math.max(points, -pvpMgr.score);
  pvpMgr.score += scoreChange;
  pvpMgr.challengeTime = ITimer.getServerTime();
  const opponent = { ...met, info: { nickName: met.nickname ?? '', power: met.power ?? 0 }, lineup: lineupOf(against) };
  const duel = { isWin, createTime: pvpMgr.challengeTime, scoreChange, opponent };
  duels.set(player, [duel, ...(duels.get(player) ?? [])].slice(0, LOG_LENGTH));
  return scoreChange;
}

function sendReward(role: Role, title: string, row: CDDayReward | null): void {
  const { rank, rankLevel } = role.player.pvpMgr;
  const text = `你在${CDWarLevel.getData(rankLevel)?.placeName}排名第${rank}，请收下奖励。`;
  if (row) sendMail(role, title, text, attachmentsOf(row));
}

const placeOf = untilEnd(E_ServerActivityType.PVP, (player) => {
  const group = groupOf(player);
  return { rank: 1 + group.indexOf(player), length: group.length };
});

/** Pays the day that is over; with a new week the season, too, after which the best rise and the last fall. */
export function settle(player: Player, now: number, since: number, role: Role, { server }: Session): void {
  const { pvpMgr } = player;
  if (!pvpMgr.rankLevel) return;
  enlist(player, role);
  const { rank, length } = placeOf(player, server, since);
  const { rankLevel } = pvpMgr;
  pvpMgr.rank = rank;
  sendReward(role, '竞技场每日奖励', CEDayReward.getReward(rankLevel, rank));
  if (since >= TimerUtils.getWeekZeroTime(now)) return;
  sendReward(role, '竞技场赛季奖励', CECycleReward.getReward(rankLevel, rank));
  const { upperPlayer = 0, lowerPlayer = 0 } = CDWarLevel.getData(rankLevel) ?? {};
  const next = rankLevel + (rank <= upperPlayer ? 1 : -Number(rank > length - lowerPlayer));
  assign(pvpMgr, { rankLevel: CDWarLevel.getData(next) ? next : rankLevel, score: startScore() });
  // His place among the new ones.
  rankGroup(player);
}
