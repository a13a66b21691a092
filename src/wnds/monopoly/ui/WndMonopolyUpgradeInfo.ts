// The new board's level, and the kinds of cells that it brings.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDMiniWorldBasic, CDMiniWorldCellType } from '../../../data/excel';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { MonopolyItemUtils } from '../MonopolyItemUtils';
import { closeInAutoMode } from './LandingWnd';

const ROW_HEIGHT = 199;
/** The layout has room for so many. */
const ROWS = 2;

export class WndMonopolyUpgradeInfo extends PrefabUIWnd {
  private onClosed: (() => unknown) | null = null;

  override init(level: number, onClosed: (() => unknown) | null = null): void {
    this.onClosed = onClosed;
    AudioMgr.playEffect('build_complete');
    this.loadUIPrefab('ui/monopoly/monopoly_upgrade_info', (root) => {
      const box = this.need('main_box');
      closable(this);
      closeInAutoMode(this);
      // A level without a row yields no kinds and zero limits, so the window still opens.
      const { newCells: kinds = [], maxDef = 0, addDiceMax = 0 } = CDMiniWorldBasic.getData(level) ?? {};
      const before = CDMiniWorldBasic.getData(level - 1);
      // The limits are told as gains over the level below: 5 after 3 reads +2. Without a lower row
      // the full value counts. The head shows them only when there are no new cells.
      const limits = `护盾上限+${maxDef - (before?.maxDef ?? 0)}，骰子上限+${addDiceMax - (before?.addDiceMax ?? 0)}`;
      // The layout already has the height of ROWS rows, so three kinds add 199, one takes 199 away
      // and none takes 398.
      box.height += ROW_HEIGHT * (kinds.length - ROWS);
      // What is aligned to the box has to be placed again after its height has changed.
      NodeUtils.updateAlignment(root);
      fill(root, {
        upgrade_tip: `<color=#512811>恭喜你的迷你世界升到<color=#e9653c>${level}级</c>！</color>`,
        head: kinds.length ? '解锁了新格子' : limits,
      });
      const list = this.need('block_list');
      for (const kind of kinds) {
        const item = NodeUtils.instantiate(this.need('block_item'));
        // The copy is switched on whatever the state of the template.
        item.active = true;
        list.addChild(item);
        const { cellType = '', tips = '' } = CDMiniWorldCellType.getData(kind) ?? {};
        MonopolyItemUtils.showBlockUI(item, null, kind);
        fill(item, { name: cellType, tips });
      }
    });
  }

  override destroy(): boolean {
    const done = super.destroy();
    // The callback waits for a destroy that took effect, whichever way the window was closed.
    if (done) this.onClosed?.();
    return done;
  }
}
