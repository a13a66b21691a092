// Guests and heroes who want to be won stroll before the mansion along a smooth curve without end.
import { CatmullRom } from '../../../../api/graphics/CatmullRom';
import { MathUtils } from '../../../../api/math/MathUtils';
import { Vec2 } from '../../../../api/math/Vec2';
import type { SBIZActor, SBIZMansionRandomMove } from '../../../../data/struct_business';
import { Vector2 } from '../../../../engine';
import { BIZMove } from '../BIZMove';
import { BIZMansion } from './BIZMansion';

/** Guests rest at the end of each stretch. */
const REST_MS = [1618, 3000] as const;
const place = new Vec2();

/** Begins the next stretch: the first one where the actor stands, the others where the last one ended. */
export function resetRandomMovePathForStrollInFloor1(actor: SBIZActor, walk: SBIZMansionRandomMove): void {
  const { movePath } = walk;
  const oldest = movePath.shift();
  if (oldest) movePath.push(BIZMansion.randomWalkPos(oldest));
  else for (let i = 0; i < 4; i++) movePath.push(i === 1 ? new Vector2(actor.x, actor.y) : BIZMansion.randomWalkPos(new Vector2()));
  walk.curMoved = 0;
  walk.moveDistance = CatmullRom.get12DistanceFor4Point(movePath) || 2;
}

/** One step of it. */
export function updatePathForStrollInFloor1(actor: SBIZActor, walk: SBIZMansionRandomMove): void {
  const { npc, world } = actor;
  if (!walk.movePath.length) resetRandomMovePathForStrollInFloor1(actor, walk);
  walk.curMoved += BIZMove.getStepLength(actor);
  if (walk.curMoved > walk.moveDistance) {
    if (npc) {
      npc.stopStandTime ||= world.gameTime + MathUtils.random(...REST_MS);
      if (npc.stopStandTime >= world.gameTime) return;
      npc.stopStandTime = 0;
    }
    resetRandomMovePathForStrollInFloor1(actor, walk);
  }
  const { x, y } = CatmullRom.getPoint(walk.movePath, 1, walk.curMoved / walk.moveDistance, place);
  BIZMove.face(actor, x);
  actor.x = x;
  actor.y = y;
}
