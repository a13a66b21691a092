/*
 * Lists the messages that the player can subscribe to and offers one reward for wanting at least
 * one of them. A tap asks the platform through `SDWechatSubscribe`, whose stored answers decide
 * both the marks in the list and whether the reward may be claimed. The list is redrawn when the
 * player has answered, the reward box when his data changes.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDSubscribe } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_WechatMgr, WechatMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { SDWechatSubscribe } from './SDWechatSubscribe';

export class WndSubscribe extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/wechat/wnd_subscribe');
  }

  override initPrefabUI(): void {
    closable(this);
    const messages = CDSubscribe.dataMap.getValues();
    const draw = (cell: SceneNode, row: CDSubscribe): void => {
      const isWanted = SDWechatSubscribe.isWanted(row);
      // The answer can arrive after the window is closed, and then nothing may be drawn. `cells`
      // is assigned further down, which is early enough for a tap.
      const want = (): void => SDWechatSubscribe.subscribe([row], () => this.destroyed || cells.show());
      fill(cell, { title: row.title, text: row.text, btn_subscribe: [!isWanted, want], complete: isWanted });
    };
    const cells = rows(this, 'scroll_view_root', 'message_item', () => messages, draw, { cellDy: 12, paddingTop: 10 });
    // Looks at the answers when tapped, so a subscription given a moment ago counts without a
    // redraw of the box.
    const take = (): unknown =>
      messages.some(SDWechatSubscribe.isWanted) ? claim('wechat/RecvSubscribeReward', {}) : SuspendTip.add('请先订阅任意消息后再领取奖励');
    const drawReward = (): void => {
      const { isRecvSubscribeReward } = MyServer.sdPlayer.wechatMgr;
      fill(this, { btn_get_reward: [!isRecvSubscribeReward, take], received: isRecvSubscribeReward });
    };
    follow(this.need('reward_box'), drawReward, [WechatMgr, E_WechatMgr.IS_RECV_SUBSCRIBE_REWARD]);
  }
}
