// Devices that the player has got since he was last here: a box for each area, then their stars fly to the cells.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { CDDevice, CDDeviceArea } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SMGChessboard } from '../../../data/struct_monopoly';
import { animate, Prefab, type SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { fill } from '../../kit/fill';
import { MonopolyCommonParam } from '../MonopolyCommonParam';
import { type AreaShown, MonopolyEffectUtils } from '../MonopolyEffectUtils';
import { MonopolyItemUtils } from '../MonopolyItemUtils';
import { WndMonopolyBlockUpgrade } from '../ui/WndMonopolyBlockUpgrade';

const WAIT_MS = 200;
const PER_ROW = 4;
const START = { x: 0, y: 480 };

export function watchDevices(root: SceneNode, board: SMGChessboard): void {
  let raised: number[] = [];
  IAsync.on(E_AsyncEvent.UpdateBlockStar, root, () => {
    MonopolyCommonParam.canStartGuide = true;
    if (raised.length) WndMonopolyBlockUpgrade.checkToOpen(raised);
    raised = [];
  });

  const look = (): void => {
    const { unlockDeviceMap, canInit } = MonopolyCommonParam;
    // Areas of other boards wait there.
    const areas = unlockDeviceMap.getKeys().filter((id) => MonopolyCommonParam.getBlockByAreaId(board.id, id) > 0);
    if (areas.length && !canInit) return;
    ITimer.clear(root, look);
    if (areas.length) show(areas);
    else MonopolyCommonParam.canStartGuide = true;
  };
  const show = (areas: readonly number[]): void => {
    Loader.loadRes('prefabs/ui/monopoly/small_item/new_device_unlock', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !root.isValid) return;
      const pop = NodeUtils.instantiate(prefab);
      NodeUtils.need(root, 'unlock_device_bg').addChild(pop);
      const boxes = areas.map((id) => areaBox(pop, id));
      const shown = areas.map((id) => takeOver(board.id, id));
      raised = areas.filter((_, i) => shown[i].isRaised);
      MonopolyCommonParam.removeUnlockDeviceMap(areas);
      const end = (): void => {
        if (!pop.isValid) return;
        pop.destroy();
        MonopolyEffectUtils.flyStarToBlock(shown, board, START);
      };
      Button.addDefaultListener(NodeUtils.need(pop, 'btn_skip'), end);
      slide(boxes, end);
    });
  };
  const begin = (): void => {
    ITimer.loop(WAIT_MS, root, look);
    look();
  };
  IAsync.on(E_AsyncEvent.ShowUnlockDevice, root, begin);
  begin();
}

/** From now on the board shows the area at its present level. */
function takeOver(boardId: number, areaId: number): AreaShown {
  const { deviceAreaLevelMap } = MonopolyCommonParam;
  const level = SDDevice.getDeviceAreaLevel(MyServer.sdPlayer, areaId);
  const isRaised = level !== (deviceAreaLevelMap.get(areaId) ?? 0);
  deviceAreaLevelMap.put(areaId, level);
  return { cellNum: MonopolyCommonParam.getBlockByAreaId(boardId, areaId), level, isRaised };
}

function areaBox(pop: SceneNode, areaId: number): SceneNode {
  const box = NodeUtils.instantiate(NodeUtils.need(pop, 'area_pop_box'));
  box.active = true;
  pop.addChild(box);
  fill(box, { area_name: CDDeviceArea.getData(areaId)?.name ?? '' });
  const lists = [NodeUtils.need(box, 'list_1'), NodeUtils.need(box, 'list_2')];
  const devices = MonopolyCommonParam.unlockDeviceMap.get(areaId) ?? [];
  lists[1].active = devices.length > PER_ROW;
  for (const [i, id] of devices.entries()) {
    const cell = NodeUtils.instantiate(NodeUtils.need(pop, 'device_box'));
    cell.active = true;
    lists[Math.min(Math.floor(i / PER_ROW), 1)].addChild(cell);
    const { name = '', venueId = 0 } = CDDevice.getData(id) ?? {};
    const level = SDDevice.getMaxLevel(MyServer.sdPlayer.business.getVenue(venueId)?.getDevice(id) ?? null);
    fill(cell, { name, spr: MonopolyItemUtils.getDeviceIcon(id, level) });
  }
  return box;
}

/** One after the other through the screen. */
function slide([box, ...rest]: readonly SceneNode[], end: () => void): void {
  if (!box) {
    end();
    return;
  }
  const next = (): void => {
    box.destroy();
    slide(rest, end);
  };
  animate(box, [{ to: { x: 0 }, in: 0.5, ease: 'expoOut' }, 1, { to: { x: box.width }, in: 0.3, ease: 'expoIn' }, next]);
}
