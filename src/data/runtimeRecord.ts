/**
 * The pooled records of the simulations. A record is declared once, its fields in order:
 *
 *     export class SBDCaoCao extends battleRecord('SBDCaoCao', {
 *       releaseTime: num,                       // world time at which the running skill started, 0 when none
 *       tieQuanPower: layered,                  // power of one hit; read as tieQuanPowerV
 *       tieQuan: ownedMap<SBDCCTieQuan>(),
 *     }) {}
 *
 * Pool, reset, accessors and numbers follow from it. A record owns what its fields call owned: these are destroyed with
 * its present use. Everything else it only refers to. Every reset gives a new `uniqId`, so whoever keeps a record that
 * he does not own keeps its `uniqId` beside it and compares them before use. Fields called unread only keep their place.
 */
import { DPNum } from '../api/struct/DPNum';
import { HashMap } from '../api/struct/HashMap';
import { assign } from '../api/utils/assign';
import { E_NumDepth } from '../shared/enums';
import { capital, defineField, type UpperSnake, type UpperSnakeDigits, upperSnake, upperSnakeDigits } from './names';
import { SBDBase, SBIZBase, SMGBase } from './RecordBase';

type Key = number | string;
type KindName = 'value' | 'layered' | 'list' | 'numbers' | 'records';

interface Kind {
  readonly kind: KindName;
  /** The field's value for the next use, or for the time in the pool. */
  reset(old: unknown, destroying: boolean): unknown;
}
interface Value<V> extends Kind {
  readonly kind: 'value';
  readonly of?: V;
  /** What a plain field always starts with. */
  readonly zero?: V | null;
}
interface Layered extends Kind {
  readonly kind: 'layered';
}
interface List<V> extends Kind {
  readonly kind: 'list';
  readonly of?: V;
}
interface Numbers<K extends Key> extends Kind {
  readonly kind: 'numbers';
  readonly of?: K;
}
interface Records<K extends Key, V> extends Kind {
  readonly kind: 'records';
  readonly of?: [K, V];
  readonly owned: boolean;
}
const value = <V>(reset: Kind['reset']): Value<V> => ({ kind: 'value', reset });
const plain = <V>(zero: V | null): Value<V> => ({ kind: 'value', zero, reset: () => zero });
const destroy = (old: unknown): void => (old as { destroy(): void } | null)?.destroy();

export const num: Value<number> = plain(0);
/**
 * A number that is read far more often than it is set, such as a clock. It starts as none: in a field that starts as a number,
 * a fraction is wrapped into a new object for each reader.
 */
export const readOften: Value<number> = { ...num, reset: () => null };
export const flag: Value<boolean> = plain(false);
export const text: Value<string> = plain('');
/** Something that the record refers to and does not own: a table row, another record, a function, a node. */
export const ref = <V>(): Value<V | null> => plain<V>(null);
/** The same for what is there as long as the record is in use, so that nobody has to ask. */
export const link = <V>(): Value<V> => plain<V>(null);
/** An owned record that a system puts there when it is needed. */
export const slot = <V>(): Value<V | null> =>
  value((old) => {
    destroy(old);
    return null;
  });
/** An owned record that is always there while this one is in use. */
export const own = <V>(type: () => new () => V): Value<V> =>
  value((old, destroying) => {
    destroy(old);
    return destroying ? null : (type() as unknown as { create(): V }).create();
  });
/** A list that its users replace as a whole. */
export const array = <V>(): Value<V[]> => value(() => []);
/** A computed number; the field's name with V behind it reads its final value. */
export const layered: Layered = {
  kind: 'layered',
  reset(old, destroying) {
    destroy(old);
    return destroying ? null : DPNum.create();
  },
};
/** A list that keeps its identity and is emptied in place. */
export const list = <V>(): List<V> => ({ kind: 'list', reset: emptyList });
export const ownedList = <V>(): List<V> => ({
  kind: 'list',
  reset(old) {
    for (const one of (old as V[] | undefined) ?? []) destroy(one);
    return emptyList(old);
  },
});
/** Numbers by key; an absent key reads 0. */
export const numMap = <K extends Key = Key>(): Numbers<K> => ({ kind: 'numbers', reset: emptyMap });
export const refMap = <V, K extends Key = Key>(): Records<K, V> => ({ kind: 'records', owned: false, reset: emptyMap });
export const ownedMap = <V, K extends Key = Key>(): Records<K, V> => ({
  kind: 'records',
  owned: true,
  reset(old) {
    const entries = old as HashMap<K, V> | undefined;
    while (entries?.size()) destroy(entries.remove(entries.getKeys()[entries.size() - 1]));
    return emptyMap(old);
  },
});

function emptyList(old: unknown): unknown {
  if (!old) return [];
  (old as unknown[]).length = 0;
  return old;
}

function emptyMap(old: unknown): unknown {
  if (!old) return new HashMap();
  (old as HashMap<Key, unknown>).clear();
  return old;
}

type Fields = Readonly<Record<string, Kind>>;
type KindOf<F extends Fields, N extends KindName> = { [K in keyof F]: F[K]['kind'] extends N ? K : never }[keyof F] & string;
type Held<T> =
  T extends Value<infer V>
    ? V
    : T extends Layered
      ? DPNum
      : T extends List<infer V>
        ? V[]
        : T extends Numbers<infer K>
          ? HashMap<K, number>
          : T extends Records<infer K, infer V>
            ? HashMap<K, V>
            : never;
type KeyIn<T> = T extends Numbers<infer K> ? K : T extends Records<infer K, unknown> ? K : never;
type Item<T> = T extends List<infer V> ? V : T extends Numbers<Key> ? number : T extends Records<Key, infer V> ? V : never;
type Found<T> = T extends Numbers<Key> ? number : Item<T> | null;
type Keyed<F extends Fields> = KindOf<F, 'numbers' | 'records'>;

type Members<F extends Fields> = { -readonly [K in keyof F]: Held<F[K]> } & { readonly [K in KindOf<F, 'layered'> as `${K}V`]: number } & {
  [K in Keyed<F> as `put${Capitalize<K>}`]: (key: KeyIn<F[K]>, value: Item<F[K]>) => Found<F[K]>;
} & { [K in Keyed<F> as `get${Capitalize<K>}`]: (key: KeyIn<F[K]>) => Found<F[K]> } & {
  [K in Keyed<F> as `remove${Capitalize<K>}`]: (key: KeyIn<F[K]>, destroying?: boolean) => Found<F[K]>;
} & { [K in Keyed<F> as `get${Capitalize<K>}Keys`]: () => readonly KeyIn<F[K]>[] } & {
  [K in Keyed<F> as `get${Capitalize<K>}Values`]: () => readonly Item<F[K]>[];
} & {
  [K in Keyed<F> as `clear${Capitalize<K>}Map`]: (destroying?: boolean) => void;
} & { [K in KindOf<F, 'list'> as `add${Capitalize<K>}` | `remove${Capitalize<K>}`]: (item: Item<F[K]>) => void } & {
  [K in KindOf<F, 'list'> as `get${Capitalize<K>}List`]: () => Item<F[K]>[];
};

/** What every pooled record has beside the members of its family's base. */
interface Pooled {
  readonly destroyed: boolean;
  destroy(): void;
  reuse(): void;
  getV(number: number): unknown;
  setV(number: number, value: unknown): void;
}

interface RecordClass<Base, F extends Fields, Index> {
  new (): Base & Pooled & Members<F>;
  create<T>(this: new () => T): T;
  readonly POOL: unknown[];
  /** Numbers of the fields, by name. */
  readonly index: Index;
}
type Index<Names extends string> = { readonly [N in Names | 'EnumCount']: number };

export const battleRecord = <const F extends Fields>(
  name: string,
  fields: F,
): RecordClass<SBDBase, F, Index<UpperSnakeDigits<keyof F & string>>> => declare(SBDBase as never, name, fields, upperSnakeDigits);
export const businessRecord = <const F extends Fields>(
  name: string,
  fields: F,
): RecordClass<SBIZBase, F, Index<UpperSnake<keyof F & string>>> => declare(SBIZBase, name, fields, upperSnake);
export const boardRecord = <const F extends Fields>(
  name: string,
  fields: F,
): RecordClass<SMGBase, F, Index<UpperSnake<keyof F & string>>> => declare(SMGBase as never, name, fields, upperSnake);

/** The bases differ only in names and numbers, so one of them stands for all. */
function declare<Result>(Base: typeof SBIZBase, className: string, fields: Fields, numberName: (field: string) => string): Result {
  const names = Object.keys(fields);
  const kinds = Object.values(fields);
  const index: Record<string, number> = {};
  for (const [i, name] of names.entries()) index[numberName(name)] = i;
  index.EnumCount = names.length;
  // Most fields are plain: those are reset without a call and without a look at the old value.
  const plainNames = names.filter((_, i) => (kinds[i] as Value<unknown>).zero !== undefined);
  const zeros = plainNames.map((name) => (fields[name] as Value<unknown>).zero);
  const otherNames = names.filter((name) => !plainNames.includes(name));
  const otherKinds = otherNames.map((name) => fields[name]);

  class Declared extends Base {
    static readonly POOL: Declared[] = [];
    static readonly index = index;
    static readonly className = className;
    /** Until the next `create` it lies in the pool. */
    private _destroyed = false;

    constructor() {
      super();
      // Pooled from the start, as far as its fields go: `reuse` makes the owned records.
      for (const [i, name] of names.entries()) defineField(this, name, kinds[i].reset(undefined, true));
    }

    static create(): Declared {
      const made = Declared.POOL.pop() ?? new this();
      made.reuse();
      return made;
    }

    get destroyed(): boolean {
      return this._destroyed;
    }

    reuse(): void {
      this._destroyed = false;
      this.resetProperty();
    }

    destroy(): void {
      if (this._destroyed) return;
      // First of all: who hears of the end may destroy it, too.
      this._destroyed = true;
      this.resetProperty(true);
      Declared.POOL.push(this);
    }

    getV(number: number): unknown {
      return number in names ? slots(this)[names[number]] : null;
    }

    setV(number: number, value: unknown): void {
      if (number in names) slots(this)[names[number]] = value;
    }

    /** Children go before the record's own end, which its listeners hear under the old `uniqId`. */
    override resetProperty(destroying = false): void {
      const own = slots(this);
      for (let i = 0; i < otherNames.length; i++) own[otherNames[i]] = otherKinds[i].reset(own[otherNames[i]], destroying);
      for (let i = 0; i < plainNames.length; i++) own[plainNames[i]] = zeros[i];
      super.resetProperty(destroying);
    }
  }
  for (const [i, name] of names.entries()) addAccessors(Declared.prototype, name, kinds[i]);
  return Declared as Result;
}

const slots = (record: object): Record<string, unknown> => record as Record<string, unknown>;

function addAccessors(prototype: object, field: string, kind: Kind): void {
  const stem = capital(field);
  if (kind.kind === 'layered') {
    const read = function (this: object): number {
      return (slots(this)[field] as DPNum | null)?.getV(E_NumDepth.Final) || 0;
    };
    Object.defineProperty(prototype, `${field}V`, { get: read });
  } else if (kind.kind === 'list') {
    const listOf = (owner: object): unknown[] => slots(owner)[field] as unknown[];
    assign(prototype, {
      [`add${stem}`](item: unknown) {
        if (!listOf(this).includes(item)) listOf(this).push(item);
      },
      [`remove${stem}`](item: unknown) {
        const at = listOf(this).indexOf(item);
        if (at >= 0) listOf(this).splice(at, 1);
      },
      [`get${stem}List`]() {
        return listOf(this);
      },
    });
  } else if (kind.kind !== 'value')
    addMapAccessors(prototype, field, stem, kind.kind === 'numbers' ? 0 : null, (kind as Records<Key, unknown>).owned);
}

function addMapAccessors(prototype: object, field: string, stem: string, absent: 0 | null, owned: boolean): void {
  const mapOf = (owner: object): HashMap<Key, unknown> => slots(owner)[field] as HashMap<Key, unknown>;
  const remove = (owner: object, key: Key, destroying: boolean): unknown => {
    const old = mapOf(owner).remove(key);
    if (destroying && owned) destroy(old);
    return old || absent;
  };
  assign(prototype, {
    [`put${stem}`](key: Key, value: unknown) {
      return mapOf(this).put(key, value) || absent;
    },
    [`get${stem}`](key: Key) {
      return mapOf(this).get(key) || absent;
    },
    [`remove${stem}`](key: Key, destroying = false) {
      return remove(this, key, destroying);
    },
    [`get${stem}Keys`]() {
      return mapOf(this).getKeys();
    },
    [`get${stem}Values`]() {
      return mapOf(this).getValues();
    },
    [`clear${stem}Map`](destroying = false) {
      const keys = mapOf(this).getKeys();
      while (keys.length) remove(this, keys[keys.length - 1], destroying);
    },
  });
}
