// Opens windows that show what only the server knows.
import { Loader } from '../../api/io/Loader';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { assign } from '../../api/utils/assign';
import { retryFor, TRIES } from './retry';

export const NOT_LOADED = '载入失败，请稍后重试！';

/**
 * For `init`: loads the layout and asks the server side by side, then shows both together. Until then the window hides nothing. When
 * the third try fails, too, or the server says nothing, it closes and tells the player. An answer that is on its way already is only
 * waited for:
 *
 *     loaded(this, 'ui/arena/arena_record', () => lookUp('pvp/PVPGetLog', {}), ({ logList }) => this.show(logList), '挑战记录下载失败！');
 */
export async function loaded<T>(
  wnd: PrefabUIWnd,
  path: string,
  question: Promise<T | null> | (() => Promise<T | null | undefined>),
  show: (answer: T) => unknown,
  failure = NOT_LOADED,
): Promise<void> {
  const { fullScreen, wndAutoMask } = wnd;
  wnd.fullScreen = wnd.wndAutoMask = false;
  Loader.loadRes(`prefabs/${path}`, 'prefab');
  const answer = await (typeof question === 'function' ? retryFor(wnd, TRIES, question) : question);
  if (wnd.destroyed) return;
  if (answer) {
    assign(wnd, { fullScreen, wndAutoMask });
    wnd.loadUIPrefab(path, () => show(answer));
  } else {
    wnd.close();
    SuspendTip.add(failure);
  }
}
