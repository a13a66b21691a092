/*
 * Runs the business world of a signed-in game for nine seconds and checks what has arrived in the
 * role afterwards. Coins and tips are first put as unconfirmed income into `MyServer.sdPlayer`,
 * and a customer type that the role doesn't know yet is sent into a hall. The later half sends
 * requests by hand and looks at whether each is accepted. The steps build on each other: the fee
 * is asked for the customer who came in the first half, and vitality is compared with its amount
 * before the run.
 */
import { readFileSync } from 'node:fs';
import { expect, test, vi } from 'vitest';
import { CDCustomer, CDVenue } from '../../src/data/excel';
import { MyServer } from '../../src/data/MyServer';
import { startHeadless } from '../../src/engine/testing';
import '../../src/game/GameInterface';
import { E_BIZCustomerCreateFrom, E_BIZNpcType, E_BIZVenueType, E_ResId, E_UnRecruitCustomerType } from '../../src/shared/enums';
import { SDReward } from '../../src/shared/server_data/SDReward';
import { BIZWorld } from '../../src/wnds/business/data/BIZWorld';
import { MapWalkPrefix } from '../../src/wnds/business/data/constants';
import { BIZCustomer } from '../../src/wnds/business/data/customer/BIZCustomer';
import { BIZVenue } from '../../src/wnds/business/data/venue/BIZVenue';
import { GuideMain } from '../../src/wnds/new_guide/GuideMain';
import { signInRich } from '../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { role } = await signInRich(t);
const { Coin, Vitality } = E_ResId;

test('what the business earns, who comes and what the player does there reaches the server', async () => {
  GuideMain.GUIDE_ENABLE = false;
  // The walking grid of each venue is read from disk and stored before the world is created.
  for (const venue of CDVenue.dataMap.getKeys())
    BIZVenue.venuePathGridData.put(venue, JSON.parse(readFileSync(`assets/${MapWalkPrefix}${venue}.json`, 'utf8')));
  const world = BIZWorld.create();
  const { business } = MyServer.sdPlayer;
  const [coins, tips, vitality] = [role.getRes(Coin), role.business.tips, role.getRes(Vitality)];
  // The speed is per minute, so a tip is worth one second of earnings: at 600 a minute it brings
  // 10 coins, and nine bring 90.
  const tip = role.business.getEarnSpeed(Coin) / 60;
  const newcomer = CDCustomer.dataMap.getKeys().find((id) => !role.business.customerMgr.getTypeInfo(id)) ?? 0;
  const hall = world.getVenue(E_BIZVenueType.FightHall);
  if (hall) BIZCustomer.generate(hall, 1, null, E_BIZCustomerCreateFrom.GameLoginGive, newcomer);
  SDReward.addResNum(business.income.unConfirm, Coin, 100_000);
  business.income.unConfirmTips = 9;
  await t.run(9000);
  // Coins are compared with a lower bound, as the business may earn more during the run, while
  // tips must match exactly.
  expect([role.getRes(Coin) >= coins + 100_000 + Math.floor(9 * tip), role.business.tips, business.income.unConfirmTips]).toEqual([
    true,
    tips + 9,
    0,
  ]);
  expect(role.business.customerMgr.getTypeInfo(newcomer)?.id).toBe(newcomer);

  const ask = (path: string, request: object) =>
    MyServer.wsClient?.callApi(path as 'business/customer/UseVitality', request as { count: number });
  // The request goes out before the clock runs, and its reply is awaited last, so that the run
  // gives it time to arrive.
  const isDone = async (path: string, request: object): Promise<boolean | undefined> => {
    const reply = ask(path, request);
    await t.run(100);
    return (await reply)?.isSucc;
  };
  const [service] = role.business.getDeviceProjectKeys();
  // The elements are awaited from left to right, so the requests go out one after another. The
  // unknown project 9999 must be refused, and so must the last request.
  expect([
    await isDone('business/customer/UseVitality', { count: 1 }),
    await isDone('business/device_project/RecvProjectFee', { customerId: newcomer, projectIdArr: [service] }),
    await isDone('business/device_project/RecvProjectFee', { customerId: newcomer, projectIdArr: [9999] }),
    await isDone('business/customer/CompleteNpcEvent', { npcId: E_BIZNpcType.JianMeiXiaoLiZi }),
    await isDone('business/AutoConsumeVitality', { num: 1 }),
  ]).toEqual([true, true, false, true, false]);
  const fans = role.business.customerMgr.getUnRecruitCustomer(E_UnRecruitCustomerType.XLZ)?.getUnRecruitCustomerValues() ?? [];
  expect([role.getRes(Vitality) < vitality, fans.reduce((sum, count) => sum + count, 0) >= 30]).toEqual([true, true]);
});
