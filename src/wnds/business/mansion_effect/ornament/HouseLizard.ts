// A lizard that darts across the front of the house every few minutes, hides for a moment, and runs on.

import { MathUtils } from '../../../../api/math/MathUtils';
import { Skeleton } from '../../../../api/nodes/ani/Skeleton';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import { SBIZHouseLizard } from '../../../../data/struct_business';
import { type SceneNode, Vector2 } from '../../../../engine';
import { E_BIZVenueType } from '../../../../shared/enums';
import { SDVenue } from '../../../../shared/server_data/SDVenue';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { everyFrame, put } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { pointIn, putOnWay } from './paths';

/** The zones that its two runs lead through; the first of each only gives the direction from which it comes. */
const LEGS = [
  ['prev', 'born', 'ctrl_1', 'ctrl_2'],
  ['prev_2', 'ctrl_3', 'ctrl_4', 'exit'],
];
const HIDE_MS = 5000;
/** Its picture looks so many degrees upwards. */
const DRAWN_AT = 36;
/** It looks along so much of the way behind it. */
const BEHIND = 0.025;

/**
 * The pause between two outings, in world time: three minutes, or one second when the lizard is
 * forced to show.
 */
const restMs = (): number => (E_ME_Show.HouseLizard ? 1000 : 180_000);

export class HouseLizard {
  static init(map: SceneNode): void {
    const isDue = (): unknown => E_ME_Show.HouseLizard || SDVenue.isVenueOpen(MyServer.sdPlayer, E_BIZVenueType.FightHall);
    MansionEffect.showWhen(map, isDue, () => setUp(NodeUtils.need(map, 'house_lizard')));
  }
}

function setUp(wall: SceneNode): void {
  const { world } = MansionEffect.wnd.scene.venueActor;
  // The run lives in the effect record and not in this function, so a new setup finds state, times
  // and points as they were. The array below holds the same vectors as the record, and begin
  // changes them in place.
  const run = (MansionEffect.effect.houseLizard ??= SBIZHouseLizard.create());
  const way = (['prePos', 'startPos', 'ctrlPos', 'endPos'] as const).map((name) => (run[name] ??= new Vector2()));
  // An outing that fell due before the setup is put off by a whole rest, so the lizard doesn't
  // dart out the moment the map appears.
  if (world.gameTime >= run.nextCreateTime) run.nextCreateTime = world.gameTime + restMs();

  // Legs count from 1 because state 0 means resting. The time may lie ahead: the second leg is
  // begun with now + HIDE_MS.
  const begin = (leg: number, time: number): void => {
    assign(run, { state: leg, stateStartTime: time, stateEndTime: time + 3600 + MathUtils.random(0, 600) });
    for (const [i, zone] of LEGS[leg - 1].entries()) pointIn(NodeUtils.need(wall, zone), way[i]);
  };
  const step = (lizard: SceneNode): void => {
    const now = world.gameTime;
    if (!run.state && now >= run.nextCreateTime) begin(1, now);
    // A leg from 10,000 to 13,600 stands at 0.5 when the time is 11,800. While the lizard hides,
    // the share is negative: it stays invisible, and neither branch for a finished leg applies.
    const share = (now - run.stateStartTime) / (run.stateEndTime - run.stateStartTime);
    lizard.active = run.state > 0 && share >= 0 && share <= 1;
    if (lizard.active) crawl(lizard, way, share);
    else if (run.state === 1 && share > 1) begin(2, now + HIDE_MS);
    else if (run.state === 2 && share > 1) assign(run, { state: 0, nextCreateTime: now + restMs() });
  };
  const loaded = MansionEffect.countLoad();
  const arrive = (lizard: Skeleton | null): void => {
    // Reported before the check for null, so a skeleton that fails to load doesn't leave the load
    // count waiting.
    loaded();
    if (!lizard) return;
    put(wall, lizard, { name: 'lizard', active: false }).play(0);
    // Tied to the wall because step itself switches the lizard on and off and has to go on while
    // it is inactive.
    everyFrame(wall, () => step(lizard));
  };
  Skeleton.createAsync('mansion/bi_hu/Bihu', arrive, wall);
}

function crawl(lizard: SceneNode, way: readonly Vector2[], share: number): void {
  // Placed a little way back first, just to read that position; the second placing is the one that
  // is seen. At the start of a leg the share behind is -0.025, which continues the curve backwards
  // past its first visible point.
  putOnWay(lizard, way, share - BEHIND, 1);
  const { stance } = lizard;
  const { x, y } = stance;
  putOnWay(lizard, way, share, 1);
  // Equal steps in x and y give 45 degrees, less 36 makes 9. x and y had to be taken out of stance
  // before the second placing, since stance then tells the new position.
  lizard.angle = (Math.atan2(stance.y - y, stance.x - x) * 180) / Math.PI - DRAWN_AT;
  // Raised after the angle is taken, so the lift doesn't count as part of the movement.
  lizard.y += lizard.height / 2;
}
