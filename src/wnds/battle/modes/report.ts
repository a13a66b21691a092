import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import type { GameApi, GameReply, GameRequest } from '../../../shared/protocols/serviceProto_gameServer';
import { ask } from '../../kit/requests';
import { retryFor } from '../../kit/retry';

const TRIES = 4;

/** For battles that tell the server of their end themselves. Without an answer the window closes; null too when it has gone. */
export async function report<K extends GameApi>(wnd: Wnd, name: K, request: GameRequest<K>): Promise<GameReply<K> | null> {
  const reply = await retryFor(wnd, TRIES, () => ask(name, request));
  if (wnd.destroyed) return null;
  if (reply) return reply;
  SuspendTip.add('数据上报未成功，请检测网络！');
  wnd.close();
  return null;
}
