/*
 * Opens the golden touch window with claim counts and a month card made up beforehand. The samples
 * differ in the number of coin claims, which decides whether the special claim is offered, and in
 * whether the card is still valid.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { ExpendItem } from '../../data/struct';
import { sample } from '../../samples';
import { E_BuyItemType, E_ResId, E_VipType } from '../../shared/enums';
import { WndClickGold } from './WndClickGold';

function openGold(coinClaims: number, vipDays: number): void {
  const { expendItemMgr, vipMgr } = MyServer.sdPlayer;
  const nextUpdateTime = ITimer.getServerTime() + 5 * E_Timer.Hour;
  const items = expendItemMgr.getExpendItemMap(E_BuyItemType.GoldClick);
  for (const [id, buyCountByRes] of [
    [E_ResId.Coin, coinClaims],
    [E_ResId.Book, 99],
    [E_ResId.EnergyShards, 2],
  ] as const)
    items?.putExpendItem(id, ExpendItem.create({ nextUpdateTime, buyCountByRes }));
  const month = vipMgr.getVip(E_VipType.MonthVip);
  // Days count from now: -1 puts the end a day into the past, 3 leaves three days.
  if (month) month.endTime = ITimer.getServerTime() + vipDays * E_Timer.Day;
  WndClickGold.open();
}

sample('gold/first claim', () => openGold(0, -1));
sample('gold/claim for a video', () => openGold(1, 3));
