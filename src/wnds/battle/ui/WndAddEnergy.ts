// Energy for diamonds or for a video, each so many times a day.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../../data/MyServer';
import { BattleMgr } from '../../../data/struct';
import { E_ResBuyMethod, E_ResId, E_RewardType } from '../../../shared/enums';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { deliberate } from '../../kit/unhurried';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * Offers energy in two boxes, one paid with diamonds and one with a video. Once the layout is
 * there, `offer` sets up each box with a `show` that reads the day's remaining count and the
 * table's figures, and hands that `show` to `follow` along with the battle manager's event. A
 * press goes to `buy`, which asks the server. No count is lowered here: the boxes read theirs
 * afresh from the player's data.
 */
const { Energy, Diamond } = E_ResId;

export class WndAddEnergy extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/battle/add_buy_energy');
  }

  override initPrefabUI(): void {
    closable(this);
    this.offer('left_item', E_ResBuyMethod.Diamond);
    this.offer('right_item', E_ResBuyMethod.AD);
  }

  private offer(name: string, buyMethod: E_ResBuyMethod): void {
    const box = this.need(name);
    // Made once for each box and outside `show`, so that the handlers of successive redraws pass
    // through the same wrapper.
    const once = deliberate();
    const isForDiamonds = buyMethod === E_ResBuyMethod.Diamond;
    const show = (): void => {
      const config = SDGeneralCount.getGeneralConfig(Energy);
      // A count that can't be told is taken as 0, which also greys the button below.
      const left = SDGeneralCount.getLeftBuyCount(MyServer.sdPlayer, Energy, buyMethod) ?? 0;
      fill(box, {
        left_time: `今日剩余次数:${left}`,
        add_num: `x${(isForDiamonds ? config?.diamondRecover : config?.advertisingRecover) ?? 0}`,
        'btn_icon?': GameIconUtils.getResIcon(E_RewardType.Res, Diamond),
        'buy_cost?': `x${config?.diamondNum[0] ?? 0}`,
        buy_btn: once(() => buy(buyMethod)),
      });
      NodeUtils.need(box, 'buy_btn').gray = left <= 0;
    };
    follow(box, show, BattleMgr.TOTAL_EVENT_ID);
  }
}

/**
 * The thanks appear only after a truthy reply; otherwise this function adds no message of its own.
 */
async function buy(buyMethod: E_ResBuyMethod): Promise<void> {
  if (await ask('general_count/BuyCount', { resId: Energy, buyMethod })) SuspendTip.add('恭喜您购买体力成功');
}
