/*
 * Registers ready-made openings of the store and pass windows under sample names. Most of them
 * first write the needed state into the shared player data and then open the window; that order
 * matters, since the windows read the player while they are being built.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Activity, TaskInfo } from '../../data/struct';
import { sample } from '../../samples';
import { E_PassportType, E_ServerActivityType, E_ShopId } from '../../shared/enums';
import { WndDiamondBuy } from './WndDiamondBuy';
import { WndPassportMain } from './WndPassportMain';
import { WndStoreMain } from './WndStoreMain';
import { WndTokenPurchase } from './WndTokenPurchase';

function openStore(page: E_ShopId): void {
  const { activityMgr, passportMgr } = MyServer.sdPlayer;
  const type = E_ServerActivityType.EveryDayGoods;
  // The day's set is found through this activity's id. Without a set, the store would start on the
  // limited gifts instead of the day's page.
  activityMgr.putActivityInfo(type, Activity.create({ type, id: 1 }));
  passportMgr.finishTime = ITimer.getServerTime() + 3 * E_Timer.Day + 5.5 * E_Timer.Hour;
  WndStoreMain.open(page);
}
sample('store/day', () => openStore(E_ShopId.StoreDailyDiscount));
sample('store/recharge', () => openStore(E_ShopId.CashShop));
sample('store/diamonds', () => openStore(E_ShopId.DiamondShop));
sample('store/limited', () => openStore(E_ShopId.StoreLimit));
sample('store/pass goods', () => openStore(E_ShopId.PassportShop));
// Goods row 2004 has to exist, as the cast hides the case of a missing row from the compiler.
sample('store/how many', () => WndDiamondBuy.open(CDShopGoods.getData(2004) as CDShopGoods));

function beginPass(type = E_PassportType.Normal): void {
  const { passportMgr, taskMgr } = MyServer.sdPlayer;
  const finishTime = ITimer.getServerTime() + 12.3 * E_Timer.Day;
  assign(passportMgr, { id: 1, type, exp: 640, finishTime });
  // Free rewards are taken for three rows but the paid one for just the first, so the tracks show
  // different states side by side.
  for (const id of [101, 102, 103]) passportMgr.putRecvFreeRewardLog(id, 1);
  passportMgr.putRecvPayRewardLog(101, 1);
  // Fills slots 1 to 5 with tasks 101 to 105. The third, with value 10, is the one that has a
  // receive time.
  for (const [i, value] of [5, 40, 10, 50, 0].entries())
    taskMgr.putPassportTask(i + 1, TaskInfo.create({ taskId: 101 + i, value, recvTime: i === 2 ? 1 : 0 }));
}
sample('pass/levels', () => {
  beginPass();
  WndPassportMain.open();
});
sample('pass/not bought', () => {
  beginPass(E_PassportType.Free);
  WndPassportMain.open();
});
sample('pass/tasks', () => {
  beginPass();
  WndPassportMain.open(2);
});
sample('pass/purchase', () => {
  // With a free pass neither box is marked as unlocked.
  beginPass(E_PassportType.Free);
  WndTokenPurchase.open();
});
