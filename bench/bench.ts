interface Limits {
  /** What one call should take at most. */
  limitMs?: number;
}

const MEASURE_MS = 400;

const print = (name: string, figure: string, note = ''): void => console.log(`  ${name.padEnd(52)} ${figure.padStart(14)}  ${note}`);

/** Prints the median time of a call, once it is warm. */
export function bench(name: string, fn: () => void, { limitMs }: Limits = {}): void {
  const times: number[] = [];
  for (const end = performance.now() + MEASURE_MS / 2; performance.now() < end; ) fn();
  for (const end = performance.now() + MEASURE_MS; performance.now() < end || !times.length; ) {
    const start = performance.now();
    fn();
    times.push(performance.now() - start);
  }
  printMedian(name, times, limitMs);
}

/** The same for something that answers later, such as a server. */
export async function benchAnswer(name: string, ask: () => Promise<unknown>, { limitMs }: Limits = {}): Promise<void> {
  const times: number[] = [];
  for (const end = performance.now() + MEASURE_MS * 1.5; performance.now() < end; ) {
    const start = performance.now();
    await ask();
    times.push(performance.now() - start);
  }
  printMedian(name, times.slice(times.length >> 2), limitMs);
}

function printMedian(name: string, times: number[], limitMs?: number): void {
  const median = times.sort((a, b) => a - b)[times.length >> 1];
  const note = limitMs === undefined ? '' : median <= limitMs ? `within ${limitMs} ms` : `OVER ${limitMs} ms`;
  print(name, `${median.toFixed(3)} ms`, note);
}

/** Prints what `count` calls leave on the heap, once they are warm: a quiet frame should leave nothing. */
export function benchHeap(name: string, fn: () => void, count = 600): void {
  for (let i = 0; i < count; i++) fn();
  globalThis.gc?.();
  const before = process.memoryUsage().heapUsed;
  for (let i = 0; i < count; i++) fn();
  const littered = process.memoryUsage().heapUsed - before;
  globalThis.gc?.();
  const kept = process.memoryUsage().heapUsed - before;
  print(name, `${(kept / 1024).toFixed(1)} KB`, `kept after ${count} calls; ${(littered / 1024).toFixed(1)} KB littered`);
}

/** Runs frames until one says that it was the last, and prints the longest. */
export function benchFrames(name: string, frame: () => boolean, { limitMs = 1000 / 60 }: Limits = {}): void {
  const times: number[] = [];
  globalThis.gc?.();
  for (let isLast = false; !isLast; ) {
    const start = performance.now();
    isLast = frame();
    times.push(performance.now() - start);
  }
  const longest = Math.max(...times);
  print(name, `${longest.toFixed(1)} ms`, `longest of ${times.length} frames, ${longest <= limitMs ? 'within' : 'OVER'} ${limitMs} ms`);
}
