// Areas that have risen a level, and what their cells pay from now on.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDDeviceArea } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_MutualExclusionWnd, E_ResId } from '../../../shared/enums';
import { SDMiniWorld } from '../../../shared/server_data/SDMiniWorld';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { onTurn } from '../../kit/Poster';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { pages } from '../../utils/pages';
import { WndUtils } from '../../utils/WndUtils';
import { MonopolyItemUtils } from '../MonopolyItemUtils';

/**
 * Height of one area's row, by which the box shrinks for each row left unused.
 */
const ROW_HEIGHT = 200;
/**
 * Rows for which the prefab's box is laid out; more areas than that do not enlarge it.
 */
const ROWS = 3;

/**
 * Coins that a cell of the area pays at exactly this level, already shortened for display.
 */
export const cellIncome = (areaId: number, level: number): string =>
  StringUtils.getBigNumberShow(SDMiniWorld.getDeviceCellIncomeByExactLevel(MyServer.sdPlayer, E_ResId.Coin, level, null, areaId));

/**
 * Batches of risen areas queue up in checkToOpen, and each turn opens the window for one of them,
 * oldest first.
 */
export class WndMonopolyBlockUpgrade extends PrefabUIWnd {
  /**
   * Static, because batches arrive while no window is open.
   */
  private static waiting: (readonly number[])[] = [];
  /** The login in which the turns are listened to. */
  private static gameRun: SceneNode | null = null;

  /** Shows the areas when it is the window's turn and the board lies before the player. */
  static checkToOpen(areaIds: readonly number[]): void {
    // Raised already when a batch is queued, not when it is shown; destroy lowers it after the
    // last batch.
    MonopolyCommonParam.isShowingBlockUpgrade = true;
    const { gameRunNode } = WndMgr;
    // Registers the turn once per login. A new run node means another login, so batches left from
    // the previous one are dropped.
    if (WndMonopolyBlockUpgrade.gameRun !== gameRunNode) {
      WndMonopolyBlockUpgrade.gameRun = gameRunNode;
      WndMonopolyBlockUpgrade.waiting = [];
      const isDue = (): boolean => WndMonopolyBlockUpgrade.waiting.length > 0 && pages.board.isOnTop();
      onTurn(E_MutualExclusionWnd.MonopolyCellLevelup, isDue, () =>
        WndMonopolyBlockUpgrade.open(WndMonopolyBlockUpgrade.waiting.shift() ?? []),
      );
    }
    // Comes after the reset above, which would otherwise throw this batch away, too. The copy
    // keeps it from changing with the caller's array.
    WndMonopolyBlockUpgrade.waiting.push([...areaIds]);
  }

  override init(areaIds: readonly number[]): void {
    WndUtils.existWndList.push(this);
    this.loadUIPrefab('ui/monopoly/monopoly_block_upgrade', (root) => {
      const box = this.need('main_box');
      closable(this);
      // One area makes the box 400 lower, two make it 200 lower, three or more leave it as it is.
      box.height -= ROW_HEIGHT * Math.max(ROWS - areaIds.length, 0);
      // The height has just changed, so aligned nodes must be placed anew before the list is
      // built.
      NodeUtils.updateAlignment(root);
      this.list('scroll_view_root', 'area_item', areaIds, showArea, { cellDy: 20, paddingDown: 10 });
    });
  }

  override destroy(): boolean {
    const done = super.destroy();
    // The batch shown has already left the queue, so the flag stays up only if others wait.
    if (done) MonopolyCommonParam.isShowingBlockUpgrade = WndMonopolyBlockUpgrade.waiting.length > 0;
    return done;
  }
}

function showArea(cell: SceneNode, areaId: number): void {
  // The map already holds the new level, so the old one is a level below. At level 3 the row goes
  // from 2 to 3; at level 1 the old side reads as not yet unlocked.
  const level = MonopolyCommonParam.deviceAreaLevelMap.get(areaId) ?? 0;
  MonopolyItemUtils.showStars(NodeUtils.need(cell, 'star_bg'), level);
  fill(cell, {
    area_name: CDDeviceArea.getData(areaId)?.name ?? '',
    level: level > 1 ? `${level - 1}级` : '未解锁',
    next_level: `${level}级`,
    profit: cellIncome(areaId, level - 1),
    next_profit: cellIncome(areaId, level),
  });
}
