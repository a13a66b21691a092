// What buttons ask of the game server. The same thing is done once until it is answered, however often the player taps; why
// something is refused he is told by the connection itself.
import { CDShopGoods } from '../../data/excel';
import { keyOf, MyServer } from '../../data/MyServer';
import { SDKMain } from '../../sdk/SDKMain';
import type { GameApi, GameReply, GameRequest } from '../../shared/protocols/serviceProto_gameServer';
import { WndGetReward } from '../com/WndGetReward';
import { answerOf } from './retry';

const questions = new Map<string, Promise<unknown>>();

/**
 * For services that only read: the answer, null without one, undefined when the server was asked several times and said nothing.
 * Whoever asks the same meanwhile shares it. `refused` gets the server's reason.
 */
export function lookUp<K extends GameApi>(
  name: K,
  request: GameRequest<K>,
  refused?: (code: unknown) => unknown,
): Promise<GameReply<K> | null | undefined> {
  const key = keyOf(name, request);
  const question = async (): Promise<GameReply<K> | null | undefined> => {
    const reply = await MyServer.read(name, request);
    questions.delete(key);
    if (reply.err) refused?.(reply.err.code);
    return answerOf(reply);
  };
  const running = questions.get(key) ?? question();
  questions.set(key, running);
  return running as ReturnType<typeof question>;
}

/** The same for what the game asks by itself: the player sees nothing of it. It ends with the server's word or the login only. */
export async function lookUpQuietly<K extends GameApi>(name: K, request: GameRequest<K>): Promise<GameReply<K> | null> {
  return (await MyServer.report(name, request)).res ?? null;
}

/**
 * For what changes something: the answer, or null for a refusal and for what is on its way already. A `lock` names what must not
 * be done twice at a time where the requests may differ.
 */
export async function ask<K extends GameApi>(name: K, request: GameRequest<K>, lock = keyOf(name, request)): Promise<GameReply<K> | null> {
  const reply = await MyServer.deliver(name, request, { lock });
  return reply.isSucc ? reply.res : null;
}

/** The lock of steps that players tap in a row, such as levels: each tap goes out by itself, however late the answers come. */
export const EACH_TAP = '';

/** The same for what gives the player something: the reward pop-up shows it. */
export async function claim<K extends GameApi>(name: K, request: GameRequest<K>, lock?: string): Promise<GameReply<K> | null> {
  const res = await ask(name, request, lock);
  if (res) WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res });
  return res;
}

/** Whether its answer is still to come: for what a second tap would begin before it asks, such as an advertisement. */
export const isAwaited = <K extends GameApi>(name: K, request: GameRequest<K>): boolean => MyServer.isUnderWay(keyOf(name, request));

export interface Purchase {
  count?: number;
  /** The chosen entry of a free-choice pack. */
  param?: number;
}

/** Buys goods and shows what was in them. Calls back for a purchase that was made; one that the player breaks off may never end. */
export function buy(goods: CDShopGoods | number, { count = 1, param }: Purchase = {}, done?: () => unknown): void {
  const row = typeof goods === 'number' ? CDShopGoods.getData(goods) : goods;
  const request = { goodsId: row?.id ?? Number(goods), currencyType: row?.currencyType[0] ?? 0, buyCount: count, param };
  SDKMain.pay(request, (reply) => {
    if (!reply.isSucc) return;
    WndGetReward.openIfNetRewardNotEmpty(reply);
    done?.();
  });
}
