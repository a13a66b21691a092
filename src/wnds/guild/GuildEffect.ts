// What moves on the guild's map for ever: the merchant's cart, an aeroplane, clouds.
import { animate, random, type SceneNode } from '../../engine';

/**
 * Shared by all the motions here: they repeat without end, so each sequence has to finish where it
 * began.
 */
const FOREVER = { times: Infinity };

export class GuildEffect {
  static setGuildStoreCarEffect(car: SceneNode, shadow: SceneNode): void {
    // Both end points are taken from the position at the time of the call, so the cart should be
    // at rest then.
    animate(
      car,
      [
        { to: { y: car.y + 10 }, in: 2 },
        { to: { y: car.y }, in: 2 },
      ],
      FOREVER,
    );
    // Takes 2 seconds each way like the cart, and shrinks while the cart rises. It returns to
    // scale 1, not to the scale it had before.
    animate(
      shadow,
      [
        { to: { scale: 0.9, y: shadow.y + 5 }, in: 2 },
        { to: { scale: 1, y: shadow.y }, in: 2 },
      ],
      FOREVER,
    );
  }

  /** It rises, flies away to the right, comes back from the left and lands, within 45 seconds. */
  static setGuildMovingAirPlane(plane: SceneNode, shadow: SceneNode, { width, height }: SceneNode): void {
    const { x, y } = plane;
    const { scale } = shadow;
    animate(
      plane,
      [
        { to: { y: y + 100 }, in: 2.5, ease: 'sineOut' },
        { to: { x: width, y: -height / 2 }, in: 5 },
        10,
        { set: { x: -width, y: height / 2 } },
        { to: { x, y: y + 100 }, in: 5 },
        0.5,
        { to: { y }, in: 2, ease: 'sineIn' },
        20,
      ],
      FOREVER,
    );
    // Has to last as long as the plane's round: 2.5 + 20 + 0.5 + 2 + 20 = 45 seconds, against 2.5
    // + 5 + 10 + 5 + 0.5 + 2 + 20. The shadow returns at 22.5, just when the plane is back above
    // its place.
    animate(
      shadow,
      [
        { to: { scale: 0.5 * scale }, in: 2.5, ease: 'sineIn' },
        { set: { opacity: 0 } },
        20,
        { to: { opacity: 255 }, in: 0.5 },
        { to: { scale }, in: 2, ease: 'sineOut' },
        20,
      ],
      FOREVER,
    );
  }

  static setGuildMapCloudMove(cloud: SceneNode): void {
    // Drawn once for each cloud, so clouds don't move in step. If all three draws give 0.5, it
    // goes 150 towards smaller x in 10 seconds and takes another 10 to return.
    const [time, distance, side] = [5 + 10 * random(), 50 + 200 * random(), random() > 0.5 ? 1 : -1];
    const { x } = cloud;
    const ease = 'sineInOut';
    animate(
      cloud,
      [
        { to: { x: x + side * distance }, in: time, ease },
        { to: { x }, in: time, ease },
      ],
      FOREVER,
    );
  }
}
