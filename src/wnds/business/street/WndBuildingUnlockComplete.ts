// A new shop is celebrated: what it earns, and what heroes can earn there.
import { IAsync } from '../../../api/event/IAsync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBlockBuilding } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_AsyncEvent } from '../../../shared/enums';
import { CEBlockProfit } from '../../../shared/excel_extend/street';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { celebrate } from '../common/celebration';

/**
 * Shows what a newly opened shop brings in and which rewards work there can give. The id is stored
 * before the prefab is requested, because initPrefabUI reads it when filling the window. Two lists
 * are then copied from their templates, one from the income per minute and one from the work
 * rewards, and the celebration starts once both are filled. Closing the window sends the event for
 * the customers' arrival.
 */
export class WndBuildingUnlockComplete extends PrefabUIWnd {
  override wndAutoMask = false;
  private buildingId = 0;

  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/business/wnd_building_unlock_complete');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    const income = SDBusiness.getIndependentBuildingIncomePerMin(MyServer.sdPlayer, buildingId);
    fill(this, { building_icon: GameIconUtils.getBuildingSpr(buildingId), building_name: CDBlockBuilding.getData(buildingId)?.name ?? '' });
    copies(this.need('minute_list'), this.need('minute_item_prefab'), income.getKeys(), (cell, resId) =>
      fill(cell, { icon: resIcon(resId), res_num: StringUtils.getBigNumberShow(income.get(resId) ?? 0) }),
    );
    // Only the first profit entry of the shop is used, and a shop without one gets an empty work
    // list.
    const [lowest] = CEBlockProfit.buildLevel.get(buildingId) ?? [];
    copies(this.need('work_list'), this.need('work_item_prefab'), lowest?.reward ?? [], (cell, resId) =>
      fill(cell, { icon: resIcon(resId) }),
    );
    celebrate(this);
  }

  override destroy(): boolean {
    // Sent from destroy, so it goes out however the window is closed.
    IAsync.dispatch(E_AsyncEvent.PlayCustomerComeAni);
    return super.destroy();
  }
}
