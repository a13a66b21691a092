// The player's VIP level has risen. He hears of it when he is back in the mansion.
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { TextLabel } from '../../engine';
import { E_AsyncEvent, E_JumpType, E_ResId } from '../../shared/enums';
import { CEVipLevel, CEVipLevelPrivilege } from '../../shared/excel_extend/vip';
import { copies } from '../kit/copies';
import { showPrivilege } from '../kit/privileges';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { WndUtils } from '../utils/WndUtils';

const MOST_ROWS = 5;
/**
 * Experience for which there is no level row counts as level 0.
 */
const levelOf = (exp: number): number => CEVipLevel.getLevelByExp(exp)?.level ?? 0;

export class WndVipLevelTip extends PrefabUIWnd {
  /** Reached, but not yet shown; 0 for none. */
  private static waitingLevel = 0;

  /**
   * Begins with nothing waiting, so a level left over from an earlier start isn't shown.
   */
  static startCheck(): void {
    WndVipLevelTip.waitingLevel = 0;
    IAsync.on(E_AsyncEvent.PlayerResUpdate, WndMgr.gameRunNode, (id, before, now) => {
      // Levels are compared, not experience, so a gain within one level is passed over. A jump
      // from 2 to 4 leaves 4 waiting, and a later rise replaces one that hasn't been shown.
      if (id === E_ResId.VipExp && levelOf(now) > levelOf(before)) WndVipLevelTip.waitingLevel = levelOf(now);
    });
  }

  /**
   * Shows the waiting level, if there is one. It is set back before the window opens, so another
   * call doesn't show the same level again.
   */
  static checkOpen(): void {
    const level = WndVipLevelTip.waitingLevel;
    if (!level) return;
    WndVipLevelTip.waitingLevel = 0;
    WndUtils.existWndList.push(WndVipLevelTip.open(level));
  }

  override init(level: number): void {
    this.loadUIPrefab('ui/com/vip_level_tip', () => {
      this.need('level', TextLabel).text = `大师${level}`;
      // A level without privileges gives an empty list. Sorting happens in place, hence the copy;
      // rows with isNew 1 come before those with 0, equal ones keep their order, and the cut to
      // MOST_ROWS comes last so that it drops old privileges first.
      const all = CEVipLevelPrivilege.allLevelPrivilege.get(level)?.getValues() ?? [];
      // What is new comes first.
      const rows = [...all].sort((a, b) => b.isNew - a.isNew).slice(0, MOST_ROWS);
      copies(this.need('privilege_list'), this.need('privilege_item'), rows, showPrivilege);
      this.click('btn_go', () => JumpPageUtils.storePage(E_JumpType.VIP, level, (ok) => ok && this.close()));
      NodeUtils.touchNodesOutside([this.need('main_box')], this);
    });
  }
}
