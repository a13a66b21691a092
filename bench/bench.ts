import { PerformanceObserver } from 'node:perf_hooks';
import { garbageByFunction, PROFILE_LINES, printLargest, timeByFunction } from './profile';

interface Limits {
  /** What one call should take at most. */
  limitMs?: number;
}

const MEASURE_MS = 400;
/** What a frame may leave behind: at sixty a second the collector then comes by once a minute, for a moment that nobody feels. */
const LITTER_GOAL = 4096;
/** A minute of frames. Code that runs once in each is slow for as long, and wraps every fraction into an object until then. */
const WARM_CALLS = 3600;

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
  if (!PROFILE_LINES) return;
  const count = times.length * 4;
  printLargest(
    timeByFunction(() => repeat(fn, count)),
    (ms) => `${(ms / count).toFixed(4)} ms`,
  );
}

function repeat(fn: () => void, count: number): void {
  for (let i = 0; i < count; i++) fn();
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

/** Prints what a call allocates and what `count` of them leave on the heap, once they are warm: a quiet frame should do neither. */
export function benchHeap(name: string, fn: () => void, count = 600, limit = LITTER_GOAL): void {
  repeat(fn, WARM_CALLS);
  // Before any collection: that one throws away fast code, too.
  const garbage = garbageByFunction(() => repeat(fn, count));
  globalThis.gc?.();
  const before = process.memoryUsage().heapUsed;
  repeat(fn, count);
  globalThis.gc?.();
  const kept = process.memoryUsage().heapUsed - before;
  const littered = [...garbage.values()].reduce((sum, bytes) => sum + bytes, 0);
  const perCall = (bytes: number): string => `${(bytes / count).toFixed(0)} B`;
  const goal = `${littered <= count * limit ? 'within' : 'OVER'} ${limit} B`;
  print(name, perCall(littered), `${goal}, allocated by a call; ${(kept / 1024).toFixed(1)} KB kept after ${count}`);
  printLargest(garbage, perCall);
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

/** What all the litter comes to: runs so many minutes of frames and prints how often and how long the collector stops them. */
export async function benchPauses(name: string, frame: () => void, minutes = 5): Promise<void> {
  const pauses: number[] = [];
  const observer = new PerformanceObserver((list) => pauses.push(...list.getEntries().map(({ duration }) => duration)));
  observer.observe({ entryTypes: ['gc'] });
  for (let second = 0; second < minutes * 60; second++) {
    repeat(frame, 60);
    await new Promise(setImmediate);
  }
  observer.disconnect();
  const longest = Math.max(0, ...pauses);
  const goal = `${longest <= 1000 / 60 ? 'within' : 'OVER'} a frame`;
  print(name, `${longest.toFixed(1)} ms`, `${goal}, the longest of ${pauses.length} pauses for garbage in ${minutes} minutes`);
}
