/*
 * Shows testers the damage report of a battle. The world is held first and the layout loaded; then
 * the report is written in once, so damage dealt later does not change it.
 */
import type { SBDWorld } from '../../../data/struct_battle';
import { fill } from '../../kit/fill';
import { BDHitCalculate } from '../data/utils/BDHitCalculate';
import { HeldWorld } from './HeldWorld';
import { HoldingWindow } from './HoldingWindow';

/** For testers: who has done how much damage so far. */
export class WndBattlePowerInfo extends HoldingWindow {
  override init(world: SBDWorld): void {
    this.held = new HeldWorld(world, 'battle_power_info_wnd');
    this.loadUIPrefab('ui/battle/wnd_battle_power_info');
  }

  override initPrefabUI(): void {
    fill(this, { btn_close: () => this.close(), content: BDHitCalculate.getPowerInfo(this.held.world) });
  }
}
