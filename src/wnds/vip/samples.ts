/*
 * Registers samples that open the VIP windows in chosen states: the main window with and without a
 * level, the daily reward, and the unlock tip.
 */
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_VipUnlockFeature, WndPrivilegeUnlockTip } from './WndPrivilegeUnlockTip';
import { WndVipDailyReward } from './WndVipDailyReward';
import { WndVipMain } from './WndVipMain';

sample('vip/main', () => {
  // The record goes in first, because the window opens on the next line.
  MyServer.sdPlayer.vipMgr.putRecvVipPackage(1, 1);
  WndVipMain.open();
});
sample('vip/no level', () => WndVipMain.open(0));
sample('vip/another level', () => WndVipMain.open(5));
sample('vip/high level', () => WndVipMain.open(12));
sample('vip/day', () => WndVipDailyReward.open());
sample('vip/card needed', () => WndPrivilegeUnlockTip.open(E_VipUnlockFeature.OneClickForward));
sample('vip/level needed', () => WndPrivilegeUnlockTip.open(E_VipUnlockFeature.ChapterAutoForward));
