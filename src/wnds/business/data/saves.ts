// What the device remembers of the business: piles that nobody has picked up, and the wear of the devices. It is written
// when it has come to rest, one value a step, and all at once before the world or the program ends.
import { Loader } from '../../../api/io/Loader';
import { CyclicLinkMgr } from '../../../api/struct/CyclicLinkMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { DeviceActor, SBIZRewardArea } from '../../../data/struct_business';
import { ProtoRpcTracker } from '../../../proto/ProtoRpcTracker';
import { SDReward } from '../../../shared/server_data/SDReward';

const REST_MS = 618;

/** By their key in the storage. */
export const needUpdateAreaRewardMgr = new CyclicLinkMgr<string, SBIZRewardArea>();
export const needUpdateDeviceConsumeMgr = new CyclicLinkMgr<string, DeviceActor>();
/** Under this key the device remembers since when a login has the player's piles. */
let [ownerKey, ownedSince] = ['', ''];

/** Only the last login writes them: an earlier one may sleep in another tab, and wake with piles that were picked up meanwhile. */
export function ownPiles(): void {
  ownerKey = `piles_since_${MyServer.sdPlayer.playerId}`;
  ownedSince = `${ITimer.getServerTime()}`;
  Loader.setLocalStorage(ownerKey, ownedSince);
}

/** One step. The network comes first; and what was picked up leaves its pile on the device when it is sent, or a crash would lose it. */
export function writeNext(): void {
  const { unConfirm } = MyServer.sdPlayer.business.income;
  if (!ProtoRpcTracker.isNetReqDoing() && SDReward.isEmpty(unConfirm)) write(REST_MS);
}

export function writeAll(): void {
  while (write(0));
}

const write = (restedMs: number): boolean => saveAreaReward(restedMs) || saveDeviceConsume(restedMs);

function saveAreaReward(restedMs: number): boolean {
  const pile = needUpdateAreaRewardMgr.popFirst(restedMs);
  if (!pile) return false;
  if ((Loader.getLocalStorage(ownerKey) ?? ownedSince) !== ownedSince) return true;
  const stored = [pile.reward.stringify(false), pile.getDropCountKeys(), pile.getDropCountValues()];
  // A full device forgets a pile rather than bringing back what was picked up.
  Loader.clearLocalStorage(pile.arenaKey);
  if (!SDReward.isEmpty(pile.reward)) Loader.setLocalStorage(pile.arenaKey, JSON.stringify(stored));
  return true;
}

function saveDeviceConsume(restedMs: number): boolean {
  const actor = needUpdateDeviceConsumeMgr.popFirst(restedMs);
  if (!actor) return false;
  const { useOrConsume, consumeGoodsNum, useDu, consumeSaveKey } = actor.device;
  const wear = useOrConsume.size() ? JSON.stringify(useOrConsume.getValues().map((one) => one.useV)) : `${consumeGoodsNum || useDu}`;
  Loader.setLocalStorage(consumeSaveKey, wear);
  return true;
}

export const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

/** Stored counts, one or a list. What is none is 0. */
export function readCounts(stored: string | null): number[] {
  const value = parse(stored);
  return (Array.isArray(value) ? value : [value]).map((one) => (isCount(one) ? one : 0));
}

/** Null for a damaged text. */
export function parse(stored: string | null): unknown {
  try {
    return JSON.parse(stored || 'null');
  } catch {
    return null;
  }
}
