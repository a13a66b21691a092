/*
 * Checks the real lessons in two ways. The first test runs those that have stages, one after
 * another, in a headless game where a single node stands in for whatever a lesson looks for, and
 * collects in a list whatever fails to end, stays open or logs an error. The second starts no
 * game: it reads the sources as text and compares the names used by lessons with the words found
 * in the other code.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { ISync } from '../../../src/api/event/ISync';
import { Wnd } from '../../../src/api/nodes/wnd/Wnd';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { MyServer } from '../../../src/data/MyServer';
import { platform, SceneNode } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import { E_BIZVenueType, E_Guide_Main } from '../../../src/shared/enums';
import { GuideLight } from '../../../src/wnds/new_guide/GuideLight';
import { GuideMain } from '../../../src/wnds/new_guide/GuideMain';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT, NEW_GUIDE_FIND_NODE_EVENT } from '../../../src/wnds/new_guide/guideEvents';
import { lessonOf } from '../../../src/wnds/new_guide/lessons';
import { WndGuideDialog } from '../../../src/wnds/new_guide/WndGuideDialog';
import { WndGuideLight } from '../../../src/wnds/new_guide/WndGuideLight';
import { JumpPageUtils } from '../../../src/wnds/utils/JumpPageUtils';
import { pages } from '../../../src/wnds/utils/pages';
import { keepTexts } from '../../support/storage';
import { loadTables } from '../../support/tables';
import '../../../src/game/GameInterface';
import '../../../src/features';

class Screen extends Wnd {
  override fullScreen = true;
}

/** What is reported where that isn't the lit name itself. */
const REPORTS: Readonly<Record<string, string>> = {
  niu_mo_wang_coming: 'click_interact_event',
  monopoly_hunt_treasure_click_zone: 'monopoly_hunt_treasure_click_card',
  get_device_project_reward: 'click_device_project_customer',
  recruit_once: 'recruit_once_result',
  recruit_tenth: 'recruit_tenth_result',
  battle_sure_to_fight_boss: 'enter_boss_battle_result',
};
/** A lesson that waits for something beside the screens is led on after so many frames. */
const PATIENCE = 130;

// One failing lesson doesn't stop the rest: findings are gathered as texts with group and step,
// and compared with an empty list at the end.
test('a player who does what every lesson says comes to its end, and nothing of it stays', async () => {
  const t = await startHeadless({ scene: 'game' });
  loadTables();
  const error = vi.spyOn(console, 'error').mockImplementation(() => {});
  MyServer.sdPlayer = samplePlayer(platform.now());
  keepTexts();
  // Everywhere at once.
  for (const page of [pages.mansion, pages.venue, pages.street]) page.bring(Screen);
  JumpPageUtils.curVenue = E_BIZVenueType.FightHall;
  const screen = Screen.open();
  GuideMain.init();
  await t.run(50);
  const node = new SceneNode('anything');
  assign(node, { width: 100, height: 100, x: 200, y: 100 });
  let asked: unknown;
  // Answers a search for any name with the same node. The last param is remembered, because the
  // lesson may expect it back as the content of the report.
  ISync.on(NEW_GUIDE_FIND_NODE_EVENT, node, (_name, tell, param) => {
    asked = param;
    tell?.(node, param);
  });

  const left: string[] = [];
  // Plays one lesson to its end, with at most one kind of action in a frame: close the dialog,
  // else answer the tip, else report a click on what is lit. The limit of 4000 frames keeps a
  // lesson that never ends from hanging the test; it is then found by the check behind the loop.
  const run = (group: E_Guide_Main, step: number): void => {
    GuideMain.startGuide(group, step);
    let idle = 0;
    for (let frame = 0; frame < 4000 && GuideMain.isInGuideOrWaitToGuide(); frame++) {
      const { tip } = GuideMain.guideState;
      const { listenEventName: name } = GuideLight;
      // Marked before anything is done, so that the comparisons below notice a stage that changes
      // during the action as well as during the step.
      const stage = GuideMain.markStep();
      if (WndMgr.isWindowsInStack(WndGuideDialog)) GuideMain.nextStep();
      else if (tip?.clickCallBack) tip.clickCallBack();
      else if (name && GuideMain.guideState.light) {
        for (const event of [NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT] as const)
          for (const what of [name, REPORTS[name]]) if (what && GuideMain.isMarkStepSame(stage)) ISync.dispatch(event, what, asked ?? 3);
      }
      t.step();
      idle = GuideMain.isMarkStepSame(stage) ? idle + 1 : 0;
      // With a limit of 130, the 131st idle frame pushes the lesson on. Within 4000 frames that
      // can happen 30 times at most, so a lesson can't be pushed through endlessly.
      if (idle > PATIENCE) {
        idle = 0;
        GuideMain.nextStep();
      }
    }
    const { light, tip, dialog } = GuideMain.guideState;
    const isOpen = [WndGuideLight, WndGuideDialog].some((wnd) => WndMgr.isWindowsInStack(wnd));
    // A remaining dialog state is printed but is no failure by itself; the open windows, the light
    // and the tip are what count.
    if (GuideMain.isInGuideOrWaitToGuide() || light || tip || isOpen)
      left.push(`${E_Guide_Main[group]} ${step} ${!!light} ${!!tip} ${!!dialog}`);
  };
  let count = 0;
  for (let group = E_Guide_Main.Mansion; group < E_Guide_Main.EnumCount; group++)
    for (let step = 1; step < 40; step++) {
      const lesson = lessonOf(group, step);
      if (!lesson || !Object.keys(lesson.stages).length) continue;
      screen.addChild(node);
      run(group, step);
      // Closes what the lesson opened above the screen, so the next one starts from the same
      // place.
      WndMgr.popTo(screen);
      count++;
      // The sample player has all devices that he may build.
      const errors = error.mock.calls.splice(0).filter(([text]) => !String(text).startsWith('引导失误'));
      // The calls were taken out of the mock by splice, so an error is charged to the lesson that
      // caused it and not again to the next.
      if (errors.length) left.push(`${E_Guide_Main[group]} ${step}: ${errors.join('; ')}`);
    }
  expect(left).toEqual([]);
  // Without a lower bound the test would also pass if lessonOf found nothing at all.
  expect(count).toBeGreaterThan(70);
  t.stop();
});

test('what lessons light and wait for has its name from a screen', () => {
  const files = readdirSync('src/wnds', { recursive: true, encoding: 'utf8' }).filter((file) => file.endsWith('.ts'));
  // Separates lesson code from screen code by path. The file new_guide/lessons.ts matches the
  // first pattern but is excluded by name, so its words count on the side of the screens.
  const isLesson = (file: string): boolean =>
    /\/lessons\.ts$|^new_guide\/(?:scripts\/|aids|stages)/.test(file) && file !== 'new_guide/lessons.ts';
  const code = (wanted: boolean): string =>
    files.flatMap((file) => (isLesson(file) === wanted ? readFileSync(`src/wnds/${file}`, 'utf8') : [])).join('\n');
  // Catches the string literals at the start of an argument list and stops at the first argument
  // of another kind: clicked('buy', callback) yields buy. A helper that takes names but isn't
  // listed here goes unchecked.
  const calls = /\b(?:press|show|light|clicked|told|isNodeShown|untilLeft|goHome|openTab|through)\(((?:\s*['`][^'`]+['`],?)+)/g;
  // Of a name with a number in it the rest counts.
  const names = new Set([...code(true).matchAll(calls)].flatMap(([, list]) => [...list.matchAll(/['`](\w+)/g)].map(([, name]) => name)));
  // Whole words are compared. A template such as `attr_${i}` gives attr_ on both sides, so it
  // matches a screen that builds the name in the same way.
  const screens = new Set(code(false).match(/\w+/g));
  expect(names.size).toBeGreaterThan(150);
  expect([...names].filter((name) => !screens.has(name))).toEqual([]);
});
