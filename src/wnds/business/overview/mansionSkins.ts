// The looks of the mansion: the one in use, those that the player has, and how he comes by the others.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { CDMansionSkin, CDShopGoods } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Player, SettingsMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_ClientWeakGuide, E_SkinGetWay } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { rows } from '../../kit/rows';
import { MansionSkinUtils } from '../../mansion_skin/MansionSkinUtils';
import { mansionPicture } from '../../mansion_skin/WndMansionSkinUnlockTip';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { unname, weakNode } from '../../new_guide/guideNodes';
import { pages } from '../../utils/pages';
import { seenMarks } from '../../utils/seenMarks';
import { WndVipMain } from '../../vip/WndVipMain';

/**
 * Draws a card for each skin in the table and redraws them when the player or his settings change,
 * so a skin just put on gets its new mark without further code here.
 */
export function showMansionSkins(page: SceneNode): void {
  const all = (): readonly CDMansionSkin[] => {
    // Reading the list also stores the time of viewing. As it is read for redraws too, the mark
    // keeps up while the page is open.
    seenMarks.mansionSkins.value = ITimer.getServerTime();
    return CDMansionSkin.dataMap.getValues();
  };
  rows(page, 'scroll_view_root', 'skin_item', all, showSkin, { on: [Player, SettingsMgr], cellDy: 10, panel: 'main_box' });
}

/** The one mark of its card. */
function markOf({ id, getWay, goodsId }: CDMansionSkin): string {
  const { sdPlayer } = MyServer;
  // The first match wins, so the order counts: a skin in use must not offer `btn_replace`, and one
  // the player has must not be offered for sale.
  if (SDPlayer.getUseMansionSkin(sdPlayer) === id) return 'in_use';
  if (SDPlayer.isValidMansionSkin(sdPlayer, id)) return 'btn_replace';
  // A skin that the player lacks and that is not in the activity list cannot be got now, whatever
  // its `getWay` says.
  if (!MansionSkinUtils.MANSION_SKIN_ACTIVITY_LIST.includes(id)) return 'not_open';
  if (getWay === E_SkinGetWay.Vip) return 'btn_vip';
  return CDShopGoods.getData(goodsId) ? 'btn_buy' : '';
}

function showSkin(cell: SceneNode, skin: CDMansionSkin): void {
  const { id, name, text, goodsId, windowParam } = skin;
  const mark = markOf(skin);
  const button = NodeUtils.need(cell, 'btn_replace');
  const replace = (): void => {
    // Tells the weak guide of the tap before the request is sent, so the hint does not wait for
    // the server.
    GuideWeak.mayBeComplete(button);
    void ask('settings/UseMansionSkin', { skinId: id });
  };
  // Children are matched by name, so the strings from `markOf` must equal the node names in the
  // prefab.
  for (const one of NodeUtils.need(cell, 'marks').children) one.active = one.name === mark;
  fill(cell, {
    name,
    desc: text,
    picture: [mansionPicture(id), () => pages.mansionSkin.open(skin, true)],
    btn_replace: replace,
    // `windowParam` holds the VIP level for these skins; it goes to the window as a number and
    // stands in the button's text.
    btn_vip: () => WndVipMain.open(Number(windowParam)),
    'btn_vip/text': `VIP${windowParam}获取`,
    btn_buy: () => pages.mansionSkinSale.open(id),
    'btn_buy/text': `￥${CDShopGoods.getData(goodsId)?.buyPrice[0] ?? ''}`,
  });
  // The old name goes before the new one is given; the other way round would undo the line below.
  unname(cell);
  weakNode(button, [-E_ClientWeakGuide.ReplaceMansionSkin], { param: id });
}
