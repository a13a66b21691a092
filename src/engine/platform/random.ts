// The one source of chance for game and engine, so that a seed repeats a whole run.

let source: () => number = Math.random;

/** A real number in [0, 1). */
export function random(): number {
  return source();
}

/** Replaces the source; null restores the device's own. */
export function setRandomSource(fn: (() => number) | null): void {
  source = fn ?? Math.random;
}
