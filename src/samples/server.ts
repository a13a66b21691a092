/*
 * Replaces the connection in MyServer with an object that answers calls by name from a table.
 */
import { MyServer } from '../data/MyServer';
import type { GameApi, GameReply, GameRequest } from '../shared/protocols/serviceProto_gameServer';

type Replies = { readonly [K in GameApi]?: GameReply<K> | ((request: GameRequest<K>) => GameReply<K>) };

/** Stands in for the game server while a sample is shown. Other calls fail. */
export function answerWith(replies: Replies): void {
  const callApi = async (name: GameApi, request: unknown): Promise<object> => {
    const reply = replies[name] as object | ((request: unknown) => object) | undefined;
    if (!reply) return { isSucc: false, err: { message: '', type: 'ApiError', code: 0 } };
    // A function works out its reply from each request; a fixed reply is the same object every
    // time.
    return { isSucc: true, res: typeof reply === 'function' ? reply(request) : reply };
  };
  // openSample sets wsClient to null, so an earlier call is lost.
  MyServer.wsClient = { callApi, isConnected: true } as unknown as typeof MyServer.wsClient;
}
