/*
 * Turns the error of a refused call into a short tip. A shortage of an item or a player property
 * is worded first; after that come the configured messages, the bare code and the error's own
 * message.
 */
import type { RpcError } from '../api/net/services';
import { SuspendTip } from '../api/nodes/wnd/SuspendTip';
import { CDErrorCode, CDItemType, CDPlayerProperty } from '../data/excel';
import { MsgCodeStr } from '../shared/enums';
import { SDRes } from '../shared/server_data/SDRes';

/** Tells the player why the game server refused a call. Failures of the connection itself say nothing. */
export class ProtoComTip {
  static addComTip({ err }: { readonly err: Pick<RpcError, 'message' | 'code'> }): void {
    if (typeof err.code === 'string') return;
    const code = err.code ?? 0;
    // `||` passes over empty texts and a code of 0, so an error without a code can end at
    // `err.message`.
    const text = shortage(code) || CDErrorCode.getData(code)?.msg || MsgCodeStr[code] || code || err.message;
    // A result of -1 stays silent; ordinary words give NaN and are shown.
    if (Number(text) !== -1) SuspendTip.add(text);
  }
}

/**
 * An empty result lets the caller look further. Without a `lackMsg` the name is used, and without
 * a name the id.
 */
function shortage(code: number): string {
  const resId = SDRes.errCodeToResId(code);
  if (resId > 0) {
    const item = CDItemType.getData(resId);
    return item?.lackMsg || `${item?.name || resId}不足`;
  }
  const propertyId = SDRes.errCodeToPropertyId(code);
  if (propertyId <= 0) return '';
  const property = CDPlayerProperty.getData(propertyId);
  return property?.lackMsg || `${property?.type || propertyId}不足`;
}
