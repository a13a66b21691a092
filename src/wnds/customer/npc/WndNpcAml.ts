/*
 * Lets the player spend vitality to have a guest call in customers, and shows a countdown while
 * that is not possible. The cost is read once when the prefab is ready; the amount held is redrawn
 * on resource updates and the button's state every second. A press sends the request, which either
 * closes the window or offers to buy the resource that ran short. On the way out the guest's actor
 * is told to check its prompt.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { CDConstant } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { NpcActor } from '../../../data/struct_business';
import { E_AsyncEvent, E_ConstantParam, E_ResId } from '../../../shared/enums';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { closable } from '../../kit/closable';
import { everySecond } from '../../kit/countDown';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { oneAtATime } from '../../utils/oneAtATime';
import { checkPrompt } from './WndNpcAmlGift';

/**
 * A constant without a row counts as 0.
 */
const constant = (id: E_ConstantParam): number => CDConstant.getData(id)?.param ?? 0;

export class WndNpcAml extends PrefabUIWnd {
  /**
   * May be null, as the window can be opened without a guest in the hall; `checkPrompt` copes with
   * that.
   */
  private actor: NpcActor | null = null;

  override init(actor: NpcActor | null = null): void {
    this.actor = actor;
    this.loadUIPrefab('ui/business/npc_aml_wnd');
  }

  override initPrefabUI(): void {
    closable(this);
    const cost = constant(E_ConstantParam.AutoExpendNeed);
    const held = (): number => SDRes.getResNum(MyServer.sdPlayer, E_ResId.Vitality);
    fill(this, { desc: `消耗${cost}点活力让艾美丽帮忙招揽顾客吧！`, 'btn_start/num': cost });
    follow(this.need('vitality'), () => fill(this, { vitality: `${held()}/${cost}` }), E_AsyncEvent.PlayerResUpdate);
    // `start` returns its promise, so the wrapper can tell when the request is over and the button
    // may act again.
    this.click(
      'btn_start',
      oneAtATime(() => this.start()),
    );
    const draw = (): void => {
      const { useTime, vitality, completeTime } = MyServer.sdPlayer.business.autoConsumeVitality;
      // What remains of the cooldown on the server's clock. With a cooldown of 60 seconds and 45
      // seconds gone since `completeTime`, 15 seconds are left and the label reads 15秒.
      const left = constant(E_ConstantParam.AutoExpendCd) * E_Timer.Second - (ITimer.getServerTime() - completeTime);
      // Free before the first use, or when the earlier vitality is used up and the cooldown is
      // over. If vitality remains after the cooldown, `left` is negative and the label stays at
      // 0秒.
      const isFree = useTime <= 0 || (vitality <= 0 && left <= 0);
      fill(this, { btn_start: isFree, btn_wait: !isFree, 'btn_wait/text': `${Math.max(0, Math.round(left / E_Timer.Second))}秒` });
    };
    everySecond(this.need('btn_box'), draw);
  }

  private async start(): Promise<void> {
    const reply = await MyServer.deliver('business/UseAutoConsumeVitality', {});
    if (reply.isSucc) this.close();
    else {
      // An error code that stands for a lacking resource opens the dialog to buy it. Other
      // failures leave this window open as it was.
      const resId = SDRes.errCodeToResId(Number(reply?.err.code ?? 0));
      if (resId > 0) WndBuyResDialog.open(resId);
    }
  }

  override destroy(): boolean {
    checkPrompt(this.actor);
    this.actor = null;
    return super.destroy();
  }
}
