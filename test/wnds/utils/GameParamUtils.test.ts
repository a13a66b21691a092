/*
 * Pins down when an ad or a share may replace a payment, and how the countdown for the first
 * purchase behaves. Both tests work on static state: flags set directly on GameParamUtils, the
 * current player, the server clock and local storage.
 */
import { expect, test } from 'vitest';
import { Loader } from '../../../src/api/io/Loader';
import { LocalStorage } from '../../../src/api/io/LocalStorage';
import { ITimer } from '../../../src/api/timer/ITimer';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { GameParamUtils } from '../../../src/wnds/utils/GameParamUtils';
import { fixturePlayer, HOUR, NOW, setTime } from '../../support/player';

test('what a player may pay with instead of money depends on the channel', () => {
  // In the results 2 goes with an ad, 1 with a share, 3 with both and 0 with neither: hiding the
  // ad button gives 1, hiding the share button gives 2.
  const cases: [hideAd: boolean, hideShare: boolean, miniGame: boolean, both: boolean, type: number][] = [
    [false, false, true, false, 1],
    [false, false, false, false, 2],
    [false, false, true, true, 3],
    [true, false, false, false, 1],
    [false, true, true, false, 2],
    [true, true, false, true, 0],
  ];
  for (const [isHideAdBtn, isHideShareBtn, isWeChatPlatform, both, type] of cases) {
    assign(GameParamUtils, { isHideAdBtn, isHideShareBtn, isWeChatPlatform });
    expect(GameParamUtils.getAdShareSupportType(both)).toBe(type);
    expect([GameParamUtils.isSupportAd(), GameParamUtils.isSupportShare()]).toEqual([!isHideAdBtn, !isHideShareBtn]);
  }
});

test('the offer for the first purchase lasts eight hours from the first question on, for each player', () => {
  MyServer.sdPlayer = fixturePlayer();
  LocalStorage.init();
  ITimer.setServerTime(NOW);
  expect(GameParamUtils.getFirstChargeCountDown()).toBe(NOW + 8 * HOUR);
  setTime(NOW + 7 * HOUR);
  expect(GameParamUtils.getFirstChargeCountDown()).toBe(NOW + 8 * HOUR);
  // The end itself is already outside the offer, so exactly eight hours later the answer is 0.
  setTime(NOW + 8 * HOUR);
  expect(GameParamUtils.getFirstChargeCountDown()).toBe(0);
  // A stored text that is no number counts as none, so eight new hours start at NOW + 8 h and end
  // at NOW + 16 h.
  Loader.setLocalStorage('first_charge_count_down_player-1', 'nonsense');
  expect(GameParamUtils.getFirstChargeCountDown()).toBe(NOW + 16 * HOUR);
});
