// The parts of a hall that its game's yield improves, as lists show them.
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { MyServer } from '../../../data/MyServer';
import { E_VenueGame, VenueGame } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { SDVenueGame } from '../../../shared/server_data/SDVenueGame';
import { held } from '../../kit/amounts';
import { fill } from '../../kit/fill';
import { countRes } from '../../kit/resCounter';
import { rows } from '../../kit/rows';
import { weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { WndComponentDetail } from './WndComponentDetail';

const ENOUGH = ApiUtils.rgba(0x71e14a);
const SHORT = ApiUtils.rgba(0xf15858);

/** Quests for which components are improved, each in a hall. */
export const COMPONENT_QUESTS = [E_TaskType.VenueGameLevel, E_TaskType.VenueGameLevelCount];

/** The components of a hall, their levels and what the next ones ask for; a tap opens one. */
export function listComponents(root: SceneNode, hall: number): void {
  const draw = (cell: SceneNode, id: number): void => {
    const level = SDVenueGame.getComponentLevel(MyServer.sdPlayer, hall, id);
    const row = SDVenueGame.getComponentRow(hall, id, level || 1);
    if (!row) return;
    fill(cell, {
      icon: GameIconUtils.getVenueComponentIcon(row.venueId, row.componentId),
      mask: level === 0,
      level_box: level > 0,
      level: `${level}级`,
      name: row.componentName,
    });
    showNextNeed(cell, hall, id, level);
    Button.setDefaultListener(cell, () => WndComponentDetail.open(hall, id));
    RedPointUtils.setRedPoint(NodeUtils.need(cell, 'box'), [[E_RedPointType.venueComponentCanUpgradeSmall, [hall, id]]]);
  };
  weakNode(NodeUtils.need(root, 'scroll_view_root'), COMPONENT_QUESTS, { param: hall, isWithoutHand: true });
  const on = [[VenueGame, E_VenueGame.COMPONENT], E_AsyncEvent.PlayerResUpdate] as const;
  rows(root, 'scroll_view_root', 'item', () => SDVenueGame.getComponentIds(hall), draw, { on, cellDy: 12 });
}

/** Halls whose components ask for no points show the first thing that the level costs. */
function showNextNeed(cell: SceneNode, hall: number, id: number, level: number): void {
  const next = SDVenueGame.getComponentRow(hall, id, level + 1);
  const [resId, count] = next?.needItem.length
    ? [next.needItem[0], next.needItemNum[0]]
    : [next?.costMaterialsId[0] ?? 0, next?.costMaterialsCount[0] ?? 0];
  fill(cell, { need_icon: next ? [true, resIcon(resId)] : false, need_num: next ? `${count}` : '已满级' });
  NodeUtils.need(cell, 'need_num').color = !next || held(resId) >= count ? ENOUGH : SHORT;
}

/** The nodes are named after the resources. */
export function showMaterials(box: SceneNode, delayMs = 0): void {
  for (const { name } of box.children) {
    const [kind, id] = name.split('_');
    if (kind === 'icon') fill(box, { [name]: resIcon(Number(id)) });
    if (kind === 'num') countRes(NodeUtils.need(box, name), Number(id), { delayMs });
  }
}
