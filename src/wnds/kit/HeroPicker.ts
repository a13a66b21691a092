// Heroes for a number of seats, each of which may want somebody special. Whoever comes takes the first seat that is free.

import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import type { Hero } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { notTwice } from './unhurried';

export interface PickerRules {
  /** Why the hero cannot take the seat; empty when he can. */
  readonly refuse: (hero: Hero, seat: number) => string;
  /** Said when nobody else fits in. */
  readonly full: string;
}

const FAINT = 110;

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

  /** Why he may not come now; empty for whoever may, and for those who are there. */
  private refusalOf(hero: Hero): string {
    const seat = this.seats.indexOf(0);
    return this.has(hero.configId) ? '' : seat < 0 ? this.rules.full : this.rules.refuse(hero, seat);
  }

  /** The card of somebody who may not come now is faint. */
  shade(card: SceneNode, hero: Hero): void {
    card.opacity = this.refusalOf(hero) ? FAINT : 255;
  }

  /** Seats the hero, or lets him go. False when he may not come, and the player is told why, or when the tap wasn't meant. */
  toggle(hero: Hero): boolean {
    const { seats } = this;
    const id = hero.configId;
    if (!this.isMeant(id)) return false;
    const refusal = this.refusalOf(hero);
    if (refusal) {
      SuspendTip.add(refusal);
      return false;
    }
    if (this.has(id)) seats[seats.indexOf(id)] = 0;
    else seats[seats.indexOf(0)] = id;
    return true;
  }
}
