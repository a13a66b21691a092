// Heroes for a number of seats, each of which may want somebody special. Whoever comes takes the first seat that is free.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { Hero } from '../../data/struct';
import { notTwice } from './unhurried';

export interface PickerRules {
  /** Why the hero cannot take the seat; empty when he can. */
  readonly refuse: (hero: Hero, seat: number) => string;
  /** Said when nobody else fits in. */
  readonly full: string;
}

export class HeroPicker {
  /** A hero for each seat, 0 for an empty one. */
  readonly seats: number[];
  private readonly isMeant = notTwice();

  constructor(
    count: number,
    given: readonly (number | null | undefined)[],
    private readonly rules: PickerRules,
  ) {
    this.seats = Array.from({ length: count }, (_, seat) => Math.max(given[seat] ?? 0, 0));
  }

  get count(): number {
    return this.seats.filter((id) => id > 0).length;
  }

  has(heroId: number): boolean {
    return this.seats.includes(heroId);
  }

  set(heroes: readonly number[]): void {
    this.seats.splice(0, this.seats.length, ...heroes);
  }

  /** Seats the hero, or lets him go. False when he may not come, and the player is told why, or when the tap wasn't meant. */
  toggle(hero: Hero): boolean {
    const { seats, rules } = this;
    const id = hero.configId;
    if (!this.isMeant(id)) return false;
    const seat = this.has(id) ? seats.indexOf(id) : seats.indexOf(0);
    const refusal = this.has(id) ? '' : seat < 0 ? rules.full : rules.refuse(hero, seat);
    if (refusal) {
      SuspendTip.add(refusal);
      return false;
    }
    seats[seat] = seats[seat] ? 0 : id;
    return true;
  }
}
