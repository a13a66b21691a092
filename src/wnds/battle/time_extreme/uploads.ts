// What the room hears of the player's own battle. When that fails, the battle goes on all the same.
import { IAsync } from '../../../api/event/IAsync';
import { isDev } from '../../../api/net/settings';
import { pause } from '../../../api/timer/until';
import { E_ActorDeadType, E_BDWorldEvent } from '../../../shared/enums';
import type { Life } from '../../../shared/protocols/serviceProto_roomServer';
import { insist } from '../../kit/retry';
import { BDWorld } from '../data/BDWorld';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { Event_MyTimeExtreme_BattleFail } from './roomEvents';
import { ShowTimeExtremeUtils } from './ShowTimeExtremeUtils';

const HERO_TRIES = 4;
const ITEM_TRIES = 3;
const MOST_FAILURES = 3;
const PAUSE_MS = 200;

function warn(text: string): void {
  if (isDev()) console.warn(text);
}

export function uploadHeroes(layer: BattleLogicLayer): void {
  const { world } = layer;
  const { wsClient } = ShowTimeExtremeUtils;
  // The size of the list sent last. A list is known by its length alone, so one of the same length
  // isn't sent again.
  let count = 0;
  const send = async (): Promise<void> => {
    const heroIdArr = BDWorld.getSelfHeroIdList(world).reverse();
    if (!heroIdArr.length || heroIdArr.length === count) return;
    count = heroIdArr.length;
    // False once a longer or shorter list has gone out: with 4 heroes on their way, the tries for
    // 3 make no further call, and their failure isn't worth a warning.
    const isLatest = (): boolean => count === heroIdArr.length;
    const reply = await insist(HERO_TRIES, () => (isLatest() ? wsClient?.callApi('AsyncHero', { heroIdArr }) : undefined));
    if (!reply && isLatest()) warn('大逃杀上传英雄数据失败！');
  };
  world.on(E_BDWorldEvent.HeroCreate, layer, () => void send());
}

export async function useItem(itemId: number): Promise<void> {
  // Taken once, so all the tries go to the same connection.
  const { wsClient } = ShowTimeExtremeUtils;
  const reply = await insist(ITEM_TRIES, () => wsClient?.callApi('PlayerUseItem', { itemId }));
  if (!reply) warn('同步道具使用失败！');
  else if (isDev()) console.log(`成功使用道具： ${itemId}`);
}

/** One state is on its way at a time, and the next has the newest values. Only the loss overtakes: it must come before the exit. */
export function uploadLife(layer: BattleLogicLayer): void {
  const { world } = layer;
  const { wsClient } = ShowTimeExtremeUtils;
  // What the room has last accepted; it changes only on success.
  let known: Life = { isDie: false, hp: 0, maxHp: 0 };
  let isLost = false;
  let isBusy = false;
  // Number of the newest request; only that one may change the shared state when it returns.
  let latest = 0;
  let failures = 0;
  const send = async (): Promise<void> => {
    const player = layer.isValid && world.ctrlPlayer;
    if (!player || !wsClient) return;
    const isDie = isLost || player.dead.type >= E_ActorDeadType.Death;
    // Whole numbers, never below 0: 0.4 hit points are told as 0, though isDie can still be false.
    const life = { isDie, hp: Math.max(0, Math.floor(player.living.hp)), maxHp: Math.floor(player.living.maxHpV) };
    // Nothing new ends the chain of sends.
    if (life.isDie === known.isDie && life.hp === known.hp && life.maxHp === known.maxHp) return;
    const number = ++latest;
    isBusy = true;
    const { isSucc } = await wsClient.callApi('AsyncPlayerStates', life);
    if (!isSucc && layer.isValid) await pause(layer, PAUSE_MS);
    // If the loss goes out as number 6 while 5 is on its way, 5 stops here and leaves isBusy and
    // known to 6.
    if (number !== latest) return;
    isBusy = false;
    failures = isSucc ? 0 : failures + 1;
    if (isSucc) known = life;
    // Sends again at once for whatever has changed meanwhile. After three failures in a row the
    // chain stops, until a change of hit points starts it anew.
    if (failures < MOST_FAILURES) send();
    else warn('同步血量失败！');
  };
  const changed = (): void => {
    // While busy nothing is lost: the running chain reads the values again after its answer.
    if (!isBusy) send();
  };
  // A new maximum is told as a gain, too.
  world.on(E_BDWorldEvent.PlayerAddHP, layer, changed);
  world.on(E_BDWorldEvent.PlayerLossHP, layer, changed);
  IAsync.on(Event_MyTimeExtreme_BattleFail, layer, () => {
    isLost = true;
    // Goes past isBusy on purpose, and isLost keeps every later state dead.
    send();
  });
}
