// What a device adds rises from it when it is new or better.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { CDDeviceLevel } from '../../../data/excel';
import { animate, Prefab, type SceneNode } from '../../../engine';
import { E_PlayerPropertyId, E_ResId } from '../../../shared/enums';
import { CEDeviceLevel } from '../../../shared/excel_extend/device';
import { fill } from '../../kit/fill';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';

/**
 * Lets small labels with an icon and a number float up from a device and fade. A new device shows
 * one label for each gain of its level, in the order of the table, and an upgrade shows a single
 * one for its coins. Both go through rise, which loads the prefab and starts the labels 400 ms
 * apart.
 */
const GAP_MS = 400;
const TOP_Z = 99_999;

/** In the order in which they rise. */
const PROFITS: readonly [column: keyof CDDeviceLevel, icon: () => string, unit: string][] = [
  ['addVenueCoin', () => resIcon(E_ResId.Coin), ''],
  ['addVenueBook', () => resIcon(E_ResId.Book), ''],
  ['addCoinPerMin', () => resIcon(E_ResId.Coin), '/m'],
  ['addBookPerMin', () => resIcon(E_ResId.Book), '/m'],
  ['addCoinUsed', () => resIcon(E_ResId.Coin), ''],
  ['addPop', () => GameIconUtils.getPlayerAttrUrl(E_PlayerPropertyId.Popularity), ''],
];

function rise(node: SceneNode, lines: readonly { readonly icon: string; readonly word: string }[]): void {
  Loader.loadRes('prefabs/ui/business/unlock_device_add', 'prefab', (_error, prefab) => {
    // Loading takes time, and the device may be gone when it ends.
    if (!(prefab instanceof Prefab) || !node.isValid) return;
    for (const [i, line] of lines.entries())
      ITimer.once(
        GAP_MS * i,
        node,
        () => {
          // Checked again for each label, as the node can leave the scene between two of them.
          if (!node.parent) return;
          const pop = NodeUtils.instantiate(prefab);
          fill(pop, line);
          // The middle of the node's top edge, in its parent's coordinates: with x 200, width 100
          // and anchor 0 the label starts at x 250.
          assign(pop, { x: node.x + (0.5 - node.anchorX) * node.width, y: node.y + (1 - node.anchorY) * node.height });
          node.parent.addChild(pop, TOP_Z);
          animate(pop, [{ by: { y: 70 }, to: { opacity: 0 }, in: 0.7 }, () => pop.destroy()]);
        },
        null,
        undefined,
        false,
      );
  });
}

const levelOf = (deviceId: number, level: number): CDDeviceLevel | null => CEDeviceLevel.deviceLevelMap.get(deviceId)?.get(level) ?? null;

export function playUnlockProfit(node: SceneNode, deviceId: number, level: number): void {
  const row = levelOf(deviceId, level);
  if (!row) return;
  // Gains of zero drop out before the delays are given, so three that remain start at 0, 400 and
  // 800 ms without a gap.
  const given = PROFITS.filter(([column]) => Number(row[column]) > 0);
  rise(
    node,
    given.map(([column, icon, unit]) => ({ icon: icon(), word: `+${row[column]}${unit}` })),
  );
}

export function playUpgradeProfit(node: SceneNode, deviceId: number, level: number): void {
  const icon = GameIconUtils.getPlayerAttrUrl(E_PlayerPropertyId.CoinPerMin);
  rise(node, [{ icon, word: `+${levelOf(deviceId, level)?.subLevelAddCoin ?? 0}/m` }]);
}
