import { IAsync } from '../../api/event/IAsync';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_AsyncEvent, type E_WeChatShareType } from '../../shared/enums';

/** Lets the player share the game, and calls back when he has done so. Where nobody can share that counts as done. */
export function shareFor(owner: object, type: E_WeChatShareType, done: () => unknown): void {
  if (!whenShared(owner, type, done)) done();
}

/** The same for what only a real share earns. False where nobody can share. */
export function whenShared(owner: object, type: E_WeChatShareType, done: () => unknown): boolean {
  const tag = {};
  if (!WeChatUtils.share(type, null, tag)) return false;
  IAsync.on(E_AsyncEvent.ShareResult, owner, (ok, given) => {
    if (given !== tag) return false;
    if (ok) done();
    return true;
  });
  return true;
}
