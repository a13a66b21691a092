// A reward for showing the game to a group chat: the player gets it when he comes back through his own message.
import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { CDWechatActionReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { WechatMgr } from '../../data/struct';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_AsyncEvent, E_RecvWechatActionRewardType, E_WeChatShareType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { oncePerLogin } from '../kit/oncePerLogin';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';

const { GroupShare } = E_RecvWechatActionRewardType;
const isTaken = (): boolean => MyServer.sdPlayer.wechatMgr.getActionRewardLog(GroupShare) > 0;

export class WndGroupShare extends PrefabUIWnd {
  /** The player may come back with the window closed, or after a new start of the game. */
  static readonly checkToOpen = oncePerLogin(() =>
    IAsync.on(E_AsyncEvent.GetGroupShareReward, WndMgr.gameRunNode, async () => {
      if (isTaken() || !(await claim('wechat/RecvWechatActionReward', { rewardId: GroupShare }))) return;
      IAsync.dispatch(E_AsyncEvent.UpdateGroupShareState);
    }),
  );

  override init(): void {
    this.loadUIPrefab('ui/wechat/wnd_group_share');
  }

  override initPrefabUI(): void {
    closable(this);
    const { rewardItem = [], rewardNum = [], rewardType = [] } = CDWechatActionReward.getData(GroupShare) ?? {};
    showRewards(this.need('reward_list'), rewardsOf(rewardItem, rewardNum, rewardType));
    const share = (): unknown => WeChatUtils.share(E_WeChatShareType.GroupShare, () => 'qt=group_share');
    follow(this.need('reward_list'), () => fill(this, { btn_share: [!isTaken(), share], received: isTaken() }), WechatMgr);
  }
}
