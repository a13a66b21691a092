/*
 * Lets the player pick one piece of equipment among those of a given quality and hands its id to
 * the caller's callback. The pick lives in one field: a tap changes it, then the list and the
 * large preview are both drawn again from it. Nothing reaches the caller before the confirm button
 * is pressed.
 */
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_RewardType } from '../../../shared/enums';
import { CEEquipBasic } from '../../../shared/excel_extend/equipment';
import { ItemInfo } from '../../com/ItemInfo';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { onPress } from '../../kit/hold';
import { showRewards } from '../../kit/rewards';
import { rows } from '../../kit/rows';
import { GameItemUtils } from '../../utils/GameItemUtils';

const { HeroEquipment } = E_RewardType;

/** The grand prize of the player's choice: a piece of equipment of one colour. */
export class WndTimeTreasureSelect extends PrefabUIWnd {
  private picked = 0;
  private colour = 0;
  private chosen: (id: number) => unknown = () => {};

  override init(picked: number, colour: number, chosen: (id: number) => unknown): void {
    this.picked = picked;
    this.colour = colour;
    this.chosen = chosen;
    this.loadUIPrefab('ui/time_treasure/time_treasure_select');
  }

  override initPrefabUI(): void {
    closable(this);
    const ids = CEEquipBasic.quality.get(this.colour)?.getKeys() ?? [];
    // A pick of 0 means none yet, so the first id of the colour takes its place; an earlier pick
    // such as 305 stays. With no ids the pick remains 0, and confirming then closes without the
    // callback.
    this.picked ||= ids[0] ?? 0;
    const cells = rows(
      this,
      'equipment_box',
      'item_prefab',
      () => ids,
      (cell, id) => {
        GameItemUtils.showAllForRewardType(GameItemUtils.setRewardItemDef(cell, cell.scale), id, 1, HeroEquipment, true, true, null, true);
        fill(cell, { outline: id === this.picked });
        const choose = (): void => {
          this.picked = id;
          // Draws the cells again so that the outline leaves the old pick and goes to the new one.
          cells.show();
          this.showPicked();
        };
        // Letting go after a hold removes the item's details and also picks the item, just as a
        // tap does.
        const lookedAt = (): void => {
          ItemInfo.destroyItem();
          choose();
        };
        onPress(cell, { click: choose, held: () => ItemInfo.add(cell, id, false, null, HeroEquipment), released: lookedAt });
      },
    );
    this.click('btn_confirm', () => {
      if (this.picked) this.chosen(this.picked);
      this.close();
    });
    this.showPicked();
  }

  private showPicked(): void {
    showRewards(NodeUtils.need(this, 'select_item'), [[HeroEquipment, this.picked, 1]], { scale: 1 });
  }
}
