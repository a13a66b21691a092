/*
 * Asks whether a weapon shall go back to level 1 and shows what the player gets back for it. The
 * refund is read from a table by weapon and current level; the request itself carries only the
 * weapon's id. Cancelling just closes the window, confirming waits for the server's answer.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { CDPlayerWeapon } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { RichText } from '../../engine';
import { CEWeaponLevel } from '../../shared/excel_extend/weapon';
import { ask } from '../kit/requests';
import { showResources } from './showResources';

export class WndResetWeapon extends PrefabUIWnd {
  override init(weaponId: number): void {
    this.loadUIPrefab('ui/com/reset_weapon', () => {
      const name = CDPlayerWeapon.getData(weaponId)?.name ?? '';
      this.need('tips_label', RichText).text =
        `<color=#512811>是否要将<color=#e9653c>${name}</c>降至<color=#e9653c>1级</c>,获取返还资源？</color>`;
      // A weapon that the player doesn't own counts as level 1. If the table has no refund for a
      // level, the list stays empty.
      const level = MyServer.sdPlayer.weaponMgr.getWeapon(weaponId)?.level ?? 1;
      const refund = CEWeaponLevel.weaponLevelTotalRes.get(weaponId)?.get(level);
      showResources(this.need('res_list'), this.need('reward_item'), refund?.getKeys() ?? [], refund?.getValues() ?? []);
      this.click('btn_cancel', () => this.close());
      this.click('btn_confirm', () => this.reset(weaponId));
    });
  }

  private async reset(weaponId: number): Promise<void> {
    // Without a good answer the window stays open and no success is announced, so the player can
    // try again or cancel.
    if (!(await ask('player/weapon/ResetWeapon', { weaponId }))) return;
    SuspendTip.add('成功返还资源');
    this.close();
  }
}
