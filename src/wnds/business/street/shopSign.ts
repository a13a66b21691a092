// The sign on an empty lot: what the player still needs before he can build there.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBlockBuilding } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { animate, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_ResId } from '../../../shared/enums';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode } from '../../new_guide/guideNodes';
import { wayToLevel } from '../../utils/experience';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import type { BIZStreetLayer } from './BIZStreetLayer';

/**
 * Height of the hint in the sign's own space, since it becomes a child of the sign.
 */
const HINT_DY = 130;

export function initDaiKaiFa(holder: SceneNode, shop: number, layer: BIZStreetLayer): void {
  const row = CDBlockBuilding.getData(shop);
  if (!row) return;
  const sign = NodeUtils.need(holder, 'paizi');
  // The returned function reports the tap to the guide; the handler below calls it after the page
  // has been opened.
  const told = guideNode('street_to_enter_build', sign, undefined, shop);
  // The sign starts locked. Of the cases in whatIsMissing only the last one, where nothing is
  // lacking, sets lock to false.
  fill(sign, {
    name: row.name,
    lock: true,
    '': () => {
      pages.streetBuild.open(shop);
      told(shop);
    },
  });
  // The needs are worked out afresh at each change of the player's resources, so the sign moves on
  // to the next shortage.
  follow(sign, () => fill(sign, whatIsMissing(shop)), E_AsyncEvent.PlayerResUpdate);
  // Only shops whose level equals the lowest one still out of reach go on to get the hint. This is
  // compared once, when the sign is set up.
  if (row.needPlayerLevel !== SDStreet.getUnreachableBuildingMinPlayerLevel(MyServer.sdPlayer)) return;
  layer.load('ui/business/street_pop_hint', (hint) => {
    hint.y = HINT_DY;
    fill(hint, { text: wayToLevel().hint });
    sign.addChild(hint);
    animate(
      hint,
      [
        { by: { y: 10 }, in: 1 },
        { by: { y: -10 }, in: 1 },
      ],
      { times: Infinity },
    );
  });
}

/** The first thing that the player lacks. */
function whatIsMissing(shop: number): Parameters<typeof fill>[1] {
  // Spread into every answer but the one about the level, so that the level row goes away again
  // once the level is reached.
  const plain = { level_row: false };
  const needs = SDStreet.getBuildNeeds(MyServer.sdPlayer, shop);
  if (!needs) return plain;
  const { level, attribute, coins } = needs;
  // The order decides what is shown: level, then attribute, then coins. With level 3 of 5 and too
  // few coins, the sign speaks of the level alone.
  if (level.held < level.needed)
    return { icon: 'images/uis/main/xingxing', text: '可解锁', level_row: true, front: '馆长等级', level: level.needed };
  if (attribute.held < attribute.needed)
    return { ...plain, icon: GameIconUtils.getPlayerAttrUrl(attribute.id), text: `${attribute.needed}级可解锁` };
  if (coins.held < coins.needed)
    return { ...plain, icon: resIcon(E_ResId.Coin), text: `${StringUtils.getBigNumberShow(coins.needed)} 可解锁` };
  return { ...plain, icon: 'images/uis/main/icon_jiesuo', text: '可建造', lock: false };
}
