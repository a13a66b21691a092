/*
 * Fills a window about one item: its icon, name and description, the entries it holds, and a form
 * to use it. Subclasses supply only the prefab path; the filling runs as the callback of the load,
 * since it needs the prefab's nodes. showEntries returns a getter for the chosen index, which
 * usePacks calls when the request is sent, so a later tap still counts.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDItemType } from '../../data/excel';
import { E_RewardType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameItemUtils } from '../utils/GameItemUtils';
import { contentsOfPack, textsOf } from './contents';
import { showEntries, usePacks } from './packs';

/** What is in a pack. Whoever holds some may use them here, and other items that are good for something, too. */
export abstract class PackInfo extends PrefabUIWnd {
  protected abstract readonly layout: string;

  override init(resId: number, resNum = 1, resType = E_RewardType.Res, canUse = false): void {
    this.loadUIPrefab(this.layout, () => this.show(resId, resNum, resType, canUse));
  }

  private show(resId: number, resNum: number, resType: E_RewardType, canUse: boolean): void {
    closable(this);
    const config = CDItemType.getData(resId);
    const entries = config ? contentsOfPack(config) : [];
    const [info, content] = ['info_box', 'content_bg'].map((name) => this.need(name));
    GameItemUtils.showAllForRewardType(GameItemUtils.setRewardItemDef(this.need('item_show')), resId, resNum, resType, true);
    fill(info, { item_name: config?.name, item_desc: config?.text });
    // An item that is no pack has no entries, so this panel is hidden while the item itself still
    // shows.
    content.active = entries.length > 0;
    const chosen = showEntries(
      content,
      entries,
      (entry) => {
        const { name, text } = textsOf(entry);
        fill(content, { item_name: name, item_desc: text });
      },
      true,
    );
    const form = this.need('use_box');
    form.active = canUse;
    // The number shown on the item is also the most that the form lets the player use.
    if (canUse) usePacks(this, form, resId, resNum, chosen);
  }
}
