// The sign on an empty lot: what the player still needs before he can build there.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDBlockBuilding } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { animate, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_ResId } from '../../../shared/enums';
import { CEBlockBuildingLevel } from '../../../shared/excel_extend/street';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDRes } from '../../../shared/server_data/SDRes';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { guideNode } from '../../new_guide/guideNodes';
import { wayToLevel } from '../../utils/experience';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import type { BIZStreetLayer } from './BIZStreetLayer';

const HINT_DY = 130;

export function initDaiKaiFa(holder: SceneNode, shop: number, layer: BIZStreetLayer): void {
  const row = CDBlockBuilding.getData(shop);
  if (!row) return;
  const sign = NodeUtils.need(holder, 'paizi');
  const told = guideNode('street_to_enter_build', sign, undefined, shop);
  fill(sign, {
    name: row.name,
    lock: true,
    '': () => {
      pages.streetBuild.open(shop);
      told(shop);
    },
  });
  follow(sign, () => fill(sign, whatIsMissing(row)), E_AsyncEvent.PlayerResUpdate);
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
function whatIsMissing({ id, needPlayerLevel, unlockProperty, unlockNum }: CDBlockBuilding): Parameters<typeof fill>[1] {
  const { sdPlayer } = MyServer;
  const { needCoin = 0 } = CEBlockBuildingLevel.buildLevel.get(id)?.get(1) ?? {};
  const plain = { level_row: false };
  if (SDPlayer.getPlayerLevel(sdPlayer) < needPlayerLevel)
    return { icon: 'images/uis/main/xingxing', text: '可解锁', level_row: true, front: '馆长等级', level: needPlayerLevel };
  if (SDPlayer.calculatePlayerLevel(sdPlayer, unlockProperty[0]) < unlockNum[0])
    return { ...plain, icon: GameIconUtils.getPlayerAttrUrl(unlockProperty[0]), text: `${unlockNum[0]}级可解锁` };
  if (SDRes.getResNum(sdPlayer, E_ResId.Coin) < needCoin)
    return { ...plain, icon: resIcon(E_ResId.Coin), text: `${StringUtils.getBigNumberShow(needCoin)} 可解锁` };
  return { ...plain, icon: 'images/uis/main/icon_jiesuo', text: '可建造', lock: false };
}
