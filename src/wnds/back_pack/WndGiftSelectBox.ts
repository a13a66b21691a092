// Lets the player choose from a free-choice gift that he is about to buy.
import { Button } from '../../api/nodes/button/Button';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDFreeSelect } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { fill } from '../kit/fill';
import { type Reward, rewardsOf } from '../kit/rewards';
import { rows } from '../kit/rows';
import { GameItemUtils } from '../utils/GameItemUtils';
import { textsOf } from './contents';
import { CHOICE_GRID } from './packs';

/**
 * Lists the entries of one free-choice gift and passes the index of the chosen one to the caller.
 * It sends no request itself: what happens with the index is up to the callback.
 */
export class WndGiftSelectBox extends PrefabUIWnd {
  private index = 0;
  /** Nothing is marked before the first tap. Entries that are alike are marked together. */
  private chosenId = 0;

  override init(giftId: number, done: (index: number) => unknown): void {
    this.loadUIPrefab('ui/activity/gift_select_box', () => this.show(giftId, done));
  }

  private show(giftId: number, done: (index: number) => unknown): void {
    // A gift id without a row gives three empty lists instead of an error.
    const { selectItem = [], selectNum = [], selectType = [] } = CDFreeSelect.getData(giftId) ?? {};
    const entries = rewardsOf(selectItem, selectNum, selectType);
    // Closes this window before the callback runs; cancelling closes it without calling back.
    const confirm = (): void => {
      this.close();
      done(this.index);
    };
    fill(this, { btn_cancel: () => this.close(), btn_confirm: confirm });

    const content = this.need('content_box');
    const shown = GameItemUtils.setRewardItemDef(content.child('item_all'));
    // There is nothing to preview yet, so the icon stays hidden and the texts below ask for a
    // choice; a tap replaces both.
    shown.active = false;
    fill(content, { item_name: '自选道具', item_desc: '请从列表中选择需要的道具' });

    const template = GameItemUtils.setRewardItemDef(this.need('list_box/item_all'));
    const draw = (cell: SceneNode, entry: Reward, i: number): void => {
      const [kind, id, count] = entry;
      GameItemUtils.showAllForRewardType(cell, id, count, kind, true);
      fill(cell, { selected: id === this.chosenId });
      Button.setDefaultListener(cell, () => {
        // The index is what the caller receives, while the id serves only the mark. If entries 0
        // and 2 both have id 7, a tap on the last one gives index 2 and marks both.
        this.index = i;
        this.chosenId = id;
        const { name, text } = textsOf(entry);
        shown.active = true;
        GameItemUtils.showAllForRewardType(shown, id, count, kind);
        fill(content, { item_name: name, item_desc: text });
        list.show();
      });
    };
    // The constant is assigned only when rows returns, so draw itself must not use it. The tap
    // listener may, since it runs later.
    const list = rows(this.need('list_box'), 'scroll_view_root', template.name, () => entries, draw, CHOICE_GRID);
  }
}
