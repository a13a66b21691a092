// A pointer that swings over a dial with a lit zone: the player stops it there.
import { MathUtils } from '../../../api/math/MathUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { random, type SceneNode, Sprite } from '../../../engine';

/** Degrees; upwards is 0. */
const END = 88;
const HALF_ZONE = 22.5;
/** Degrees per millisecond. */
const SPEED = 0.18;

export class Pointer {
  /** The middle of the zone. */
  zone = 0;
  private direction = 1;

  /** The zone is a part of a round picture. */
  constructor(
    private readonly arrow: SceneNode,
    private readonly ring: SceneNode,
    private readonly speed = SPEED,
  ) {}

  start(): void {
    if (random() < 0.5) this.direction = -this.direction;
    this.arrow.angle = 2 * END * (random() - 0.5);
    this.zone = MathUtils.random(-66, 65) + 0.5;
    const sprite = this.ring.get(Sprite);
    if (sprite) assign(sprite, { fillRange: HALF_ZONE / 180, fillStart: (this.zone + 90 - HALF_ZONE) / 360 });
    ITimer.frameLoop(1, this.arrow, this.swing);
  }

  private readonly swing = (): void => {
    const { arrow } = this;
    // However long the frame was: it may have been an hour in the background.
    arrow.angle = MathUtils.clamp(arrow.angle + this.direction * this.speed * ITimer.frameDt, -END, END);
    if (arrow.angle * this.direction >= END) this.direction = -this.direction;
  };

  stop(): void {
    ITimer.clear(this.arrow, this.swing);
  }

  get isInZone(): boolean {
    return Math.abs(this.arrow.angle - this.zone) <= HALF_ZONE;
  }
}
