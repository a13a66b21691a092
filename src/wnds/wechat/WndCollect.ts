// Rewards for keeping the game at hand: in the platform's list of the player's programs, and on his desktop.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDWechatActionReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { WechatMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_RecvWechatActionRewardType, E_RedPointType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { claim } from '../kit/requests';
import { rewardsOf, showRewards } from '../kit/rewards';
import { Tabs } from '../kit/Tabs';
import { RedPointUtils } from '../utils/RedPointUtils';

const { AddMiniGame, AddToDesk } = E_RecvWechatActionRewardType;
type Place = typeof AddMiniGame | typeof AddToDesk;
/**
 * `isDone` is a function so that the flag is read at the moment of a tap and not when the module
 * loads. `calls` is the tail of a flag's name in `RedPointUtils`, so both spellings have to match
 * the fields there.
 */
const PLACES: Readonly<Record<Place, { name: string; isDone: () => boolean; calls: 'AddToMyMiniGame' | 'SaveToDesk' }>> = {
  [AddMiniGame]: { name: '微信小程序', isDone: () => WeChatUtils.haveAddToMiniGame, calls: 'AddToMyMiniGame' },
  [AddToDesk]: { name: '手机桌面', isDone: () => WeChatUtils.haveSaveToDesk, calls: 'SaveToDesk' },
};

export class WndCollect extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/wechat/wnd_collect');
  }

  override initPrefabUI(): void {
    closable(this);
    const tab = (key: Place) => ({
      key,
      button: `tab_${key}`,
      page: `page_${key}`,
      build(page: SceneNode) {
        // The tab's key is also the id of the table row. Without a row the lists are empty and the
        // page shows no rewards.
        const { rewardItem = [], rewardNum = [], rewardType = [] } = CDWechatActionReward.getData(key) ?? {};
        showRewards(NodeUtils.need(page, 'reward_list'), rewardsOf(rewardItem, rewardNum, rewardType));
      },
    });
    // The callback works from the key it is given, as `tabs` has no value until the constructor
    // has returned.
    const tabs = new Tabs<Place>(this, [tab(AddMiniGame), tab(AddToDesk)], AddMiniGame, (key) => this.show(key));
    for (const key of [AddMiniGame, AddToDesk]) RedPointUtils.setRedPoint(this.need(`tab_${key}`), [[E_RedPointType.CollectReward, key]]);
    // After a claim the tab that is open at that time is drawn again.
    onChange(this.need('btn_get_reward'), () => this.show(tabs.key), WechatMgr);
  }

  /**
   * Both tabs share the texts, the button and the marks outside their pages, so these are drawn
   * anew for the place on each change of tab.
   */
  private show(place: Place): void {
    const { name, isDone, calls } = PLACES[place];
    // Ends the badge that only invites to a first look. From here on `canCollect` asks for a
    // reward that is not taken and a place that is done. For the desktop the name becomes
    // `isShowFirstOpen_CollectSaveToDesk`.
    RedPointUtils[`isShowFirstOpen_Collect${calls}`] = false;
    const take = (): unknown =>
      isDone() ? claim('wechat/RecvWechatActionReward', { rewardId: place }) : SuspendTip.add(`请先添加到${name}后再领取奖励`);
    const isTaken = MyServer.sdPlayer.wechatMgr.getActionRewardLog(place) > 0;
    fill(this, {
      gift_tip_word: `成功添加到${name}后即可领取`,
      gift_tip_word_2: `按流程添加到${name}`,
      btn_get_reward: take,
      open: !isTaken,
      received: isTaken,
    });
    // One button serves both places, so its badge is bound again to the place on show.
    RedPointUtils.setRedPoint(this.need('btn_get_reward'), [[E_RedPointType.CollectReward, place]]);
  }
}
