// Takes a piece of equipment back to level 0. What its levels have cost comes back.
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import type { HeroEquip } from '../../../data/struct';
import { CEEquipLevel } from '../../../shared/excel_extend/equipment';
import { claim } from '../../kit/requests';
import { type Reward, rewardsOf, showRewards } from '../../kit/rewards';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';

export function refundOf({ basicConfig, level }: HeroEquip): Reward[] {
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
        if (await claim('hero/equip/HeroEquipReset', { equipId })) this.close();
      });
    });
  }
}

WndMgr.register(WndHeroEquipResetConfirm, E_WndPriority.Normal);
