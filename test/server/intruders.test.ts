import { resolve } from 'node:path';
import { Worker } from 'node:worker_threads';
import { expect, test } from 'vitest';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { compiled } from '../support/compiled';
import type { News } from '../support/intruder';

/** Of some 300 requests. SEED=2 ROUNDS=100 looks longer, and elsewhere. */
const ROUNDS = Number(process.env.ROUNDS ?? 6);
const MOST_MEMORY = 1024;
/** No call takes so many pieces of work: some 20 s on a machine that has nothing else to do. */
const MOST_PIECES = 2000;

/** In ms. A busy machine takes longer for it, as it does for a call. */
function timePiece(): number {
  const start = performance.now();
  for (let i = 0, x = 0; i < 1e7; i++) x = Math.imul(x + i, 31);
  return performance.now() - start;
}

test('whatever is asked of the services, the server goes on, and nobody but the one who asks has to do with it', async () => {
  await compiled('test/support/intruder.ts', 'intruder', ['server', 'src', 'test/support']);
  const program = `import(${JSON.stringify(resolve('.build/intruder.mjs'))}).then(({ intrude }) =>
    intrude(${ROUNDS}, (news) => require('node:worker_threads').parentPort.postMessage(news)))`;
  const worker = new Worker(program, { eval: true, resourceLimits: { maxOldGenerationSizeMb: MOST_MEMORY } });
  const faults: string[] = [];
  let last = 'the first steps';
  let calls = 0;
  let pieces = 0;
  const watch = setInterval(() => {
    pieces += E_Timer.Second / timePiece();
    if (pieces < MOST_PIECES) return;
    faults.push(`${last}\n    holds the server`);
    worker.terminate();
  }, E_Timer.Second);
  worker.on('message', (news: News) => {
    pieces = 0;
    if ('fault' in news) faults.push(news.fault);
    else {
      last = news.request;
      calls++;
    }
  });
  worker.on('error', (error) => faults.push(`${last}\n    ends the server: ${error.stack}`));
  await new Promise((done) => worker.on('exit', done));
  clearInterval(watch);
  expect(faults.join('\n')).toBe('');
  expect(calls).toBeGreaterThan(250 * ROUNDS);
}, 600_000);
