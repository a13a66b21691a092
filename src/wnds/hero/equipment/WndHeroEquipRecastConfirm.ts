// A recast has drawn new attributes: the player keeps them or the old ones, or draws once more.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDRecastExpend } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type HeroEquip, HeroEquipMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { CEVicePro } from '../../../shared/excel_extend/equipment';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndConfirmDialog } from '../../com/WndConfirmDialog';
import { showNeed } from '../../kit/amounts';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { ask } from '../../kit/requests';
import { singly } from '../../kit/unhurried';
import { resIcon } from '../../utils/GameIconUtils';
import { showAttributeRows } from './attributeRows';
import { HeroEquipUtils } from './HeroEquipUtils';

/** Of a recast from earlier only the result is known: what it has left as it was counts as locked, unless that is everything. */
function keptAttributes(): Set<number> {
  // With keys 1, 2 and 3 of which only 2 differs, 1 and 3 count as locked. If none differs, or no
  // piece waits, the set is empty.
  const keys = waitingEquip()?.getRandomAttrKeys() ?? [];
  const kept = keys.filter((key) => !isChanged(key));
  return new Set(kept.length < keys.length ? kept : []);
}

/**
 * The piece whose recast is still undecided; it is looked up at each call, as a decision or a new
 * draw can come in between.
 */
const waitingEquip = (): HeroEquip | null => HeroEquipUtils.getEquip(MyServer.sdPlayer.heroMgr.heroEquipMgr.noConfirmEquipId);

function isChanged(key: number): boolean {
  // Type, id and value all have to agree. An attribute missing on both sides counts as unchanged.
  const before = waitingEquip()?.getRandomAttr(key);
  const after = MyServer.sdPlayer.heroMgr.heroEquipMgr.getNoConfirmRandomAttr(key);
  return before?.attrType !== after?.attrType || before?.attrId !== after?.attrId || before?.attrValue !== after?.attrValue;
}

/** What has changed, as levels of grades, the best first. */
function grades(isNew: boolean): number[] {
  const equip = waitingEquip();
  const { heroEquipMgr } = MyServer.sdPlayer.heroMgr;
  // Unchanged attributes are left out, so locked ones do not weigh on either side, and missing
  // ones vanish in `flatMap`.
  const attributes = (equip?.getRandomAttrKeys() ?? [])
    .filter(isChanged)
    .flatMap((key) => (isNew ? heroEquipMgr.getNoConfirmRandomAttr(key) : equip?.getRandomAttr(key)) ?? []);
  const part = equip?.basicConfig?.part ?? 0;
  return attributes
    .map(({ attrType, attrId, attrValue }) => CEVicePro.getGrade(part, attrType, attrId, attrValue)?.level ?? 0)
    .sort((a, b) => b - a);
}

/** Above 0 when the new attributes are the better ones. */
function gain(): number {
  const before = grades(false);
  // The first difference decides and the rest is ignored: new grades 5, 2 against old 4, 4 give 1,
  // while 4, 2 against 4, 4 give -2. Equal lists give 0. This relies on both lists having the same
  // length.
  return grades(true).reduce((sum, grade, i) => sum || grade - before[i], 0);
}

/**
 * Sets the old attributes beside the new ones and lets the player pick a side, keep it, or pay for
 * another draw. `gain` decides which side is preselected and when a choice needs a second
 * question.
 */
export class WndHeroEquipRecastConfirm extends PrefabUIWnd {
  /**
   * The side that is selected now, and the one that a confirmation sends.
   */
  private isNew = true;

  /** `locks`: keys of the attributes that stay. */
  override init(locks: ReadonlySet<number> = keptAttributes()): void {
    // The handlers and `draw` share this one set, so a further draw has the same locks and price
    // as the one before.
    this.loadUIPrefab('ui/hero/equip/wnd_hero_equip_recast_confirm', () => {
      const choose = (isNew: boolean) => () => {
        this.isNew = isNew;
        this.draw(locks);
      };
      this.click('old_attribute', choose(false), 'none');
      this.click('new_attribute', choose(true), 'none');
      const giveUp = (which: string, act: () => unknown): unknown =>
        WndConfirmDialog.open('放弃高评级属性', `${which}附加属性的评级更高，确定要放弃吗？`, (yes) => yes && act());
      const retry = async (): Promise<void> => {
        // `gain` is taken after the answer has come, so the new draw is judged and its better side
        // preselected; a tie goes to the new one.
        if (await ask('hero/equip/HeroEquipRecast', { equipId: waitingEquip()?.id ?? 0, lockArr: [...locks] })) choose(gain() >= 0)();
      };
      const isSingle = singly();
      // Another draw replaces the new attributes, so the player is asked first if they are better
      // than the old.
      this.click('btn_retry', () => isSingle() && (gain() > 0 ? giveUp('新的', retry) : retry()));
      const keep = async (): Promise<void> => {
        if (await ask('hero/equip/HeroEquipRecastConfirm', { isNew: this.isNew })) this.close();
      };
      this.click('btn_confirm', () => {
        // Keeping the better side, or either side on a tie, needs no question. With a gain of 1,
        // choosing the old attributes opens the dialog.
        if (this.isNew ? gain() >= 0 : gain() <= 0) return keep();
        return giveUp('另一组', keep);
      });
      // Set before `follow`, so that the drawing it brings about starts with the better side
      // selected.
      this.isNew = gain() >= 0;
      // Resources are followed too, because the price shows how much the player holds.
      follow(this, () => this.draw(locks), HeroEquipMgr, E_AsyncEvent.PlayerResUpdate);
    });
  }

  private draw(locks: ReadonlySet<number>): void {
    const { noConfirmRandomAttr: drawn } = MyServer.sdPlayer.heroMgr.heroEquipMgr;
    const equip = waitingEquip();
    // Also the regular end: once nothing waits for a decision, a redraw closes the window.
    if (!equip) {
      // Of a piece that is gone: nothing else could be recast.
      if (MyServer.sdPlayer.heroMgr.heroEquipMgr.noConfirmEquipId) void ask('hero/equip/HeroEquipRecastConfirm', { isNew: false });
      this.close();
      return;
    }
    fill(this, { equip_name: equip.basicConfig?.name });
    showAttributeRows(this.need('old_attribute/list'), equip, equip.getRandomAttrKeys(), equip.getRandomAttrValues(), { locks });
    // The new side comes from the undecided draw, not from the piece, and `isChanged` tells which
    // of its rows differ.
    showAttributeRows(this.need('new_attribute/list'), equip, drawn.getKeys(), drawn.getValues(), { locks, isNew: isChanged });
    fill(this.need('old_attribute'), { select_flag: !this.isNew });
    fill(this.need('new_attribute'), { select_flag: this.isNew });
    // The price depends on the number of locks: two locked attributes take the row of key 2.
    // Without such a row both price and button are hidden.
    const cost = CDRecastExpend.getData(locks.size);
    fill(this, { consume_res: !!cost, btn_retry: !!cost });
    if (cost) showPrice(this.need('consume_res'), cost.expendItem[0], cost.expendNum[0]);
  }
}

function showPrice(box: SceneNode, resId: number, needed: number): void {
  const held = SDRes.getResNum(MyServer.sdPlayer, resId);
  fill(box, { icon: resIcon(resId), need_num: `/${needed}` });
  // The full amount goes along with its shortened text.
  showNeed(NodeUtils.need(box, 'cur_num'), held, needed, StringUtils.getBigNumberShow(held));
}
