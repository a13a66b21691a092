import { expect, test } from 'vitest';
import { NodeUtils } from '../../../src/api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../src/api/nodes/wnd/WndMgr';
import { assign } from '../../../src/api/utils/assign';
import { CDInteractEvent } from '../../../src/data/excel';
import type { CustomerActor, NpcActor } from '../../../src/data/struct_business';
import { FillBar, platform, RichText, type SceneNode, setRandomSource } from '../../../src/engine';
import { startHeadless } from '../../../src/engine/testing';
import { samplePlayer } from '../../../src/samples/player';
import {
  E_BIZCustomerCreateFrom,
  E_BIZCustomerSpecialCome,
  E_BIZNpcType,
  E_BIZVenueType,
  E_BIZZIndex,
  E_ResId,
} from '../../../src/shared/enums';
import { SDTask } from '../../../src/shared/server_data/SDTask';
import { BIZCustomer } from '../../../src/wnds/business/data/customer/BIZCustomer';
import { BIZInteractEvent } from '../../../src/wnds/business/data/customer/BIZInteractEvent';
import { BIZSpecialReward } from '../../../src/wnds/business/data/customer/BIZSpecialReward';
import { BIZNpc } from '../../../src/wnds/business/data/npc/BIZNpc';
import { tapActor } from '../../../src/wnds/business/data/tapActor';
import { BIZVenue } from '../../../src/wnds/business/data/venue/BIZVenue';
import { WndMansion } from '../../../src/wnds/business/mansion/WndMansion';
import { answers, calls, openSampleBusiness } from '../../support/business';
import '../../../src/features';
import '../../../src/game/GameInterface';

const t = await startHeadless({ scene: 'game' });
answers['mini_world/MWGetLog'] = { isSucc: true, res: { logList: [] } };

/** Somebody who stands before the mansion, and what is seen there by its name. */
async function standBefore(prepare: (actor: CustomerActor) => void) {
  WndMgr.clear();
  const { mansion } = openSampleBusiness(samplePlayer(platform.now()));
  // Nobody else has a wish.
  setRandomSource(() => 0.99);
  const wnd = WndMansion.open();
  await t.until(() => wnd.initMansionEffectDone);
  const actor = BIZCustomer.create(mansion, 1011, E_BIZCustomerCreateFrom.PlayerGuide) as CustomerActor;
  assign(actor, { x: 0, y: -1250 });
  actor.customer.createStandStopTime = Number.MAX_SAFE_INTEGER;
  prepare(actor);
  await t.run(300);
  const seen = (name: string): SceneNode | null => {
    const node = NodeUtils.getChildByName(wnd.scene, name);
    return node?.activeInHierarchy ? node : null;
  };
  return { actor, seen, scene: wnd.scene };
}

test.each([
  { stored: '', hint: 'click_me' },
  { stored: '1', hint: 'oriented_tip_bg' },
])('who has coins to give glows under $hint, which gives way to a bar while he is tapped', async ({ stored, hint }) => {
  answers['other/GetStorage'] = { isSucc: true, res: { value: stored } };
  const { actor, seen } = await standBefore((one) => BIZSpecialReward.give(one, E_ResId.Coin, 200, 4, 2));
  const tip = seen(hint);
  const shown = (): boolean[] => [seen('sp_backlight'), seen('flags'), tip?.isValid && tip.active, seen('bar_holder')].map(Boolean);
  expect(shown()).toEqual([true, true, true, false]);
  tapActor(actor);
  await t.run(1900);
  expect([shown(), seen('bar_holder')?.child('bar')?.get(FillBar)?.value]).toEqual([[true, true, false, true], 0.25]);
  await t.run(300);
  expect(shown()).toEqual([true, true, true, false]);
  for (let i = 0; i < 3; i++) tapActor(actor);
  await t.run(700);
  expect([shown(), actor.specialReward]).toEqual([[false, false, false, false], null]);
});

test('a sign tells who has sent a customer, until he enters a hall', async () => {
  const { actor } = await standBefore((one) => BIZCustomer.createSpecial(one, E_BIZCustomerSpecialCome.Overview));
  const sign = actor.customer.specialComing?.node;
  expect(sign?.activeInHierarchy).toBe(true);
  const hall = actor.world.getVenue(E_BIZVenueType.FightHall);
  if (hall) BIZVenue.changeVenue(hall, actor);
  await t.run(50);
  expect(sign?.isValid).toBe(false);
});

test('whoever announces a match says so in words', async () => {
  const { seen } = await standBefore((one) => {
    one.customer.showTip = true;
    BIZInteractEvent.addEvent(one, CDInteractEvent.getData(252) as CDInteractEvent);
    // The mansion looks once a second whether there is a match.
    one.world.gameTime += 1000 - (one.world.gameTime % 1000);
  });
  const bubble = seen('pop_show_tip');
  expect(bubble && NodeUtils.need(bubble, 'text', RichText).text).toBe('星际极限挑战开始啦!');
});

test('the tap that answers a customer finds him for the task that seeks him, too', async () => {
  const { actor } = await standBefore((one) => BIZInteractEvent.addEvent(one, CDInteractEvent.getData(1) as CDInteractEvent));
  SDTask.customerList = [actor.customer.config.id];
  calls.length = 0;
  expect([tapActor(actor), actor.customer.interactEvent]).toEqual([true, null]);
  expect(calls.map(([path]) => path)).toContain('task/StatisticsTaskByClient');
  SDTask.customerList = [];
});

test('the coach has one halo, however long she calls', async () => {
  const { actor, scene } = await standBefore(() => {});
  const coach = BIZNpc.create(actor.currVenue, E_BIZNpcType.HeiChangZhiNcJiaoGuan) as NpcActor;
  await t.run(100);
  while (BIZNpc.click(coach));
  const countHalos = (): number => scene.layers[E_BIZZIndex.Bg].children.length - scene.actorShows.size();
  await t.run(100);
  const atFirst = countHalos();
  await t.run(1000);
  expect(countHalos()).toBe(atFirst);
});
