/*
 * Shows the entries of a pack, either just to look at or together with a form to use it.
 * showEntries reports the first entry at once and then each newly tapped one to showChosen, which
 * draws it in the large cell with its texts. The getter that showEntries returns goes on to
 * usePacks, which sends the chosen index.
 */
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDItemType } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_RewardType } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import type { Reward } from '../kit/rewards';
import { GameItemUtils } from '../utils/GameItemUtils';
import { contentsOfPack, textsOf } from './contents';
import { showEntries, usePacks } from './packs';

const { Res, Hero, Weapon, UnlockCustomer } = E_RewardType;
/** Other things show without words. */
const DESCRIBED: readonly E_RewardType[] = [Res, Hero, Weapon, UnlockCustomer];

export class WndItemFreeSelect extends PrefabUIWnd {
  override init(itemId: number, onlyShow = false): void {
    this.loadUIPrefab('ui/back_pack/item_free_select', () => this.show(itemId, onlyShow));
  }

  private show(itemId: number, onlyShow: boolean): void {
    closable(this);
    const pack = CDItemType.getData(itemId);
    const shown = GameItemUtils.setRewardItemDef(this.need('item_show'));
    const showChosen = (entry: Reward): void => {
      const [kind, id] = entry;
      const isDescribed = DESCRIBED.includes(kind);
      const { name, text } = textsOf(entry);
      GameItemUtils.showAllForRewardType(shown, id, null, kind, true, true, null, kind === E_RewardType.HeroEquipment);
      // The node item_num receives the entry's name, not a number. Blank texts for the other kinds
      // also wipe those of the entry chosen before.
      fill(this, { item_num: isDescribed ? name : '', item_desc: isDescribed ? text : '' });
      if (DEVELOPMENT && !isDescribed) console.log(`未处理的奖励类型：${kind}`);
    };
    fill(this, { select_text: onlyShow ? '自选礼包内容' : '请选择自选礼包内容', use_box: !onlyShow });
    // An unknown item gives an empty list, and showChosen is then not called at all.
    const chosen = showEntries(this.need('select_box'), pack ? contentsOfPack(pack) : [], showChosen, false);
    // The limit is the amount held when the window is filled; a window that is only for looking
    // gets no form.
    if (!onlyShow) usePacks(this, this.need('use_box'), itemId, SDRes.getResNum(MyServer.sdPlayer, itemId), chosen);
  }
}
