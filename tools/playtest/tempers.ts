// Players differ in how they answer a few questions.

interface Temper {
  /** He comes on every so many days. */
  readonly rhythm: number;
  /** Does he take whatever is offered first, in place of what serves him best? */
  readonly takesFirst: boolean;
  /** Does he save for what he wants next? */
  readonly saves: boolean;
  /** For how many hours must his main quest stand still before he touches what he has in stock? */
  readonly patience: number;
}
const sensible: Temper = { rhythm: 1, takesFirst: false, saves: true, patience: 0 };

export const TEMPERS: Readonly<Record<string, Temper>> = {
  hasty: { ...sensible, takesFirst: true },
  spender: { ...sensible, saves: false },
  keeper: { ...sensible, patience: 20 },
  guest: { ...sensible, rhythm: 3 },
};
/** Whoever is to play alone. */
export const { TEMPER } = process.env;
const all: typeof TEMPERS = { sensible, ...TEMPERS };
if (TEMPER && !all[TEMPER]) throw new Error(`TEMPER is one of ${Object.keys(all).join(', ')}`);
export const temper = TEMPER ? all[TEMPER] : sensible;
/** The sensible one follows his quests; the others play whatever is open. */
export const isCurious = temper !== sensible;
