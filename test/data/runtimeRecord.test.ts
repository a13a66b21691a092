/*
 * Exercises the two families of runtime records: how fields get numbers and names, and what
 * happens to the parts of a record on destroy and reuse. Battle records carry a uniqId and a pool,
 * and the second test follows one object through destruction, its Destroy event and its return
 * from create.
 */
import { expect, test } from 'vitest';
import {
  battleRecord,
  businessRecord,
  flag,
  layered,
  list,
  num,
  numMap,
  own,
  ownedList,
  ownedMap,
  ref,
  refMap,
  slot,
} from '../../src/data/runtimeRecord';
import { E_BDActorEvent } from '../../src/shared/enums';

class SBDPart extends battleRecord('SBDPart', { power: num, holder: ref<SBDWhole>() }) {}
class SBDWhole extends battleRecord('SBDWhole', {
  ms128Copy: num,
  attackCD: layered,
  alive: flag,
  fixed: own(() => SBDPart),
  extra: slot<SBDPart>(),
  parts: ownedMap<SBDPart>(),
  friends: refMap<SBDPart>(),
  counts: numMap(),
  seen: list<number>(),
  shots: ownedList<SBDPart>(),
}) {}
class SBIZRoom extends businessRecord('SBIZRoom', { floor2Id: num, aAName: num }) {}

test('fields are numbered in order, and families name the numbers their own way', () => {
  // Battle names split before a group of digits and before each capital, as in ATTACK_C_D;
  // business names keep digits attached, as in FLOOR2_ID.
  expect(SBDWhole.index).toMatchObject({ MS_128_COPY: 0, ATTACK_C_D: 1, ALIVE: 2, EnumCount: 10 });
  expect(SBIZRoom.index).toEqual({ FLOOR2_ID: 0, A_A_NAME: 1, EnumCount: 2 });
  const whole = SBDWhole.create();
  whole.setV(SBDWhole.index.MS_128_COPY, 5);
  // EnumCount is one past the last field, so setting it changes nothing and reading it gives null.
  whole.setV(SBDWhole.index.EnumCount, 5);
  expect([whole.ms128Copy, whole.getV(0), whole.getV(10)]).toEqual([5, 5, null]);
});

test('a record takes what it owns along, leaves the rest, and is told apart after reuse', () => {
  const whole = SBDWhole.create();
  const [owned, friend, shot, extra] = [SBDPart.create(), SBDPart.create(), SBDPart.create(), SBDPart.create()];
  const { fixed, seen } = whole;
  whole.putParts(owned.uniqId, owned);
  whole.putFriends('friend', friend);
  whole.addShots(shot);
  // Adding the same shot again leaves one entry in the list.
  whole.addShots(shot);
  whole.addSeen(4);
  whole.extra = extra;
  expect([whole.getShotsList().length, whole.getParts(99), whole.removeCounts(1), whole.putCounts('a', 2)]).toEqual([1, null, 0, 0]);

  const id = whole.uniqId;
  const heard: unknown[] = [];
  // The listener runs while uniqId is still the old one but extra is already cleared, and its own
  // call of destroy must not start a second round.
  whole.on(E_BDActorEvent.Destroy, heard, () => {
    heard.push(whole.uniqId, whole.extra);
    whole.destroy();
  });
  whole.destroy();
  whole.destroy();
  expect(heard).toEqual([id, null]);
  expect([owned, fixed, shot, extra, friend].map((part) => part.destroyed)).toEqual([true, true, true, true, false]);
  expect([whole.fixed, whole.attackCDV, SBDWhole.POOL.filter((one) => one === whole).length]).toEqual([null, 0, 1]);

  expect(SBDWhole.create()).toBe(whole);
  // A new id on reuse lets a holder of the old one notice through isSame that the object now
  // stands for something else.
  expect(whole.uniqId).toBeGreaterThan(id);
  // The list object is kept and emptied, while the owned part, destroyed with the record, is live
  // again.
  expect([whole.isSame(id), whole.seen === seen, seen.length, whole.fixed.destroyed]).toEqual([false, true, 0, false]);
});
