import { ISync } from '../../api/event/ISync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { SensitiveWord } from '../../api/utils/SensitiveWord';
import { E_SyncEvent } from '../../shared/enums';

/** The platform judges names more strictly than talk. */
export enum E_TextScene {
  Name = 1,
  Social = 4,
}

/** Without an answer by then, a text passes as it does when the platform's check fails. */
const LONGEST_CHECK_MS = 8000;

/** What other players will read: as the platform lets it pass, or null when it or the game's own list objects to some words. */
export const checkText = (text: string, scene: E_TextScene): Promise<string | null> =>
  new Promise((resolve) => {
    if (SensitiveWord.getSensitiveWord(text)) resolve(null);
    else if (!ISync.hasListener(E_SyncEvent.MsgSecCheck)) resolve(text);
    else {
      ITimer.once(LONGEST_CHECK_MS, WndMgr.gameRunNode, () => resolve(text));
      ISync.dispatch(E_SyncEvent.MsgSecCheck, text, scene, (passed, words) => resolve(words?.length ? null : passed));
    }
  });
