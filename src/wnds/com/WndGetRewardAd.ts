// The reward for a level of an achievement. A video, or sharing where there are none, adds to it.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDAchievementQuest } from '../../data/excel';
import { TextLabel } from '../../engine';
import { SystemUtils } from '../../sdk/SystemUtils';
import { E_PlayAdType, E_TaskCategory, E_WeChatShareType } from '../../shared/enums';
import { ask } from '../kit/requests';
import { E_AdShareType, GameParamUtils } from '../utils/GameParamUtils';
import { shareFor } from '../utils/sharing';
import { showResources } from './showResources';
import { WndGetReward } from './WndGetReward';

/** What the extra reward takes of the window. */
const ADVERT_HEIGHT = 210;

/**
 * `init` looks up the quest, and `show` fills in its normal and its extra reward with a button for
 * each. Both buttons end in `claim`, the second by way of a video or of sharing, which gets
 * `claimMore` as its callback. The window stays until the server has answered, and then gives way
 * to the one that shows what was received.
 */
export class WndGetRewardAd extends PrefabUIWnd {
  /**
   * Without a row for the quest there is nothing to show, so the window closes before any prefab
   * is loaded.
   */
  override init(questId: number): void {
    const quest = CDAchievementQuest.getData(questId);
    if (quest) this.loadUIPrefab('ui/com/get_reward_ad', () => this.show(quest));
    else this.close();
  }

  private show(quest: CDAchievementQuest): void {
    const { questId, questTypeTxt, questLevel, questTxt, rewardItem, rewardNum, advertReward, advertRewardNum } = quest;
    this.need('title', TextLabel).text = `${questTypeTxt} Lv.${questLevel}`;
    this.need('desc', TextLabel).text = questTxt;
    const cell = this.need('reward_item');
    showResources(this.need('reward_list'), cell, rewardItem, rewardNum);
    showResources(this.need('advert_list'), cell, advertReward, advertRewardNum);

    // A quest without an extra reward counts as None, whatever the device supports.
    const way = advertReward.length ? GameParamUtils.getAdShareSupportType() : E_AdShareType.None;
    this.need('advert_box').active = this.need('btn_advert').active = way !== E_AdShareType.None;
    if (way === E_AdShareType.None) {
      const box = this.need('main_box');
      // Takes off the room that the hidden extra part would leave empty; the alignment then has to
      // follow the new height.
      box.height -= ADVERT_HEIGHT;
      NodeUtils.updateAlignment(box);
    }
    this.need('advert_word', TextLabel).text = way === E_AdShareType.Share ? '分享多领' : '看广告多领';
    const claim = (): unknown => this.claim(questId, false);
    const claimMore = (): unknown => this.claim(questId, true);
    this.click('btn_receive', claim);
    this.click('btn_advert', () => {
      if (way === E_AdShareType.Share) shareFor(this, E_WeChatShareType.PlayerAction, claimMore);
      else SystemUtils.playAd(E_PlayAdType.GetDoubleReward, claimMore);
    });
    // A touch beside the box claims nothing; `claim` is reached through the buttons alone.
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
  }

  private async claim(taskId: number, withAdvert: boolean): Promise<void> {
    // A `param` of 1 asks for the extra reward too; the plain claim leaves it undefined.
    const request = { taskCategory: E_TaskCategory.Achievement, taskId, param: withAdvert ? 1 : undefined };
    const res = await ask('task/RecvTaskReward', request, `achievement ${taskId}`);
    // Without an answer the window stays open, and the player can press a button again.
    if (!res) return;
    this.close();
    // `ask` yields the bare result, which is wrapped here into the form of a reply.
    WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res });
  }
}
