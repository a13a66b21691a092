import type { SceneNode } from '../core/SceneNode';

/** Seconds in which content that was pulled outside comes back. */
const RETURN = 0.3;
/** How fast a released drag slows down, per second; beyond an end it is braked. */
const FRICTION = 2;
const BRAKES = 40;
/** Units per second below which it stands. */
const SLOWEST = 30;
/** Seconds of a drag that decide about its speed. */
const MEMORY = 0.06;
/** A finger that moves is heard of in each frame. What took longer was a rest before, and makes a swipe no slower. */
const LONGEST_MOVE = 0.1;
/** After a long frame a glide goes on as after this one, so it cannot shoot far over the end. */
const LONGEST_STEP = 0.05;
/** So much of a scroll bar is seen for the longest content. */
const SHORTEST_BAR = 40;
/** Less than that is left over by rounding. */
const LEAST_STEP = 0.001;

/** One direction of a scroll view: where the content stands, from 0 at its left or upper end, and how it moves. */
export class ScrollAxis {
  at = 0;
  max = 0;
  /** Units per second. */
  speed = 0;
  /** Once the view scrolls in this direction, it also keeps the content's place while scrolling is locked. */
  isUsed = false;
  private pulled = 0;
  /** A way with a given end; without one `seconds` is 0. */
  private from = 0;
  private to = 0;
  private time = 0;
  private seconds = 0;

  constructor(private readonly isUp: boolean) {}

  get isMoving(): boolean {
    return this.seconds > 0 || this.speed !== 0;
  }

  /** Where a movement will end; a glide counts as ending at once. */
  get goal(): number {
    return this.seconds ? this.to : this.at;
  }

  get isOutside(): boolean {
    return this.at !== this.clamp(this.at);
  }

  clamp(at: number): number {
    return Math.min(Math.max(at, 0), this.max);
  }

  stop(): void {
    this.seconds = this.speed = this.pulled = 0;
  }

  /** Goes there in so many seconds, but never beyond an end. */
  travel(to: number, seconds: number): void {
    if (Number.isNaN(to)) return;
    this.stop();
    const end = this.clamp(to);
    if (!(seconds > 0) || end === this.at) {
      this.at = end;
      return;
    }
    this.from = this.at;
    this.to = end;
    this.time = 0;
    this.seconds = seconds;
  }

  /** The finger moves the content, which follows at half speed beyond its ends. */
  pull(distance: number): void {
    this.seconds = 0;
    this.pulled += distance;
    const end = this.clamp(this.at);
    const wanted = end + (this.at - end) * 2 + distance;
    const inside = this.clamp(wanted);
    this.at = inside + (wanted - inside) / 2;
  }

  /** Takes note of the drag's speed, so many seconds after the last time. */
  follow(seconds: number): void {
    const dt = Math.min(seconds, LONGEST_MOVE);
    if (dt <= 0) return;
    this.speed += (this.pulled / dt - this.speed) * Math.min(dt / MEMORY, 1);
    this.pulled = 0;
  }

  /** The finger has left. */
  release(): void {
    this.pulled = 0;
    if (this.isOutside || Math.abs(this.speed) < SLOWEST) this.speed = 0;
    this.comeBack();
  }

  /** Back to the end that was passed, unless it moves anyway. */
  comeBack(): void {
    if (this.isOutside && !this.isMoving) this.travel(this.at, RETURN);
  }

  /** Each frame in which it moves by itself. */
  advance(dt: number): void {
    if (this.seconds) {
      this.time += dt;
      const left = this.seconds - this.time < LEAST_STEP ? 0 : 1 - this.time / this.seconds;
      const end = this.clamp(this.to);
      this.at = end + (this.from - end) * left ** 3;
      if (left === 0) this.seconds = 0;
    } else if (this.speed) this.glide(Math.min(dt, LONGEST_STEP));
  }

  private glide(dt: number): void {
    const friction = this.isOutside ? BRAKES : FRICTION;
    const left = Math.exp(-friction * dt);
    this.at += (this.speed * (1 - left)) / friction;
    this.speed *= left;
    if (Math.abs(this.speed) >= SLOWEST) return;
    this.speed = 0;
    this.comeBack();
  }

  /** Measures how far the content reaches beyond the view. */
  measure(view: SceneNode, content: SceneNode): void {
    const beyond = this.isUp
      ? content.height * Math.abs(content.scaleY) - view.height
      : content.width * Math.abs(content.scaleX) - view.width;
    this.max = Math.max(0, beyond);
  }

  place(view: SceneNode, content: SceneNode): void {
    if (!this.isUsed) return;
    if (this.isUp)
      content.y = (1 - view.anchorY) * view.height + this.at - (1 - content.anchorY) * content.height * Math.abs(content.scaleY);
    else content.x = content.anchorX * content.width * Math.abs(content.scaleX) - view.anchorX * view.width - this.at;
  }

  /** Gives the bar the share of its parent's length that can be seen of the content, at the same place. */
  showBar(bar: SceneNode, view: SceneNode): void {
    const track = bar.parent;
    if (!track) return;
    const room = this.isUp ? view.height : view.width;
    const way = this.isUp ? track.height : track.width;
    const length = Math.min(way, Math.max((way * room) / (room + this.max || 1), SHORTEST_BAR));
    const start = this.max ? ((way - length) * this.clamp(this.at)) / this.max : 0;
    if (this.isUp) {
      bar.height = length;
      bar.y = track.height * (1 - track.anchorY) - start - (1 - bar.anchorY) * length;
    } else {
      bar.width = length;
      bar.x = start - track.anchorX * track.width + bar.anchorX * length;
    }
  }
}
