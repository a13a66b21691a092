import { CDItemType } from '../../data/excel';
import { E_RewardType } from '../../shared/enums';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { GameItemUtils } from '../utils/GameItemUtils';
import { PrefabUIWnd } from '../utils/PrefabUIWnd';
import { contentsOfPack, textsOf } from './contents';
import { showEntries, usePacks } from './packs';

/** What is in a pack. Whoever holds some may use them here, and other items that are good for something, too. */
export abstract class PackInfo extends PrefabUIWnd {
  protected abstract readonly layout: string;

  override init(itemId: number, count = 1, kind = E_RewardType.Res, canUse = false): void {
    this.loadUIPrefab(this.layout, () => this.show(itemId, count, kind, canUse));
  }

  private show(itemId: number, count: number, kind: E_RewardType, canUse: boolean): void {
    closable(this);
    const pack = CDItemType.getData(itemId);
    const entries = pack ? contentsOfPack(pack) : [];
    const [info, content] = ['info_box', 'content_bg'].map((name) => this.need(name));
    GameItemUtils.showAllForRewardType(GameItemUtils.setRewardItemDef(this.need('item_show')), itemId, count, kind, true);
    fill(info, { item_name: pack?.name, item_desc: pack?.text });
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
    if (canUse) usePacks(this, form, itemId, count, chosen);
  }
}
