/*
 * Runs raids in the headless game, one fought without any input and one given up through its
 * buttons. The first opens the battle window directly with a clone of the signed-in player as
 * opponent, so the shield alone makes the HP of the two sides differ. The second starts from the
 * main window and answers the challenge and the result itself, so it can see what the client
 * reports.
 */
import { expect, test, vi } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDMiniWorldConst } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { SMGChess } from '../../../src/data/struct_monopoly';
import type { SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { answerWith } from '../../../src/samples/server';
import { E_MiniWorldConstant, E_ResId } from '../../../src/shared/enums';
import { WndTrans } from '../../../src/wnds/com/WndTrans';
import { WndMonopolyBattle } from '../../../src/wnds/monopoly/ui/WndMonopolyBattle';
import { WndMonopolyBattleMain } from '../../../src/wnds/monopoly/ui/WndMonopolyBattleMain';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { signInRich } from '../../support/richPlayer';
import '../../../src/features';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
await signInRich(t);
GuideMain.GUIDE_ENABLE = false;

test('a raid is fought to its end without a finger on the stick; a shield gives the opponent and his heroes more HP', async () => {
  const opponent = MyServer.sdPlayer.clone();
  const end = vi.fn();
  const wnd = WndMonopolyBattle.open(opponent, true, () => {}, end);
  const [own, rival] = wnd.battleLayer.world.getCampPlayerValues();
  // The table holds ten-thousandths: a value of 2000 would give 0.2 and an expected HP ratio of
  // 1.2.
  const share = (CDMiniWorldConst.getData(E_MiniWorldConstant.defendAddHp)?.param ?? 0) / 10_000;
  // With a share of 0 the ratios below would be 1 and prove nothing about the shield.
  expect(share).toBeGreaterThan(0);
  expect(rival.living.hp / own.living.maxHpV).toBeCloseTo(1 + share, 2);
  const [heroes, rivals] = [0, 1].map((camp) => wnd.battleLayer.world.getCampHero(camp)?.getCampHeroValues() ?? []);
  expect(heroes.length).toBeGreaterThan(0);
  // Pairing by index works because the opponent is a clone with the same heroes.
  for (const [i, { living }] of rivals.entries()) expect((living?.hp ?? 0) / (heroes[i].living?.maxHpV ?? 1)).toBeCloseTo(1 + share, 2);
  await t.until(() => end.mock.calls.length, 180_000);
  // Gives a second call of `end` time to appear; the list below allows just one.
  await t.run(1000);
  expect(end.mock.calls.map(([isWin]) => isWin)).toEqual([own.living.hp > 0]);
  wnd.close();
});

test('who gives up a raid has lost it, and the result closes the whole chain', async () => {
  const told = vi.fn(() => ({ reward: { res: { idArr: [E_ResId.Coin], numArr: [5] } } }));
  const opponent = MyServer.sdPlayer.stringify(false);
  answerWith({ 'mini_world/MWPVPChallenge': { opponent, otherPlayer: [] }, 'mini_world/MWPVPResult': told });
  const closed = vi.fn();
  // Waits until the button exists and the transition window is gone, since each press may lead to
  // another window.
  const press = async (name: string): Promise<void> => {
    const find = (): SceneNode | null => NodeUtils.getChildByName(WndMgr.stage, name);
    await t.until(() => find() && !WndMgr.isWindowsInStack(WndTrans), 20_000);
    await t.run(400);
    t.tap(find() as SceneNode);
  };
  WndMonopolyBattleMain.open(SMGChess.create(), closed);
  for (const name of ['btn_pause_game', 'btn_give_up', 'btn_confirm', 'btn_receive']) await press(name);
  await t.run(100);
  // One report of a defeat, one call of the closing callback, and no battle window left.
  expect([told.mock.calls, closed.mock.calls.length, WndMgr.isWindowsInStack(WndMonopolyBattle)]).toEqual([[[{ isWin: false }]], 1, false]);
});
