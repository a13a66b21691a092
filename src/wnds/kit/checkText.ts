import { ISync } from '../../api/event/ISync';
import { E_SyncEvent } from '../../shared/enums';

/** What other players will read: as the platform lets it pass, or null when it objects to some words. Few platforms look. */
export const checkText = (text: string, scene: number): Promise<string | null> =>
  new Promise((resolve) => {
    if (!ISync.hasListener(E_SyncEvent.MsgSecCheck)) resolve(text);
    else ISync.dispatch(E_SyncEvent.MsgSecCheck, text, scene, (passed, words) => resolve(words?.length ? null : passed));
  });
