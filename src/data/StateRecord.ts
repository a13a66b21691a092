/**
 * Everything that the game server keeps for a player and the client mirrors. A record is declared once:
 *
 *     export class AdMgr extends stateRecord('AdMgr', { freeAdCount: [0, Uint32] }, 2) {}    // 2: numbers ever given, retired ones too
 *     export const E_AdMgr = AdMgr.index;
 *
 * Members, accessors, pool, JSON and binary forms, comparing and updating follow from it. The server holds the same
 * numbers: they name the fields in the differences that it sends, and are never used again for another field.
 */
import { IAsync } from '../api/event/IAsync';
import type { Byte } from '../api/struct/Byte';
import type { HashMap } from '../api/struct/HashMap';
import { ITimer } from '../api/timer/ITimer';
import { assign } from '../api/utils/assign';
import { capital, defineField, type UpperSnake, upperSnake } from './names';
import type { Derived, Difference, Field, Kind, ListKind, MapKind, RecordKind, RecordsKind, Scalar } from './stateFields';

/** What the records tell the layers above them. */
export const stateRecordHooks = {
  /** A difference named a field that this version does not know: the client is older than the server. */
  versionTooOld(): void {},
};

interface Declaration {
  readonly name: string;
  /** In the order of their numbers. */
  readonly fields: readonly Field[];
  readonly byNumber: readonly (Field | undefined)[];
  /** Names by number, those of derived fields included. */
  readonly names: readonly (string | undefined)[];
  readonly pool: StateRecord[];
  readonly eventId: string;
  readonly totalEventId: string;
}

export abstract class StateRecord {
  /** What was declared, on the prototype of each class. */
  declare readonly $declared: Declaration;
  _destroyed = false;

  constructor() {
    for (const { name, kind } of this.$declared.fields)
      defineField(this, kind.kind === 'list' ? hidden(name) : name, kind.kind === 'record' ? null : kind.reset(undefined, false));
  }

  destroy(): void {
    if (this._destroyed) return;
    this._destroyed = true;
    this.resetProperty(true);
    this.$declared.pool.push(this);
  }

  getV(number: number): unknown {
    const name = this.$declared.names[number];
    return name ? slotsOf(this)[name] : null;
  }

  setV(number: number, value: unknown): void {
    const field = this.$declared.byNumber[number];
    if (field) slotsOf(this)[field.name] = value;
  }

  resetProperty(noRecreate = false): void {
    for (const { name, kind } of this.$declared.fields) slotsOf(this)[name] = kind.reset(slotsOf(this)[name], !noRecreate);
  }

  stringify(asString: true): string;
  stringify(asString: false): Record<string, unknown>;
  stringify(asString: boolean): string | Record<string, unknown> {
    const json: Record<string, unknown> = {};
    for (const { name, kind } of this.$declared.fields) {
      const value = kind.toJson(slotsOf(this)[name]);
      if (value !== undefined) json[name] = value;
    }
    return asString ? JSON.stringify(json) : json;
  }

  /** Fills the record from its JSON form; with `keep`, members that are missing there keep what they hold. */
  parse(source: unknown, keep = false): this {
    const json = this.readJson(source);
    if (json === undefined) return this;
    if (!keep) this.resetProperty();
    if (!json) return this;
    for (const { name, kind } of this.$declared.fields) {
      const value = (json as Record<string, unknown>)[name];
      if (value) slotsOf(this)[name] = kind.fromJson(slotsOf(this)[name], value);
    }
    return this;
  }

  toBytes(to: Byte | null): void {
    if (to) for (const { name, kind } of this.$declared.fields) kind.toBytes(slotsOf(this)[name], to);
  }

  fromBytes(from: Byte | null): this {
    this.resetProperty();
    if (from) for (const { name, kind } of this.$declared.fields) slotsOf(this)[name] = kind.fromBytes(slotsOf(this)[name], from);
    return this;
  }

  clone(): this {
    return (this.constructor as unknown as { create(json: unknown): unknown }).create(this.stringify(false)) as this;
  }

  /** What has to change in the older copy to make it equal to this one; null when nothing has. */
  getCompareInfo(old: this | null, asString?: true): string | null;
  getCompareInfo(old: this | null, asString: false): Difference | null;
  getCompareInfo(old: this | null, asString = true): string | Difference | null {
    if (!old) return null;
    const diff: Difference = scratch.pop() ?? [];
    for (const { name, number, kind } of this.$declared.fields) kind.compare(slotsOf(this)[name], slotsOf(old)[name], number, diff);
    if (diff.length) return asString ? JSON.stringify(diff) : diff;
    scratch.push(diff);
    return null;
  }

  /**
   * Applies a difference and raises the change events: one for each entry, and one for the whole later in the frame.
   * `applied` hears of each entry at once, while the events wait for a dispatch that is under way.
   */
  processUpdate(source: string | Difference | null, applied?: (number: number, ...args: unknown[]) => void): void {
    const diff = this.readJson(source);
    if (!Array.isArray(diff)) return;
    for (let at = 0; at < diff.length; ) {
      const number = diff[at++];
      const field = this.$declared.byNumber[number];
      if (!field) {
        console.error(`[Struct Data] can not find enum in ${this.$declared.name} with idx = ${number}, version maybe wrong.`);
        stateRecordHooks.versionTooOld();
        break;
      }
      at += field.kind.apply(this, field, diff, at, (...args) => {
        applied?.(number, ...args);
        IAsync.dispatch(this.$declared.eventId, this.getV(0), number, ...args);
      });
    }
    ITimer.callLater(this, this.dispatchTotalUpdate);
  }

  dispatchTotalUpdate(): void {
    if (!this._destroyed) IAsync.dispatch(this.$declared.totalEventId, this.getV(0));
  }

  /** Undefined for a damaged text, which leaves everything as it was. */
  private readJson(source: unknown): unknown {
    if (typeof source !== 'string' || !source) return source || null;
    try {
      return JSON.parse(source);
    } catch (error) {
      console.error(`[Struct Data] ${this.$declared.name}: damaged text`, error);
      return undefined;
    }
  }
}

/** Fields are ordinary members of their record, reached by their declared names. */
const slotsOf = (record: StateRecord): Record<string, unknown> => record as unknown as Record<string, unknown>;

/** Lists stand behind an accessor that copies what is assigned, so that no caller's list ends up in a record. */
const hidden = (name: string): string => `$${name}`;

/** Lists of comparisons that found nothing, to be used again. */
const scratch: Difference[] = [];

type Fields = Readonly<Record<string, readonly [number: number, kind: Kind | Derived<unknown>]>>;
type Of<F extends Fields, K extends keyof F> = F[K][1];

// Each kind of field gives its members.
type Value<T> = T extends Scalar<infer V> ? V : T extends ListKind<infer V> ? V[] : never;
type Entries<T> =
  T extends MapKind<infer K, infer V>
    ? HashMap<K, V>
    : T extends RecordsKind<infer K, infer R>
      ? HashMap<K, R>
      : T extends RecordKind<infer R> | Derived<infer R>
        ? R
        : never;
type KeyIn<T> = T extends MapKind<infer K, unknown> | RecordsKind<infer K, unknown> ? K : never;
/** What reading an absent key gives: the zero of plain values, null for records. */
type Found<T> = T extends MapKind<number | string, infer V> ? V : T extends RecordsKind<number | string, infer R> ? R | null : never;
type Stored<T> = NonNullable<Found<T>>;
type Keyed<F extends Fields> = { [K in keyof F]: Of<F, K> extends { kind: 'map' | 'records' } ? K : never }[keyof F] & string;
type Plain<F extends Fields> = { [K in keyof F]: Of<F, K> extends { kind: 'scalar' | 'list' } ? K : never }[keyof F];

type Members<F extends Fields> = { -readonly [K in Plain<F>]: Value<Of<F, K>> } & {
  readonly [K in Exclude<keyof F, Plain<F>>]: Entries<Of<F, K>>;
} & {
  [K in Keyed<F> as `put${Capitalize<K>}`]: (key: KeyIn<Of<F, K>>, value: Stored<Of<F, K>>) => Found<Of<F, K>>;
} & { [K in Keyed<F> as `get${Capitalize<K>}`]: (key: KeyIn<Of<F, K>>) => Found<Of<F, K>> } & {
  [K in Keyed<F> as `remove${Capitalize<K>}`]: (key: KeyIn<Of<F, K>>, destroy?: boolean) => Found<Of<F, K>>;
} & { [K in Keyed<F> as `get${Capitalize<K>}Keys`]: () => readonly KeyIn<Of<F, K>>[] } & {
  [K in Keyed<F> as `get${Capitalize<K>}Values`]: () => readonly Stored<Of<F, K>>[];
} & { [K in Keyed<F> as `clear${Capitalize<K>}Map`]: (destroy?: boolean) => void };

/** The JSON form of a record, of which any member may be missing. */
export type Json<R> = { readonly [K in keyof R as R[K] extends (...args: never) => unknown ? never : K]?: JsonValue<R[K]> };
type JsonValue<V> =
  V extends HashMap<infer K, infer E>
    ? V | { readonly [key in K]?: JsonValue<E> }
    : V extends readonly unknown[]
      ? Readonly<V>
      : V extends StateRecord
        ? Json<V>
        : V;

export interface StateRecordClass<F extends Fields> {
  new (): StateRecord & Members<F>;
  /** Takes a record from the pool or makes one, filled from its JSON form when there is one. Texts and outside data go to `parse`. */
  create<T>(this: new () => T, json?: Json<T> | null): T;
  /** Numbers of the fields, by name; exported as `E_` and the class name. */
  readonly index: { readonly [K in keyof F & string as UpperSnake<K>]: F[K][0] } & { readonly EnumCount: number };
  readonly className: string;
  readonly POOL: StateRecord[];
  /** Raised for each entry of a difference: value of field 0, number of the field, then what changed. */
  readonly EVENT_ID: string;
  /** Raised once for all that changed in a frame: value of field 0. */
  readonly TOTAL_EVENT_ID: string;
}

/** `count` is needed when the highest numbers ever given are retired. */
export function stateRecord<const F extends Fields>(name: string, declared: F, count = 0): StateRecordClass<F> {
  const fields: Field[] = [];
  const byNumber: Field[] = [];
  const names: string[] = [];
  const index: Record<string, number> = {};
  for (const [field, [number, kind]] of Object.entries(declared).sort(([, a], [, b]) => a[0] - b[0])) {
    if (names[number]) throw new Error(`${name}: number ${number} is given twice`);
    names[number] = field;
    index[upperSnake(field)] = number;
    if (kind.kind !== 'derived') fields.push((byNumber[number] = { name: field, number, kind }));
  }
  index.EnumCount = Math.max(count, names.length);
  const event = `STRUCT_DATA_${upperSnake(name)}`;

  class Declared extends StateRecord {
    static readonly POOL: StateRecord[] = [];
    static readonly index = index;
    static readonly className = name;
    static readonly EVENT_ID = `${event}_EVENT_ID`;
    static readonly TOTAL_EVENT_ID = `${event}_TOTAL_EVENT_ID`;

    static create(json: unknown = null): StateRecord {
      const made = Declared.POOL.pop() ?? new this();
      made._destroyed = false;
      made.resetProperty();
      return json ? made.parse(json, true) : made;
    }
  }
  const prototype = Declared.prototype as unknown as Record<string, unknown>;
  const $declared: Declaration = {
    name,
    fields,
    byNumber,
    names,
    pool: Declared.POOL,
    eventId: Declared.EVENT_ID,
    totalEventId: Declared.TOTAL_EVENT_ID,
  };
  prototype.$declared = $declared;
  for (const [field, [, kind]] of Object.entries(declared)) {
    if (kind.kind === 'map' || kind.kind === 'records') addAccessors(prototype, field, kind);
    else if (kind.kind === 'list') addList(prototype, field);
    else if (kind.kind === 'derived') Object.defineProperty(prototype, field, { get: kind.read });
  }
  return Declared as unknown as StateRecordClass<F>;
}

function addList(prototype: object, field: string): void {
  Object.defineProperty(prototype, field, {
    get(this: Record<string, unknown[]>) {
      return this[hidden(field)];
    },
    set(this: Record<string, unknown[]>, values: unknown) {
      this[hidden(field)] = Array.isArray(values) ? [...values] : [];
    },
  });
}

type AnyMap = HashMap<number | string, unknown>;

function addAccessors(prototype: Record<string, unknown>, field: string, kind: Kind): void {
  const stem = capital(field);
  const zero = kind.kind === 'map' ? (kind as MapKind<number, unknown>).zero : null;
  const mapOf = (owner: unknown): AnyMap => (owner as Record<string, AnyMap>)[field];
  const remove = (owner: unknown, key: number | string, destroy: boolean): unknown => {
    const value = mapOf(owner).remove(key);
    if (destroy && kind.kind === 'records') (value as StateRecord | null)?.destroy();
    return value ?? zero;
  };
  assign(prototype, {
    [`put${stem}`](key: number | string, value: unknown) {
      return mapOf(this).put(key, value) ?? zero;
    },
    [`get${stem}`](key: number | string) {
      return mapOf(this).get(key) ?? zero;
    },
    [`remove${stem}`](key: number | string, destroy = false) {
      return remove(this, key, destroy);
    },
    [`get${stem}Keys`]() {
      return mapOf(this).getKeys();
    },
    [`get${stem}Values`]() {
      return mapOf(this).getValues();
    },
    [`clear${stem}Map`](destroy = false) {
      const keys = mapOf(this).getKeys();
      while (keys.length) remove(this, keys[keys.length - 1], destroy);
    },
  });
}
