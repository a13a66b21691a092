// What remote calls cost: a whole call over the network and back, and the bytes of large replies.
import { listen } from '../server/front';
import { LocalServer } from '../server/LocalServer';
import { newPlayer } from '../server/newPlayer';
import { ServerPlatform } from '../server/ServerPlatform';
import { EncryptUtil } from '../src/api/net/EncryptUtil';
import { decode, encode } from '../src/api/net/services';
import { useSettings } from '../src/api/net/settings';
import { createWsClient } from '../src/api/net/WsClient';
import { assign } from '../src/api/utils/assign';
import { usePlatform } from '../src/engine/platform/platform';
import { type GameReply, serviceProto } from '../src/shared/protocols/serviceProto_gameServer';
import { connectLoopback } from '../test/support/loopback';
import { loadTables } from '../test/support/tables';
import { bench, benchAnswer } from './bench';
import '../server/handlers';

useSettings({ serverUrl: 'https://login.example/', scramblerKey: '0123456789abcdefghijklmnopqrstuvwxyz' });
usePlatform(assign(new ServerPlatform(), { connect: connectLoopback }));

const { reply } = serviceProto.declared['rank/GetRankList'];
/**
 * Entries differ from one another: scores fall from 1,000,000 to 990,001, power rises to
 * 99,990,000, and every third player is online.
 */
const ranks: GameReply<'rank/GetRankList'> = {
  rankList: Array.from({ length: 10_000 }, (_, i) => ({
    rank: i + 1,
    score: 1e6 - i,
    player: { playerId: `s1_${i}`, nickname: `馆长${i}`, avatar: i % 90, title: 1, level: i % 120, power: i * 1e4, isOnline: i % 3 === 0 },
  })),
};
/**
 * Encoded once outside the bodies: decoding and scrambling work on these bytes, and their length
 * sets the time limit.
 */
const large = encode(reply, ranks);
const name = `a reply of ${(large.length / 1e6).toFixed(1)} MB`;
/** At 50 MB/s. */
const limitMs = Number((large.length / 50e3).toFixed(1));
// 50 MB/s are 50,000 bytes per millisecond, so a reply of 500,000 bytes would be allowed 10 ms in
// either direction.
bench(`encoding ${name}`, () => encode(reply, ranks), { limitMs });
bench(`decoding ${name}`, () => decode(reply, large), { limitMs });
bench(`scrambling ${name}`, () => EncryptUtil.encrypt(large));

loadTables();
const server = new LocalServer();
// The token leads to account `a`, which owns the role added next on `s1`. The login below has to
// name the same token and server.
server.tokens.set('t', 'a');
server.roles.add('a', 's1', newPlayer('s1_1', '', { id: 's1', name: '' }, Date.now()));
/**
 * Port 0 lets the system pick a free one; the client connects to the port that comes back.
 */
const { port, close } = await listen(server, 0);
const client = createWsClient(`ws://127.0.0.1:${port}`, serviceProto);
await client.connect();
/**
 * A refusal arrives as `err` and is not thrown, so it must be looked at here; otherwise the calls
 * below could be timing refusals.
 */
const { err } = await client.callApi('player/LoginGame', { token: 't', serverId: 's1' });
if (err) throw new Error(`refusals are not what is to be measured: ${err.message}`);
await benchAnswer('a call over the network and back', () => client.callApi('other/GetStorage', { key: 'k' }), { limitMs: 1 });
// The client leaves first and is waited for, then the server stops listening.
await client.disconnect();
close();
