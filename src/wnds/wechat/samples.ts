/*
 * Registers samples that open the WeChat windows with made-up progress. Most write to the player's
 * log first, since the windows choose their tabs and marks from it as they are built.
 */
import { Button } from '../../api/nodes/button/Button';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { SDGameZone } from './SDGameZone';
import { WndCollect } from './WndCollect';
import { WndFriendInvitingGift } from './WndFriendInvitingGift';
import { WndGameZone } from './WndGameZone';
import { WndGroupShare } from './WndGroupShare';
import { WndSubscribe } from './WndSubscribe';

sample('wechat/zone', () => {
  // With an empty log the joining reward is untaken, so its tab is visible and opens first.
  MyServer.sdPlayer.wechatMgr.clearActionRewardLogMap();
  WndGameZone.open();
});
sample('wechat/zone-tasks', () => {
  const { wechatMgr } = MyServer.sdPlayer;
  wechatMgr.putActionRewardLog(4, 1);
  wechatMgr.gameCircle.putDailyTaskRewardLog(2, 1);
  // Takes the place of a platform report: 2 likes, 2 comments and 2 posts. A task for 3 likes
  // would show (2/3).
  SDGameZone.updateData({ dataList: [4, 5, 6].map((type) => ({ dataType: { type }, value: 2 })) });
  WndGameZone.open();
});
sample('wechat/zone-sign-ins', () => {
  const { wechatMgr } = MyServer.sdPlayer;
  wechatMgr.gameCircle.signDay = 3;
  wechatMgr.gameCircle.putSignRewardLog(1, 1);
  const wnd = WndGameZone.open();
  // The tab exists only once the prefab has loaded, hence the delay before the click.
  ITimer.once(300, wnd, () => Button.click(wnd.need('tab_sign')));
});
sample('wechat/collected', () => {
  MyServer.sdPlayer.wechatMgr.putActionRewardLog(1, 1);
  WndCollect.open();
});
sample('wechat/collect', () => WndCollect.open());
sample('wechat/share', () => WndGroupShare.open());
sample('wechat/invitations', () => {
  const { wechatMgr } = MyServer.sdPlayer;
  // `entries` counts from 0 and the log from 1. Slot 1 is then marked as taken, which leaves slot
  // 2 to be claimed.
  for (const [i, name] of ['铁拳阿武', '星际第一武馆的糖醋排骨哥'].entries()) wechatMgr.putInviteLog(i + 1, name);
  wechatMgr.putInviteRewardLog(1, 1);
  WndFriendInvitingGift.open();
});
sample('wechat/messages', () => WndSubscribe.open());
