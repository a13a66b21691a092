import { expect, test } from 'vitest';
import { Button } from '../../../src/api/nodes/button/Button';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { assign } from '../../../src/api/utils/assign';
import { CDExtendBuilding, CDMainQuest, CDPlayerLevel } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { platform, SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { E_ClientWeakGuide, E_ExtendBuilding, E_PlayerPropertyId, E_ResId, E_TaskType } from '../../../src/shared/enums';
import { CEPlayerExp } from '../../../src/shared/excel_extend/player';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { GuideWeak } from '../../../src/wnds/new_guide/GuideWeak';
import { wayToMansion, weakNode } from '../../../src/wnds/new_guide/guideNodes';
import { nextStep } from '../../../src/wnds/new_guide/missing';
import { pages } from '../../../src/wnds/utils/pages';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

class Home extends Wnd {
  override fullScreen = true;
}
class Street extends Home {}

test('the hand follows the quest from screen to screen and goes when the player does something else', async () => {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  MyServer.sdPlayer = samplePlayer(platform.now());
  pages.mansion.bring(Home);
  GuideWeak.init();
  const button = (wnd: Wnd, x: number): SceneNode => {
    const node = new SceneNode('button');
    assign(node, { width: 100, height: 100, x });
    wnd.addChild(node);
    Button.addDefaultListener(node, () => {});
    return node;
  };
  const lit = (): SceneNode | null | undefined => GuideMain.guideState.light?.node;
  const home = Home.open();
  const [work, other] = [button(home, 150), button(home, -150)];
  // The present quest is to send somebody to work in the street.
  weakNode(work, [E_TaskType.BuildingWork]);
  weakNode(other, [E_TaskType.BuildingWork], { param: 7 });

  GuideWeak.checkGuide();
  await t.run(100);
  expect(lit()).toBe(work);
  t.tap(work);
  await t.run(50);
  expect(GuideWeak.inGuide).toBe(true);

  // Covered, it leads back first; in the screen that covers it, it may lead on.
  const street = Street.open();
  const back = button(street, 0);
  wayToMansion(back);
  await t.run(300);
  expect(lit()).toBe(back);
  const shop = button(street, 200);
  weakNode(shop, [E_TaskType.BuildingWork]);
  await t.run(300);
  expect(lit()).toBe(shop);
  t.tap(back);
  await t.run(50);
  expect([GuideWeak.inGuide, lit()]).toEqual([false, undefined]);
  street.close();

  // A feature's own guide has one quest of its own.
  const count = CDMainQuest.dataMap.size();
  for (let i = 0; i < 2; i++) {
    GuideWeak.startClientGuide(E_ClientWeakGuide.ReplaceMansionSkin);
    expect(GuideWeak.taskConfig?.questType).toBe(-E_ClientWeakGuide.ReplaceMansionSkin);
    GuideWeak.giveUp();
  }
  expect(CDMainQuest.dataMap.size()).toBe(count + 1);
  t.stop();
});

test('a quest whose deed would be refused leads to what is missing first', () => {
  const player = (MyServer.sdPlayer = samplePlayer(platform.now()));
  const quest = assign(new CDMainQuest(), { questType: E_TaskType.ExpendBuilding, param: [E_ExtendBuilding.AbilityChamber] });
  const next = (): readonly number[] => {
    const { questType, param } = nextStep(quest);
    return [questType, ...param];
  };
  const { needPlayerLevel, needPopularity, need5d } = CDExtendBuilding.getData(quest.param[0]) as CDExtendBuilding;
  const [attribute, level] = need5d;
  const { Popularity } = E_PlayerPropertyId;
  player.putRes(E_ResId.Experience, 0);
  for (const id of [attribute, Popularity]) player.putProperty(id, 0);
  expect(next()).toEqual([E_TaskType.PassBossLevel]);
  player.putRes(E_ResId.Experience, CDPlayerLevel.getData(needPlayerLevel)?.exp ?? 0);
  expect(next()).toEqual([E_TaskType.Dimension, attribute]);
  player.putProperty(attribute, CEPlayerExp.levelNeedAllExp.get(attribute)?.get(level) ?? 0);
  expect(next()).toEqual([E_TaskType.Property, Popularity]);
  player.putProperty(Popularity, needPopularity);
  expect(next()).toEqual([E_TaskType.ExpendBuilding, ...quest.param]);
});
