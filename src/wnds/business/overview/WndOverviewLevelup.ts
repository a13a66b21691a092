/*
 * Shows one manager bonus at its present and its next level, with the price, and lets the player
 * raise it. The type given to `init` picks the table rows; the texts are filled once, while the
 * price is drawn again as the player's resources change. A successful raise closes the window, so
 * it never has to move on to a further level.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { CDManagePrivilege } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_AsyncEvent, E_MsgCode, type E_PrivilegeType } from '../../../shared/enums';
import { CEPrivilegeLevel } from '../../../shared/excel_extend/vip';
import { priceOfPrivilege } from '../../../shared/server_data/terms';
import { showCost } from '../../kit/amounts';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';

/** The text of a bonus with the numbers of a level. */
export const effectText = (text: string, type: number, level: number): string =>
  text.replace(/&(\d+)&/g, (_, i: string) => `${CEPrivilegeLevel.privilegeLevel.get(type)?.get(level)?.param[Number(i)] ?? 0}`);

export class WndOverviewLevelup extends PrefabUIWnd {
  override init(type: E_PrivilegeType): void {
    this.loadUIPrefab('ui/business/overview_levelup', () => this.show(type));
  }

  private show(type: E_PrivilegeType): void {
    closable(this);
    const { sdPlayer } = MyServer;
    const row = CDManagePrivilege.getData(type);
    // A bonus never raised counts as level 1, so its first raise leads to level 2.
    const level = Math.max(1, sdPlayer.overviewMgr.getManagerPrivilege(type));
    const next = CEPrivilegeLevel.privilegeLevel.get(type)?.get(level + 1);
    // Without a row for the next level the bonus is at its top, and there is nothing to offer.
    if (!row || !next) {
      this.close();
      return;
    }
    fill(this, {
      title: row.name,
      level_now: `Lv.${level}`,
      level_next: `Lv.${level + 1}`,
      effect_now: effectText(row.effect, type, level),
      effect_next: effectText(row.nextLevelEffect, type, level + 1),
      // Wrapped in an arrow function because `raise` is a `const` declared further down; naming it
      // directly here would throw.
      btn_levelup: () => void raise(),
    });
    follow(this, () => showCost(this, next.expendId, next.expendNum, 'price_icon', 'price_num'), E_AsyncEvent.PlayerResUpdate);
    const raise = async (): Promise<void> => {
      // Only the unmet level condition is answered here with a tip. Whatever else may stand in the
      // way is left to the server's reply.
      if (priceOfPrivilege(sdPlayer, type) === E_MsgCode.ConditionNotMet) SuspendTip.add(`馆长等级达到${next.needPalyerLevel}级后可升级`);
      else if (await ask('business/ManagePrivilegeLevelUp', { type })) this.close();
    };
  }
}
