// All that the player keeps: things to use, pieces of heroes and weapons, and the rest.
import { Button } from '../../api/nodes/button/Button';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_BackPackLabel, E_ItemType, E_RewardType, E_TaskType } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { ItemInfo } from '../com/ItemInfo';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { rows } from '../kit/rows';
import { Tabs } from '../kit/Tabs';
import { GuideWeak } from '../new_guide/GuideWeak';
import { weakNode } from '../new_guide/guideNodes';
import { GameItemUtils } from '../utils/GameItemUtils';
import { WndItemRandomInfo } from './WndItemRandomInfo';
import { WndItemShowInfo } from './WndItemShowInfo';

const { ConsumeBackpack, HeroBackpack, WeaponBackpack, Others } = E_BackPackLabel;
/**
 * Reads the player's present amount on each call, so nothing here has to be kept up to date.
 */
const held = (item: CDItemType): number => SDRes.getResNum(MyServer.sdPlayer, item.id);

/** Useful and precious things first. */
const itemsOf = (label: E_BackPackLabel): CDItemType[] =>
  CDItemType.dataMap
    .getValues()
    .filter((item) => item.backpackLabel === label && held(item) > 0)
    .sort((a, b) => b.canUse - a.canUse || b.quality - a.quality || a.id - b.id);

/**
 * Shows the held items under four labels, one tab each. A quest that asks for an item to be used
 * decides which tab opens first, and showItems then scrolls to that item and ties the guide's hint
 * to its cell.
 */
export class WndBackPack extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/back_pack/back_pack');
  }

  override initPrefabUI(): void {
    closable(this);
    const labels = [ConsumeBackpack, HeroBackpack, WeaponBackpack, Others];
    // The id is 0 when no such quest is explained; the optional access covers an id without a row.
    const guided = CDItemType.getData(usedInQuest())?.backpackLabel as E_BackPackLabel | undefined;
    const tabs = labels.map((key) => ({
      key,
      button: `tab_${key}`,
      page: `page_${key}`,
      build: (page: SceneNode) => showItems(page, key),
    }));
    // Without a label from the quest, the window opens on the consumables.
    new Tabs(this, tabs, guided || ConsumeBackpack);
  }
}

/** What the quest that is explained wants to be used. */
const usedInQuest = (): number => {
  const { quest } = GuideWeak;
  // Only a quest of the type UseResCount names an item, in its first parameter; in other cases 0
  // stands for none.
  return quest?.questType === E_TaskType.UseResCount ? quest.param[0] : 0;
};

function showItems(page: SceneNode, label: E_BackPackLabel): void {
  const template = GameItemUtils.setRewardItemDef(page.child('item_cell'));
  // Remembers which item each cell shows at present, because a cell can be drawn again with
  // another item.
  const shown = new Map<SceneNode, number>();
  const draw = (cell: SceneNode, item: CDItemType): void => {
    // The hint is tied to a cell only once, on its first drawing, and looks the item up when it is
    // tested. If a cell showed item 101 and now shows 205, the test compares 205 with the quest's
    // item. This check must come before the set below, or has() would be true from the start and
    // no hint would be added.
    if (!shown.has(cell)) weakNode(cell, [E_TaskType.UseResCount], { test: () => shown.get(cell) === usedInQuest() });
    shown.set(cell, item.id);
    GameItemUtils.showAllForRewardType(cell, item.id, held(item), E_RewardType.Res, true);
    // Set on every drawing, so that a tap opens the item that the cell shows now and not an
    // earlier one.
    Button.setDefaultListener(cell, () => open(cell, item));
  };
  // Filters and sorts afresh on each call, so used-up items drop out, and the notice for an empty
  // page is switched along with the list.
  const items = (): CDItemType[] => {
    const all = itemsOf(label);
    fill(page, { empty: !all.length });
    return all;
  };
  rows(page, 'scroll_view_root', template.name, items, draw, {
    on: [E_AsyncEvent.PlayerResUpdate],
    cellDx: 13,
    cellDy: 13,
    paddingLeft: 14,
    paddingTop: 14,
    panel: 'main_box',
  });
  // The list is sorted in the same way as the rows, so the index found is also the position to
  // scroll to. It is -1 when the wanted item is not held or belongs to another tab, and then
  // nothing scrolls.
  const wanted = itemsOf(label).findIndex(({ id }) => id === usedInQuest());
  if (wanted >= 0) ScrollViewUtils.scrollItemInVisible(NodeUtils.need(page, 'scroll_view_root'), wanted);
}

function open(cell: SceneNode, { id, type, canUse }: CDItemType): void {
  // Counted at the moment of the tap; the window takes this number as the limit for use.
  const count = SDRes.getResNum(MyServer.sdPlayer, id);
  // Items that cannot be used only show their details. Gift packages get the random layout, and
  // all other usable items, packs of choice included, get the other one, which hides its list if
  // there are no entries.
  if (!canUse) ItemInfo.add(cell, id);
  else if (type === E_ItemType.GiftPackage) WndItemRandomInfo.open(id, count, E_RewardType.Res, true);
  else WndItemShowInfo.open(id, count, E_RewardType.Res, true);
}
