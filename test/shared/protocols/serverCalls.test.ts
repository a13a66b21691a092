/*
 * Pins the exact bytes of messages exchanged between servers, so that a change to a record's
 * fields or to the encoder shows up as a different line. Each case pairs a declared request or
 * reply kind with a value and its expected hex, and the loop at the end encodes and compares them.
 * A string appears as its length and then its characters: 'abc' ends in 03 61 62 63.
 */
import { expect, test } from 'vitest';
import { partial, type RecordKind } from '../../../src/api/net/record';
import { encode } from '../../../src/api/net/services';
import { serviceProto as activity } from '../../../src/shared/protocols/serviceProto_activityServer';
import { serviceProto as data } from '../../../src/shared/protocols/serviceProto_dataServer';
import { serviceProto as chat } from '../../../src/shared/protocols/serviceProto_imMasterServer';
import { serviceProto as match } from '../../../src/shared/protocols/serviceProto_matchServer';

test('what servers send each other', () => {
  // The same kind is used twice, whole and wrapped in partial; only the wrapped one may leave out
  // the token, and an empty object then shrinks to the single byte 00.
  const status = activity.declared['server/ActivityServerStatus'].request;
  const cases: [kind: RecordKind<unknown>, value: unknown, line: string][] = [
    [status, { token: 'abc' }, '01 07 01 28 03 61 62 63'],
    [partial(status), {}, '00'],
    [data.declared['rpc/GetBasePlayerInfo'].request, { token: 't', playerIdArr: ['a'] }, '02 07 01 28 01 74 28 03 01 01 61'],
    [data.declared['rpc/GetBasePlayerInfo'].reply, { playerInfoArr: [{ playerSkin: 1 }] }, '01 28 0B 01 01 5E 3F F0 00 00 00 00 00 00'],
    [
      match.declared.ListRooms.reply,
      { rooms: [{ name: 'r', userNum: 1, maxUserNum: 300, serverUrl: '', roomId: 'x' }] },
      '01 28 0F 01 05 28 01 72 2D 01 31 AC 02 34 00 38 01 78',
    ],
    [
      chat.declared['rpc/ImServerJoin'].request,
      { token: '', serverId: '', domainUrl: '', ipUrl: '', rpcUrl: 'u' },
      '05 07 01 28 00 28 00 2C 00 30 00 34 01 75',
    ],
  ];
  // Buffer writes lower-case hex without gaps, so one side is upper-cased and the other loses its
  // spaces before they are compared.
  for (const [kind, value, line] of cases)
    expect(Buffer.from(encode(kind, value)).toString('hex').toUpperCase()).toBe(line.replaceAll(' ', ''));
});
