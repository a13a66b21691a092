// The kinds of values that remote calls carry. Each checks a value, writes and reads its bytes, and turns it into JSON and
// back. Schemas are put together from them, and the types of requests and replies follow.
import type { RecordKind } from './record';
import { WireKind, type WireReader } from './WireReader';
import type { WireWriter } from './WireWriter';

/**
 * Writer and reader must keep the same bargain. Unless `isStrict` is set, whoever calls `write`
 * has to call `fault` first. Where `isMeasured` is set, `write` does not put the length there
 * itself: `writeMeasured` adds it and `readMeasured` takes it off again.
 */
export interface Kind<V> {
  readonly wire: WireKind;
  /** Stands behind its length in bytes. */
  readonly isMeasured?: boolean;
  /** What is wrong with a value, or null. */
  fault(value: unknown): string | null;
  write(out: WireWriter, value: V): void;
  /** Gives a value without fault, or throws. */
  read(input: WireReader): V;
  /** Plain values need neither. */
  toJson?(value: V): unknown;
  fromJson?(value: unknown): V;
  /** `write` refuses what has a fault. Values of other kinds are checked before. */
  readonly isStrict?: boolean;
  /** What a marked kind was made from. It does the same and is quicker to call. */
  readonly bare?: Kind<V>;
}

/** Marks a field that may be missing. */
export type Optional<V> = Kind<V> & { readonly isOptional: true };

export type ValueOf<K> = K extends Kind<infer V> ? V : never;

/**
 * Null passes, so the result of `fault` can be handed in directly. The strict kinds make a cheap
 * test first and ask `fault` only when it fails; the two tests must agree, since a null from
 * `fault` would let the bad value be written.
 */
export function refuse(fault: string | null): void {
  if (fault) throw new Error(fault);
}

const is =
  (type: string) =>
  (value: unknown): string | null =>
    typeof value === type ? null : `should be a ${type}`;

export const flag: Kind<boolean> = {
  wire: WireKind.Integer,
  isStrict: true,
  fault: is('boolean'),
  write(out, value) {
    if (typeof value !== 'boolean') refuse(flag.fault(value));
    out.byte(value ? 0xff : 0);
  },
  read(input) {
    const byte = input.byte();
    // A byte other than the two that `write` puts out is refused rather than taken for true, so a
    // reader that has lost its place notices.
    if (byte !== 0 && byte !== 0xff) throw new Error(`${byte} is no flag`);
    return byte !== 0;
  },
};

export const real: Kind<number> = {
  wire: WireKind.Real,
  isStrict: true,
  fault: is('number'),
  write(out, value) {
    // NaN and the infinities have the type number too and pass.
    if (typeof value !== 'number') refuse(real.fault(value));
    out.real(value);
  },
  read: (input) => input.real(),
};

export const int: Kind<number> = {
  wire: WireKind.Integer,
  isStrict: true,
  // `Number.isInteger` does not convert: '1', NaN and 1.5 are refused, 1.0 passes.
  fault: (value) => (Number.isInteger(value) ? null : 'should be an integer'),
  write(out, value) {
    if (!Number.isInteger(value)) refuse(int.fault(value));
    out.int(value);
  },
  read: (input) => input.int(),
};

export const uint: Kind<number> = {
  wire: WireKind.Integer,
  isStrict: true,
  fault: (value) => (Number.isInteger(value) && (value as number) >= 0 ? null : 'should be an integer from 0 on'),
  write(out, value) {
    if (!Number.isInteger(value) || value < 0) refuse(uint.fault(value));
    out.uint(value);
  },
  read: (input) => input.uint(),
};

export const text: Kind<string> = {
  wire: WireKind.Length,
  isStrict: true,
  fault: is('string'),
  write(out, value) {
    if (typeof value !== 'string') refuse(text.fault(value));
    out.text(value);
  },
  read: (input) => input.text(),
};

/** Anything that JSON can hold, sent as its text. */
export const json: Kind<unknown> = {
  wire: WireKind.Length,
  // For these `JSON.stringify` gives undefined instead of a text. Null is a JSON value and passes.
  fault: (value) => (value === undefined || typeof value === 'function' ? 'should be a JSON value' : null),
  write: (out, value) => out.text(JSON.stringify(value)),
  read: (input) => JSON.parse(input.text()),
};

export const bytes: Kind<Uint8Array> = {
  wire: WireKind.Length,
  fault: (value) => (value instanceof Uint8Array ? null : 'should be bytes'),
  write: (out, value) => out.block(value),
  read: (input) => input.block(),
  // `btoa` takes characters up to code 255, so each byte becomes one character: 72 and 105 become
  // "Hi", then "SGk=". `Array.from` is needed because the `map` of a typed array could not hold
  // strings.
  toJson: (value) => btoa(Array.from(value, (byte) => String.fromCharCode(byte)).join('')),
  fromJson: (value) => Uint8Array.from(atob(String(value)), (char) => char.charCodeAt(0)),
};

type NumberArray = Int8Array | Uint8Array | Int16Array | Uint16Array | Int32Array | Uint32Array | Float32Array | Float64Array;

/** Numbers of a typed array, as its bytes. */
export const numbers = <T extends NumberArray>(type: new (buffer: ArrayBuffer) => T): Kind<T> => {
  // A view, not a copy. Offset and length matter when the array covers only a part of its buffer:
  // an Int16Array of 2 numbers from byte 4 on gives bytes 4 to 7, not the whole buffer.
  const raw = (value: T): Uint8Array => new Uint8Array(value.buffer, value.byteOffset, value.byteLength);
  // `slice` copies into a buffer that starts at 0. The buffer of a view could hold more than the
  // view does. A length that is no multiple of the element size throws, such as 6 bytes for a
  // Float32Array.
  const from = (value: Uint8Array): T => new type(value.slice().buffer);
  return {
    wire: WireKind.Length,
    fault: (value) => (value instanceof type ? null : 'should be a typed array'),
    write: (out, value) => out.block(raw(value)),
    read: (input) => from(input.block()),
    toJson: (value) => bytes.toJson?.(raw(value)),
    fromJson: (value) => from(bytes.fromJson?.(value) ?? new Uint8Array()),
  };
};

export const date: Kind<Date> = {
  wire: WireKind.Integer,
  // An invalid date has the time NaN, and NaN >= 0 is false, so this refuses it together with
  // dates before 1970, which `uint` could not carry.
  fault: (value) => (value instanceof Date && value.getTime() >= 0 ? null : 'should be a date'),
  write: (out, value) => out.uint(value.getTime()),
  read(input) {
    const value = new Date(input.uint());
    // A number beyond the range of Date, 8.64e15 milliseconds either way, gives an invalid date
    // without throwing.
    if (Number.isNaN(value.getTime())) throw new Error('no date');
    return value;
  },
  toJson: (value) => value.toISOString(),
  // A text that is no date gives an invalid Date here; it is the later call of `fault` that
  // refuses it.
  fromJson: (value) => new Date(value as string | number),
};

const HEX_ID = /^[\da-f]{24}$/i;

/** A database id: 24 hexadecimal digits here, 12 bytes on the way. */
export const objectId: Kind<string> = {
  wire: WireKind.Length,
  fault: (value) => (typeof value === 'string' && HEX_ID.test(value) ? null : 'should be an object id'),
  write: (out, value) => out.block(Uint8Array.from({ length: 12 }, (_, i) => Number.parseInt(value.slice(i * 2, i * 2 + 2), 16))),
  read(input) {
    // Without the padding byte 10 would become "a" instead of "0a" and the digits after it would
    // shift. Capital digits come back as small ones.
    const id = Array.from(input.block(), (byte) => byte.toString(16).padStart(2, '0')).join('');
    if (id.length !== 24) throw new Error('an object id has 12 bytes');
    return id;
  },
};

/** One of some values, sent as its number. */
export function oneOf<const V extends string | number>(members: Readonly<Record<number, V>>): Kind<V> {
  // Turned round for writing: `{ 3: 'ApiError' }` gives 'ApiError' → 3. Keys of objects are
  // strings, hence `Number`. If two numbers share a value, both can be read, but the higher one is
  // written.
  const ids = new Map(Object.entries(members).map(([id, value]) => [value, Number(id)]));
  return {
    wire: WireKind.Integer,
    fault: (value) => (ids.has(value as V) ? null : `should be one of ${[...ids.keys()].join(', ')}`),
    // A value that passed `fault` has a number; the 0 only satisfies the type.
    write: (out, value) => out.uint(ids.get(value) ?? 0),
    read(input) {
      const value = members[input.uint()];
      if (value === undefined) throw new Error('an unknown member');
      return value;
    },
  };
}

/** A value that never changes and is not sent. */
export const always = <const V extends string | number | boolean | null>(value: V): Kind<V> & { readonly literal: V } => ({
  literal: value,
  wire: WireKind.Length,
  fault: (given) => (given === value ? null : `should be ${value}`),
  write: () => {},
  read: () => value,
});

/**
 * The new kind inherits everything from the given one, which stays unmarked and can still serve as
 * a required field elsewhere. `fault` is not loosened: the record that holds the field looks at
 * `isOptional`. `bare` reaches through several marks, so `optional(secret(text))` leads to `text`.
 */
export const optional = <V>(kind: Kind<V>): Optional<V> =>
  Object.assign(Object.create(kind) as Kind<V>, { isOptional: true as const, bare: kind.bare ?? kind });

/** Never shown in logs. */
export const secret = <K extends Kind<unknown>>(kind: K): K =>
  Object.assign(Object.create(kind) as K, { isSecret: true, bare: kind.bare ?? kind });

/** For records that hold themselves. */
export function later<V>(make: () => RecordKind<V>): Kind<V> {
  // Made at the first use, not at the declaration, because a record that names itself does not
  // exist yet while its fields are being put together. Later calls get the same one.
  let made: RecordKind<V> | undefined;
  const kind = (): RecordKind<V> => (made ??= make());
  return {
    wire: WireKind.Block,
    isStrict: true,
    fault: (value) => kind().fault(value),
    write: (out, value) => kind().write(out, value),
    read: (input) => input.nested(() => kind().read(input)),
    toJson: (value) => kind().toJson(value),
    fromJson: (value) => kind().fromJson(value),
  };
}

export function list<V>(entry: Kind<V>): Kind<V[]> {
  const { isStrict = false } = entry;
  return {
    wire: WireKind.Length,
    isMeasured: true,
    isStrict: true,
    fault(value) {
      if (!Array.isArray(value)) return 'should be a list';
      // Faults inside lists add up to a path, such as "[2] [0] should be a string" for a list of
      // lists. Going by index also meets holes, as undefined.
      for (let i = 0; i < value.length; i++) {
        const fault = entry.fault(value[i]);
        if (fault) return `[${i}] ${fault}`;
      }
      return null;
    },
    write(out, value) {
      if (!Array.isArray(value)) refuse('should be a list');
      // The entries follow their count back to back. Even measured ones get no length here, and
      // `read` relies on that.
      out.uint(value.length);
      for (let i = 0; i < value.length; i++) {
        if (!isStrict) refuse(entry.fault(value[i]));
        entry.write(out, value[i]);
      }
    },
    read(input) {
      const values: V[] = [];
      for (let count = input.count(); count > 0; count--) values.push(entry.read(input));
      return values;
    },
    // Without a conversion the same array is handed on, not a copy.
    toJson: (value) => (entry.toJson ? value.map((one) => jsonOf(entry, one)) : value),
    fromJson(value) {
      if (!Array.isArray(value)) throw new Error('should be a list');
      return value.map((one) => fromJson(entry, one));
    },
  };
}

/** A list of fixed kinds, of which those from `optionalFrom` on may be missing. */
export function tuple<const K extends readonly Kind<unknown>[]>(
  entries: K,
  optionalFrom = entries.length,
): Kind<{ -readonly [I in keyof K]: ValueOf<K[I]> }> {
  type V = { -readonly [I in keyof K]: ValueOf<K[I]> };
  return {
    wire: WireKind.Length,
    isMeasured: true,
    fault(value) {
      if (!Array.isArray(value)) return 'should be a list';
      for (const [i, entry] of entries.entries()) {
        // Only undefined counts as missing; null still has to suit its kind. With `optionalFrom`
        // 1, place 0 is required and the others may be left out.
        const fault = value[i] === undefined && i >= optionalFrom ? null : entry.fault(value[i]);
        if (fault) return `[${i}] ${fault}`;
      }
      return null;
    },
    write(out, value) {
      const given = value as readonly unknown[];
      // One flag for each declared place comes first, since missing values leave no bytes: [5,
      // undefined, 7] gives yes, no, yes, then 5 and 7.
      out.flags(entries.map((_, i) => given[i] !== undefined));
      for (const [i, entry] of entries.entries()) if (given[i] !== undefined) entry.write(out, given[i]);
    },
    read(input) {
      const given = input.flags();
      // Places for which no flag came count as missing too.
      if (entries.some((_, i) => i < optionalFrom && !given[i])) throw new Error('a list that is too short');
      // The result has all places, with undefined in the missing ones. Values must be read in the
      // order in which they were written.
      return entries.map((entry, i) => (given[i] ? entry.read(input) : undefined)) as V;
    },
    toJson: (value) => (value as readonly unknown[]).map((one, i) => jsonOf(entries[i], one)),
    fromJson: (value) => (value as unknown[]).map((one, i) => fromJson(entries[i], one)) as V,
  };
}

type Members = Readonly<Record<number, Kind<unknown>>>;

/** A value of one of the members; a record may be of several at once. */
export const union = <M extends Members>(members: M): Kind<ValueOf<M[keyof M]>> => mixture(members, false);

/** A value of all members. */
export const all = <A, B>(first: Kind<A>, second: Kind<B>): Kind<A & B> => mixture({ 0: first, 1: second }, true);

/**
 * `union` and `all` share the format: a count, then for each member a header and its value.
 * `ofAll` decides whether one fitting member is enough.
 */
function mixture<V>(members: Members, ofAll: boolean): Kind<V> {
  const entries = Object.entries(members).map(([id, kind]) => ({ id: Number(id), kind }));
  const fits = (value: unknown): { id: number; kind: Kind<unknown> }[] => {
    const found = entries.filter(({ kind }) => !kind.fault(value));
    // An object may fit several records that know different fields, so it is written once for each
    // and put together again by `read`. Other values need one member, the first that fits in order
    // of number.
    return typeof value === 'object' && value !== null ? found : found.slice(0, 1);
  };
  return {
    wire: WireKind.Block,
    fault(value) {
      const faults = entries.map(({ kind }) => kind.fault(value));
      const wrong = faults.find((fault) => fault);
      // With `ofAll` one fault is enough. Otherwise every member must refuse the value, and the
      // fault of the first is told.
      return wrong && (ofAll || faults.every((fault) => fault)) ? wrong : null;
    },
    write(out, value) {
      const written = fits(value);
      out.uint(written.length);
      for (const { id, kind } of written) {
        // Number and wire kind share one integer, so the wire kind must stay below 4. Member 1
        // with a wire kind of 2 gives 6; `read` gets the member back as floor(6 / 4) = 1.
        out.uint(id * 4 + kind.wire);
        writeMeasured(out, kind, value);
      }
    },
    read(input) {
      let value: unknown;
      const missing = new Set(entries.map(({ id }) => id));
      for (let count = input.count(); count > 0; count--) {
        const header = input.uint();
        const id = Math.floor(header / 4);
        const kind = members[id];
        // Stricter than records, which skip fields they do not know.
        if (!kind) throw new Error('an unknown member of a union');
        missing.delete(id);
        const one = readMeasured(input, kind);
        // Records are merged, {a: 1} and {b: 2} to {a: 1, b: 2}, and the later one wins where both
        // have a key. A list or a plain value replaces what was there.
        value = typeof one === 'object' && one && typeof value === 'object' && value && !Array.isArray(one) ? { ...value, ...one } : one;
      }
      // For a union, as many missing as there are members means that none was read, as with a
      // count of 0.
      if (ofAll ? missing.size : missing.size === entries.length) throw new Error('a missing member of a union');
      return value as V;
    },
    toJson(value) {
      const parts = fits(value).map(({ kind }) => jsonOf(kind, value));
      // Each record gives only the fields it knows, so the parts have to be joined. For a list the
      // first fitting member speaks alone.
      return parts.length > 1 && !Array.isArray(value) ? Object.assign({}, ...parts) : parts[0];
    },
    fromJson(value) {
      const parts: unknown[] = [];
      for (const { kind } of entries) {
        try {
          const part = fromJson(kind, value);
          // Not throwing is no proof that a member fits: kinds without their own `fromJson` return
          // anything unchanged. With text and int as members, the JSON value 5 comes back from
          // `text` as 5, and only its `fault` rules it out.
          if (!kind.fault(part)) parts.push(part);
        } catch {
          // Of another member.
        }
      }
      if (!parts.length) throw new Error('fits no member of a union');
      return (typeof value === 'object' && value && !Array.isArray(value) ? Object.assign({}, ...parts) : parts[0]) as V;
    },
  };
}

export function writeMeasured(out: WireWriter, kind: Kind<unknown>, value: unknown): void {
  if (!kind.isMeasured) {
    kind.write(out, value);
    return;
  }
  // The length is known only after the value is written, so its place is opened first and closed
  // afterwards. Kinds that are not measured, such as `text`, are written as they are.
  const start = out.open();
  kind.write(out, value);
  out.closeLength(start);
}

export function readMeasured(input: WireReader, kind: Kind<unknown>): unknown {
  // The length is dropped, as the kind finds its own end. It must still be consumed, or a list
  // would take it for its count.
  if (kind.isMeasured) input.uint();
  return kind.read(input);
}

/**
 * Null and undefined pass as they are, so `toJson` of a kind need not expect them.
 */
export const jsonOf = (kind: Kind<unknown>, value: unknown): unknown => (kind.toJson && value != null ? kind.toJson(value) : value);

/**
 * Converts but does not check: without a `fromJson` a value of the wrong type passes through.
 * Callers have to ask `fault` afterwards, as `ofJson` and the union do.
 */
export const fromJson = <V>(kind: Kind<V>, value: unknown): V => (kind.fromJson ? kind.fromJson(value) : (value as V));
