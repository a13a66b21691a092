import type { SBDWorld } from '../../../data/struct_battle';
import { fill } from '../../kit/fill';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';
import { BDHitCalculate } from '../data/utils/BDHitCalculate';
import { HeldWorld } from './HeldWorld';

/** For testers: who has done how much damage so far. */
export class WndBattlePowerInfo extends PrefabUIWnd {
  private held!: HeldWorld;

  override init(world: SBDWorld): void {
    this.held = new HeldWorld(world, 'battle_power_info_wnd');
    this.loadUIPrefab('ui/battle/wnd_battle_power_info');
  }

  override initPrefabUI(): void {
    fill(this, { btn_close: () => this.close(), content: BDHitCalculate.getPowerInfo(this.held.world) });
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    this.held.release();
    return super.destroy();
  }
}
