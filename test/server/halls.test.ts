/*
 * Buys and uses a venue's devices over the client's own connection to the server, in a headless
 * game where one player is signed in for the whole run. isDone sends a request and brings back its
 * isSucc. The test sends its requests in a fixed order, since each finds the state that the
 * earlier ones left.
 */
import { expect, test, vi } from 'vitest';
import { MyServer } from '../../src/data/MyServer';
import { startHeadless } from '../../src/engine/testing';
import '../../src/game/GameInterface';
import { E_BIZDeviceType, E_BIZVenueType, E_ExtendBuilding, E_ResId } from '../../src/shared/enums';
import { signInRich } from '../support/richPlayer';

const t = await startHeadless({ scene: 'game' });
vi.spyOn(console, 'log').mockImplementation(() => {});
const { role } = await signInRich(t);
const { FightHall } = E_BIZVenueType;
const bicycle = E_BIZDeviceType.Bicycle * 100 + 1;

async function isDone(path: string, request: object): Promise<boolean | undefined> {
  // The reply is not awaited here: t.run(100) has to let the game go on while the request is under
  // way.
  const reply = MyServer.wsClient?.callApi(path as 'business/device/DeviceUse', request as { deviceId: number; level: number });
  await t.run(100);
  return (await reply)?.isSucc;
}

test('devices are bought level by level, paid for, and shown in the levels that the player has', async () => {
  role.putRes(E_ResId.Coin, 0);
  expect(await isDone('business/device/DeviceUnlock', { deviceId: bicycle, level: 1 })).toBe(false);
  role.putRes(E_ResId.Coin, 100_000);
  // Level 2 is refused while level 1 is missing, and level 1 is sold once and refused the second
  // time, so the order of the rows matters.
  const steps: [path: string, request: object, ok: boolean][] = [
    ['device/DeviceUnlock', { deviceId: bicycle, level: 2 }, false],
    ['device/DeviceUnlock', { deviceId: bicycle, level: 1 }, true],
    ['device/DeviceUnlock', { deviceId: bicycle, level: 1 }, false],
    ['device/DeviceSubLevelUp', { deviceId: bicycle }, true],
    ['device/DeviceUse', { deviceId: bicycle, level: 2 }, false],
    ['device/RecvDeviceSuitReward', { venueId: FightHall, level: 1 }, false],
    ['ExtendBuilding', { extendType: E_ExtendBuilding.TherapyRoom }, false],
  ];
  for (const [path, request, ok] of steps) expect([path, await isDone(`business/${path}`, request)]).toEqual([path, ok]);
  const device = role.business.getVenue(FightHall)?.getDevice(bicycle);
  expect([device?.showLevel, device?.subLevel, role.getRes(E_ResId.Coin) < 100_000]).toEqual([1, 1, true]);
});
