import { isAnswered } from '../../../api/net/services';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import { pause } from '../../../api/timer/until';
import { MyServer } from '../../../data/MyServer';
import type { GameApi, GameReply, GameRequest } from '../../../shared/protocols/serviceProto_gameServer';

const TRIES = 4;
const RETRY_MS = 200;

/** Tells the server how a battle has ended; the next login does where this one ends before the answer. Null without a success. */
export async function tellEnd<K extends GameApi>(name: K, request: GameRequest<K>): Promise<GameReply<K> | null> {
  const { token } = MyServer;
  let reply = await MyServer.deliver(name, request, { isKept: true });
  // Servers that know no deeds are told again.
  for (let tries = 1; !isAnswered(reply) && !MyServer.knowsDeeds && tries < TRIES && token === MyServer.token; tries++) {
    await pause(tellEnd, RETRY_MS);
    reply = await MyServer.deliver(name, request, { isKept: true });
  }
  // Why it has refused the server says itself.
  if (!isAnswered(reply) && token === MyServer.token) SuspendTip.add('数据上报未成功，请检测网络！');
  return reply.isSucc ? reply.res : null;
}

/** The same for the window of the battle: it closes when there is nothing to show. Null too when it has gone. */
export async function report<K extends GameApi>(wnd: Wnd, name: K, request: GameRequest<K>): Promise<GameReply<K> | null> {
  const reply = await tellEnd(name, request);
  if (wnd.destroyed) return null;
  if (!reply) wnd.close();
  return reply;
}
