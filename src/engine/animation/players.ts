import { report } from '../core/errors';

/** Something shown that moves by itself. */
export interface Player {
  step(dt: number): void;
}

/** A step of the frame that moves all of these on. */
export function stepping(players: ReadonlySet<Player>): (dt: number) => void {
  return (dt) => {
    for (const player of players) {
      try {
        player.step(dt);
      } catch (error) {
        report(error);
      }
    }
  };
}
