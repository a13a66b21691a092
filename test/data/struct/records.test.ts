/*
 * Runs one scenario for each record class that the struct module exports. fill brings two fresh
 * records into an older and a newer state by walking their declared fields, and calls itself for
 * records within records. The newer one then goes through text and back, its difference is applied
 * to the older one, and it goes through bytes and back. expectOnlyGoneKeys walks the flat
 * difference list that may remain after the update.
 */
import { expect, test } from 'vitest';
import { Byte } from '../../../src/api/struct/Byte';
import type { StateRecord } from '../../../src/data/StateRecord';
import * as struct from '../../../src/data/struct';

type RecordClass = { className: string; create(json?: unknown): StateRecord };
const classes = Object.values(struct).filter((one) => 'className' in one) as unknown as RecordClass[];

const sample = (zero: unknown, n: number): unknown => (typeof zero === 'string' ? `v${n}` : typeof zero === 'boolean' ? n % 2 === 0 : n);

/** Two states of any record: keys 1 and 2 stay, 2 with another content, 3 goes, 4 is new. */
function fill(record: StateRecord, state: 0 | 1): void {
  // State 0 gives the keys 1, 2, 3 and state 1 gives 1, 2, 4.
  const keys = [1, 2, 3 + state];
  for (const { name, number, kind } of record.$declared.fields) {
    const entries = (value: (k: number) => unknown): void =>
      void record.parse({ [name]: Object.fromEntries(keys.map((k) => [k, value(k)])) }, true);
    // The type of the declared zero decides the content: state 0 writes 'v5', false or 5, state 1
    // writes 'v6', true or 6.
    if (kind.kind === 'scalar') record.setV(number, sample((kind as unknown as { zero: unknown }).zero, 5 + state));
    else if (kind.kind === 'list') record.setV(number, state ? [7, 9] : [7, 8, 9]);
    else if (kind.kind === 'map') entries((k) => sample((kind as unknown as { zero: unknown }).zero, k === 2 ? 10 + state : 12));
    else if (kind.kind === 'record') fill(record.getV(number) as StateRecord, state);
    else {
      entries(() => ({}));
      const children = (record.getV(number) as { getValues(): StateRecord[] }).getValues();
      // Only the second child takes the newer state, so the others show that equal children add
      // nothing to the difference.
      for (const [i, child] of children.entries()) fill(child, i === 1 ? state : 0);
    }
  }
}

/** A difference between equal records may name nothing but keys that only the older one still lists, at their zero. */
function expectOnlyGoneKeys(record: StateRecord, diff: unknown[]): void {
  // A nested record takes two places, its number and its own list. Other entries take four:
  // number, key, operation and content.
  for (let at = 0; at < diff.length; ) {
    const number = diff[at] as number;
    const kind = record.$declared.byNumber[number]?.kind.kind;
    const value = record.getV(number);
    if (kind === 'record') {
      expectOnlyGoneKeys(value as StateRecord, diff[at + 1] as unknown[]);
      at += 2;
      continue;
    }
    if (kind === 'records') {
      expect(diff[at + 2]).toBe(2);
      expectOnlyGoneKeys((value as { get(key: unknown): StateRecord }).get(diff[at + 1]), diff[at + 3] as unknown[]);
    } else {
      expect([kind, String(diff[at + 1]), diff[at + 2], !!diff[at + 3]]).toEqual(['map', '3', 0, false]);
    }
    at += 4;
  }
}

test.each(classes.map((one) => [one.className, one] as const))('%s follows the server', (_, one) => {
  const old = one.create();
  const now = one.create();
  fill(old, 0);
  fill(now, 1);
  expect(one.create(now.stringify(true)).getCompareInfo(now)).toBeNull();

  // Has to be taken before processUpdate changes the older record.
  const diff = now.getCompareInfo(old);
  if (now.$declared.fields.length) expect(diff).not.toBeNull();
  old.processUpdate(diff);
  expectOnlyGoneKeys(now, now.getCompareInfo(old, false) ?? []);

  const bytes = new Byte();
  now.toBytes(bytes);
  bytes.pos = 0;
  expect(one.create().fromBytes(bytes).stringify(true)).toBe(now.stringify(true));
  // Reading must use up exactly the bytes that toBytes wrote.
  expect(bytes.bytesAvailable).toBe(0);
});
