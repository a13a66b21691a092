// What goes wrong in callbacks never stops a frame: it is reported here and the rest runs.

let collected: unknown[] | null = null;
const warned = new Set<string>();

/** Logs an error that a callback threw, or keeps it for the test that steps the frames. */
export function report(error: unknown): void {
  if (collected) collected.push(error);
  else console.error(error);
}

/** With `on`, errors are kept for `throwCollected` instead of being logged. */
export function collectErrors(on: boolean): void {
  collected = on ? [] : null;
}

/** Throws the first error kept since the last call; any further ones are logged. */
export function throwCollected(): void {
  if (!collected?.length) return;
  const [first, ...rest] = collected.splice(0);
  for (const error of rest) console.error(error);
  throw first;
}

/** One console warning per cause. */
export function warn(cause: string): void {
  if (warned.has(cause)) return;
  warned.add(cause);
  console.warn(cause);
}

/** Calls a method that game code may have written; one that throws is reported. */
export function call(owner: object, method: (() => void) | undefined): void {
  if (!method) return;
  try {
    method.call(owner);
  } catch (error) {
    report(error);
  }
}
