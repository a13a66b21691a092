/**
 * The kinds of fields that state records are declared with. A kind knows all that the record pattern does with such a
 * field: default, JSON and binary forms, comparing with an older copy and applying a difference.
 */
import type { Byte } from '../api/struct/Byte';
import { HashMap } from '../api/struct/HashMap';
import type { StateRecord } from './StateRecord';

type Key = number | string;
/** The field's value in whatever form; kinds convert it. */
// biome-ignore lint/suspicious/noExplicitAny: one kernel serves every type of field; the declarations around it are typed
type Any = any;
export type Difference = unknown[];
/** Raises the record's change event for one entry of a difference. */
export type Announce = (...args: unknown[]) => void;

export interface Kind {
  readonly kind: 'scalar' | 'list' | 'map' | 'record' | 'records';
  /** Empties the field for the next use; without `remake` a nested record stays away. */
  reset(old: Any, remake: boolean): unknown;
  /** The field's JSON form; undefined leaves the member out. */
  toJson(value: Any): unknown;
  /** The field's value after taking over a JSON member. */
  fromJson(old: Any, json: Any): unknown;
  toBytes(value: Any, to: Byte): void;
  fromBytes(old: Any, from: Byte): unknown;
  /** Adds an entry for each difference from the older value, which `number` opens. */
  compare(now: Any, old: Any, number: number, to: Difference): void;
  /** Applies the entry whose first element behind the number stands at `at`; returns how many elements it has behind the number. */
  apply(record: StateRecord, field: Field, diff: Any[], at: number, announce: Announce): number;
}

export interface Field {
  readonly name: string;
  readonly number: number;
  readonly kind: Kind;
}

/** Follows from other fields: has a number to be asked for, but is neither stored nor sent. */
export interface Derived<V> {
  readonly kind: 'derived';
  readonly read: (this: object) => V;
}

export function derived<R extends object, V>(from: (record: R) => V): Derived<V> {
  return {
    kind: 'derived',
    read() {
      return from(this as R);
    },
  };
}

/** A field that only this side fills: it takes the server's changes, but never counts as one and is not written out. */
export const local = <K extends Kind>(kind: K): K => ({ ...kind, toJson: () => undefined, compare() {} });

export interface Scalar<V extends number | boolean | string> extends Kind {
  readonly kind: 'scalar';
  readonly zero: V;
  readonly read: (from: Byte) => V;
  readonly write: (to: Byte, value: V) => void;
}

/** Fields are ordinary members of their record, reached here by their declared names. */
const slots = (record: StateRecord): Record<string, Any> => record as unknown as Record<string, Any>;

function scalar<V extends number | boolean | string>(zero: V, read: (from: Byte) => V, write: (to: Byte, value: V) => void): Scalar<V> {
  return {
    kind: 'scalar',
    zero,
    read,
    write,
    reset: () => zero,
    toJson: (value) => value || undefined,
    fromJson: (_, json) => json,
    toBytes: (value, to) => write(to, value),
    fromBytes: (_, from) => read(from),
    compare(now, old, number, to) {
      if (now !== old) to.push(number, now, old);
    },
    apply(record, { name }, diff, at, announce) {
      slots(record)[name] = diff[at];
      announce(diff[at], diff[at + 1]);
      return 2;
    },
  };
}

export const Uint8 = scalar(
  0,
  (b) => b.readUint8(),
  (b, v) => b.writeUint8(v),
);
export const Uint16 = scalar(
  0,
  (b) => b.readUint16(),
  (b, v) => b.writeUint16(v),
);
export const Uint32 = scalar(
  0,
  (b) => b.readUint32(),
  (b, v) => b.writeUint32(v),
);
export const Int32 = scalar(
  0,
  (b) => b.readInt32(),
  (b, v) => b.writeInt32(v),
);
/** A whole number up to 2^53: times in milliseconds, large amounts. */
export const Long = scalar(
  0,
  (b) => b.readLongNumber(),
  (b, v) => b.writeLongNumber(v),
);
export const Bool = scalar(
  false as boolean,
  (b) => b.readBool(),
  (b, v) => b.writeBool(v),
);
export const Text = scalar(
  '' as string,
  (b) => b.readString(),
  (b, v) => b.writeString(v),
);

export interface ListKind<V> extends Kind {
  readonly kind: 'list';
  readonly of?: V;
}

export function list<V extends number | boolean | string>(of: Scalar<V>): ListKind<V> {
  return {
    kind: 'list',
    reset: () => [],
    toJson: (values) => [...values],
    fromJson: (_, json) => json,
    toBytes(values, to) {
      to.writeUint32(values.length);
      for (const value of values) of.write(to, value);
    },
    fromBytes(values, from) {
      for (let left = from.readUint32(); left > 0; left--) values.push(of.read(from));
      return values;
    },
    compare(now, old, number, to) {
      for (let j = 0; j < now.length; j++) if (j >= old.length || now[j] !== old[j]) to.push(number, 1, now[j], j);
      if (now.length < old.length) to.push(number, 0, now.length, old.length - now.length);
    },
    apply(record, { name }, diff, at, announce) {
      const values = slots(record)[name];
      const [code, value, index] = [diff[at], diff[at + 1], diff[at + 2]];
      if (code === 0) {
        const before = values.length;
        values.length = Math.min(value, before);
        announce(0, value, before);
      } else {
        const before = values[index];
        values[index] = value;
        announce(1, value, index, before);
      }
      return 3;
    },
  };
}

const keyFrom = (of: Scalar<Any>, text: string): Key => (of.zero === '' ? text : Number.parseInt(text, 10));

export interface MapKind<K extends Key, V> extends Kind {
  readonly kind: 'map';
  readonly of?: [K, V];
  readonly zero: V;
}

export function map<K extends Key, V extends number | boolean | string>(keys: Scalar<K>, of: Scalar<V>): MapKind<K, V> {
  return {
    kind: 'map',
    zero: of.zero,
    reset: emptied,
    toJson: (entries) => jsonOf(entries, (value) => value),
    fromJson(entries, json) {
      if (json instanceof HashMap) for (const k of json.getKeys()) entries.put(k, json.get(k));
      else for (const text of Object.keys(json)) entries.put(keyFrom(keys, text), json[text]);
      return entries;
    },
    toBytes: (entries, to) => writeEntries(entries, keys, to, (value: V) => of.write(to, value)),
    fromBytes: (entries, from) => readEntries(entries, keys, from, () => of.read(from)),
    compare(now: HashMap<K, V>, old: HashMap<K, V>, number, to) {
      // Most maps are empty.
      if (!now.size() && !old.size()) return;
      const values = now.getValues();
      const before = old.getValues();
      walk(
        now,
        old,
        (k, i, j) => {
          if (values[i] !== before[j]) to.push(number, k, values[i], before[j]);
        },
        (k, i) => to.push(number, k, values[i], 0),
        (k, j) => to.push(number, k, 0, before[j]),
      );
    },
    apply(record, { name }, diff, at, announce) {
      const [k, now] = [diff[at], diff[at + 1]];
      // A key that the server dropped arrives as the number 0, whatever the map holds.
      slots(record)[name].put(k, now === 0 ? of.zero : now);
      announce(k, now, diff[at + 2]);
      return 3;
    },
  };
}

interface RecordClass {
  create(json?: unknown): StateRecord;
  readonly className: string;
}

export interface RecordKind<R> extends Kind {
  readonly kind: 'record';
  readonly of?: R;
}

/** One nested record, owned. */
export function record<R>(type: () => new () => R): RecordKind<R> {
  const made = (): StateRecord => (type() as unknown as RecordClass).create();
  return {
    kind: 'record',
    reset(old, remake) {
      old?.destroy();
      return remake ? made() : null;
    },
    toJson: (child) => child?.stringify(false),
    fromJson: (child, json) => (child ?? made()).parse(json, true),
    toBytes: (child, to) => child.toBytes(to),
    fromBytes: (child, from) => child.fromBytes(from),
    compare(now, old, number, to) {
      const sub = now.getCompareInfo(old, false);
      if (sub) to.push(number, sub);
    },
    apply(owner, { name }, diff, at, announce) {
      const child = slots(owner)[name];
      if (child) child.processUpdate(diff[at]);
      else console.error(`[Struct Data] ${owner.$declared.name} ${name} is null when update.`);
      announce();
      return 1;
    },
  };
}

export interface RecordsKind<K extends Key, R> extends Kind {
  readonly kind: 'records';
  readonly of?: [K, R];
}

/** Nested records by key, owned. */
export function records<R, K extends Key = number>(keys: Scalar<K>, type: () => new () => R): RecordsKind<K, R> {
  const recordClass = (): RecordClass => type() as unknown as RecordClass;
  return {
    kind: 'records',
    reset(old: HashMap<K, StateRecord> | undefined) {
      for (const child of old?.getValues() ?? []) child.destroy();
      return emptied(old);
    },
    toJson: (children) => jsonOf(children, (child: StateRecord) => child.stringify(false)),
    fromJson(children, json) {
      for (const text of Object.keys(json)) children.put(keyFrom(keys, text), recordClass().create(json[text]));
      return children;
    },
    toBytes: (children, to) => writeEntries(children, keys, to, (child: StateRecord) => child.toBytes(to)),
    fromBytes: (children, from) => readEntries(children, keys, from, () => recordClass().create().fromBytes(from)),
    compare(now: HashMap<K, StateRecord>, old: HashMap<K, StateRecord>, number, to) {
      // Most maps are empty.
      if (!now.size() && !old.size()) return;
      const values = now.getValues();
      const before = old.getValues();
      walk(
        now,
        old,
        (k, i, j) => {
          const sub = values[i].getCompareInfo(before[j], false);
          if (sub) to.push(number, k, 2, sub);
        },
        (k, i) => to.push(number, k, 1, values[i].stringify(false)),
        (k) => to.push(number, k, 0),
      );
    },
    apply(owner, { name }, diff, at, announce) {
      const children: HashMap<K, StateRecord> = slots(owner)[name];
      const [k, code, content] = [diff[at], diff[at + 1], diff[at + 2]];
      if (code === 0) {
        children.remove(k)?.destroy();
        announce(k, 0);
        return 2;
      }
      if (code === 1) children.put(k, recordClass().create(content))?.destroy();
      else {
        const child = children.get(k);
        if (child) child.processUpdate(content);
        else console.error(`[Struct Data] ${owner.$declared.name} ${recordClass().className} is not exist when update! k = ${k}.`);
      }
      announce(k, code);
      return 3;
    },
  };
}

function emptied(old: HashMap<Key, unknown> | undefined): HashMap<Key, unknown> {
  if (!old) return new HashMap();
  old.clear();
  return old;
}

function jsonOf<V>(entries: HashMap<Key, V>, form: (value: V) => unknown): unknown {
  if (!entries.size()) return undefined;
  // Keys come from outside: an object without prototype takes any of them as a plain member.
  const json = Object.create(null) as Record<Key, unknown>;
  const keys = entries.getKeys();
  const values = entries.getValues();
  for (let i = 0; i < keys.length; i++) json[keys[i]] = form(values[i]);
  return json;
}

function writeEntries<V>(entries: HashMap<Key, V>, keys: Scalar<Any>, to: Byte, write: (value: V) => void): void {
  to.writeUint16(entries.size());
  for (const [i, k] of entries.getKeys().entries()) {
    keys.write(to, k);
    write(entries.getValues()[i]);
  }
}

function readEntries<V>(entries: HashMap<Key, V>, keys: Scalar<Any>, from: Byte, read: () => V): HashMap<Key, V> {
  for (let left = from.readUint16(); left > 0; left--) entries.put(keys.read(from), read());
  return entries;
}

/**
 * Walks two maps along their ascending keys. Keys on both sides are visited at once; those on one side only come after
 * them, first the new ones, then the gone ones: this is their order in a difference. Equal maps cost one pass.
 */
function walk<K extends Key, V>(
  now: HashMap<K, V>,
  old: HashMap<K, V>,
  both: (k: K, i: number, j: number) => void,
  added: (k: K, i: number) => void,
  gone: (k: K, j: number) => void,
): void {
  const a = now.getKeys();
  const b = old.getKeys();
  let alone = false;
  for (let i = 0, j = 0; i < a.length || j < b.length; ) {
    if (a[i] === b[j]) both(a[i], i++, j++);
    else {
      alone = true;
      if (j >= b.length || a[i] < b[j]) i++;
      else j++;
    }
  }
  if (!alone) return;
  for (let i = 0, j = 0; i < a.length; i++) {
    while (j < b.length && b[j] < a[i]) j++;
    if (a[i] !== b[j]) added(a[i], i);
  }
  for (let i = 0, j = 0; j < b.length; j++) {
    while (i < a.length && a[i] < b[j]) i++;
    if (a[i] !== b[j]) gone(b[j], j);
  }
}
