import { expect, test } from 'vitest';
import { WebFiles } from '../../../src/engine/assets/WebFiles';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { usePlatform } from '../../../src/engine/platform/platform';
import { settle } from '../../../src/engine/platform/settle';

test('a file that a broken line has lost is asked for again, one that is not there is not', async () => {
  const device = new HeadlessPlatform();
  usePlatform(device);
  const asked: string[] = [];
  const answers = new Map([
    ['files/lost.json', [0, 503, 200]],
    ['files/none.json', [404]],
    ['files/dead.json', [0, 0, 0, 0]],
  ]);
  device.onRequest = ({ url }) => {
    if (url === 'files/index.json') return { status: 200, body: { files: { 'lost.json': 0, 'none.json': 0, 'dead.json': 0 }, art: {} } };
    asked.push(url);
    const status = answers.get(url)?.shift();
    if (!status) throw new Error('the line is broken');
    return { status, body: new Uint8Array([1]) };
  };
  const run = async (ms: number): Promise<void> => {
    for (let at = 0; at < ms; at += 100) {
      device.clock.advance(100);
      await settle();
    }
  };
  const opened = new WebFiles().open();
  await run(200);
  const files = await opened;
  const read: string[] = [];
  for (const name of ['lost', 'none', 'dead']) files.read(name, 'json', (bytes) => read.push(`${name}: ${bytes?.length ?? 'missing'}`));
  await run(4000);
  expect(read).toEqual(['none: missing', 'lost: 1']);
  await run(6000);
  expect(read).toEqual(['none: missing', 'lost: 1', 'dead: missing']);
  expect(asked).toHaveLength(3 + 1 + 4);
});
