import { resolve } from 'node:path';
import { Worker } from 'node:worker_threads';
import { expect, test } from 'vitest';
import { compiled } from '../support/compiled';
import type { News } from '../support/intruder';

/** Of some 300 requests. SEED=2 ROUNDS=100 looks longer, and elsewhere. */
const ROUNDS = Number(process.env.ROUNDS ?? 6);
const MOST_MEMORY = 1024;
/** No call takes a tenth of it, not even on a busy machine. */
const LONGEST_MS = 20_000;

test('whatever is asked of the services, the server goes on, and nobody but the one who asks has to do with it', async () => {
  await compiled('test/support/intruder.ts', 'intruder', ['server', 'src', 'test/support']);
  const program = `import(${JSON.stringify(resolve('.build/intruder.mjs'))}).then(({ intrude }) =>
    intrude(${ROUNDS}, (news) => require('node:worker_threads').parentPort.postMessage(news)))`;
  const worker = new Worker(program, { eval: true, resourceLimits: { maxOldGenerationSizeMb: MOST_MEMORY } });
  const faults: string[] = [];
  let last = 'the first steps';
  let calls = 0;
  let watch: NodeJS.Timeout | undefined;
  worker.on('message', (news: News) => {
    clearTimeout(watch);
    watch = setTimeout(() => {
      faults.push(`${last}\n    holds the server`);
      worker.terminate();
    }, LONGEST_MS);
    if ('fault' in news) faults.push(news.fault);
    else {
      last = news.request;
      calls++;
    }
  });
  worker.on('error', (error) => faults.push(`${last}\n    ends the server: ${error.stack}`));
  await new Promise((done) => worker.on('exit', done));
  clearTimeout(watch);
  expect(faults.join('\n')).toBe('');
  expect(calls).toBeGreaterThan(250 * ROUNDS);
}, 600_000);
