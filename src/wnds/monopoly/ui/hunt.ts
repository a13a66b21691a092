// The cards of a treasure hunt. The server has chosen what is found; the cards only lead there.
import { MathUtils } from '../../../api/math/MathUtils';
import { SortUtils } from '../../../api/utils/SortUtils';

export enum E_Treasure {
  Best = 1,
  Senior = 2,
  Junior = 3,
}

export const TREASURES = [E_Treasure.Best, E_Treasure.Senior, E_Treasure.Junior];
const CARDS: Readonly<Record<E_Treasure, number>> = { [E_Treasure.Best]: 3, [E_Treasure.Senior]: 4, [E_Treasure.Junior]: 5 };
export const CARD_COUNT = 12;
/** So many equal ones end the hunt. */
export const GOAL = 3;

export class HuntDeck {
  private readonly turned = new Map<E_Treasure, number>();

  constructor(readonly winner: E_Treasure) {}

  count(kind: E_Treasure): number {
    return this.turned.get(kind) ?? 0;
  }

  get isOver(): boolean {
    return this.count(this.winner) >= GOAL;
  }

  /** The next card that is turned: any kind that does not win against the server's will. */
  draw(): E_Treasure {
    const open = TREASURES.filter((kind) => this.count(kind) < (kind === this.winner ? GOAL : GOAL - 1));
    const kind = MathUtils.pick(open);
    this.turned.set(kind, this.count(kind) + 1);
    return kind;
  }

  /** What the other cards hide. */
  rest(): E_Treasure[] {
    const kinds = TREASURES.flatMap((kind) => Array<E_Treasure>(CARDS[kind] - this.count(kind)).fill(kind));
    SortUtils.shuffle(kinds);
    return kinds;
  }
}
