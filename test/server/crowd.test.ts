// Ten players of a club on one server. Some come back with the first minute of the new week, others after weeks, when those have long
// gone on: each of them has the places and the chests of the week that they had together.
import { expect, test, vi } from 'vitest';
import { attachmentsOf } from '../../server/goods';
import { allGuilds, dissolve } from '../../server/guild';
import { LocalServer } from '../../server/LocalServer';
import { Session } from '../../server/Session';
import { settleGame } from '../../server/standings';
import { jsonWire } from '../../src/api/net/wires';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { assign } from '../../src/api/utils/assign';
import { CDGuildProcessReward, CDRankReward } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import { platform, type Socket } from '../../src/engine';
import { E_CardPoolType, E_ResId, E_ServerActivityType } from '../../src/shared/enums';
import { foundGuild, type Scene } from '../support/scene';
import { loadTables } from '../support/tables';

vi.spyOn(console, 'log').mockImplementation(() => {});
loadTables();
/** The week's end. */
let monday = Date.UTC(2024, 5, 30, 16);
let now = monday;
platform.now = () => now;

const { BattleKing, Challenge } = E_ServerActivityType;
const { FeastHero, FeastWeapon } = E_CardPoolType;
const MEMBERS = Array.from({ length: 10 }, (_, i) => i);

/** As a client does, but for the wire. */
function signIn(server: LocalServer, account: string): Scene {
  // What this socket is sent gets lost, as `call` takes the result straight from the session. The
  // session also has to be added to the server by hand.
  const session = new Session(server, { send() {}, close() {} } as unknown as Socket, jsonWire.protocol, 'ws://server/');
  server.sessions.add(session);
  server.tokens.set(account, account);
  // A refused request gives null, which is why the tests check for `not.toBeNull()`.
  const call = (name: string, request: object = {}): object | null => {
    const result = session['call'](name, request);
    return result.isSucc ? result.res : null;
  };
  expect(call('player/LoginGame', { token: account, serverId: 's1', nickName: '' })).not.toBeNull();
  return { player: session.player as Player, session, call };
}

/** In all that has places. His seasons end with the week. */
function compete({ player, session, call }: Scene, strength: number): void {
  const { activityMgr, battleMgr, luckDrawMgr, playerInfo, pvpMgr } = player;
  call('pvp/PVPGetRank');
  pvpMgr.score = 3000 + strength;
  battleMgr.challengeMgr.level = 30 + strength;
  // The last two are equal.
  const totalDrawCount = 500 + Math.max(strength, 2);
  for (const type of [FeastHero, FeastWeapon]) assign(luckDrawMgr.getLuckDrawInfo(type), { totalDrawCount });
  for (let won = 40 + strength; won > 0 && session.role; won--)
    settleGame(session.role, BattleKing, { rank: 1, killCount: 0, heroArr: [] });
  // Seasons that would run on are cut to the end of the week of the last login, so that they are
  // settled together with everything else.
  const endTime = TimerUtils.getWeekZeroTime(playerInfo.loginTime) + E_Timer.Week;
  for (const season of activityMgr.getActivityInfoValues()) if (season.endTime > endTime) assign(season, { endTime, showTime: endTime });
}

/**
 * The frames stand in the order of the places: index 0 is for the first, and a place beyond the
 * list gets none.
 */
const FRAMES = CDRankReward.dataMap.getValues().flatMap((row) => (row.rankType === Challenge ? row.rewardItem : []));
const lastChest = attachmentsOf(CDGuildProcessReward.dataMap.getValues().at(-1) ?? expect.fail());

/** What the week has brought him. */
function outcome({ player, session }: Scene): unknown[] {
  const texts = Object.values(session.role?.storage ?? {});
  // Collects the different places that the mails name. One place gives '3', while two
  // contradicting mails would give '3,4' and fail the comparison.
  const placeIn = (mail: RegExp): string => [...new Set(texts.flatMap((text) => mail.exec(text)?.[1] ?? []))].join();
  const gifts = player.mailMgr.getMailValues().flatMap(({ reward }) => reward.getValues());
  // The four places come from mails, the fifth from the frame unlocked since Monday, with 0 for
  // none. The last value tells whether each item of the last chest lies in some mail.
  return [
    ...[/青铜场排名第(\d+)/, /杯位列第(\d+)/, /格斗盛宴中位列第(\d+)/, /武器盛宴中位列第(\d+)/].map(placeIn),
    1 + FRAMES.findIndex((id) => player.settingsMgt.getAvatarFrameUnlock(id) >= monday),
    lastChest.every(([type, id, num]) => gifts.some((gift) => gift.type === type && gift.id === id && gift.num === num)),
  ];
}

// The results must not depend on who returns first or how late. A pause of five days after each
// return brings the last one back 45 days after the first.
test.each([
  ['in their order on Monday', MEMBERS, 0],
  ['the last one first, the winner after weeks', MEMBERS.toReversed(), 5 * E_Timer.Day],
  ['the winner first, the last one after weeks', MEMBERS, 5 * E_Timer.Day],
])('who comes back %s', (story, order, pause) => {
  const server = new LocalServer();
  const nameOf = (i: number): string => `${story} ${i}`;
  now = monday - 6 * E_Timer.Day;
  const club = MEMBERS.map((i) => signIn(server, nameOf(i)));
  for (const { player } of club) for (const id of [E_ResId.Experience, E_ResId.Diamond]) player.putRes(id, 1e6);
  foundGuild(club[0], '十全十美');
  const { guildId } = club[0].player.guildMgr;
  for (const { call } of club.slice(1)) expect(call('guild/ApplyGuild', { id: guildId })).not.toBeNull();
  const guild = allGuilds().find(({ _id }) => _id === guildId) ?? expect.fail();
  // The last two are here on Friday, the others on Sunday, too. They leave their quests untaken.
  for (const [days, members] of [
    [3, MEMBERS],
    [1, MEMBERS.slice(0, 8)],
  ] as const) {
    now = monday - days * E_Timer.Day + E_Timer.Hour;
    for (const i of members) {
      club[i].call('player/ScheduledUpdate');
      // Member 0 has strength 10 and member 9 has strength 1, so the expected place is the index
      // plus one.
      compete(club[i], 10 - i);
      for (const task of club[i].player.guildMgr.getDailyTaskValues()) task.value = 1e6;
    }
  }
  // The guild is ten points short of the last chest. It is reached only if the finished quests
  // that nobody has taken are counted as well.
  guild.taskIntegral = (CDGuildProcessReward.dataMap.getValues().at(-1)?.needPoint ?? 0) - 10;

  now = monday;
  for (const i of order) {
    club[i] = signIn(server, nameOf(i));
    // The new week starts with strength 30, more than anybody had before. It must not change the
    // places of the week that is over.
    compete(club[i], 30);
    now += pause;
  }
  const expected = MEMBERS.map((i) => {
    // Members 8 and 9 drew equally often and are both ninth in the feasts, while elsewhere they
    // are ninth and tenth.
    const [place, feast] = [i + 1, Math.min(i + 1, 9)].map(String);
    return [place, place, feast, feast, i < FRAMES.length ? i + 1 : 0, true];
  });
  expect(club.map(outcome)).toEqual(expected);
  // The program knows them all: the next ones come later.
  dissolve(guild);
  // The next case starts twenty weeks later, beyond the 50 days that this one may have used.
  monday += 20 * E_Timer.Week;
});

test('who plays alone has won the same place when he looks for it later', () => {
  const framesAfter = (days: number): number[] => {
    now = monday - E_Timer.Day;
    // Each run has a server and an account of its own, so the second can't find the frame that the
    // first has won.
    const { player, call } = signIn(new LocalServer(), `alone ${days}`);
    player.battleMgr.challengeMgr.level = 5;
    now = monday + days * E_Timer.Day;
    call('player/ScheduledUpdate');
    return FRAMES.filter((id) => player.settingsMgt.getAvatarFrameUnlock(id) > 0);
  };
  // Whether he looks in right at the week's end or five days later, he has the frame of the first
  // place and no other.
  expect([framesAfter(0), framesAfter(5)]).toEqual([[FRAMES[0]], [FRAMES[0]]]);
});
