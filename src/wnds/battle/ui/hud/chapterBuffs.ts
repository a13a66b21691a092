// The bonuses of this battle as a row of icons; a tap tells what one does.
import { ISync } from '../../../../api/event/ISync';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { StringUtils } from '../../../../api/utils/StringUtils';
import { CDChapterBuff } from '../../../../data/excel';
import type { BattleRecordChapterBuff } from '../../../../data/struct';
import { animate, type SceneNode, TextLabel } from '../../../../engine';
import { E_SyncEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { guideNode } from '../../../new_guide/guideNodes';
import { GameIconUtils } from '../../../utils/GameIconUtils';
import type { HudPart } from './HudPart';

const TEXT_WIDTH = 360;
/**
 * Used twice: for the flight of an icon and for the wait before the row appears, so that both end
 * together.
 */
const FLIGHT_S = 0.5;

export const showChapterBuff: HudPart = ({ world }, hud) => {
  const row = NodeUtils.getChildByName(hud, 'chapter_buff_layer');
  const { bossBattle } = world;
  if (!row || !bossBattle) return;
  const buffs = bossBattle.param.getChapterBuffValues();
  row.active = buffs.length > 0;
  if (!row.active) return;
  const template = NodeUtils.need(row, 'prefab');
  // The template itself serves as the first item, so three buffs need two copies. All copies are
  // made before showBuff fills the first item, and so they come from a blank template.
  const items = buffs.map((_, i) => (i === 0 ? template : NodeUtils.instantiate(template)));
  for (const [i, item] of items.entries()) {
    if (i > 0) row.addChild(item, 1 + i);
    showBuff(item, buffs[i]);
  }
  guideNode('battle_show_buff_zone', row);
  // If the announcement is already over, the row stays visible and no icon flies. Otherwise it is
  // made transparent and waits for the event.
  if (bossBattle.showChapterBuffDone) return;
  // They come from the window that announces them, whose first item is its template.
  row.opacity = 0;
  ISync.on(E_SyncEvent.ChapterBuffShowComplete, row, (wnd) => {
    // slice(1) drops the template. If the window has no item_prefab the list is empty, and the row
    // still appears after its wait.
    const shown = NodeUtils.getChildByName(wnd as SceneNode, 'item_prefab')?.parent?.children.slice(1) ?? [];
    // The two lists are matched by position. An announced item without a partner in the row is
    // skipped.
    for (const [i, source] of shown.entries()) if (items[i]) fly(source, items[i]);
    animate(row, [FLIGHT_S, { set: { opacity: 255 } }]);
    return true;
  });
};

/**
 * The text is looked up and put in at the tap, not at set-up. A buff type without an entry in the
 * table gives an empty text.
 */
function showBuff(item: SceneNode, { buffType, param }: BattleRecordChapterBuff): void {
  const tip = NodeUtils.need(item, 'buff_show');
  tip.active = false;
  fill(item, {
    icon: GameIconUtils.getChapterBuffUrl(buffType, param),
    '': () => {
      const text = NodeUtils.need(tip, 'text', TextLabel);
      text.text = StringUtils.replaceAllSpecialWithFlag(CDChapterBuff.getData(buffType)?.buff ?? '', param);
      text.node.width = TEXT_WIDTH;
      tip.active = true;
      // Behind many other icons it would leave the screen.
      const beyond = NodeUtils.coverNodePos(tip, WndMgr.getNodeWnd(item) ?? item).x + (tip.width - WndMgr.sw) / 2;
      // Just the right edge is guarded. On a screen 720 wide, a tip 380 wide at x 250 gives 250 +
      // (380 - 720) / 2 = 80, so it moves 80 to the left.
      if (beyond > 0) tip.x -= beyond;
    },
  });
  NodeUtils.touchNodesOutside([tip], tip, () => void (tip.active = false));
}

/**
 * A copy makes the flight, so the window keeps its own icon. It is put beside the row, not into
 * it, because the row is still transparent at that time.
 */
function fly(source: SceneNode, target: SceneNode): void {
  const icon = NodeUtils.getChildByName(source, 'icon');
  const place = NodeUtils.getChildByName(target, 'icon');
  const layer = target.parent?.parent;
  if (!icon || !place || !layer) return;
  const flying = icon.clone();
  // Start and end are both expressed in the coordinates of the layer that holds the copy, since
  // the two icons have different parents.
  const { x, y } = NodeUtils.coverNodePos(icon, layer);
  const end = NodeUtils.coverNodePos(place, layer);
  layer.addChild(flying, 99);
  // The copy ends as wide as the icon in the row: a place 60 wide and an icon 120 wide give 0.5.
  // An icon of width 0 counts as 1, which avoids a division by zero.
  const scale = place.width / (icon.width || 1);
  animate(flying, [{ set: { x, y } }, { to: { x: end.x, y: end.y, scale }, in: FLIGHT_S }, () => flying.destroy()]);
}
