/*
 * Lays a hand over a picture of the stick and, in a loop tied to that picture, moves it every
 * frame and fits the place around both.
 */
import { MyImage } from '../../../api/nodes/MyImage';
import { ITimer } from '../../../api/timer/ITimer';
import type { SceneNode } from '../../../engine';

const PERIOD_MS = 3000;
const MARGIN = 88;

/** A hand that draws an eight over the stick, for players who have never held it. */
export function addGuideAni(place: SceneNode): SceneNode {
  const track = new MyImage('images/new_guide/caozuo_1');
  const hand = new MyImage('images/new_guide/caozuo_2');
  const startTime = ITimer.getClientTime();
  track.addChild(hand, 1);
  place.addChild(track, 1);
  ITimer.frameLoop(1, track, () => {
    place.width = track.width + MARGIN;
    place.height = track.height + MARGIN;
    const radius = track.width / 4;
    const turns = (2 * ((ITimer.getClientTime() - startTime) % PERIOD_MS)) / PERIOD_MS;
    const isLeft = turns < 1;
    // The circles run in opposite senses and meet in the middle: with radius r, x is 0 at 0 ms,
    // -2r at 750, 0 at 1500 and 2r at 2250.
    const angle = isLeft ? turns * 2 * Math.PI : Math.PI - (turns - 1) * 2 * Math.PI;
    hand.pos((isLeft ? -radius : radius) + Math.cos(angle) * radius, Math.sin(angle) * radius * 0.8);
  });
  return track;
}
