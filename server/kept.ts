// What a player's deeds leave for the next ones and his record has no field for: a run that was paid and has not ended yet, or the
// part of an income that does not make a whole coin. It lies beside him in the players' file and outlasts the server.
import type { Player } from '../src/data/struct';
import type { Role } from './Roles';

type Notes = Record<string, unknown>;
const notes = new WeakMap<Player, Notes>();

export function notesOf(player: Player): Notes {
  const own = notes.get(player) ?? {};
  notes.set(player, own);
  return own;
}

/** One note for each player, plain data only. */
export class Kept<T> {
  constructor(private readonly name: string) {}

  get(player: Player): T | undefined {
    return notesOf(player)[this.name] as T | undefined;
  }

  set(player: Player, value: T): void {
    notesOf(player)[this.name] = value;
  }

  delete(player: Player): void {
    delete notesOf(player)[this.name];
  }
}

/** What a new login has cut off: each kind of deed that takes two requests gives back or ends its own. */
export const cutOff: ((role: Role) => unknown)[] = [];

const remainders = new Kept<Record<string, number>>('remainders');

/** The whole part of an income; the rest is added when the same source pays the next time. */
export function wholePart(player: Player, source: string, amount: number): number {
  const rests = remainders.get(player) ?? {};
  const exact = amount + (rests[source] ?? 0);
  // Sums of fractions come close to a whole number from below.
  const whole = Math.floor(exact + 1e-6);
  rests[source] = Math.max(exact - whole, 0);
  remainders.set(player, rests);
  return whole;
}
