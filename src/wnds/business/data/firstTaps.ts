// Hints over people whom the player has never tapped yet. The server remembers whom he knows.
import { ITimer } from '../../../api/timer/ITimer';
import { MyServer } from '../../../data/MyServer';
import type { SBIZActor } from '../../../data/struct_business';
import { GameDescUtils } from '../../utils/GameDescUtils';

const FIRST_PAUSE_MS = 500;
const LONGEST_PAUSE_MS = 60_000;

/** Tells whether he is new to the player, if the server answers and the actor is still here. */
export async function askFirstTap(actor: SBIZActor, prefix: string, answer: (isNew: boolean) => unknown): Promise<void> {
  const { uniqId } = actor;
  const reply = await MyServer.wsClient?.callApi('other/GetStorage', { key: GameDescUtils.getLocalStorageKey(prefix) });
  if (reply?.isSucc && actor.isSame(uniqId)) answer(!reply.res.value);
}

/** Tries until it has worked or the world has ended, and then calls back if the actor is still here. */
export async function storeFirstTap(actor: SBIZActor, prefix: string, stored = (): void => {}): Promise<void> {
  const { world, uniqId } = actor;
  const worldId = world.uniqId;
  const key = GameDescUtils.getLocalStorageKey(prefix);
  const store = async (pause: number): Promise<void> => {
    const reply = await MyServer.deliver('other/SetStorage', { key, value: '1' });
    if (!world.isSame(worldId)) return;
    if (!reply.isSucc) ITimer.once(pause, world, store, Math.min(2 * pause, LONGEST_PAUSE_MS));
    else if (actor.isSame(uniqId)) stored();
  };
  await store(FIRST_PAUSE_MS);
}
