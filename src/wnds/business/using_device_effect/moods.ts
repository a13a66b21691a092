// What floats through a hall and means nothing: ghosts in the ability chamber, steam in the bath and next door, and weightless
// things in the gravity chamber.
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { RichText, random, type SceneNode } from '../../../engine';
import { E_BIZConfig, E_BIZVenueType, E_BIZWndZIndex } from '../../../shared/enums';
import type { BusinessScreen } from '../layers/BusinessScreen';
import { addAni, addImage, bob, by, every, forever, loadPrefab, once, passing, put, type Step, swing, to } from '../scenery/props';

/**
 * Starts the endless decoration of a hall, chosen by hall type through `MOODS` and set going once
 * by `init`. Ghosts are rolled for at a steady beat, three steam clouds drift to and fro for good,
 * and spirits cross the gravity chamber one after another. Timers and loaded nodes are given the
 * scene or the layer above it as their owner. Nothing here reads or changes the state of customers
 * or devices.
 */
const ABOVE_ALL = E_BIZConfig.CustomerMaxZIndex + 100;
const FIGURE_MS = 3000;
/**
 * Rolled for each kind on its own every three seconds, so a kind appears about every 15 seconds on
 * average.
 */
const FIGURE_CHANCE = 0.2;
const FADE = to({ opacity: 0 }, 0.2);
const TIP_MS = 6000;
const REAPER_MS = 20_000;

/**
 * A random value within `half` on either side: `around(0, 200)` lies between -200 and 200.
 */
const around = (middle: number, half: number): number => middle + half * (2 * random() - 1);

/** What each kind of figure does with its life, looking left (−1) or right (1). */
const FIGURES: Readonly<Record<string, (facing: number) => Step>> = {
  ability_no_face(facing) {
    // Walks 2 to 3 seconds at 30 to 50 units a second. With 2.5 seconds and a speed of 40 it
    // covers 100 units, and the fade starts at 2.3 so that both end together.
    const seconds = 2 + random();
    return { all: [[by({ x: facing * seconds * MathUtils.random(30, 50) }, seconds)], [seconds - 0.2, FADE]] };
  },
  ability_ghost: () => ({ steps: [2, FADE] }),
  // Rising takes as long as the wait and the fade together, 2.2 seconds, so it is still moving
  // when it vanishes.
  ability_shout: () => ({ all: [[by({ y: 66 }, 2.2)], [2, FADE]] }),
};

export class ShowVenueAbility {
  static init({ scene }: BusinessScreen): void {
    for (const [name, live] of Object.entries(FIGURES)) {
      const appear = (): void => {
        const [y, scaleX] = [around(0, 200), random() < 0.5 ? -1 : 1];
        // The lower a figure stands, the higher its z-index, so nearer ones cover those farther
        // back. `scaleX` doubles as the direction it walks in.
        const placing = { x: around(0, 550), y, scaleX, zIndex: ABOVE_ALL + 1.5 * scene.venueActor.height - y };
        addAni(scene, `business/venue_mood/${name}`, 100, placing, { done: (figure) => figure && passing(figure, live(scaleX)) });
      };
      // The extra delay of up to a second keeps the kinds from appearing on the same beat.
      every(FIGURE_MS, scene, () => random() < FIGURE_CHANCE && ITimer.once(1000 * random(), scene, appear));
    }
  }
}

interface Steam {
  readonly gapMs: number;
  readonly left: number;
  readonly right: number;
  readonly y: number;
  readonly startX: () => number;
}

/**
 * Releases three clouds, `gapMs` apart, each with its own picture. Every cloud then drifts from
 * edge to edge for as long as it exists.
 */
function steam(scene: SceneNode, { gapMs, left, right, y, startX }: Steam): void {
  const drift = (cloud: SceneNode): void => {
    // Heads for the far side, 20 to 30 units past the edge: with a left edge of -736, a cloud at x
    // 400 goes to about -760, and from there back to the right.
    const x = cloud.x > 0 ? left - MathUtils.random(20, 30) : right + MathUtils.random(20, 30);
    // Dividing the distance by a speed of 30 to 50 units a second keeps the pace alike for short
    // and long ways. The callback then starts the next crossing.
    once(cloud, to({ x, y: around(y, 10) }, Math.abs(x - cloud.x) / MathUtils.random(30, 50)), () => drift(cloud));
  };
  for (const k of [0, 1, 2])
    ITimer.once(k * gapMs, scene, () => {
      const placing = { name: 'steam', x: startX(), y: around(y, 10), opacity: 0, zIndex: ABOVE_ALL };
      const cloud = addImage(scene, `images/business/venue/bath_room/wenquan_wuqi_${k + 1}`, placing);
      once(cloud, to({ opacity: 255 }, 3));
      // Drifting starts along with the fade-in, not after it.
      drift(cloud);
    });
}

export class ShowVenueBathroom {
  static init({ scene }: BusinessScreen): void {
    steam(scene, { gapMs: 1000, left: -736, right: 735, y: 228, startX: () => MathUtils.random(-736, 735) });
  }
}

export class ShowVenueTherapyRoom {
  static init({ scene, layers }: BusinessScreen): void {
    const hud = layers[E_BIZWndZIndex.UI];
    // All clouds enter at the left edge here, whereas those of the bath start anywhere across the
    // hall.
    steam(scene, { gapMs: TIP_MS, left: -750, right: 760, y: 218, startX: () => -750 });
    const tell = (tip: SceneNode): void => {
      assign(NodeUtils.need(tip, 'text', RichText), { text: '隔壁温泉室的水蒸气又飘过来啦...' });
      // The tip is readable for 2 seconds and fades during a third.
      passing(put(hud, tip, { zIndex: ABOVE_ALL + 2 }), 2, to({ opacity: 0 }, 1));
    };
    ITimer.once(TIP_MS, hud, () => loadPrefab('ui/com/venue_tip_common_1', hud, tell));
  }
}

export class ShowVenueGravity {
  /** Now and then one of the chamber's spirits glides through. */
  static init({ scene }: BusinessScreen): void {
    const glide = (): void =>
      ShowVenueGravity.addSiShen(scene, MathUtils.random(2, 6), (figure) => {
        assign(figure, { x: 700, y: around(100, 150), opacity: 0, zIndex: ABOVE_ALL });
        // The crossing takes 16 seconds, and the fades with the 14 seconds between them fill the
        // same time. As the next spirit is sent after 20, one has normally left before another
        // comes.
        passing(figure, { all: [[by({ x: -1400, y: -500 }, 16)], [to({ opacity: 220 }, 1), 14, to({ opacity: 0 }, 1)]] });
      });
    glide();
    every(REAPER_MS, scene, glide);
  }

  /**
   * Loads one of the spirits and layers its motions: the body bobs, its parts rock, and the outer
   * node is left free for `send` to move.
   */
  static addSiShen(parent: SceneNode, number: number, send: (figure: SceneNode) => unknown): void {
    loadPrefab(`business/gravity/gravity_si_shen_${number}`, parent, (figure) => {
      const [body] = put(parent, figure).children;
      forever(body, bob(18, 0.618));
      ShowVenueGravity.initSiShenAni(body);
      send(figure);
    });
  }

  /** Its parts rock, each in its own time. */
  static initSiShenAni(body: SceneNode): void {
    for (const [i, part] of body.children.entries()) {
      // The two parts named here turn by just 3 degrees, the others by 12.
      const angle = part.name === 'shenti' || part.name === 'tou' ? 3 : 12;
      // The time grows with the index, 0.6 for the first part and 0.9 for the third, so they fall
      // out of step.
      forever(part, swing({ angle }, { angle: -angle }, 0.6 + 0.15 * i));
    }
  }
}

/** By the type of the hall; the fighting hall has none. */
export const MOODS: Partial<Record<number, { init(screen: BusinessScreen): void }>> = {
  [E_BIZVenueType.GravityChamber]: ShowVenueGravity,
  [E_BIZVenueType.AbilityChamber]: ShowVenueAbility,
  [E_BIZVenueType.Bathroom]: ShowVenueBathroom,
  [E_BIZVenueType.TherapyRoom]: ShowVenueTherapyRoom,
};
