// Hints over people whom the player has never tapped yet. The server remembers whom he knows.
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SBIZActor } from '../../../data/struct_business';
import { GameDescUtils } from '../../utils/GameDescUtils';

const FIRST_PAUSE_MS = 500;
const LONGEST_PAUSE_MS = 60_000;

/** Calls back if the player doesn't know him, and the actor is still here. */
export async function askFirstTap(actor: SBIZActor, prefix: string, isNew: () => void): Promise<void> {
  const { uniqId } = actor;
  const reply = await MyServer.wsClient?.callApi('other/GetStorage', { key: GameDescUtils.getLocalStorageKey(prefix) });
  if (reply?.isSucc && !reply.res.value && actor.isSame(uniqId)) isNew();
}

/** Tries until it has worked or the world has ended, and then calls back if the actor is still here. */
export async function storeFirstTap(actor: SBIZActor, prefix: string, stored = (): void => {}): Promise<void> {
  const { world, uniqId } = actor;
  const worldId = world.uniqId;
  const key = GameDescUtils.getLocalStorageKey(prefix);
  const store = async (pause: number): Promise<void> => {
    const reply = await MyServer.wsClient?.callApi('other/SetStorage', { key, value: '1' });
    if (!world.isSame(worldId)) return;
    if (!reply?.isSucc) ITimer.once(pause, world, store, Math.min(2 * pause, LONGEST_PAUSE_MS));
    else if (actor.isSame(uniqId)) stored();
  };
  await store(FIRST_PAUSE_MS);
}
