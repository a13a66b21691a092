// A new shop is celebrated: what it earns, and what heroes can earn there.
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBlockBuilding } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { animate, Color, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_RewardType } from '../../../shared/enums';
import { CEBlockProfit } from '../../../shared/excel_extend/street';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { PrefabUIWnd } from '../../utils/PrefabUIWnd';

const TAP_AFTER_MS = 1000;
const CLOSE_AFTER_MS = 5000;
const PIECES = 36;
const NEXT_FRAMES = 3;
const COLOURS = ['#ff6b57', '#ffc93d', '#62c95b', '#4fb0f2', '#b77bea'].map(Color.parse);

export class WndBuildingUnlockComplete extends PrefabUIWnd {
  private buildingId = 0;

  override init(buildingId: number): void {
    this.buildingId = buildingId;
    this.loadUIPrefab('ui/business/wnd_building_unlock_complete');
  }

  override initPrefabUI(): void {
    const { buildingId } = this;
    const iconOf = (resId: number): string => GameIconUtils.getResIcon(E_RewardType.Res, resId);
    const income = SDBusiness.getIndependentBuildingIncomePerMin(MyServer.sdPlayer, buildingId);
    fill(this, { building_icon: GameIconUtils.getBuildingSpr(buildingId), building_name: CDBlockBuilding.getData(buildingId)?.name ?? '' });
    copies(this.need('minute_list'), this.need('minute_item_prefab'), income.getKeys(), (cell, resId) =>
      fill(cell, { icon: iconOf(resId), res_num: StringUtils.getBigNumberShow(income.get(resId) ?? 0) }),
    );
    const [lowest] = CEBlockProfit.buildLevel.get(buildingId) ?? [];
    copies(this.need('work_list'), this.need('work_item_prefab'), lowest?.reward ?? [], (cell, resId) =>
      fill(cell, { icon: iconOf(resId) }),
    );
    animate(this.need('light'), [{ by: { angle: 360 }, in: 5 }], { times: Infinity });
    playConfetti(this.need('cai_dai'), this.need('cai_dai_layer'));
    ITimer.once(TAP_AFTER_MS, this, () => this.click('click_layer', () => this.close()));
    ITimer.once(CLOSE_AFTER_MS, this, () => this.close());
  }

  override destroy(): boolean {
    IAsync.dispatch(E_AsyncEvent.PlayCustomerComeAni);
    return super.destroy();
  }
}

WndMgr.register(WndBuildingUnlockComplete, E_WndPriority.Normal);

/** Copies of the template's children rain down as long as the layer is there. */
export function playConfetti(template: SceneNode, layer: SceneNode): void {
  template.active = false;
  const pick = <T>(list: readonly T[]): T => list[MathUtils.random(0, list.length - 1)];
  const drop = (): void => {
    if (!layer.activeInHierarchy) return;
    const piece = NodeUtils.instantiate(pick(template.children));
    const half = Math.floor(WndMgr.sw / 2);
    const place = { x: MathUtils.random(-half, half), y: WndMgr.sh / 2 + MathUtils.random(0, 68), angle: MathUtils.random(0, 359) };
    Object.assign(piece, place, { color: pick(COLOURS) ?? Color.WHITE });
    layer.addChild(piece, 10);
    const fall = -(WndMgr.sh / 2) * (1 + MathUtils.random(0, 99) / 100);
    animate(piece, [{ by: { y: fall, angle: MathUtils.random(68, 188) * pick([1, -1]) }, in: 2 }]);
    animate(piece, [1.7, { to: { opacity: 0 }, in: 0.3 }, () => piece.destroy()]);
  };
  for (let i = 0; i < PIECES; i++) drop();
  ITimer.frameLoop(NEXT_FRAMES, layer, drop);
}
