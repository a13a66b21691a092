/*
 * Tells what the board above the given level still waits for: three conditions and the devices
 * that are left. The button closes the window and passes the same level on to the hall, so the
 * player lands where the work is to be done.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../../data/MyServer';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { fitPanel } from '../../kit/fitPanel';
import { goToHall } from '../goToHall';
import { MonopolyItemUtils } from '../MonopolyItemUtils';
import { conditionsAbove, showCondition } from './conditions';

export class WndMonopolyReadyLevelUp extends PrefabUIWnd {
  override init(level: number): void {
    this.loadUIPrefab('ui/monopoly/monopoly_ready_level_up', () => {
      closable(this);
      const needs = conditionsAbove(level);
      // When nothing lies above, the three rows stay as the prefab has them.
      if (needs) {
        showCondition(this.need('venue_condition'), needs.venue);
        showCondition(this.need('pop_condition'), needs.popularity);
        showCondition(this.need('device_condition'), needs.devices);
      }
      const missing = SDMiniWorld.getLeftDevices(MyServer.sdPlayer, level);
      // With no device left both the tip and the list are hidden, and the list call below just
      // gets an empty array.
      fill(this, { unlock_tip: missing.length > 0, device_list: missing.length > 0 });
      this.list(
        'device_list',
        'device_item',
        missing,
        (cell, { id, name }) => fill(cell, { name, icon: MonopolyItemUtils.getDeviceIcon(id, 1) }),
        { cellDx: 10, cellDy: 10, autoInMiddle: true },
      );
      fitPanel(this.need('main_box'), this.need('device_list'));
      this.click('btn_go', () => {
        this.close();
        goToHall(level);
      });
    });
  }
}
