// A shop has reached its next level. The window is as high as what there is to tell.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { CEStreetBuilding } from '../../shared/excel_extend/street';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { turn } from '../kit/motions';
import { GameIconUtils } from '../utils/GameIconUtils';
import { levelGains, showGains } from './levelGains';

/**
 * Shows what a shop gained with the level it has just reached, then runs the opener's callback
 * when the window is destroyed. The level is read from the player's data, so the upgrade must
 * already be in there when the window opens.
 */
const ROWS = 7;
const ROW_HEIGHT = 60;

export class WndStreetUpgradeSuccess extends PrefabUIWnd {
  private buildingId = 0;
  private closed: (() => unknown) | null = null;

  override init(buildingId: number, closed: (() => unknown) | null = null): void {
    this.buildingId = buildingId;
    this.closed = closed;
    this.loadUIPrefab('ui/street/build_inside/street_upgrade_success');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    const { buildingId } = this;
    const levels = CEStreetBuilding.streetBuilding.get(buildingId);
    const level = MyServer.sdPlayer.business.streetMgr.getBuilding(buildingId)?.level ?? 0;
    const after = levels?.get(level);
    // Compares the table rows of the level before and the present one. Without a row before, the
    // present one is compared with itself; without a present row there are no gains.
    const gains = after ? levelGains(levels?.get(level - 1) ?? after, after) : [];
    fill(this, { building_spr: GameIconUtils.getBuildingSpr(buildingId) });
    showGains(root, gains);
    turn(this.need('rays'));
    // The prefab is laid out for seven rows. With 4 gains the window loses 3 * 60 = 180, and with
    // none 420.
    root.height -= (ROWS - gains.length) * ROW_HEIGHT;
    NodeUtils.updateAlignment(root);
  }

  override destroy(): boolean {
    // The callback is taken out and cleared first, so a second `destroy` does not run it again. It
    // is called after `super.destroy`, so whatever it opens comes when this window is already
    // gone.
    const { closed } = this;
    this.closed = null;
    const done = super.destroy();
    closed?.();
    return done;
  }
}
