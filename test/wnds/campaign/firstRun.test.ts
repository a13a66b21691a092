/*
 * Lets the tutorial lead a new player through his first run and taps whatever node it lights,
 * until the button that leads back has been tapped. The names of the tapped nodes form the list
 * that is checked at the end.
 */
import { expect, test } from 'vitest';
import type { SceneNode } from '../../../src/engine';
import { WndBattleUINew } from '../../../src/wnds/campaign/quick_fight/WndBattleUINew';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { signedIn } from '../../support/signedIn';

const { t, player } = await signedIn();

test('the tutorial leads a new player through his first run, which he wins; he may begin before he is shown', async () => {
  // The answer is fixed because this test opens nothing but the window of the run.
  GuideMain.isMansionReady = () => true;
  GuideMain.init();
  GuideMain.GUIDE_ENABLE = true;
  const wnd = WndBattleUINew.open();
  await t.until(() => wnd.prefabUINodeLoaded);
  await t.run(900);
  // This tap comes before any light is awaited, so the list below starts with a btn_go of its own,
  // followed by two that the tutorial lights.
  t.tap(wnd.need('btn_go'));
  await t.run(100);
  expect(wnd.inMoving).toBe(true);
  const lit: string[] = ['btn_go'];
  // Six entries are expected; the limit of nine ends the loop if the tutorial goes round in
  // circles.
  while (lit.at(-1) !== 'btn_back' && lit.length < 9) {
    await t.until(() => GuideMain.guideState.light?.node?.activeInHierarchy, 20_000);
    await t.run(700);
    const node = GuideMain.guideState.light?.node as SceneNode;
    lit.push(node.name);
    t.tap(node);
    await t.run(500);
  }
  expect([lit, player.chapter.bossLevel]).toEqual([['btn_go', 'btn_go', 'btn_go', 'btn_battle', 'btn_fight', 'btn_back'], 2]);
  await t.until(() => wnd.destroyed && !GuideMain.guideState.inGuide, 5000);
});
