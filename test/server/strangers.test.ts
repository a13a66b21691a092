import { mkdtempSync, readFileSync } from 'node:fs';
import { request } from 'node:http';
import { connect } from 'node:net';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, beforeEach, describe, expect, test, vi } from 'vitest';
import { meet } from '../../server/friends';
import { listen } from '../../server/front';
import { notesOf } from '../../server/kept';
import type { Line } from '../../server/Line';
import { LocalServer } from '../../server/LocalServer';
import { others } from '../../server/others';
import { Roles } from '../../server/Roles';
import { Room } from '../../server/Room';
import { ROOMS } from '../../server/RoomServer';
import { ServerPlatform } from '../../server/ServerPlatform';
import type { CallResult } from '../../src/api/net/services';
import { useSettings } from '../../src/api/net/settings';
import { createWsClient } from '../../src/api/net/WsClient';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { assign } from '../../src/api/utils/assign';
import { CDCustomer, CDDevice, CDItemType, CDShopGoods } from '../../src/data/excel';
import { sendRequest } from '../../src/engine/platform/network';
import { platform, usePlatform } from '../../src/engine/platform/platform';
import { httpClient } from '../../src/proto/HttpClient';
import { samplePlayer } from '../../src/samples/player';
import {
  E_BIZDeviceType,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_ExtendBuilding,
  E_FriendAction,
  E_GuildJob,
  E_LevelType,
  E_MapPropType,
  E_MsgCode,
  E_ResId,
  E_TaskType,
} from '../../src/shared/enums';
import { type GameApi, type GameRequest, serviceProto } from '../../src/shared/protocols/serviceProto_gameServer';
import { serviceProto as imServices } from '../../src/shared/protocols/serviceProto_imServer';
import { serviceProto_roomServer } from '../../src/shared/protocols/serviceProto_roomServer';
import { PageServer } from '../../tools/PageServer';
import { connectLoopback } from '../support/loopback';
import { loadTables } from '../support/tables';
import '../../server/handlers';

const { NoPermission, ParamError, CountFull, ConditionNotMet, AlreadyReceived, NameInvalid, NameUsed } = E_MsgCode;
loadTables();
vi.spyOn(console, 'log').mockImplementation(() => {});
const server = new LocalServer();
const { port, close } = await listen(server, 0);
usePlatform(assign(new ServerPlatform(), { request: sendRequest, connect: connectLoopback }));
// With this name the client speaks as released builds do, in bytes.
useSettings({ serverUrl: `http://localhost:${port}/`, scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' });

/** A line, and how its account signs in there. */
async function connectAs(account: string) {
  const { token = '', ipUrl = '' } = (await httpClient.callApi('Login', { account, password: 'x' })).res ?? {};
  const client = createWsClient(ipUrl, serviceProto);
  await client.connect();
  const login = (more: object = {}) => client.callApi('player/LoginGame', { token, serverId: 's1', ...more });
  return { client, login };
}

async function enter(account: string) {
  const role = server.roles.add(account, 's1', assign(samplePlayer(Date.now()), { playerId: server.roles.newId('s1') }));
  const { client, login } = await connectAs(account);
  await login();
  return { role, client, login, player: role.player };
}
const stranger = await enter('stranger');
const other = await enter('other');
const { client, player, role } = stranger;

const codeOf = (result: CallResult<unknown>): unknown => (result.isSucc ? 0 : result.err.code);

afterEach(async () => {
  expect((await other.client.callApi('player/ScheduledUpdate', {})).isSucc).toBe(true);
});
afterAll(close);

const row = <K extends GameApi>(name: K, sound: GameRequest<K>, ...wrong: Partial<GameRequest<K>>[]) => [name, sound, wrong] as const;
const [shop, another] = [E_BIZStreetBuilding.EquipmentStore, E_BIZStreetBuilding.TattooStore];

test.each([
  row(
    'business/device/DeviceFix',
    { deviceId: Number(E_BIZDeviceType.Sandbag) * 100 + 1, pos: 0, price: 1 },
    { price: Number.NaN },
    { price: Infinity },
  ),
  row(
    'business/UpdateIncome',
    { res: [E_ResId.Coin, 5], updateTime: 1, tips: 0 },
    { res: [E_ResId.Coin] },
    { res: [E_ResId.Coin, Number.NaN] },
    { tips: -1 },
  ),
  row(
    'business/street_manager/AsyncStreetIncome',
    { buildingId: shop, resIdArr: [E_ResId.Coin], resNumArr: [0.5] },
    { resNumArr: [] },
    { resNumArr: [-5] },
  ),
  row(
    'business/street_manager/AsyncStreetVisitorCount',
    { buildingIdArr: [shop, another], customerCountArr: [1, 2] },
    { customerCountArr: [1] },
    { customerCountArr: [1, 2 ** 60] },
    { buildingIdArr: [shop, 999] },
  ),
])('%s refuses what nobody can count with', async (name, sound, wrong) => {
  const ask = (request: object): ReturnType<typeof client.callApi> => client.callApi(name, request as never);
  expect(codeOf(await ask(sound))).toBe(0);
  const before = player.stringify(true);
  for (const change of wrong) expect([change, codeOf(await ask({ ...sound, ...change }))]).toEqual([change, ParamError]);
  expect(player.stringify(true)).toBe(before);
});

test('a purchase of sixty million pieces is refused, and of as many chests and packs some are opened', async () => {
  const many = 60_000_000;
  for (const id of [E_ResId.Diamond, E_ResId.Chest1]) player.putRes(id, 1e12);
  const goods = CDShopGoods.dataMap.getValues().find((one) => !one.stock && one.currencyType[0] === E_ResId.Diamond) ?? expect.fail();
  const buy = (buyCount: number) => client.callApi('shop/BuyGoods', { goodsId: goods.id, currencyType: E_ResId.Diamond, buyCount });
  expect([codeOf(await buy(1)), codeOf(await buy(many))]).toEqual([0, ParamError]);
  expect((await client.callApi('luck_draw/LuckDrawChest', { chestId: E_ResId.Chest1, count: many })).isSucc).toBe(true);
  expect(1e12 - player.getRes(E_ResId.Chest1)).toBe(10_000);
});

test('developers are obeyed by their own servers only', async () => {
  player.putRes(E_ResId.ChickenPVPMatch, 1);
  const room = createWsClient(`ws://localhost:${port}${ROOMS}`, serviceProto_roomServer);
  await room.connect();
  expect(codeOf(await room.callApi('JoinRoom', server.rooms.invite(role)))).toBe(0);
  const trouble = await fetch(`http://localhost:${port}/trouble?isDown=1`);
  const codes = [
    await room.callApi('StartGameByDev', {}),
    await client.callApi('mini_world/MWDice', { multiple: 1, testDiceNumArr: [1] }),
    await client.callApi('gm_cmd/GmCmd', { cmd: 1, argArr: [] }),
  ].map(codeOf);
  expect([trouble.status, server.trouble.isDown, codes]).toEqual([403, false, [NoPermission, NoPermission, NoPermission]]);
  room.disconnect();
  server.isDevelopment = true;
  player.overviewMgr.putExpansionLog(E_ExtendBuilding.MiniWorld, 1);
  expect(codeOf(await client.callApi('mini_world/MWDice', { multiple: 1, testDiceNumArr: [2 ** 40] }))).toBe(ParamError);
  server.isDevelopment = false;
});

test('what a client keeps is limited, and so is what is remembered of its calls', async () => {
  const keep = (name: string, length: number) =>
    client.callApi('other/SetStorage', { key: `${name}${player.playerId}`, value: 'x'.repeat(length) });
  expect([codeOf(await keep('a', 200_000)), codeOf(await keep('a', 200_001)), codeOf(await keep('b', 100_000))]).toEqual([0, 0, CountFull]);
  for (let deed = 1; deed < 20; deed++) await client.callApi('other/GetStorage', { key: `a${player.playerId}` }, deed);
  expect(JSON.stringify(role.answers).length).toBeLessThan(1e6);
  for (let i = 0; i < 3; i++) await client.callApi('im/SearchImServer', {});
  for (let i = 0; i < 3; i++) server.rooms.invite(role);
  expect([server.chat.tokens.size, server.rooms.tokens.size]).toEqual([1, 1]);
});

test('a player who cannot be written stays in the file as he was, and the others are saved', () => {
  const file = join(mkdtempSync(join(tmpdir(), 'players-')), 'players.json');
  const roles = new Roles(file);
  const [broken, sound] = ['broken', 'sound'].map((account) => roles.add(account, 's1', samplePlayer(Date.now())));
  const coins = (): number[] => new Roles(file).all.map((one) => one.player.getRes(E_ResId.Coin));
  for (const { player } of [broken, sound]) player.putRes(E_ResId.Coin, 1);
  expect([roles.write(), coins()]).toEqual([true, [1, 1]]);
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  for (const { player } of [broken, sound]) player.putRes(E_ResId.Coin, 2);
  Object.assign(broken.storage, { toJSON: () => expect.fail('Invalid string length') });
  expect([roles.write(sound), roles.write(broken), coins()]).toEqual([true, false, [1, 2]]);
  expect(error.mock.calls[0][0]).toMatch(/^NOT SAVED/);
  error.mockRestore();
  // Older files have everybody in one line.
  expect(JSON.parse(readFileSync(file, 'utf8'))).toHaveLength(2);
});

test('the business is paid what it earns, and nothing else holds that up', async () => {
  const ids = [...CDItemType.dataMap.getKeys(), 0, 1.5, 123_456_789];
  const before = new Map(ids.map((id) => [id, player.getRes(id)]));
  const { Coin, Book, EnergyShards, StarSoul, MeteoricIron } = E_ResId;
  expect(codeOf(await client.callApi('business/UpdateIncome', { res: ids.flatMap((id) => [id, 7]), updateTime: 1, tips: 0 }))).toBe(0);
  const paid = ids.filter((id) => player.getRes(id) !== before.get(id));
  expect(paid.sort()).toEqual([Coin, Book, EnergyShards, StarSoul, MeteoricIron].sort());
  const building = player.business.streetMgr.getBuilding(shop);
  const sold = building?.getDailyResGetted(Coin) ?? 0;
  const visit = { buildingId: shop, resIdArr: [123_456_789, Coin], resNumArr: [5, 5] };
  expect(codeOf(await client.callApi('business/street_manager/AsyncStreetIncome', visit))).toBe(0);
  expect([building?.getDailyResGetted(Coin), building?.getDailyResGettedKeys()]).toEqual([sold + 5, [Coin]]);
});

test('names are short, and nobody has that of another', async () => {
  const { login } = await connectAs('newcomer');
  player.playerInfo.nickname = '小明';
  const codes = ['x'.repeat(13), 'x'.repeat(900_000), ' 小明 ', others()[0].playerInfo.nickname].map(async (nickName) =>
    codeOf(await login({ nickName })),
  );
  expect(await Promise.all(codes)).toEqual([NameInvalid, NameInvalid, NameUsed, NameUsed]);
  expect((await httpClient.callApi('Login', { account: 'x'.repeat(2001), password: 'x' })).err?.code).toBe(ParamError);
  expect((await login({ nickName: ' 小明明 ' })).isSucc).toBe(true);
  expect(server.roles.all.at(-1)?.player.playerInfo.nickname).toBe('小明明');
});

test('nobody invites himself, and who comes back does it once', async () => {
  const { login } = await connectAs('guest');
  await login({ nickName: '' });
  const { playerId, playerInfo, wechatMgr } = server.roles.all.at(-1)?.player ?? expect.fail();
  for (let i = 0; i < 3; i++) await login({ inviterPlayerId: playerId });
  expect(wechatMgr.getInviteLogKeys()).toEqual([]);
  assign(playerInfo, { online: false, logoutTime: Date.now() - 8 * E_Timer.Day });
  const heard = vi.fn();
  other.client.listenMsg('FriendAction', heard);
  meet(server.roles.all.at(-1) ?? expect.fail(), other.player.playerId);
  for (let i = 0; i < 3; i++) await login({ inviterPlayerId: other.player.playerId });
  expect([other.player.wechatMgr.getInviteLogKeys().length, heard.mock.calls.length]).toEqual([1, 1]);
});

test('reports count what there is', async () => {
  const report = (params: number[]) => client.callApi('task/StatisticsTaskByClient', { taskType: E_TaskType.HeroChat, value: 1, params });
  const [customerId] = CDCustomer.dataMap.getKeys();
  const [device] = CDDevice.dataMap.getKeys();
  expect((await Promise.all([[customerId], [1], []].map(report))).map(codeOf)).toEqual([0, 0, 0]);
  const counted = (): number => player.taskMgr.getTaskHistoryStatistics(0)?.paramCount.size() ?? 0;
  await client.callApi('task/PhotoTaskByClient', { photos: [{ deviceId: device, customerIdArr: [] }] });
  const before = counted();
  const many = Array.from({ length: 1001 }, (_, i) => i);
  expect((await Promise.all([[999_999], [customerId, customerId], many].map(report))).map(codeOf)).toEqual([
    ParamError,
    ParamError,
    ParamError,
  ]);
  await client.callApi('task/PhotoTaskByClient', { photos: [{ deviceId: 98_765_400, customerIdArr: [] }] });
  const fee = { customerId: 999_999, projectIdArr: player.business.getDeviceProjectKeys().slice(0, 1) };
  expect(codeOf(await client.callApi('business/device_project/RecvProjectFee', fee))).toBe(ParamError);
  expect(codeOf(await client.callApi('WechatSubscribeMessage', { templateIdArr: many.map(String) }))).toBe(ParamError);
  expect(counted()).toBe(before);
});

test('the log of a club keeps its end', async () => {
  const face = {
    name: '长跑社',
    notice: '',
    isNeedApproval: false,
    joinNeedLevel: 0,
    tagArr: [],
    iconShape: 101,
    iconImg: 201,
    iconColor: 301,
  };
  player.putRes(E_ResId.Diamond, 1e6);
  const looks = [{ iconImg: 999 }, { tagArr: [999] }, {}].map((look) => client.callApi('guild/CreateGuild', { ...face, ...look }));
  expect((await Promise.all(looks)).map(codeOf)).toEqual([ParamError, ParamError, 0]);
  const id = player.guildMgr.guildId;
  const members = (await client.callApi('guild/GetMemberList', { id })).res?.memberList ?? [];
  const { playerId } = members.find((one) => one.playerId !== player.playerId) ?? expect.fail();
  for (let i = 0; i < 110; i++)
    for (const job of [E_GuildJob.Officer, E_GuildJob.Member])
      expect(codeOf(await client.callApi('guild/GuildAppoint', { id, playerId, job }))).toBe(0);
  const logs = (await client.callApi('guild/GetGuildLog', { id })).res?.logList ?? [];
  expect([logs.length, logs.at(-1)?.param]).toEqual([200, [expect.any(String), expect.any(String), E_GuildJob.Member]]);
});

test("many words of a stranger leave a friend's letter", async () => {
  const friend = await enter('friend');
  const away = server.roles.add('away', 's1', assign(samplePlayer(Date.now()), { playerId: server.roles.newId('s1') }));
  const chatWith = ({ playerId }: { playerId: string }): string => [playerId, away.player.playerId].sort().join('_');
  server.chat.say(friend.player, chatWith(friend.player), 'see you');
  for (let i = 0; i < 150; i++) server.chat.say(player, chatWith(player), `${i}`);
  const letters = notesOf(away.player)['letters'] as { content: string }[];
  expect([letters.length, letters[0].content, letters[1].content]).toEqual([101, 'see you', '50']);
});

test('what somebody has not heard yet outlasts the server, though his line stands', async () => {
  const { serverUrl = '', token = '' } = (await other.client.callApi('im/SearchImServer', {})).res ?? {};
  const chat = createWsClient(serverUrl, imServices);
  await chat.connect();
  expect((await chat.callApi('ImLogin', { token })).isSucc).toBe(true);
  server.chat.say(player, [player.playerId, other.player.playerId].sort().join('_'), 'still there?');
  expect(notesOf(other.player)['letters']).toMatchObject([{ content: 'still there?' }]);
  await chat.disconnect();
});

test('nobody hears of what does not concern him', async () => {
  const heard = vi.fn();
  other.client.listenMsg('FriendAction', heard);
  const { AddReject, Delete, Block, RemoveBlock, Add } = E_FriendAction;
  const act = async (action: E_FriendAction) =>
    codeOf(await client.callApi('friend/FriendAction', { playerId: other.player.playerId, action }));
  const codes = [await act(AddReject), await act(Delete), await act(Block), await act(RemoveBlock)];
  await other.client.callApi('friend/GetFriendList', {});
  expect([codes, heard.mock.calls.length]).toEqual([[0, 0, 0, 0], 0]);
  expect([
    await act(Add),
    await act(Add),
    (await other.client.callApi('friend/GetFriendList', {})).isSucc,
    heard.mock.calls.length,
  ]).toEqual([0, 0, true, 1]);
});

test('a link game pays for ten minutes at most, whenever its take arrives', async () => {
  const take = (diamonds: number) =>
    client.callApi('business/venue/game/RecvVenueGameReward', {
      venueId: E_BIZVenueType.TherapyRoom,
      resIdArr: [E_ResId.Diamond],
      resNumArr: [diamonds],
    });
  notesOf(player)['linkGame'] = Date.now() - 9 * E_Timer.Hour;
  expect([codeOf(await take(4801)), codeOf(await take(4800)), codeOf(await take(1))]).toEqual([ParamError, 0, AlreadyReceived]);
});

test('a boss is beaten in a fight that was paid, also when the victory comes after a new login', async () => {
  const { Energy } = E_ResId;
  player.putRes(Energy, 30);
  const win = () => {
    const { chapterId, bossLevel } = player.chapter;
    const fought = { heroIdArr: [], skillIdArr: [], skillMonsterCount: 0, skillBossCount: 1 };
    return client.callApi('battle/PassBossLevel', { chapterId, bossLevel, isPass: true, ...fought });
  };
  const pay = () => client.callApi('battle/energy/UseEnergy', { levelType: E_LevelType.NormalLevel });
  expect([codeOf(await win()), codeOf(await pay()), codeOf(await win()), codeOf(await win())]).toEqual([
    ConditionNotMet,
    0,
    0,
    ConditionNotMet,
  ]);
  expect(player.getRes(Energy)).toBe(20);
  await pay();
  for (let i = 0; i < 2; i++) await stranger.login();
  expect([player.getRes(Energy), codeOf(await win()), player.getRes(Energy)]).toEqual([19, 0, 10]);
});

describe('in the online royale', () => {
  const waiting: (() => void)[] = [];
  const second = (): void => {
    for (const run of waiting.splice(0)) run();
  };
  beforeEach(() => {
    waiting.length = 0;
    vi.spyOn(platform, 'after').mockImplementation((_ms, run) => {
      waiting.push(run);
      return () => {};
    });
  });
  afterEach(() => vi.mocked(platform.after).mockRestore());

  /** A game of people, with robots in the other seats; `strikes` names those whose items have struck somebody. */
  function begin(people: number) {
    const room = new Room(1);
    const strikes: string[] = [];
    const seats = Array.from({ length: people }, (_, i) => {
      const own = server.roles.add(`royale ${i}`, 's1', assign(samplePlayer(Date.now()), { playerId: `royale ${i}` }));
      const pushMessage = (name: string, { playerId }: { playerId: string }): void => {
        if (name === 'MsgPlayerUseItem' && i === 0) strikes.push(playerId);
      };
      return room.join({ role: own, line: { pushMessage } as unknown as Line, changed() {} });
    });
    room.open();
    for (const seat of seats) room.reportReady(seat);
    server.roles.all.splice(-people);
    return { room, seats, strikes };
  }

  test('nobody strikes more often than he can have found something', () => {
    const { room, seats, strikes } = begin(2);
    const [, { player: user }] = seats;
    const useMany = (): number => {
      for (let i = 0; i < 100; i++) expect(room.useItem(seats[1], E_MapPropType.TimeExtremeStart)).toBe(true);
      return strikes.filter((id) => id === user.playerId).length;
    };
    expect(useMany()).toBe(2);
    for (let i = 0; i < 20; i++) second();
    expect(useMany()).toBe(4);
  });

  test.each([
    ['before anybody has fallen', 2, 39, [10, 9]],
    ['after the first robot', 2, 41, [1, 2]],
    ['of ten people, in time', 10, 41, [1, 2]],
    ['of ten people, too early', 10, 39, [10, 9]],
  ])('who leaves %s', (_name, people, seconds, ranks) => {
    const { room, seats } = begin(people);
    for (let i = 0; i < seconds; i++) second();
    for (const seat of seats.slice(0, 2)) room.exit(seat);
    expect(seats.slice(0, 2).map(({ rank }) => rank)).toEqual(ranks);
  });
});

const HEADERS = ['Host: localhost', 'Connection: Upgrade', 'Upgrade: websocket', 'Sec-WebSocket-Version: 13'];
const UPGRADE = ['GET / HTTP/1.1', ...HEADERS, 'Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==', ''].join('\r\n');

test('who is refused and hangs up takes nobody with him', async () => {
  for (let i = 0; i < 20; i++) {
    const line = connect(port, '127.0.0.1');
    await new Promise((done) => line.write(`${UPGRADE}Origin: https://somewhere.example\r\n\r\n`, done));
    line.resetAndDestroy();
  }
});

test('a message in endless parts ends its line', async () => {
  const line = connect(port, '127.0.0.1');
  const ended = new Promise((done) => line.on('close', done).on('error', () => {}));
  line.write(`${UPGRADE}\r\n`);
  // The parts of a text of which none is the last: 60,000 bytes each, under a mask of zeros.
  const part = Buffer.concat([Buffer.from('00feea6000000000', 'hex'), Buffer.alloc(60_000)]);
  line.write(Buffer.from('018000000000', 'hex'));
  let sent = 0;
  for (; !line.destroyed && sent < 1000; sent++) await new Promise((done) => line.write(part, done));
  await ended;
  // A megabyte, and what was under way by then.
  expect(sent).toBeGreaterThan(17);
  expect(sent).toBeLessThan(1000);
});

test('pages are served under the names of this machine only', async () => {
  const pages = new PageServer('none');
  const url = await pages.listen();
  const ask = (host: string): Promise<number | undefined> =>
    new Promise((done) => request(`${url}settings.json`, { headers: { host } }, ({ statusCode }) => done(statusCode)).end());
  expect(await Promise.all(['localhost', '127.0.0.1:8080', '[::1]', 'somewhere.example', 'localhost.somewhere.example'].map(ask))).toEqual([
    200, 200, 200, 403, 403,
  ]);
  pages.close();
});
