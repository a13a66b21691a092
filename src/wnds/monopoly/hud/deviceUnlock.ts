// Devices that the player has got since he was last here: a box for each area, then their stars fly to the cells.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDDevice, CDDeviceArea } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SMGChessboard } from '../../../data/struct_monopoly';
import { animate, Prefab, type SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { fill } from '../../kit/fill';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { type AreaShown, MonopolyEffectUtils } from '../MonopolyEffectUtils';
import { MonopolyItemUtils } from '../MonopolyItemUtils';
import { WndMonopolyBlockUpgrade } from '../ui/WndMonopolyBlockUpgrade';

/**
 * Between two looks at `canInit`.
 */
const WAIT_MS = 200;
const PER_ROW = 4;
const START = { x: 0, y: 480 };

/** Now, and whenever the player comes back from the hall. */
export function watchDevices(root: SceneNode, board: SMGChessboard): void {
  const pop = new DevicePop(root, board);
  IAsync.on(E_AsyncEvent.ShowUnlockDevice, root, pop.updateAreaPopBox);
  IAsync.on(E_AsyncEvent.UpdateBlockStar, root, pop.landed);
  pop.updateAreaPopBox();
}

/**
 * Leads from waiting areas to boxes, then to flying stars, then to the upgrade window.
 * `canStartGuide` stays false from the first look that finds areas until the stars have landed, so
 * that no lesson starts in between.
 */
class DevicePop {
  /** Areas with a new level whose stars have not landed yet. */
  private readonly raised: number[] = [];

  constructor(
    private readonly root: SceneNode,
    private readonly board: SMGChessboard,
  ) {}

  /** Areas of other boards wait there. */
  private get areas(): number[] {
    // Worked out anew at each read, so areas that come in while the prefab loads are shown with
    // the others.
    return MonopolyCommonParam.unlockDeviceMap.getKeys().filter((id) => MonopolyCommonParam.getBlockByAreaId(this.board.id, id) > 0);
  }

  /** Nothing shows behind a curtain. */
  readonly updateAreaPopBox = (): void => {
    MonopolyCommonParam.canStartGuide = !this.areas.length;
    if (MonopolyCommonParam.canStartGuide) return;
    if (!MonopolyCommonParam.canInit) ITimer.once(WAIT_MS, this.root, this.updateAreaPopBox);
    else
      Loader.loadRes('prefabs/ui/monopoly/small_item/new_device_unlock', 'prefab', (_error, prefab) => {
        // Without the prefab the lessons are let go at once. The areas stay in the map, so the
        // next ShowUnlockDevice tries again.
        if (!(prefab instanceof Prefab)) MonopolyCommonParam.canStartGuide = true;
        else if (this.root.isValid) this.showDeviceUnlock(NodeUtils.instantiate(prefab), this.areas);
      });
  };

  private showDeviceUnlock(pop: SceneNode, areas: readonly number[]): void {
    NodeUtils.need(this.root, 'unlock_device_bg').addChild(pop);
    // The order matters: the boxes read their devices from `unlockDeviceMap`, so they must be
    // built before the areas are removed from it. `takeOver` overwrites the remembered levels, so
    // it may run just once for each area, and its results serve both `raised` and the stars.
    const boxes = areas.map((id) => areaBox(pop, id));
    const shown = areas.map((id) => takeOver(this.board.id, id));
    this.raised.push(...areas.filter((_, i) => shown[i].isRaised));
    MonopolyCommonParam.removeUnlockDeviceMap(areas);
    const end = (): void => {
      // Both the skip button and the last box lead here. Whichever comes first destroys the pop,
      // and the other then stops at this line, so the stars fly once.
      if (!pop.isValid) return;
      pop.destroy();
      MonopolyEffectUtils.flyStarToBlock(shown, this.board, START);
    };
    Button.addDefaultListener(NodeUtils.need(pop, 'btn_skip'), end);
    slide(boxes, end);
  }

  readonly landed = (): void => {
    MonopolyCommonParam.canStartGuide = true;
    // `splice(0)` hands over the areas and empties the list in one go, so a later UpdateBlockStar
    // does not open the window for them again.
    if (this.raised.length) WndMonopolyBlockUpgrade.checkToOpen(this.raised.splice(0));
  };
}

/** From now on the board shows the area at its present level. */
function takeOver(boardId: number, areaId: number): AreaShown {
  const { deviceAreaLevelMap } = MonopolyCommonParam;
  const level = SDDevice.getDeviceAreaLevel(MyServer.sdPlayer, areaId);
  // An area without an entry counts as level 0. Remembered 2 and now 3 is raised; no entry and now
  // 0 is not. This must be compared before `put` replaces the old level.
  const isRaised = level !== (deviceAreaLevelMap.get(areaId) ?? 0);
  deviceAreaLevelMap.put(areaId, level);
  return { cellNum: MonopolyCommonParam.getBlockByAreaId(boardId, areaId), level, isRaised };
}

function areaBox(pop: SceneNode, areaId: number): SceneNode {
  const box = NodeUtils.instantiate(NodeUtils.need(pop, 'area_pop_box'));
  box.active = true;
  // Starts outside the screen on the left; `slide` brings it to 0 and out on the right.
  box.x = -beside(box);
  pop.addChild(box);
  fill(box, { area_name: CDDeviceArea.getData(areaId)?.name ?? '' });
  const lists = [NodeUtils.need(box, 'list_1'), NodeUtils.need(box, 'list_2')];
  const devices = MonopolyCommonParam.unlockDeviceMap.get(areaId) ?? [];
  // Up to four devices fit into the first list. Then the second is hidden and the box loses its
  // height, which has to happen before the alignment is updated.
  lists[1].active = devices.length > PER_ROW;
  if (!lists[1].active) box.height -= lists[1].height;
  NodeUtils.updateAlignment(box);
  for (const [i, id] of devices.entries()) {
    const cell = NodeUtils.instantiate(NodeUtils.need(pop, 'device_box'));
    cell.active = true;
    // Devices 0 to 3 go into the first list, 4 to 7 into the second. `Math.min` keeps a ninth one
    // in the second list, too, as there is no third.
    lists[Math.min(Math.floor(i / PER_ROW), 1)].addChild(cell);
    const { name = '', venueId = 0 } = CDDevice.getData(id) ?? {};
    const level = SDDevice.getMaxLevel(MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id) ?? null);
    fill(cell, { name, spr: MonopolyItemUtils.getDeviceIcon(id, level) });
  }
  return box;
}

/**
 * How far from the middle a box is just out of sight: with a screen of 750 and a box of 600 it is
 * 675, half of each.
 */
const beside = (box: SceneNode): number => (WndMgr.sw + box.width) / 2;

/** One after the other through the screen. */
function slide([box, ...rest]: readonly SceneNode[], end: () => void): void {
  // The recursion ends here, and an empty list ends at once.
  if (!box) {
    end();
    return;
  }
  const next = (): void => {
    box.destroy();
    slide(rest, end);
  };
  // In, a rest of one second, and out: 1.8 seconds for each box, so three areas take 5.4 unless
  // the player skips.
  animate(box, [{ to: { x: 0 }, in: 0.5, ease: 'expoOut' }, 1, { to: { x: beside(box) }, in: 0.3, ease: 'expoIn' }, next]);
}
