// What the heroes have earned in all shops.

import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDBlockBuilding } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, BuildingWorkMgr, E_VipMgr, ExpendItem, VipMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { Align } from '../../engine';
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_BuryingType, E_GameFeature, E_JumpType, E_RedPointType, E_TaskType, E_VipType } from '../../shared/enums';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { SDStreet } from '../../shared/server_data/SDStreet';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { rows } from '../kit/rows';
import { GuideWeak } from '../new_guide/GuideWeak';
import { weakNode } from '../new_guide/guideNodes';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { daysToWork, hasAds, showEarned, showHaste, showWorkTime } from './shopWork';
import { WndStreetBuildingInside } from './WndStreetBuildingInside';

/**
 * Lists the opened shops with the income, working time and speed-up of those where heroes work,
 * and lets the player collect from all of them with one button. `rows` draws the cells through
 * `drawShop` and follows the buildings and their work. Below the list stands an offer of the
 * lifetime privilege, which `offer` shows or hides, refitting the box to the list each time. The
 * list therefore has to be set up before `offer` measures it.
 */
const HEIGHT_WITHOUT_TIP = 1100;
const TIP_ROOM = 150;
const { LifetimeVip } = E_VipType;

export class WndStreetSavingsBox extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/street/street_savings_box');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    const { sdPlayer } = MyServer;
    // Taken once, before `offer` changes it. `offer` runs again on later changes and starts from
    // this value or the constant, so the shrinking below does not add up from run to run.
    const height = root.height;
    // The plus turns the boolean into 0 or 1, so that the sort can subtract it.
    const works = ({ id }: Building): number => +SDStreet.isWorkingHero(sdPlayer, id);
    // A function and not a list, so the order can be worked out again when work or levels change.
    // Shops with a working hero come first, then lower levels, then lower ids: a working shop of
    // level 5 stands before an idle one of level 2, as 0 - 1 is negative. The id settles ties,
    // which keeps equal shops in a fixed order.
    const shops = (): Building[] =>
      SDStreet.getOpenedBuildingList(sdPlayer).sort((a, b) => works(b) - works(a) || a.level - b.level || a.id - b.id);
    rows(root, 'scroll_view_root', 'shop', shops, drawShop, { cellDy: 10, on: [Building, BuildingWorkMgr, ExpendItem] });
    this.click('btn_receive_all', async () => {
      // Called before the request, so the guide hears of the tap even when the claim then fails.
      // The statistics event below waits for a successful claim.
      GuideWeak.mayBeComplete(this.need('btn_receive_all'));
      if (await claim('business/building/RecvWorkIncome', {}))
        SDK_UMeng.buryingPoint(E_BuryingType.Work, 'Work', 'Work', 'Work', '全部领取打工收益1次');
    });
    weakNode(this.need('btn_receive_all'), [E_TaskType.RecvBuildingAccreditIncome], { angle: 90 });
    this.click('btn_go', () => JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, LifetimeVip));
    const list = ScrollViewUtils.find(this.need('scroll_view_root'));
    // The only caller is the subscription at the end, which follows the VIP field. Once the player
    // holds the lifetime privilege the offer goes and the box takes its other height.
    const offer = (): void => {
      const isOffered =
        !GameParamUtils.isAuditingVersion &&
        hasAds() &&
        !SDManagePrivilege.vipIsValid(sdPlayer, LifetimeVip) &&
        FeatureUnLockUtils.isFeatureUnlock(sdPlayer, E_GameFeature.VIPWelfare);
      fill(this, { vip_tip: isOffered });
      // The list gives up this room at its lower edge to make place for the tip, and gets it back
      // when there is none.
      this.need('scroll_view_root', Align).bottom = isOffered ? TIP_ROOM : 0;
      root.height = isOffered ? height : HEIGHT_WITHOUT_TIP;
      // The alignment has to be settled before the list is measured, otherwise `view.height` would
      // still belong to the former box height. With a view of 800 and a content of 500 the box
      // loses 300; with a content longer than the view it loses nothing and the list scrolls. The
      // second call then fits the children to the final height.
      NodeUtils.updateAlignment(root);
      // The box ends where its shops end.
      if (list?.view && list.content) root.height -= Math.max(0, list.view.height - list.content.height);
      NodeUtils.updateAlignment(root);
    };
    follow(this.need('info_box'), offer, [VipMgr, E_VipMgr.VIP]);
  }
}

function drawShop(cell: SceneNode, { id, level }: Building): void {
  const isWorking = SDStreet.isWorkingHero(MyServer.sdPlayer, id);
  // Used for idle shops only: a number other than 0 gives the text that work opens in so many
  // days, and 0 says that no hero works here yet.
  const days = daysToWork();
  fill(cell, {
    icon: GameIconUtils.getBuildingSpr(id, 'icon'),
    shop_name: CDBlockBuilding.getData(id)?.name ?? '',
    shop_level: `Lv.${level}`,
    work: isWorking,
    idle: isWorking ? null : [days ? `${days}天后开启打工` : '还没有格斗家在这里打工', true],
    btn_speed: isWorking && hasAds(),
    // The button and the icon's background both lead into the shop, so a change to one target
    // should be made to the other.
    btn_enter: () => WndStreetBuildingInside.open(id),
    icon_bg: () => WndStreetBuildingInside.open(id),
  });
  // Set before the early return, so an idle shop's cell is also bound to the badge of its own id.
  RedPointUtils.setRedPoint(NodeUtils.need(cell, 'icon_bg'), [[E_RedPointType.BuildingCanReceiveProfit, id]]);
  // Haste, income and time describe work in progress, so an idle cell ends here. `btn_speed`,
  // `work` and `idle` were already set from the same flag above.
  if (!isWorking) return;
  showHaste(NodeUtils.need(cell, 'btn_speed'), id);
  showEarned(NodeUtils.need(cell, 'income_list'), NodeUtils.need(cell, 'income'), id);
  showWorkTime(NodeUtils.need(cell, 'time'), NodeUtils.need(cell, 'limit_tip'), id);
}
