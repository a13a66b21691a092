// Reads the parameters of table rows into the records of skills, in the order in which the fields are named:
//     row({ count: whole, _1: unread, speed: perStep, powerRate: rate })
// A long row may stand in several parts.
import { DPNum } from '../../../../api/struct/DPNum';
import { E_BattleConfig, E_NumDepth } from '../../../../shared/enums';

type Convert = (value: number) => number;

export const whole: Convert = (value) => value;
/** Of world time, as the tables have it. */
export const ms = whole;
/** Tables hold shares over 10000. */
export const rate: Convert = (value) => value / E_BattleConfig.PERCENT_BASE;
/** A speed a second, for what a skill moves itself. */
export const perStep: Convert = (value) => value / E_BattleConfig.WORLD_FPS;
/** A diameter as a radius. */
export const half: Convert = (value) => value / 2;
export const radians: Convert = (degrees) => (degrees * Math.PI) / 180;
/** What stands in for a 0 and for a missing parameter. */
export const or =
  (fallback: number, convert: Convert = whole): Convert =>
  (value) =>
    convert(value || fallback);
/** Keeps the place of a parameter that nobody needs: `_3: unread`. */
export const unread = null;

/** What a row does to a skill. `by` is the hero, player or monster who has it. */
export type Apply<S, A> = (by: A, skill: S, param: readonly number[]) => void;

/** Numbers and layered numbers, but not the final values of the latter. */
export type NumberOf<S> = {
  [K in keyof S]: S[K] extends number | DPNum ? (K extends `${infer F}V` ? (F extends keyof S ? never : K) : K) : never;
}[keyof S];
type Columns<S> = { readonly [K in Exclude<NumberOf<S>, 'uniqId'>]?: Convert } & { readonly [K in `_${number}`]?: typeof unread };

/** Sets the fields. */
export const row = <S>(...columns: Columns<S>[]): Apply<S, unknown> => reader(columns, false);

/** Adds to them. */
export const more = <S>(...columns: Columns<S>[]): Apply<S, unknown> => reader(columns, true);

/** For rows that change nothing here. */
export const none = (): void => {};

/** By how much a radius grows with an area that grows by this share. */
export const growth = (share: number): number => Math.sqrt(1 + rate(share));

const raiseBy =
  (part: (share: number) => number) =>
  <S>(...fields: NumberOf<S>[]): Apply<S, unknown> =>
  (_by, skill, [share = 0]) => {
    for (const field of fields) put(skill, field, current(skill[field] as number | DPNum) * part(share), true);
  };
/** Adds a share of what the fields are. */
export const raise = raiseBy(rate);
/** The same for an area, given by its lengths. */
export const enlarge = raiseBy((share) => growth(share) - 1);

/** For rows that do more than one thing. */
export const all =
  <S, A>(first: Apply<S, NoInfer<A>>, then: Apply<S, A>): Apply<S, A> =>
  (by, skill, param) => {
    first(by, skill, param);
    then(by, skill, param);
  };

const current = (number: number | DPNum): number => (typeof number === 'number' ? number : number.getV(E_NumDepth.Final));

/**
 * Replaces what a table has given to a field, or adds to it. Who listens to a layered number hears of it at the end of the step: the
 * views of a skill begin to listen only after its first row.
 */
export function put<S>(skill: S, field: NumberOf<S>, value: number, adds = false): void {
  const number = skill[field] as number | DPNum;
  if (typeof number === 'number') {
    (skill as Record<PropertyKey, number>)[field] = adds ? number + value : value;
    return;
  }
  if (!adds) number.clearSender(E_NumDepth.Config);
  const sender = number.addSender(E_NumDepth.Config, DPNum.defaultValueSender);
  if (sender) sender.param = value;
}

function reader<S>(columns: Columns<S>[], adds: boolean): Apply<S, unknown> {
  const fields = columns.flatMap((part) => Object.entries<Convert | null | undefined>(part)) as [NumberOf<S>, Convert | null][];
  return (_by, skill, param) => {
    for (const [i, [field, convert]] of fields.entries()) if (convert) put(skill, field, convert(param[i] ?? 0), adds);
  };
}
