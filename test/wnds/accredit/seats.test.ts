/*
 * Plays the page on which heroes are put to work at a place, in a game without a screen and with a
 * rich player. The taps go to the page, the page asks the server, and the tests read the outcome
 * from the place, the buttons or the texts. All tests share one session, so heroes given or seated
 * in one are there in the next. Nothing moves on by itself: after each step t.run lets time pass,
 * and its length is part of what is tested.
 */
import { expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { CDHeroBase, CDStarBusinessSkill } from '../../../src/data/excel';
import { MyServer } from '../../../src/data/MyServer';
import { Hero } from '../../../src/data/struct';
import { RichText, type SceneNode, TextLabel } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { E_BIZVenueType } from '../../../src/shared/enums';
import { SDHero } from '../../../src/shared/server_data/SDHero';
import '../../../src/game/GameInterface';
import { Place, VENUE } from '../../../src/wnds/accredit/Place';
import { sortHeroListForMansion } from '../../../src/wnds/accredit/stationing';
import { WndAccreditExtraPage } from '../../../src/wnds/accredit/WndAccreditExtraPage';
import { WndAccreditSkillActivate } from '../../../src/wnds/accredit/WndAccreditSkillActivate';
import { WndPlayerMain } from '../../../src/wnds/player/WndPlayerMain';
import { signInRich } from '../../support/richPlayer';
import { cellsOf } from '../../support/screens';

const t = await startHeadless({ scene: 'game' });
const { give } = await signInRich(t);

test('a tap on an empty slot fills it, one on a taken slot selects who works there', async () => {
  const place = new Place(VENUE, E_BIZVenueType.FightHall);
  // The first slot must be empty, whoever the rich player starts with.
  await give(({ business }) => business.getVenue(place.id)?.accreditMgr.clearAccreditHeroMap(true));
  const open = async (): Promise<WndAccreditExtraPage> => {
    const page = WndAccreditExtraPage.open(place.id, VENUE);
    await t.run(500);
    return page;
  };
  const tapFirstSlot = async (page: WndAccreditExtraPage): Promise<void> => {
    t.tap(page.need('hero_select_box').children.find(({ active }) => active) as SceneNode);
    await t.run(300);
  };
  // This window stays open beneath the page, and its income must have risen by the time the page
  // is closed.
  const owner = WndPlayerMain.open();
  await t.run(500);
  const income = (): number => Number.parseInt(owner.need('income_1/income_text', TextLabel).text, 10);
  const before = income();
  const first = await open();
  await tapFirstSlot(first);
  expect([place.heroes.length, first.need('btn_rest').active]).toEqual([1, true]);
  first.close();
  expect(income()).toBeGreaterThan(before);
  WndMgr.clear();

  // It offers somebody who is free.
  const second = await open();
  expect(second.need('btn_rest').active).toBe(false);
  await tapFirstSlot(second);
  expect([place.heroes.length, second.need('btn_rest').active]).toEqual([1, true]);

  // "Off" becomes "on" under the finger: the second tap of a hasty player does not put him back.
  t.tap(second.need('btn_rest'));
  // So soon after the change the button "on" is there already, but a tap on it must do nothing:
  // the place stays empty.
  await t.run(180);
  t.tap(second.need('btn_accredit'));
  await t.run(100);
  expect([place.heroes.length, second.need('btn_accredit').active]).toEqual([0, true]);

  // Somebody else is meant, however quick the change.
  await t.run(500);
  t.tap(second.need('btn_accredit'));
  await t.run(100);
  // Putting somebody in may bring up this window, which would lie over the page and catch the next
  // taps.
  WndMgr.close(WndAccreditSkillActivate);
  await t.run(500);
  const [placed] = place.heroes;
  t.tap(second.need('btn_rest'));
  await t.run(100);
  // The second cell picks another hero. That lifts the short lock, so the tap on "on" counts
  // though only 100 ms have passed.
  t.tap(cellsOf(second.need('scroll_view_root'))[1]);
  t.tap(second.need('btn_accredit'));
  await t.run(100);
  expect([place.heroes.length, place.heroes.includes(placed)]).toEqual([1, false]);
  second.close();
});

test('the list shows whom the page was opened for', async () => {
  await give(({ heroMgr }) => {
    for (const configId of CDHeroBase.dataMap.getKeys()) heroMgr.putHero(configId, Hero.create({ configId, level: 1 }));
  });
  // The last of the sorted list is the farthest from its beginning, so the list has to go to him
  // by itself.
  const last = sortHeroListForMansion(new Place(VENUE, E_BIZVenueType.FightHall), []).at(-1);
  const page = WndAccreditExtraPage.open(E_BIZVenueType.FightHall, VENUE, last);
  await t.run(1500);
  expect(cellsOf(page.need('hero_box')).filter((cell) => NodeUtils.need(cell, 'selected').active)).toHaveLength(1);
  page.close();
});

test('each place that is offered takes somebody in: none is while it is being built', async () => {
  const offered = Place.all(VENUE).filter(({ isOwned }) => isOwned);
  for (const place of offered) {
    // Sought anew for each place, because the round before has just taken one.
    const free = MyServer.sdPlayer.heroMgr.getHeroKeys().find((id) => !SDHero.isAccrediting(MyServer.sdPlayer, id)) ?? 0;
    // The promise is not awaited at once: the time that the answer needs only passes in t.run.
    const answer = place.put(0, free);
    await t.run(100);
    // The id goes along so that a failure tells which place refused.
    expect([place.id, await answer]).toEqual([place.id, true]);
  }
  expect(offered.length).toBeGreaterThan(1);
});

test('what a hero does for customers is told as his star has it, also between two stars that name it', async () => {
  const TIPS = 401;
  const configId = CDStarBusinessSkill.dataMap.getValues().find(({ businessSkill }) => businessSkill === TIPS)?.hero ?? 0;
  const told: string[] = [];
  for (const starLevel of [5, 8]) {
    await give(({ heroMgr }) => heroMgr.putHero(configId, Hero.create({ configId, level: 1, starLevel })));
    const page = WndAccreditExtraPage.open(E_BIZVenueType.FightHall, VENUE, configId);
    await t.run(500);
    const texts = cellsOf(page.need('work_skill_box')).map((cell) => NodeUtils.need(cell, 'skill_desc', RichText).text);
    // Texts of other skills do not fit and become empty, so what remains is the one number.
    told.push(texts.map((text) => /小费增加(\d+)/.exec(text)?.[1]).join(''));
    page.close();
  }
  // A new hero sees what the seventh star will bring: 2 and 1 more for each star behind the first.
  expect(told).toEqual(['8', '9']);
});
