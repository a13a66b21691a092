/*
 * Pins down the binary format of the service messages and its JSON twin. Kinds describe values and
 * are combined into records; encode and decode walk such a description in opposite directions,
 * while toJson and ofJson do the same for plain JSON. The tests go from exact bytes through round
 * trips to input that must be refused, and to data from senders whose records have other fields.
 * No state is shared between the tests apart from the descriptions at the top.
 */
import { expect, expectTypeOf, test } from 'vitest';
import {
  all,
  always,
  bytes,
  date,
  flag,
  int,
  json,
  type Kind,
  later,
  list,
  numbers,
  objectId,
  oneOf,
  optional,
  real,
  text,
  tuple,
  uint,
  union,
} from '../../../src/api/net/kinds';
import { type Fields, omit, open, overwrite, partial, pick, type RecordKind, record } from '../../../src/api/net/record';
import {
  ClientEnvelope,
  decode,
  encode,
  ofJson,
  type ReplyOf,
  type RequestOf,
  ServerEnvelope,
  toJson,
} from '../../../src/api/net/services';
import { serviceProto } from '../../../src/shared/protocols/serviceProto_loginServer';

/**
 * The padding keeps two digits for small bytes, so that 5 becomes 05 and the text can be compared
 * with the lines below and read back by unhex.
 */
const hex = (data: Uint8Array): string => Array.from(data, (byte) => byte.toString(16).padStart(2, '0').toUpperCase()).join(' ');
const unhex = (line: string): Uint8Array => Uint8Array.from(line.split(' '), (pair) => Number.parseInt(pair, 16));

const { Login, GetVersion } = serviceProto.declared;
const base = record({ token: text });

test('the bytes are those that the servers know', () => {
  // Numbers take seven bits a byte, lowest first, so 300 is AC 02. Signed ones are folded first:
  // -3 becomes 2 * 3 - 1 = 5. A change to any of these lines means that existing peers can no
  // longer read the data.
  const cases: [name: string, kind: RecordKind<unknown>, value: unknown, line: string][] = [
    ['a skipped number', GetVersion.request, { channel: 'abc' }, '01 2C 03 61 62 63'],
    ['a reply', GetVersion.reply, { currentVersion: '1', minVersion: '1', downloadUrl: '' }, '03 28 01 31 2C 01 31 30 00'],
    ['an envelope', ClientEnvelope, { serviceId: 5, buffer: unhex('01 2C 03 61 62 63') }, '02 29 05 2C 06 01 2C 03 61 62 63'],
    ['no field at all', serviceProto.declared.QueryNoticeForLogin.request, {}, '00'],
    [
      'a failure',
      ServerEnvelope,
      { error: { message: 'x', type: 'ApiError', code: 5 }, serviceId: 5, sn: 1 },
      '03 2F 03 28 01 78 2D 03 33 01 05 0A 31 05 35 01',
    ],
    ['a real and a flag', record({ a: real, b: flag }), { a: 1, b: true }, '02 2A 3F F0 00 00 00 00 00 00 2D FF'],
    ['a list of texts', record({ a: list(text) }), { a: ['a', 'bc'] }, '01 28 06 02 01 61 02 62 63'],
    ['a high number', record({ a: [22, text] }), { a: '' }, '01 80 01 00'],
    ['a base record', record({ playerIdArr: list(text) }, base), { token: 't', playerIdArr: ['a'] }, '02 07 01 28 01 74 28 03 01 01 61'],
    ['a base with nothing to say', record({}, partial(base)), {}, '00'],
    [
      'a list of records',
      record({ rooms: list(record({ name: text, userNum: uint, maxUserNum: uint, serverUrl: text, roomId: text })) }),
      { rooms: [{ name: 'r', userNum: 1, maxUserNum: 300, serverUrl: '', roomId: 'x' }] },
      '01 28 0F 01 05 28 01 72 2D 01 31 AC 02 34 00 38 01 78',
    ],
    ['2^32', record({ a: uint }), { a: 2 ** 32 }, '01 29 80 80 80 80 10'],
    ['2^53-1', record({ a: uint }), { a: 2 ** 53 - 1 }, '01 29 FF FF FF FF FF FF FF 0F'],
    ['-3', record({ a: int }), { a: -3 }, '01 29 05'],
    ['-2^40', record({ a: int }), { a: -(2 ** 40) }, '01 29 FF FF FF FF FF 3F'],
  ];
  for (const [name, kind, value, line] of cases) {
    // Both directions are checked against the same line, since two errors that cancel each other
    // out would pass a mere round trip.
    expect(hex(encode(kind, value)), name).toBe(line);
    expect(decode(kind, unhex(line)), name).toEqual(value);
  }
});

type Tree = { name: string; below?: Tree[] };
/**
 * The description mentions itself, so it has to be wrapped in a function: read at once, the
 * constant would not be assigned yet. The optional list is what lets a tree end.
 */
const tree: Kind<Tree> = later(() => record({ name: text, below: optional(list(tree)) }));

test('every kind comes back as it went, in bytes and as JSON', () => {
  const person = record({ id: uint, name: text, age: optional(int) });
  const everything = record({
    flag,
    json,
    bytes,
    numbers: numbers(Int16Array),
    date,
    objectId,
    member: oneOf({ 3: 'a', 7: 'b' }),
    literal: always('x'),
    pair: tuple([text, real, flag], 2),
    row: tuple(Array.from({ length: 64 }, () => uint)),
    choice: union({ 0: text, 1: list(real), 2: person }),
    both: all(person, record({ extra: text })),
    tree,
    open: open({ own: text }, real),
    picked: pick(person, 'name'),
    rest: omit(person, 'name'),
    part: partial(person),
    changed: overwrite(person, record({ name: real })),
    long: text,
    words: list(text),
  });
  // The values lie where forms change: 300 words need a count of two bytes, the long text takes
  // 15,000 bytes at three for each sign, and the pair leaves out its third entry, which its kind
  // permits.
  const value = {
    flag: false,
    json: { a: [1, null, 'ü'] },
    bytes: unhex('00 FF 10'),
    numbers: Int16Array.of(-1, 300),
    date: new Date(1704124799000),
    objectId: '0123456789abcdef01234567',
    member: 'b' as const,
    literal: 'x' as const,
    pair: ['p', 0.5] as unknown as [string, number, boolean],
    row: Array.from({ length: 64 }, (_, i) => i),
    choice: [1, 2],
    both: { id: 1, name: 'n', extra: 'e' },
    tree: { name: '根', below: [{ name: '叶' }, { name: '枝', below: [] }] },
    open: { own: 'o', further: 2 },
    picked: { name: 'only' },
    rest: { id: 4, age: -5 },
    part: {},
    changed: { id: 1, name: 1.5 },
    long: '长'.repeat(5000),
    words: Array.from({ length: 300 }, (_, i) => `w${i}`),
  };
  const there = decode(everything, encode(everything, value));
  // The pair is cut to the two entries that were sent, because toEqual takes arrays of different
  // length as unequal even if the additional entry is undefined.
  expect({ ...there, pair: there.pair.slice(0, 2) }).toEqual(value);
  // The detour through real JSON text proves that bytes, dates and typed arrays have become plain
  // values; without it, objects could slip through unchanged.
  expect(ofJson(everything, JSON.parse(JSON.stringify(toJson(everything, value))))).toEqual(value);
});

test('what does not fit is refused before it is sent, with its place', () => {
  const cases: [value: unknown, fault: string][] = [
    [{ account: 'a' }, 'password: is missing'],
    [{ account: 1, password: 'b' }, 'account: should be a string'],
  ];
  for (const [value, fault] of cases) expect(() => encode(Login.request, value as never)).toThrow(fault);
  // The message names the field and then the index within the list, so the second entry, -1, is
  // reported as [1].
  expect(() => encode(record({ a: list(uint) }), { a: [1, -1] })).toThrow('a: [1] should be an integer from 0 on');
  // A field that the record does not know is no fault: it is left out, and the count at the front
  // stays 2.
  expect(hex(encode(Login.request, { account: 'a', password: 'b', extra: 1 } as never))).toBe('02 28 01 61 2C 01 62');
});

test('values may lie in any order, and in objects of any kind', () => {
  const kind = record({ a: uint, b: optional(text), c: list(record({ d: int })) });
  const bytes = hex(encode(kind, { a: 1, b: 'x', c: [{ d: 2 }] }));
  // Here b is a getter on the prototype. An encoder that went through the object's own keys would
  // miss it, and one that followed their order would give other bytes for the second value.
  class Row {
    a = 1;
    c = [{ d: 2 }];
    get b(): string {
      return 'x';
    }
  }
  for (const value of [new Row(), { c: [{ d: 2 }], b: 'x', a: 1 }, { a: 1, b: 'x', c: [{ d: 2 }] }])
    expect(hex(encode(kind, value))).toBe(bytes);
  expect(() => encode(kind, { a: 1, c: [{}] } as never)).toThrow('c: [0] d: is missing');
});

test('fields that nobody knows here are passed over, whatever they hold', () => {
  const version = { currentVersion: '1', minVersion: '1', downloadUrl: '' };
  // A set flag is the single byte FF, while a number such as 255 is FF 01, and both carry the same
  // kind of header. The reader of an unknown field must therefore find out from what follows
  // whether the byte after FF still belongs to it. The third line hides such a flag within a
  // nested block.
  const cases = [
    '04 28 01 31 4D FF 2C 01 31 30 00',
    '04 28 01 31 4D FF 01 2C 01 31 30 00',
    '04 28 01 31 4F 02 28 01 61 2D FF 2C 01 31 30 00',
  ];
  for (const line of cases) expect(decode(GetVersion.reply, unhex(line)), line).toEqual(version);
});

test('long lists are read by clients that lack the fields of a later release', () => {
  const row = { id: uint, name: text };
  const later = { ...row, isHere: optional(flag), since: optional(uint), pet: optional(record({ isTame: flag, born: uint })) };
  // The cast narrows the type to what both releases share, so that one set of rows fits either
  // description.
  const of = (fields: Fields): RecordKind<{ rows: { id: number }[] }> => record({ rows: list(record(fields)) }) as never;
  // Some numbers begin like a flag, and some flags are not set.
  const rows = Array.from({ length: 300 }, (_, id) => {
    // 127 + 128 * id has its lowest seven bits set, so from id 1 on its first byte is FF, just
    // like a set flag. For odd ids, since is one higher and begins with 80 instead.
    const born = 127 + 128 * id;
    return { id, name: `${id}`, isHere: id % 3 > 0, since: born + (id % 2), pet: { isTame: id % 5 > 0, born } };
  });
  const old = rows.map(({ id, name }) => ({ id, name }));
  // Old readers skip the additional fields, and new readers accept rows without them, which works
  // because the additions are optional.
  expect([decode(of(row), encode(of(later), { rows })), decode(of(later), encode(of(row), { rows }))]).toEqual([
    { rows: old },
    { rows: old },
  ]);
});

test('whoever sends a million unclear bytes holds nobody up', () => {
  // These alone come to 900,000 bytes, each group holding a header and the number 255, which also
  // begins like a flag.
  const many = Array(300_000).fill('29 FF 01').join(' ');
  // Whichever way these are read, the data ends too early.
  const unclear = Array.from({ length: 20 }, (_, i) => `${(161 + 4 * i).toString(16)} 01 FF 00`).join(' ');
  const data = unhex(`B0 EA 01 ${many} FB 01 28 ${unclear}`);
  const begin = performance.now();
  expect(() => decode(ClientEnvelope, data)).toThrow();
  // This is real time, not a simulated clock, so the limit is wide enough for slow machines and
  // still catches a search whose work doubles with each unclear field.
  expect(performance.now() - begin).toBeLessThan(30_000);
});

test('damaged data ends in an error', () => {
  const cases: [name: string, kind: RecordKind<unknown>, data: Uint8Array][] = [
    ['a huge list', record({ a: list(text) }), unhex('01 28 05 80 80 80 80 10 01 01')],
    ['a text past the end', record({ a: text }), unhex('01 28 7F 61')],
    ['blocks in blocks without end', record({}), Uint8Array.from({ length: 200_000 }, (_, i) => (i % 2 ? 43 : 1))],
    ['a missing field', Login.reply, unhex('01 28 01 61')],
    ['no flag', record({ a: flag }), unhex('01 29 07')],
    ['an endless number', record({ a: uint }), unhex('01 29 FF FF FF FF FF FF FF FF FF FF 01')],
    ['an unknown member', record({ a: oneOf({ 0: 'x' }) }), unhex('01 29 05')],
  ];
  // Any error will do. The nested blocks go 100,000 levels deep, so even running out of stack
  // would count as a refusal.
  for (const [name, kind, data] of cases) expect(() => decode(kind, data), name).toThrow();
  // The bytes hold an entry whose key is __proto__. Plain assignment would replace the prototype
  // of the result; it must become an ordinary key of the object itself.
  const hostile = decode(open({}, json), unhex('01 00 09 5F 5F 70 72 6F 74 6F 5F 5F 07 7B 22 61 22 3A 31 7D'));
  expect([Object.getPrototypeOf(hostile), Object.keys(hostile)]).toEqual([Object.prototype, ['__proto__']]);
});

test('requests and replies have types', () => {
  // These comparisons do nothing at run time. A wrong type shows up when the types are checked,
  // not when the tests run.
  expectTypeOf<RequestOf<typeof Login>>().toEqualTypeOf<{ account: string; password: string }>();
  expectTypeOf<ReplyOf<typeof Login>['hasPlayer']>().toEqualTypeOf<boolean | undefined>();
});
