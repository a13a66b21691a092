/*
 * Works out what a levelled piece gives back and has the player confirm the reset, with the same
 * list serving the detail window to decide whether a reset is offered.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { HeroEquip } from '../../../data/struct';
import { CEEquipLevel } from '../../../shared/excel_extend/equipment';
import { claim } from '../../kit/requests';
import { type Reward, rewardsOf, showRewards } from '../../kit/rewards';

export function refundOf({ basicConfig, level }: HeroEquip): Reward[] {
  // Found by colour, then by level; a missing row gives an empty refund.
  const spent = CEEquipLevel.needRes.get(basicConfig?.color)?.get(level);
  return rewardsOf(spent?.getKeys() ?? [], spent?.getValues() ?? []).filter(([, , count]) => count > 0);
}

export class WndHeroEquipResetConfirm extends PrefabUIWnd {
  override init(sdEquip: HeroEquip): void {
    const equipId = sdEquip.id;
    this.loadUIPrefab('ui/hero/equip/wnd_hero_equip_reset_confirm', () => {
      showRewards(this.need('res_list'), refundOf(sdEquip), { scale: 0.9 });
      this.click('btn_cancel', () => this.close());
      this.click('btn_confirm', async () => {
        // A failed claim leaves the window open.
        if (await claim('hero/equip/HeroEquipReset', { equipId })) this.close();
      });
    });
  }
}
