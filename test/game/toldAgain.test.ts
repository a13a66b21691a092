// Servers that tell with each answer what they have told before, and move the time of the login.
import { expect, test, vi } from 'vitest';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { MyServer } from '../../src/data/MyServer';
import { changePlayer } from '../../src/data/playerSync';
import { Player } from '../../src/data/struct';
import { startHeadless } from '../../src/engine/testing';
import { Reconnect } from '../../src/game/Reconnect';
import { E_BIZVenueType } from '../../src/shared/enums';
import { VENUE } from '../../src/wnds/accredit/Place';
import { WndAccreditExtraPage } from '../../src/wnds/accredit/WndAccreditExtraPage';
import { WndArenaMain } from '../../src/wnds/battle/arena/WndArenaMain';
import { WndGuildCooperation } from '../../src/wnds/guild/WndGuildCooperation';
import { ask } from '../../src/wnds/kit/requests';
import { WndStreetBusiness } from '../../src/wnds/street/WndStreetBusiness';
import { signInRich } from '../support/richPlayer';
import '../../src/features';
import '../../src/game/GameInterface';

/**
 * A rich player signs in and joins a club, and each client's callApi is wrapped so that the names
 * of the requests are noted. While isRetelling is set, the wrapper also applies the whole player
 * anew with each answer and moves the login time. The first test demands that open pages ignore
 * this, the second that a new day or a new line brings just one request of each kind.
 */
const t = await startHeadless({ scene: 'game' });
for (const level of ['log', 'warn'] as const) vi.spyOn(console, level).mockImplementation(() => {});
const { server } = await signInRich(t);
Reconnect.init();
ask('guild/ApplyGuild', { id: 'guild_1' });
await t.run(500);

const asked: string[] = [];
let isRetelling = false;
const watch = (client: typeof MyServer.wsClient): void => {
  // Taken before the spy replaces it, so that the wrapper can still reach the real call.
  const { callApi } = client ?? expect.fail();
  vi.spyOn(client as object as { callApi: (...args: unknown[]) => unknown }, 'callApi').mockImplementation(async (...args) => {
    asked.push(`${args[0]}`);
    const reply = await callApi.apply(client, args as never);
    const { sdPlayer } = MyServer;
    if (isRetelling) {
      sdPlayer.playerInfo.loginTime = ITimer.getServerTime();
      // Compared with a fresh player, the difference is all that the player has, so everything is
      // told again. This happens before the reply is returned, so the caller already meets the
      // retold state.
      changePlayer(sdPlayer, sdPlayer.getCompareInfo(Player.create(), false));
    }
    return reply;
  });
};
watch(MyServer.wsClient);
// The line above covers the client that exists now; the listener covers those that later
// connections bring.
MyServer.listeners.push(watch);
const count = (name: string): number => asked.filter((one) => one === name).length;

test('that is no news: nothing is asked again, no page opens anew, and the chosen hero stays', async () => {
  isRetelling = true;
  for (const open of [
    () => WndGuildCooperation.open(),
    () => WndArenaMain.open(),
    () => WndStreetBusiness.open(),
    () => WndAccreditExtraPage.open(E_BIZVenueType.FightHall, VENUE),
  ]) {
    const page = open();
    await t.run(1000);
    // Only one of the pages has a chosen hero; the others give 0 both times and pass this part.
    const chosen = (): unknown => (page instanceof WndAccreditExtraPage ? page['selectingHeroId'] : 0);
    const before = chosen();
    // Emptied after the page has made its own opening requests, so that only what the retelling
    // causes is left beside the one asked for here.
    asked.length = 0;
    ask('friend/GetFriendList', {});
    await t.run(3000);
    expect([asked, page.destroyed, chosen()], page.constructor.name).toEqual([['friend/GetFriendList'], false, before]);
    WndMgr.clear();
  }
  isRetelling = false;
});

test('on the next day, and when the line is back, friends and club are asked for once', async () => {
  const renewed = async (change: () => unknown): Promise<number[]> => {
    asked.length = 0;
    await change();
    await t.run(1000);
    // The counts come in this order: friends, club, members.
    return ['friend/GetFriendList', 'guild/GetGuildInfo', 'guild/GetMemberList'].map(count);
  };
  const update = (): void => void ask('player/ScheduledUpdate', {});
  // On the same day an update alone asks for nothing; after the step of a day the same update asks
  // for each once.
  expect(await renewed(update)).toEqual([0, 0, 0]);
  t.step(E_Timer.Day);
  expect(await renewed(update)).toEqual([1, 1, 1]);
  const drop = async (): Promise<void> => {
    server.dropLines();
    // Without this first wait the second would pass at once, as the client still counts as ready
    // just after the drop.
    await t.until(() => !MyServer.isReady);
    await t.until(() => MyServer.isReady);
  };
  expect(await renewed(drop)).toEqual([1, 1, 1]);
  // Both at a time.
  t.step(E_Timer.Day);
  // The new day and the new line are each a reason to ask, but together they may still cause only
  // one request of each kind.
  expect(await renewed(drop)).toEqual([1, 1, 1]);
});
