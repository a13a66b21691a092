// How many rounds the heroes are to fight by themselves. All of them are paid beforehand.

import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { TimerUtils } from '../../api/timer/TimerUtils';
import type { CDTimeSpaceBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_VipMgr, VipMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_JumpType, E_ResId, E_VipType } from '../../shared/enums';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { SDRes } from '../../shared/server_data/SDRes';
import { SDTimeSpaceRelics } from '../../shared/server_data/SDTimeSpaceRelics';
import { WndBuyResDialog } from '../com/WndBuyResDialog';
import { showCost } from '../kit/amounts';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { ask } from '../kit/requests';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';

/** Whether the player can pay for so many fights. If not, he is told where to get more. */
export function hasEnergy({ expendItem, expendNum }: CDTimeSpaceBasic, rounds: number): boolean {
  // Three rounds at 5 each need 15, and having exactly 15 is enough. Below this line the check
  // opens a dialog, so it belongs to a step the player takes and not to mere drawing.
  if (SDRes.getResNum(MyServer.sdPlayer, expendItem) >= expendNum * rounds) return true;
  SuspendTip.add('体力不足！');
  WndBuyResDialog.open(E_ResId.Energy);
  return false;
}

export class WndTimeSpaceRelicsAutoFight extends PrefabUIWnd {
  private config!: CDTimeSpaceBasic;
  private count = 1;

  /** The lifetime card ends all waiting: those who lack it are told so. `shown` hears whether they are. */
  static initVipSkipTip(box: SceneNode, shown?: (isShown: boolean) => unknown): void {
    const layer = NodeUtils.need(box, 'skip_tip_layer');
    const draw = (): void => {
      // Hidden for those with the privilege, and in an auditing version for everyone. shown hears
      // the result at each drawing, also after a VIP change.
      layer.active = !GameParamUtils.isAuditingVersion && !SDManagePrivilege.isCanSkipTimeSpaceRelics(MyServer.sdPlayer);
      shown?.(layer.active);
    };
    fill(layer, { btn_kaitong: () => JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, E_VipType.LifetimeVip, null) });
    follow(box, draw, [VipMgr, E_VipMgr.VIP]);
  }

  override init(config: CDTimeSpaceBasic): void {
    this.config = config;
    // The window starts with the greatest count. most reads the config, so that has to be set
    // first.
    this.count = this.most;
    this.loadUIPrefab('ui/time_space_relics/time_space_relics_auto_fight');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    WndTimeSpaceRelicsAutoFight.initVipSkipTip(this.need('main_box'));
    fill(root, {
      level: `难度${this.config.level}`,
      // The buttons pass on a wish without checking it, since choose brings it into range: one
      // less than 1 stays 1.
      btn_min: () => this.choose(1),
      btn_sub: () => this.choose(this.count - 1),
      btn_add: () => this.choose(this.count + 1),
      btn_max: () => this.choose(this.most),
      btn_start: () => this.start(),
    });
    // Choosing the present count again redraws everything and lowers the count if the player can
    // no longer pay for it. New energy doesn't raise it by itself. The VIP level is followed
    // because it can bring the time down to 0.
    follow(root, () => this.choose(this.count), E_AsyncEvent.PlayerResUpdate, [VipMgr, E_VipMgr.VIP]);
  }

  /** As many as the player can pay for, and one for him who cannot. */
  private get most(): number {
    const { expendItem, expendNum } = this.config;
    // With 47 energy at 10 a round this gives 4; with 3 the division gives 0, which is raised to
    // 1. A price of 0 is divided by as 1, so the result stays finite.
    return Math.max(1, Math.floor(SDRes.getResNum(MyServer.sdPlayer, expendItem) / (expendNum || 1)));
  }

  private choose(wish: number): void {
    const { config } = this;
    const count = MathUtils.clamp(wish, 1, this.most);
    // Whoever may skip the waiting sees a time of 0, but the cost below is the same for him.
    const ms = SDManagePrivilege.isCanSkipTimeSpaceRelics(MyServer.sdPlayer) ? 0 : SDTimeSpaceRelics.getAFKTime(config, count);
    this.count = count;
    fill(this, { count: `${count}次`, cost_time: TimerUtils.getTimeDesc(ms, 5) });
    showCost(this.need('consume_layout'), config.expendItem, config.expendNum * count, 'res_icon', 'need_num');
  }

  private async start(): Promise<void> {
    // Both are read before the request, so what is checked is also what is sent.
    const { config, count } = this;
    // The check is needed because most allows one round even to a player who can't pay for it. It
    // comes first, so without energy nothing is sent, and the window closes only after the request
    // succeeded.
    if (hasEnergy(config, count) && (await ask('battle/time_space_relics/TimeSpaceRelicsStartAFK', { level: config.level, count })))
      this.close();
  }
}
