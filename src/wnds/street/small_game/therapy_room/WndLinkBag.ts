// What the player has of the things that a hall's game yields.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../api/nodes/wnd/PrefabUIWnd';
import { CDGameConfig } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { SDRes } from '../../../../shared/server_data/SDRes';
import { fill } from '../../../kit/fill';
import { resIcon } from '../../../utils/GameIconUtils';

/** What has a smaller number is no thing to keep. */
const FIRST_SHOWN = 10_000;
const MARGINS = 130;
const PER_LINE = 4;
const CELL = 140;

export class WndLinkBag extends PrefabUIWnd {
  private venueId = 0;

  override init(venueId: number): void {
    this.venueId = venueId;
    this.loadUIPrefab('ui/small_game/therapy_room/link_bag');
  }

  override initPrefabUI(): void {
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    const list = this.need('show_list');
    // A venue without a configuration gives an empty list, and the window then shows no things.
    const ids = CDGameConfig.getData(this.venueId)?.rank.filter((id) => id >= FIRST_SHOWN) ?? [];
    // Three things make the list 420 wide, six make it 560, as wide as a full line of four; the
    // rest go to further lines.
    list.width = Math.min(ids.length, PER_LINE) * CELL;
    for (const id of ids) {
      const item = NodeUtils.instantiate(this.need('item_box'));
      list.addChild(item);
      fill(item, { '': true, icon: resIcon(id), num: SDRes.getResNum(MyServer.sdPlayer, id) });
    }
    NodeUtils.updateLayout(list);
    // The list's height is right only after its layout was updated, so the box is sized here and
    // aligned last.
    this.need('main_box').height = list.height + MARGINS;
    NodeUtils.updateAlignment(this.prefabUINode);
  }
}
