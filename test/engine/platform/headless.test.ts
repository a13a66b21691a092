/*
 * Asks the headless devices for something in several ways, such as a request, a login or an ad,
 * and checks that no answer comes until the clock moves. Each case asks, lets pending promises
 * run, expects an empty log, then advances the clock and collects what was heard.
 */
import { expect, test } from 'vitest';
import { HeadlessMiniGame } from '../../../src/engine/platform/HeadlessMiniGame';
import { HeadlessPlatform } from '../../../src/engine/platform/HeadlessPlatform';
import { settle } from '../../../src/engine/platform/settle';

test('nothing answers inside the call that asks', async () => {
  const device = new HeadlessPlatform();
  const log: string[] = [];
  const hear = (name: string) => (): number => log.push(name);
  const asks: [string, () => void][] = [
    ['http', () => device.request({ url: 'a', answer: 'text' }).then(({ status, body }) => log.push(`${status} ${body}`))],
    ['no server', () => Object.assign(device.connect('b', []), { onError: hear('error'), onClose: hear('closed') })],
    ['mini game', () => new HeadlessMiniGame(device.clock).login({ success: ({ code }) => log.push(code), complete: hear('complete') })],
    ['ad', () => watchAd(0)],
    ['broken ad', () => watchAd(1004)],
    ['called off', () => device.after(1, hear('never'))()],
  ];
  function watchAd(errCode: number): void {
    const ad = new HeadlessMiniGame(device.clock).createRewardedVideoAd({ adUnitId: 'unit' });
    ad.errCode = errCode;
    ad.onClose((state) => log.push(`ended: ${state?.isEnded}`));
    ad.show().then(hear('shown'), hear('refused'));
  }
  device.onRequest = ({ url }) => ({ status: 500, body: url });
  const answers: Record<string, string[]> = {};
  for (const [name, ask] of asks) {
    ask();
    // Promises that are already fulfilled get their turn here, so an answer that did not wait for
    // the clock would be caught.
    await settle();
    expect(log, name).toEqual([]);
    // One answer may lead to another, as an ad is shown and then closed, so clock and promises
    // take turns.
    for (let i = 0; i < 3; i++) {
      device.clock.advance(16);
      await settle();
    }
    answers[name] = log.splice(0);
  }
  expect(answers).toEqual({
    http: ['500 a'],
    'no server': ['error', 'closed'],
    'mini game': ['code', 'complete'],
    ad: ['shown', 'ended: true'],
    'broken ad': ['refused'],
    'called off': [],
  });
});
