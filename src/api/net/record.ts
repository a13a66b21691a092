// Records of remote calls: named fields with numbers that stay the same for ever, in the order in which they are written. Fields
// that are numbered by their places keep them only if new ones stand last; and only if these are optional, clients of older
// releases are still understood.
import { fromJson, jsonOf, type Kind, type Optional, readMeasured, refuse, type ValueOf, writeMeasured } from './kinds';
import { placeIn, WireKind, type WireReader } from './WireReader';
import type { WireWriter } from './WireWriter';

/** With its number, or numbered by its place among the fields. */
export type Field = readonly [id: number, kind: Kind<unknown>] | Kind<unknown>;
export type Fields = Readonly<Record<string, Field>>;

type KindOf<F> = F extends readonly [number, infer K] ? K : F;
type Simple<T> = { [K in keyof T]: T[K] };
export type RecordOf<F extends Fields> = Simple<
  { -readonly [K in keyof F as KindOf<F[K]> extends Optional<unknown> ? never : K]: ValueOf<KindOf<F[K]>> } & {
    -readonly [K in keyof F as KindOf<F[K]> extends Optional<unknown> ? K : never]?: ValueOf<KindOf<F[K]>>;
  }
>;

type Values = Record<string, unknown>;
interface Property {
  readonly name: string;
  readonly id: number;
  readonly kind: Kind<unknown>;
  readonly isOptional: boolean;
}

/** A property as it lies on the way; one with a single possible value does not travel. */
class Sent implements Property {
  readonly name: string;
  readonly id: number;
  readonly kind: Kind<unknown>;
  readonly isOptional: boolean;
  readonly header: number;
  readonly bare: Kind<unknown>;
  readonly isMeasured: boolean;
  readonly isStrict: boolean;

  constructor(
    { name, id, kind, isOptional }: Property,
    readonly place: number,
  ) {
    this.name = name;
    this.id = id;
    this.kind = kind;
    this.isOptional = isOptional;
    this.header = (FIRST_FIELD + id) * 4 + kind.wire;
    this.bare = kind.bare ?? kind;
    this.isMeasured = kind.isMeasured ?? false;
    this.isStrict = kind.isStrict ?? false;
  }
}

/** Numbers of fields on the way: free keys 0, records that this one extends from 1 on, own fields from 10 on. */
const FIRST_BASE = 1;
const FIRST_FIELD = 10;

const isLiteral = (kind: Kind<unknown>): kind is Kind<unknown> & { readonly literal: unknown } => 'literal' in kind;

let lastNumber = 0;

export class RecordKind<V> implements Kind<V> {
  readonly wire = WireKind.Block;
  readonly isStrict = true;
  private readonly sent: readonly Sent[];
  private readonly byHeader: ReadonlyMap<number, Sent>;
  private readonly literals: Values | null = null;
  /**
   * Most records hold their values in the order of the fields. To go by these values is several times as fast as to ask for each
   * field, above all for those that are not there. It ends with the first record that is another one.
   */
  private isInOrder: boolean;
  private readonly names: ReadonlySet<string>;
  private readonly number = ++lastNumber;
  private readonly required: readonly string[];

  constructor(
    private readonly properties: readonly Property[],
    /** By number: records whose fields this one has too. */
    private readonly bases: readonly (readonly [id: number, kind: RecordKind<unknown>])[] = [],
    /** What further keys hold. */
    private readonly others: Kind<unknown> | null = null,
  ) {
    this.sent = properties.filter(({ kind }) => !isLiteral(kind)).map((one, place) => new Sent(one, place));
    this.byHeader = new Map(this.sent.map((one) => [one.header, one]));
    for (const { name, kind } of properties) if (isLiteral(kind)) (this.literals ??= {})[name] = kind.literal;
    this.isInOrder = !this.literals && !bases.length && !others;
    this.names = new Set([...properties.map((one) => one.name), ...bases.flatMap(([, base]) => [...base.names])]);
    this.required = [...this.sent.filter((one) => !one.isOptional).map((one) => one.name), ...bases.flatMap(([, base]) => base.required)];
  }

  fault(value: unknown): string | null {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) return 'should be a record';
    for (const [, base] of this.bases) {
      const fault = base.fault(value);
      if (fault) return fault;
    }
    for (const { name, kind, isOptional } of this.properties) {
      const given = (value as Values)[name];
      if (isOptional && (given === undefined || given === null)) continue;
      const fault = kind.fault(given);
      if (fault) return `${name}: ${given === undefined ? 'is missing' : fault}`;
    }
    if (this.others)
      for (const name of this.otherKeys(value as Values)) {
        const fault = this.others.fault((value as Values)[name]);
        if (fault) return `${name}: ${fault}`;
      }
    return null;
  }

  write(out: WireWriter, value: V): void {
    if (typeof value !== 'object' || value === null || Array.isArray(value)) refuse(this.fault(value));
    if (this.isInOrder && this.writeInOrder(out, value as Values)) return;
    this.isInOrder = false;
    this.writeOwn(out, value as Values, this.bases.length ? new Set() : null);
  }

  /** False, and nothing is written, when the values lie in another order than the fields. */
  private writeInOrder(out: WireWriter, value: Values): boolean {
    // Others may have fields that a loop over their names does not meet.
    if (Object.getPrototypeOf(value) !== Object.prototype) return false;
    const { sent } = this;
    const start = out.open();
    let count = 0;
    let required = 0;
    let place = 0;
    for (const name in value) {
      while (place < sent.length && sent[place].name !== name) place++;
      if (place === sent.length) return out.back(start);
      const property = sent[place++];
      const given = value[name];
      if (!isGiven(property, given)) continue;
      if (!property.isOptional) required++;
      out.uint(property.header);
      writeField(out, property, given);
      count++;
    }
    if (required < this.required.length) return out.back(start);
    out.close(start, count);
    return true;
  }

  /** `written`: what stands in the bases already. */
  private writeOwn(out: WireWriter, value: Values, written: Set<string> | null): void {
    const start = out.open();
    let count = 0;
    for (const name in this.literals) if (value[name] !== this.literals[name]) refuse(this.fault(value));
    for (const [id, base] of this.bases) {
      if (!base.hasAny(value, written)) {
        refuse(base.fault(value));
        continue;
      }
      out.uint((FIRST_BASE + id) * 4 + WireKind.Block);
      base.writeOwn(out, value, written);
      count++;
    }
    for (const property of this.sent) {
      const given = value[property.name];
      const isWritten = written?.has(property.name);
      if (isWritten || !isGiven(property, given)) {
        if (isWritten || !property.isOptional) refuse(property.kind.fault(given));
        continue;
      }
      out.uint(property.header);
      writeField(out, property, given);
      written?.add(property.name);
      count++;
    }
    if (this.others)
      for (const name of this.otherKeys(value)) {
        refuse(this.others.fault(value[name]));
        out.uint(this.others.wire);
        out.text(name);
        writeMeasured(out, this.others, value[name]);
        count++;
      }
    out.close(start, count);
  }

  private hasAny(value: Values, written: ReadonlySet<string> | null): boolean {
    return (
      this.sent.some((one) => isGiven(one, value[one.name]) && !written?.has(one.name)) ||
      this.bases.some(([, base]) => base.hasAny(value, written))
    );
  }

  private otherKeys(value: Values): string[] {
    return Object.keys(value).filter((name) => !this.names.has(name) && value[name] !== undefined);
  }

  read(input: WireReader): V {
    const value = this.readOwn(input);
    for (const name of this.required) if (value[name] === undefined) throw new Error(`${name}: is missing`);
    return value as V;
  }

  private readOwn(input: WireReader): Values {
    const value: Values = this.literals ? { ...this.literals } : {};
    const { sent } = this;
    let next = 0;
    for (let count = input.count(); count > 0; count--) {
      const header = input.uint();
      // Mostly they come in the order in which they are declared.
      while (next < sent.length && sent[next].header !== header) next++;
      const property = next < sent.length ? sent[next] : this.byHeader.get(header);
      if (property) {
        if (property.isMeasured) input.uint();
        value[property.name] = property.bare.read(input);
        next = property.place + 1;
      } else this.readOther(input, header, value);
    }
    return value;
  }

  private readOther(input: WireReader, header: number, value: Values): void {
    const number = Math.floor(header / 4);
    const base = this.bases.find(([id]) => id === number - FIRST_BASE)?.[1];
    if (base) Object.assign(value, base.readOwn(input));
    else if (number === 0) {
      const name = input.text();
      if (this.others) setOwn(value, name, readMeasured(input, this.others));
      else input.skip(header % 4, placeIn(this.number, header));
    } else input.skip(header % 4, placeIn(this.number, header));
  }

  toJson(value: V): unknown {
    const given = value as Values;
    const result: Values = {};
    for (const [, base] of this.bases) Object.assign(result, base.toJson(given));
    for (const { name, kind } of this.properties) if (given[name] !== undefined) result[name] = jsonOf(kind, given[name]);
    if (this.others) for (const name of this.otherKeys(given)) setOwn(result, name, jsonOf(this.others, given[name]));
    return result;
  }

  fromJson(json: unknown): V {
    if (typeof json !== 'object' || json === null) throw new Error('should be a record');
    const given = json as Values;
    const result: Values = {};
    for (const [, base] of this.bases) Object.assign(result, base.fromJson(given));
    for (const { name, kind, isOptional } of this.properties)
      if (given[name] !== undefined && !(isOptional && given[name] === null)) result[name] = fromJson(kind, given[name]);
    if (this.others) for (const name of this.otherKeys(given)) setOwn(result, name, fromJson(this.others, given[name]));
    return result as V;
  }

  /** A copy for logs, without what is secret. */
  masked(value: V): unknown {
    const secrets = [this, ...this.bases.map(([, base]) => base)].flatMap(({ properties }) =>
      properties.filter(({ kind }) => 'isSecret' in kind),
    );
    return { ...value, ...Object.fromEntries(secrets.map(({ name }) => [name, '***'])) };
  }

  has(name: string): boolean {
    return this.names.has(name);
  }

  /** The same record with other properties, in itself and in all that it extends. */
  map<W>(change: (property: Property) => Property | null): RecordKind<W> {
    return new RecordKind(
      this.properties.flatMap((one) => change(one) ?? []),
      this.bases.map(([id, base]) => [id, base.map(change)] as const),
      this.others,
    );
  }
}

/** Null counts only where it is a value. */
const isGiven = ({ kind }: Property, value: unknown): boolean => value !== undefined && (value !== null || !kind.fault(null));

function writeField(out: WireWriter, { bare, isMeasured, isStrict }: Sent, value: unknown): void {
  if (!isStrict) refuse(bare.fault(value));
  if (isMeasured) writeMeasured(out, bare, value);
  else bare.write(out, value);
}

/** Names come from outside: "__proto__" is a name like any other. */
function setOwn(record: Values, name: string, value: unknown): void {
  Object.defineProperty(record, name, { value, enumerable: true, configurable: true, writable: true });
}

export function record<const F extends Fields>(fields: F): RecordKind<RecordOf<F>>;
export function record<const F extends Fields, B>(fields: F, base: RecordKind<B>): RecordKind<RecordOf<F> & B>;
export function record(fields: Fields, base?: RecordKind<unknown>): RecordKind<unknown> {
  return new RecordKind(propertiesOf(fields), base ? [[0, base]] : []);
}

/** A record whose further keys all hold the same kind of value. */
export const open = <const F extends Fields, V>(fields: F, others: Kind<V>): RecordKind<RecordOf<F> & Record<string, V | unknown>> =>
  new RecordKind(propertiesOf(fields), [], others);

function propertiesOf(fields: Fields): Property[] {
  return Object.entries(fields).map(([name, field], place) => {
    const [id, kind] = Array.isArray(field) ? (field as [number, Kind<unknown>]) : [place, field as Kind<unknown>];
    return { name, id, kind, isOptional: 'isOptional' in kind };
  });
}

export const pick = <V, K extends keyof V & string>(kind: RecordKind<V>, ...names: K[]): RecordKind<Pick<V, K>> =>
  kind.map((one) => (names.includes(one.name as K) ? one : null));

export const omit = <V, K extends keyof V & string>(kind: RecordKind<V>, ...names: K[]): RecordKind<Omit<V, K>> =>
  kind.map((one) => (names.includes(one.name as K) ? null : one));

export const partial = <V>(kind: RecordKind<V>): RecordKind<Partial<V>> => kind.map((one) => ({ ...one, isOptional: true }));

/** The target with some of its fields replaced: two records, the new fields first. */
export function overwrite<V, W>(target: RecordKind<V>, fields: RecordKind<W>): Kind<Omit<V, keyof W> & W> {
  const rest = target.map<object>((one) => (fields.has(one.name) ? null : one));
  return {
    wire: WireKind.Length,
    isMeasured: true,
    fault: (value) => fields.fault(value) ?? rest.fault(value),
    write(out, value) {
      fields.write(out, value);
      rest.write(out, value);
    },
    read: (input) => ({ ...fields.read(input), ...rest.read(input) }) as Omit<V, keyof W> & W,
    toJson: (value) => Object.assign({}, rest.toJson(value), fields.toJson(value)),
    fromJson: (value) => ({ ...rest.fromJson(value), ...fields.fromJson(value) }) as Omit<V, keyof W> & W,
  };
}
