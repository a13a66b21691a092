// Rewards for friends who have followed the player's invitation this week.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { WechatMgr } from '../../data/struct';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_RewardType, E_WeChatShareType } from '../../shared/enums';
import { INVITE_REWARDS } from '../../shared/server_data/SDInvite';
import { claimState, showClaim } from '../kit/claims';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { showRewards } from '../kit/rewards';
import { RedPointUtils } from '../utils/RedPointUtils';

export class WndFriendInvitingGift extends PrefabUIWnd {
  override init(): void {
    // Puts out the invitation badge, whose rule reads nothing but this flag.
    RedPointUtils.isShowToday_FriendInviting = true;
    const today = TimerUtils.getDayZeroTime(ITimer.getFrameTime());
    // The day's start is stored under the player's id, so that two players on one device keep
    // separate marks.
    Loader.setLocalStorage(`today_open_WndFriendInvitingGift_${MyServer.sdPlayer.playerId}`, `${today}`);
    this.loadUIPrefab('ui/wechat/wnd_friend_inviting_gift');
  }

  override initPrefabUI(): void {
    closable(this);
    follow(this.need('slot_list'), () => this.show(), WechatMgr);
  }

  private show(): void {
    const { wechatMgr } = MyServer.sdPlayer;
    // The logs number the slots from 1 and the array from 0, hence `i + 1` here and in the
    // requests. The states are worked out before the cells are drawn because the progress bar and
    // the button for all rewards need them, too.
    const states = INVITE_REWARDS.map((_, i) => claimState(!!wechatMgr.getInviteLog(i + 1), wechatMgr.getInviteRewardLog(i + 1) > 0));
    copies(this.need('slot_list'), this.need('slot_item'), INVITE_REWARDS, (cell, [id, count], i) => {
      showClaim(cell, states[i]);
      fill(cell, { name: wechatMgr.getInviteLog(i + 1) || '待邀请' });
      // Only a ready slot can be tapped. Its request carries 1 or more, which leaves 0 free to
      // mean all of them.
      const tap = states[i] === 'ready' ? () => claim('wechat/RecvInviteReward', { rewardId: i + 1 }) : undefined;
      showRewards(NodeUtils.need(cell, 'reward_list'), [[E_RewardType.Res, id, count]], { scale: 0.6, tap });
    });
    // A friend counts once his slot is no longer locked, whether or not the reward was taken. With
    // five slots, one taken, one ready and three locked, the bar stands at 0.4 and the text reads
    // 2/5.
    const came = states.filter((state) => state !== 'locked').length;
    fill(this, {
      progress: came / states.length,
      progress_num: `${came}/${states.length}`,
      // Without a number: everything that waits.
      btn_all: [states.includes('ready'), () => claim('wechat/RecvInviteReward', { rewardId: 0 })],
      btn_invite: () => WeChatUtils.share(E_WeChatShareType.InvitingFriend, () => 'qt=friend_share'),
    });
  }
}
