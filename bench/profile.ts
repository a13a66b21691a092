// Tells where a benchmark spends its time and what makes its garbage: `PROFILE=20 npm run bench WORD` lists the first twenty.
import { type HeapProfiler, type Profiler, type Runtime, Session } from 'node:inspector';
import { findSourceMap, type SourceMapping } from 'node:module';
import { relative } from 'node:path';
import { fileURLToPath } from 'node:url';

/**
 * Without the variable this is 0, and `printLargest` then prints no lines.
 */
export const PROFILE_LINES = Number(process.env['PROFILE'] ?? 0);

/**
 * One session, connected on loading, serves both kinds of profile.
 */
const session = new Session();
session.connect();

/** A session of the same thread answers before `post` returns. */
function ask<T>(method: string, params: object = {}): T {
  // Filled by the callback, which has already run when `post` returns; that is why the answer can
  // be returned without a promise.
  let answer: unknown;
  session.post(method, params, (error, result) => {
    if (error) throw error;
    answer = result;
  });
  return answer as T;
}

/** Milliseconds that each function itself takes while `run` runs. */
export function timeByFunction(run: () => void): Map<string, number> {
  ask('Profiler.enable');
  // In microseconds, and to be set before the profiler starts.
  ask('Profiler.setSamplingInterval', { interval: 200 });
  ask('Profiler.start');
  const before = process.cpuUsage();
  run();
  const { user, system } = process.cpuUsage(before);
  const { nodes, samples = [] } = ask<{ profile: Profiler.Profile }>('Profiler.stop').profile;
  const spent = new Map<string, number>();
  // Shares out the CPU time of the whole process by samples: with 120 ms, 1,000 samples and 50
  // hits, a function gets 6 ms. Without any samples the division gives `NaN`, which `printLargest`
  // leaves out.
  for (const { callFrame, hitCount = 0 } of nodes) add(spent, placeOf(callFrame), (((user + system) / 1000) * hitCount) / samples.length);
  return spent;
}

/** Bytes that each function allocates while `run` runs, whether they last or not. */
export function garbageByFunction(run: () => void): Map<string, number> {
  // Without these two, the profile would list only the objects that are still alive when sampling
  // stops.
  const collected = { includeObjectsCollectedByMajorGC: true, includeObjectsCollectedByMinorGC: true };
  // About one sample per 256 bytes, so the sizes are estimates.
  ask('HeapProfiler.startSampling', { samplingInterval: 256, ...collected });
  run();
  const { head } = ask<{ profile: HeapProfiler.SamplingHeapProfile }>('HeapProfiler.stopSampling').profile;
  const made = new Map<string, number>();
  const walk = ({ callFrame, selfSize, children }: HeapProfiler.SamplingHeapProfileNode, caller: string): void => {
    // Skips the inspector's own frames together with all they call, since they come from
    // measuring.
    if (callFrame.url.startsWith('node:inspector')) return;
    // Built-in functions have no address and are listed under their caller, such as `f > push`,
    // which shows whose call made the garbage.
    const place = callFrame.url ? placeOf(callFrame) : `${caller} > ${callFrame.functionName}`;
    add(made, place, selfSize);
    for (const child of children) walk(child, place);
  };
  walk(head, '');
  return made;
}

export function printLargest(figures: Map<string, number>, format: (figure: number) => string): void {
  // The filter also drops `NaN`, because no comparison with it is true.
  const largest = [...figures].filter(([, figure]) => figure > 0).sort((a, b) => b[1] - a[1]);
  for (const [place, figure] of largest.slice(0, PROFILE_LINES)) console.log(`    ${format(figure).padStart(12)}  ${place}`);
}

function add(figures: Map<string, number>, place: string, figure: number): void {
  // A function has a node for each way it was reached, so the figures for one place must be added
  // up.
  figures.set(place, (figures.get(place) ?? 0) + figure);
}

function placeOf({ functionName, url, lineNumber, columnNumber }: Runtime.CallFrame): string {
  // Without an address or a source map the entry stays empty, and the bare function name has to
  // do.
  const entry: Partial<SourceMapping> = (url && findSourceMap(url)?.findEntry(lineNumber, columnNumber)) || {};
  const { originalSource, originalLine = 0 } = entry;
  if (!originalSource) return functionName;
  // The source map counts lines from 0 and editors from 1: 41 is printed as 42. The path is
  // relative to the working directory.
  return `${relative('', fileURLToPath(originalSource))}:${originalLine + 1} ${functionName}`;
}
