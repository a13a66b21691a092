// Gifts that are offered for a while when something has happened to the player, and the customers' showcase.
import { E_Timer } from '../src/api/timer/E_Timer';
import { ITimer } from '../src/api/timer/ITimer';
import { assign } from '../src/api/utils/assign';
import { CDChapterAuto, CDPushGoods, CDShopCustomer } from '../src/data/excel';
import { type Player, TimeGiftPackage } from '../src/data/struct';
import { E_Command, E_MsgCode, E_PushGoodsOperateType } from '../src/shared/enums';
import { SDShop } from '../src/shared/server_data/SDShop';
import { eachDay } from './days';
import { saleRules } from './handlers/shop';
import type { Session } from './Session';
import { serve } from './serve';

const { HeroStartUp, WeaponStartUp, PassChapter, PlayerLevelUp, ResNotEnough } = E_PushGoodsOperateType;
const SHOWCASE_EVERY = 7 * E_Timer.Day;

/** How far the player has come in what a gift is about; 0: not begun. The gift is due when it has risen. */
const PROGRESS: Readonly<Partial<Record<E_PushGoodsOperateType, (player: Player, param: number) => number>>> = {
  [HeroStartUp]: ({ heroMgr }, heroId) => heroMgr.getHero(heroId)?.starLevel ?? 0,
  [WeaponStartUp]: ({ weaponMgr }, weaponId) => 1 + (weaponMgr.getWeapon(weaponId)?.topped ?? -1),
  [PlayerLevelUp]: ({ playerInfo }, level) => (playerInfo.level >= level ? 2 : 1),
  [PassChapter]: ({ chapter }, smallLevel) => {
    const passed = CDChapterAuto.getData(smallLevel);
    const isPast = !!passed && (chapter.chapterId - passed.chapterId || chapter.bossLevel - passed.level) > 0;
    return isPast ? 2 : 1;
  },
};

function isTriggered({ operateType, operateParam }: CDPushGoods, before: Player, player: Player, code: number): boolean {
  if (operateType === ResNotEnough) return code === E_MsgCode.ResNotEnough + operateParam;
  const progress = PROGRESS[operateType as E_PushGoodsOperateType];
  const had = progress?.(before, operateParam) ?? 0;
  return !!progress && had > 0 && progress(player, operateParam) > had;
}

const isSoldOut = (player: Player, { goodsId }: CDPushGoods): boolean =>
  goodsId.every((id) => SDShop.hasBuyGoods(player, id) || SDShop.isOwned(player, id));
const endOf = ({ shopMgr }: Player, { type, id }: CDPushGoods): number => shopMgr.getTimeGiftPackage(type)?.getPushLog(id) ?? 0;

/** `code`: why the player's last call was refused, 0 if it was not. */
export function offerGifts(before: Player, player: Player, code: number, session: Session): void {
  const now = ITimer.getServerTime();
  for (const row of CDPushGoods.dataMap.getValues()) {
    if (!isTriggered(row, before, player, code)) continue;
    const gift = isSoldOut(player, row) ? CDPushGoods.getData(row.giveUpId) : row;
    if (!gift || isSoldOut(player, gift) || (gift.before && !endOf(player, CDPushGoods.getData(gift.before) ?? gift))) continue;
    const { id, type, operateType, operateParam, showTime, cd } = gift;
    const lastEnd = endOf(player, gift);
    if (lastEnd && now < lastEnd + (cd - showTime) * E_Timer.Minute) continue;
    const gifts = player.shopMgr.getTimeGiftPackage(type) ?? TimeGiftPackage.create({ type, id: type });
    gifts.putPushLog(id, now + showTime * E_Timer.Minute);
    player.shopMgr.putTimeGiftPackage(type, gifts);
    session.push(E_Command.TimeGiftPackage, { id, operateType, operateParam });
  }
}

/** Neither gifts nor the customer of the showcase are for sale when their time is over. */
saleRules.push((player, { id }) => {
  const now = ITimer.getServerTime();
  const gifts = CDPushGoods.dataMap.getValues().filter(({ goodsId }) => goodsId.includes(id));
  const isShown = CDShopCustomer.dataMap.getValues().some(({ shopId }) => shopId === id);
  const isOn = isShown ? player.shopMgr.customerShopMgr.endTime > now : !gifts.length || gifts.some((gift) => endOf(player, gift) > now);
  return isOn || E_MsgCode.TimeOver;
});

/** The client makes sure that a gift is on before it shows it. */
serve('shop/CheckTimeGiftPackage', (player, { operateType, operateParam }) => {
  const isOn = (row: CDPushGoods): boolean =>
    row.operateType === operateType && row.operateParam === operateParam && endOf(player, row) > ITimer.getServerTime();
  return CDPushGoods.dataMap.getValues().some(isOn) ? E_MsgCode.Success : E_MsgCode.DataNotFound;
});

/** Each week a customer whom the player doesn't know is for sale for a day. */
eachDay((player, now) => {
  const { customerShopMgr } = player.shopMgr;
  if (now < customerShopMgr.startTime + SHOWCASE_EVERY) return;
  const isKnown = (id: number): boolean => !!player.business.customerMgr.getTypeInfo(id);
  const next = CDShopCustomer.dataMap.getValues().find(({ shopId, customer }) => !SDShop.hasBuyGoods(player, shopId) && !isKnown(customer));
  if (next) assign(customerShopMgr, { id: next.id, startTime: now, endTime: now + E_Timer.Day });
});
