import { RvoVector2 } from './RvoVector2';

/** A directed line, pooled. As a constraint it allows the velocities to its left. */
export class RvoLine {
  private static readonly unUsePool: RvoLine[] = [];

  readonly point = new RvoVector2();
  /** Of length 1. */
  readonly direction = new RvoVector2();
  /** What `measure` has found. */
  violation = 0;

  /** Appends a line to the list, to be set by the caller. */
  static addTo(lines: RvoLine[]): RvoLine {
    const line = RvoLine.unUsePool.pop() ?? new RvoLine();
    lines.push(line);
    return line;
  }

  /** Empties the list and keeps its lines for later. */
  static free(lines: RvoLine[]): void {
    for (let line = lines.pop(); line; line = lines.pop()) RvoLine.unUsePool.push(line);
  }

  /** Asked most of all, hence without a number that goes from function to function. */
  forbids(velocity: RvoVector2): boolean {
    const { point, direction } = this;
    return direction.x * (point.y - velocity.y) - direction.y * (point.x - velocity.x) > 0;
  }

  /** Notes how far the velocity lies on the forbidden side; zero or less when it is allowed. */
  measure(velocity: RvoVector2): void {
    const { point, direction } = this;
    this.violation = direction.x * (point.y - velocity.y) - direction.y * (point.x - velocity.x);
  }
}
