// What onlookers do: they call out, cheer and make music.
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { animate, random, type SceneNode } from '../../../engine';

/**
 * Gives an onlooker an endless habit, picked by the name of its node: `process` looks the name up
 * in `HABITS` and runs the entry once, and a name without an entry does nothing. Bubbles and flags
 * keep going through their own animations, notes through a timer bound to the onlooker. Whatever
 * appears is a child of the onlooker, so places are counted from it.
 */
const PICTURES = 'images/battle/map/atmosphere/';
const MUSIC_EVERY_MS = 360;
const SWING = 15;

const somewhere = (one: SceneNode): readonly [number, number] => [(random() - 0.5) * one.width, (random() - 0.5) * one.height];

const HABITS: Readonly<Record<string, (one: SceneNode) => void>> = {
  call_out(one) {
    const bubble = new MyImage(`${PICTURES}call_out`);
    bubble.opacity = 0;
    one.addChild(bubble);
    // Starts itself again at the end, so every round has a new place and a new wait of 3.6 to 9.8
    // seconds.
    const call = (): void => {
      bubble.pos(...somewhere(one));
      animate(bubble, [
        MathUtils.random(3600, 9800) / 1000,
        { set: { opacity: 0, scale: 0 } },
        { to: { opacity: 255, scale: 1.1 }, in: 0.3 },
        { to: { scale: 0.9 }, in: 0.1 },
        { to: { scale: 1 }, in: 0.1 },
        1,
        { to: { opacity: 0 }, in: 0.3 },
        call,
      ]);
    };
    call();
  },
  cheer(one) {
    const flag = assign(new MyImage(`${PICTURES}cheer`), { anchorX: 0.72, anchorY: 0 });
    one.addChild(flag.pos((random() - 0.5) * one.width, 0));
    const to = (angle: number, seconds: number): { to: { angle: number }; in: number } => ({ to: { angle }, in: seconds });
    // Drawn once for each flag: two seconds of waving, then 3 to 3.6 of rest, so flags fall out of
    // step.
    const rest = 3 * (1 + 0.2 * random());
    const swings = [to(SWING, 0.25), to(-SWING, 0.5), to(SWING, 0.5), to(-SWING, 0.5), to(0, 0.25), rest];
    animate(flag, swings, { times: Infinity });
  },
  music(one) {
    ITimer.loop(MUSIC_EVERY_MS, one, () => {
      if (!one.activeInHierarchy) return;
      const note = new MyImage(`${PICTURES}music (${MathUtils.random(1, 5)})`);
      one.addChild(note.pos(...somewhere(one)));
      animate(note, [{ by: { x: MathUtils.random(-128, 128), y: 200 + MathUtils.random(0, 64) }, in: 1.5 }]);
      // Runs beside the climb: 0.9 + 0.6 makes the same 1.5 seconds, so the note is destroyed just
      // as it arrives. Change both together.
      animate(note, [0.9, { to: { opacity: 0 }, in: 0.6 }, () => void note.destroy()]);
    });
  },
};

export class BattleMapAtmosphere {
  /** By the name of the onlooker. */
  static process(one: SceneNode): void {
    HABITS[one.name]?.(one);
  }
}
