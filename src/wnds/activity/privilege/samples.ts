/*
 * Registers named samples that open the privilege window on a certain page or card. Registration
 * happens when the module is loaded, while the callbacks wait until a sample is run. Two of them
 * first write into MyServer.sdPlayer, and they do so before the window opens, so that its first
 * drawing finds the data.
 */
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDUnlockFeature } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Goods, Vip } from '../../../data/struct';
import { sample } from '../../../samples';
import { E_FundType, E_ShopId, E_SpecialGoodsId, E_VipType } from '../../../shared/enums';
import { WndPrivilegeActivity } from './WndPrivilegeActivity';

/**
 * Writes an unlock entry with the value 1 for every key of the feature table, so that the fund
 * sample does not depend on the player's progress.
 */
function openAllFeatures(): void {
  const { guideMgr } = MyServer.sdPlayer;
  for (const id of CDUnlockFeature.dataMap.getKeys()) guideMgr.putFeatureUnlockLog(id, 1);
}

sample('privilege/lifetime card', () => WndPrivilegeActivity.open());
sample('privilege/month card', () => WndPrivilegeActivity.open(0, E_VipType.MonthVip));
sample('privilege/week card', () => WndPrivilegeActivity.open(0, E_VipType.WeekVip));
sample('privilege/free card', () => WndPrivilegeActivity.open(0, E_VipType.FreeVip));
sample('privilege/all cards', () => {
  const { vipMgr, shopMgr } = MyServer.sdPlayer;
  // One end, 25 days from the server's present time, shared by the three cards put below.
  const endTime = ITimer.getServerTime() + 25 * E_Timer.Day;
  for (const vipType of [E_VipType.WeekVip, E_VipType.MonthVip, E_VipType.LifetimeVip])
    vipMgr.putVip(vipType, Vip.create({ vipType, endTime }));
  shopMgr.putGoods(E_SpecialGoodsId.DoubleVipMonth, Goods.create({ id: E_SpecialGoodsId.DoubleVipMonth, buyTime: 1, buyGoodsCount: 1 }));
  WndPrivilegeActivity.open(0, E_VipType.MonthVip);
});
sample('privilege/gifts', () => WndPrivilegeActivity.open(E_ShopId.GiftShop));
sample('privilege/limited', () => WndPrivilegeActivity.open(E_ShopId.GiftLimitShop));
sample('privilege/fund', () => {
  openAllFeatures();
  WndPrivilegeActivity.open(200, E_FundType.Exercise);
});
