// How long a service that never answers holds the player, where the line works and all others answer.
import { expect, test, vi } from 'vitest';
import { NodeUtils } from '../../src/api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../src/api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../src/api/nodes/wnd/WndMgr';
import { WndNetLoading } from '../../src/api/nodes/wnd/WndNetLoading';
import { MyServer } from '../../src/data/MyServer';
import { TextLabel } from '../../src/engine';
import { E_ResBuyMethod } from '../../src/shared/enums';
import { WndArenaRecord } from '../../src/wnds/battle/arena/WndArenaRecord';
import { WndArenaVS } from '../../src/wnds/battle/arena/WndArenaVS';
import { WndBattleEntrance } from '../../src/wnds/campaign/WndBattleEntrance';
import { ask } from '../../src/wnds/kit/requests';
import { WndMailMain } from '../../src/wnds/mail/WndMailMain';
import { WndMonopolyHappyFund } from '../../src/wnds/monopoly/ui/WndMonopolyHappyFund';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { WndSmallGameResult } from '../../src/wnds/street/small_game/WndSmallGameResult';
import { modePlayer } from '../support/modes';

const { t, server, role } = await modePlayer();
GuideMain.GUIDE_ENABLE = false;
// A new day brings the seasons.
role.playerInfo.loginTime = 0;
// Not awaited: the answer arrives during the run that follows.
MyServer.wsClient?.callApi('player/ScheduledUpdate', {});
await t.run(500);

/** The server does what it is asked, and says nothing. */
function silence(service: string): () => void {
  type Voice = { reply(entry: { readonly name: string }, ...rest: unknown[]): void };
  const session = server.sessionOf(role.playerId) as unknown as Voice;
  // The session's own reply() is kept so that it can be called for the other services and put back
  // later.
  const { reply } = session;
  // Only the answer is held back, after the request has been carried out. For other names the kept
  // function is called with the session as its this, which it would lose as a detached function.
  session.reply = (entry, ...rest) => entry.name === service || reply.call(session, entry, ...rest);
  return () => {
    session.reply = reply;
  };
}

async function readMail(): Promise<void> {
  const list = WndMailMain.open();
  await t.run(500);
  // The search also finds labels in hidden nodes, so only a title that is really on show is taken.
  const title = NodeUtils.getComponentBFS(list, TextLabel).find(({ node }) => node.name === 'mail_title' && node.activeInHierarchy);
  // With no mail in the list this fails here with a clear cause.
  t.tap(title?.node ?? expect.fail());
}

async function endGame(): Promise<void> {
  // The request and the clock run side by side, since the answer needs time to pass. This service
  // still answers; only the ranking asked for at the end of the game is silent.
  await Promise.all([ask('mini_world/MWMiniGameStart', { buyMethod: E_ResBuyMethod.Free, isReborn: false }), t.run(5000)]);
  WndSmallGameResult.open(1);
}

/** Without the answer some places open all the same; where none does, the player hears why. */
test.each<[place: string, service: string, open: () => unknown, isTold: boolean]>([
  ["the arena's opponents", 'pvp/PVPGetOpponents', () => WndArenaVS.open(), true],
  ["the arena's record", 'pvp/PVPGetLog', () => WndArenaRecord.open(), true],
  ['the battle modes', 'rank/GetRankList', () => WndBattleEntrance.open(), false],
  ['the end of a small game', 'rank/GetRankList', endGame, false],
  ['the happy fund', 'mini_world/MWMiniGameInfo', () => WndMonopolyHappyFund.reqToOpen(), true],
  ['a mail', 'mail/GetMailDetail', readMail, true],
])('%s', async (_place, service, open, isTold) => {
  const told = vi.spyOn(SuspendTip, 'add');
  const speak = silence(service);
  // Not awaited, because an opening that waits for the silent service might not settle before the
  // loop has moved the clock.
  void open();
  let heldUntil = 0;
  for (let second = 1; second <= 70; second++) {
    await t.run(1000);
    // Remembers the last second in which the loading window still blocked touches. The loop goes
    // on to 70 seconds, so a block that comes back late counts too, and 0 means that there was
    // none.
    if (WndMgr.getWindowsByClass(WndNetLoading)?.wndSwallowTouchEvent) heldUntil = second;
  }
  // Put back before the expectations, so that a failing row does not leave the session silent for
  // the next one.
  speak();
  // Together the two bounds allow 6 to 19 seconds: time enough for a slow answer, but no endless
  // hold.
  expect(heldUntil).toBeGreaterThan(5);
  expect(heldUntil).toBeLessThan(20);
  expect(told.mock.calls.some(([words]) => `${words}`.includes('失败'))).toBe(isTold);
  told.mockRestore();
});
