/*
 * Checks the records built by stateRecord, using an owner with a home, pets, maps and a list.
 * States go in as plain objects, JSON text or bytes; getCompareInfo turns two states into a flat
 * list of changes, and processUpdate applies such a list. Events are gathered in heard, which the
 * tests share and which is emptied before each of them. Destroyed records wait in a pool and come
 * back from create, so object identity is compared as well as values.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { IAsync } from '../../src/api/event/IAsync';
import { Byte } from '../../src/api/struct/Byte';
import { CallLater } from '../../src/api/timer/CallLater';
import { stateRecord, stateRecordHooks } from '../../src/data/StateRecord';
import { Bool, Int32, Long, list, map, record, records, Text, Uint8, Uint32 } from '../../src/data/stateFields';

/**
 * The third argument sets EnumCount to 5, although the highest number in use is 3.
 */
class Pet extends stateRecord('Pet', { petId: [0, Uint32], level: [3, Uint8] }, 5) {}
class Home extends stateRecord('Home', { rooms: [0, Uint8], lastOpenTime: [1, Long] }) {}
/**
 * The number in brackets, not the place in this list, decides the order in the written form, so
 * res with 7 comes after nick with 6. Number 3 is free, and the last test relies on that.
 */
class Owner extends stateRecord('Owner', {
  ownerId: [0, Uint32],
  res: [7, map(Uint32, Long)],
  notes: [2, map(Text, Text)],
  flags: [8, map(Int32, Bool)],
  home: [1, record(() => Home)],
  pets: [4, records(Uint32, () => Pet)],
  marks: [5, list(Uint32)],
  nick: [6, Text],
}) {}

const heard: unknown[][] = [];
function hear(this: { tag: string }, ...args: unknown[]): void {
  heard.push([this.tag, ...args]);
}

beforeEach(() => {
  // What still waits in CallLater must run before heard is emptied, or a late event could land in
  // the list of the next test.
  CallLater.sysCallLater.update();
  heard.length = 0;
});

/**
 * Some entries sit at the edges of their kinds: the zero in res and the empty pet 12 must survive
 * as entries, '0042' must stay a text key, and lastOpenTime does not fit into 32 bits.
 */
const full = {
  ownerId: 3,
  home: { rooms: 2, lastOpenTime: 1_700_000_000_000 },
  notes: { __proto__x: 'a', '0042': 'b' },
  pets: { 11: { petId: 11, level: 4 }, 12: {} },
  marks: [4, 5, 6],
  nick: '小明',
  res: { 9: 0, 1025: 300 },
  flags: { '-1': true },
};

test('numbers and event ids follow from the names', () => {
  expect(Owner.index).toEqual({ OWNER_ID: 0, HOME: 1, NOTES: 2, PETS: 4, MARKS: 5, NICK: 6, RES: 7, FLAGS: 8, EnumCount: 9 });
  expect(Home.index.LAST_OPEN_TIME).toBe(1);
  expect(Pet.index.EnumCount).toBe(5);
  expect(Owner.TOTAL_EVENT_ID).toBe('STRUCT_DATA_OWNER_TOTAL_EVENT_ID');
});

test('JSON and binary forms hold everything, and leave out what is at its default', () => {
  const owner = Owner.create(full);
  expect(JSON.parse(owner.stringify(true))).toEqual(full);
  expect(Object.keys(owner.stringify(false))).toEqual(['ownerId', 'home', 'notes', 'pets', 'marks', 'nick', 'res', 'flags']);
  // A nested record and a list are written even when empty, while zero scalars and empty maps are
  // left out.
  expect(Owner.create().stringify(true)).toBe('{"home":{},"marks":[]}');

  const bytes = new Byte();
  owner.toBytes(bytes);
  // Writing moves pos to the end, so it has to go back to 0 before reading.
  bytes.pos = 0;
  expect(Owner.create().fromBytes(bytes).stringify(false)).toEqual(owner.stringify(false));

  const copy = owner.clone();
  copy.marks.length = 0;
  copy.home.rooms = 9;
  expect(owner.marks).toEqual([4, 5, 6]);
  expect(owner.home.rooms).toBe(2);
});

test('parsing with keep merges, and a damaged text changes nothing', () => {
  const owner = Owner.create(full);
  // The ownerId of 0 does not replace the 3, because a default counts as not given; in a map with
  // number keys '0042' becomes 42.
  owner.parse({ ownerId: 0, res: { '0042': 7 }, home: { rooms: 5 } }, true);
  expect([owner.ownerId, owner.home.rooms, owner.home.lastOpenTime]).toEqual([3, 5, 1_700_000_000_000]);
  expect(owner.getResKeys()).toEqual([9, 42, 1025]);
  owner.parse({ res: Owner.create({ res: { 8: 1 } }).res }, true);
  expect(owner.getResKeys()).toEqual([8, 9, 42, 1025]);

  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const before = owner.stringify(true);
  owner.parse('{"ownerId":');
  owner.processUpdate('[0,');
  expect(error).toHaveBeenCalledTimes(2);
  expect(owner.stringify(true)).toBe(before);
  expect(Owner.create().parse('{"ownerId":').stringify(true)).toBe('{"home":{},"marks":[]}');
  error.mockRestore();
});

test('pooled records come back empty, once, and their children go with them', () => {
  const owner = Owner.create(full);
  const [pet] = owner.getPetsValues();
  const { home } = owner;
  owner.destroy();
  // The second call must do nothing: an object pooled twice would be handed out by both create
  // calls below.
  owner.destroy();
  expect([Owner.POOL.includes(owner), pet._destroyed, home._destroyed, owner.home]).toEqual([true, true, true, null]);
  expect(Owner.create()).toBe(owner);
  expect(Owner.create()).not.toBe(owner);
  expect(owner.stringify(true)).toBe('{"home":{},"marks":[]}');
});

test('accessors give the zero of their values for absent keys', () => {
  const owner = Owner.create(full);
  expect([owner.getRes(1), owner.getNotes('x'), owner.getFlags(1), owner.getPets(1)]).toEqual([0, '', false, null]);
  // Put and remove return the value from before: 0 for a new key, then 5, then 6, and 0 again once
  // the key is gone.
  expect([owner.putRes(1, 5), owner.putRes(1, 6), owner.removeRes(1), owner.removeRes(1)]).toEqual([0, 5, 6, 0]);
  const pet = owner.getPets(11);
  expect(owner.removePets(11, true)).toBe(pet);
  expect(pet?._destroyed).toBe(true);
  owner.clearPetsMap();
  expect(owner.getPetsKeys()).toEqual([]);
});

/** Older state, newer state, the difference between them. */
const differences: [name: string, old: object, now: object, diff: unknown[] | null][] = [
  ['nothing', full, full, null],
  ['scalars', { ownerId: 1, nick: 'a' }, { ownerId: 2 }, [0, 2, 1, 6, '', 'a']],
  [
    'amounts: changed, then new, then gone',
    { res: { 1: 1, 5: 9, 7: 3 } },
    { res: { 1: 2, 3: 4, 7: 3 } },
    [7, 1, 2, 1, 7, 3, 4, 0, 7, 5, 0, 9],
  ],
  ['a nested record', { home: { rooms: 1 } }, { home: { rooms: 2 } }, [1, [0, 2, 1]]],
  [
    'records by key',
    { pets: { 1: { petId: 1 }, 2: { petId: 2 }, 3: {} } },
    { pets: { 1: { petId: 1 }, 2: { petId: 2, level: 3 }, 4: { level: 1 } } },
    [4, 2, 2, [3, 3, 0], 4, 4, 1, { level: 1 }, 4, 3, 0],
  ],
  ['a longer list', { marks: [4, 7] }, { marks: [4, 5, 6] }, [5, 1, 5, 1, 5, 1, 6, 2]],
  ['a shorter list', { marks: [4, 5, 6] }, { marks: [4, 7] }, [5, 1, 7, 1, 5, 0, 2, 1]],
  [
    'texts and flags by key',
    { notes: { a: 'x' }, flags: { 1: true } },
    { notes: { b: 'y' } },
    [2, 'b', 'y', 0, 2, 'a', 0, 'x', 8, 1, 0, true],
  ],
];

// Every entry starts with its field number. A scalar adds the new and old value, a map the key,
// new and old value. Records by key add the key and 0 for gone, 1 with the content for added, or 2
// with a nested list for changed. For lists, 1 is followed by value and position, 0 by the
// position to take out: on [4, 5, 6], the entries 5, 1, 7, 1 and 5, 0, 2, 1 set position 1 to 7
// and drop position 2, which gives [4, 7].
test.each(differences)('difference: %s', (_, before, after, diff) => {
  const old = Owner.create(before);
  const now = Owner.create(after);
  expect(now.getCompareInfo(old, false)).toEqual(diff);
  expect(now.getCompareInfo(old)).toBe(diff && JSON.stringify(diff));
  const kept = old.home;
  // A difference writes 0 for a map key that is gone, so the second round still meets those keys
  // and must cope with them.
  for (let twice = 0; twice < 2; twice++) old.processUpdate(now.getCompareInfo(old));
  expect(old.home).toBe(kept);
  // Keys that are gone stay, with the zero of their kind.
  const left = now.getCompareInfo(old, false) ?? [];
  for (let i = 0; i < left.length; i += 4) expect(left[i + 2]).toBe(0);
});

test('each entry raises an event, and the whole one more, once in a frame', () => {
  const owner = Owner.create({ ownerId: 3, res: { 1: 1 }, marks: [1, 2] });
  IAsync.on(Home.EVENT_ID, { tag: 'home' }, hear);
  IAsync.on(Owner.EVENT_ID, { tag: 'owner' }, hear);
  IAsync.on(Owner.TOTAL_EVENT_ID, { tag: 'total' }, hear);
  // Events repeat the old value named in the update, not the one the record held: key 1 of res
  // holds 1, yet 99 is reported.
  owner.processUpdate([1, [0, 2, 1], 7, 1, 5, 99]);
  owner.processUpdate('[5,0,1,1,4,8,1,{"level":2}]');
  CallLater.sysCallLater.update();
  expect(heard).toEqual([
    ['home', 2, 0, 2, 1],
    ['owner', 3, 1],
    ['owner', 3, 7, 1, 5, 99],
    ['owner', 3, 5, 0, 1, 2],
    ['owner', 3, 4, 8, 1],
    ['total', 3],
  ]);
});

test('an unknown number ends the update and tells that this version is too old', () => {
  const owner = Owner.create();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  const tooOld = vi.spyOn(stateRecordHooks, 'versionTooOld');
  // The length of an entry depends on the kind of its field, so nothing after an unknown number
  // can be read: ownerId becomes 5, the 3 ends the update, and nick stays empty.
  owner.processUpdate([0, 5, 0, 3, 1, 2, 6, 'never', '']);
  expect([owner.ownerId, owner.nick, tooOld.mock.calls.length]).toEqual([5, '', 1]);
  expect(error).toHaveBeenCalledWith('[Struct Data] can not find enum in Owner with idx = 3, version maybe wrong.');
  error.mockRestore();
});
