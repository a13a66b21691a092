// Heroes by seat, as an editor shows them while the server hears of each change.
import { MyServer } from '../../../data/MyServer';

const EMPTY = -1;

export class Formation {
  /** Ids of heroes, -1 for an empty seat. */
  readonly seats: number[];

  constructor(
    count: number,
    private readonly changed: () => unknown,
  ) {
    this.seats = Array<number>(count).fill(EMPTY);
  }

  /** What lies beyond the last seat is left out. */
  take(heroes: readonly (number | null)[]): void {
    for (const seat of this.seats.keys()) this.seats[seat] = (heroes[seat] ?? 0) > 0 ? Number(heroes[seat]) : EMPTY;
  }

  takeTeam(teamId: number): void {
    const team = MyServer.sdPlayer.heroMgr.getHeroTeam(teamId);
    this.take([...this.seats.keys()].map((seat) => team?.getHero(seat) ?? EMPTY));
  }

  has = (heroId: number): boolean => this.seats.includes(heroId);

  get heroes(): number[] {
    return this.seats.filter((id) => id > 0);
  }

  /** Shows the change at once. What the server refuses goes back, seat by seat: others may have changed meanwhile. */
  async change(changes: Readonly<Record<number, number>>, save: () => Promise<boolean>): Promise<boolean> {
    const { seats } = this;
    const before = Object.keys(changes).map((seat) => [Number(seat), seats[Number(seat)]] as const);
    for (const [seat, id] of Object.entries(changes)) seats[Number(seat)] = id;
    this.changed();
    const isSaved = await save();
    if (!isSaved) {
      for (const [seat, id] of before) if (seats[seat] === changes[seat]) seats[seat] = id;
      this.changed();
    }
    return isSaved;
  }

  clear(heroId: number, save: () => Promise<boolean>): Promise<boolean> {
    return this.change({ [this.seats.indexOf(heroId)]: EMPTY }, save);
  }
}

/** Differs for any two battle teams that would fight differently. */
export function teamKey(): string {
  const { heroMgr } = MyServer.sdPlayer;
  return `${heroMgr.onBattleTeam}:${heroMgr.getHeroTeam(heroMgr.onBattleTeam)?.getHeroValues()}`;
}

/** `heroes` for the first seats; the others of the team stay as they are. */
export async function saveTeam(teamId: number, heroes: readonly number[]): Promise<boolean> {
  const stored = MyServer.sdPlayer.heroMgr.getHeroTeam(teamId);
  const last = Math.max(-1, ...(stored?.getHeroKeys() ?? []));
  const rest = Array.from({ length: Math.max(0, last + 1 - heroes.length) }, (_, i) => stored?.getHero(heroes.length + i) || EMPTY);
  const reply = await MyServer.deliver('hero/SaveHeroTeam', { teamId, heroIdArr: [...heroes, ...rest] });
  return !!reply.isSucc;
}
