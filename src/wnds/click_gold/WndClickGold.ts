// The golden touch: some minutes of the business's income at once, a few times a day.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { ExpendItemMgr, VipMgr } from '../../data/struct';
import { Color, type SceneNode } from '../../engine';
import { SDKMain } from '../../sdk/SDKMain';
import {
  E_BuyItemType,
  E_GameFeature,
  E_JumpType,
  E_PlayAdType,
  E_RedPointType,
  E_ResBuyMethod,
  E_ResId,
  E_VipType,
  E_WeChatShareType,
} from '../../shared/enums';
import { SDActivity } from '../../shared/server_data/SDActivity';
import { SDExpendItem } from '../../shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { closable } from '../kit/closable';
import { countDown } from '../kit/countDown';
import { earnExtra, extraWay } from '../kit/extras';
import { fill } from '../kit/fill';
import { follow } from '../kit/follow';
import { claim } from '../kit/requests';
import { resIcon } from '../utils/GameIconUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { RedPointUtils } from '../utils/RedPointUtils';

const { GoldClick } = E_BuyItemType;
const { Coin, Book, EnergyShards } = E_ResId;
const BOARDS = [Coin, Book, EnergyShards];
const VALID = new Color(233, 101, 60);
const INVALID = new Color(81, 40, 17);
const big = StringUtils.getBigNumberShow;
/**
 * There may be no record; callers then count no special claim and take 0 as the time.
 */
const recordOf = (resId: E_ResId) => SDExpendItem.getExpendItem(MyServer.sdPlayer, GoldClick, resId);

/** The second claim of the first board is had for a video or for sharing the game. */
const isSpecial = (resId: E_ResId): boolean => resId === Coin && recordOf(Coin)?.buyCountByRes === 1 && extraWay() !== '';

/**
 * Three boards, one for each resource, are drawn from the player's records. `take` draws nothing
 * itself: the new numbers appear when `ExpendItemMgr` changes and `follow` has `showBoards` run
 * again.
 */
export class WndClickGold extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/activity/click_gold');
  }

  override initPrefabUI(): void {
    closable(this);
    for (const resId of BOARDS) fill(this, { [`board_${resId}`]: () => this.take(resId) });
    RedPointUtils.setRedPoint(this.need(`board_${Coin}`), [[E_RedPointType.ClickGoldCanShare]], E_GameFeature.ClickGold);
    follow(this.need('item_layout'), () => this.showBoards(), ExpendItemMgr, VipMgr);
    follow(this.need('count_down'), () => this.showTime(), ExpendItemMgr);
    for (const name of ['no_privilege', 'have_privilege']) GameParamUtils.auditingHideBtn(this.need(name));
    // `showPrivileges` sets the visibility of both nodes anew, which would undo the hiding above.
    if (!GameParamUtils.isAuditingVersion) follow(this.need('have_privilege'), () => this.showPrivileges(), VipMgr);
  }

  private showTime(): void {
    // The time of the coin record stands for all three boards. When it has run out they are drawn
    // again, even if no record has changed by then.
    countDown(this.need('count_down'), recordOf(Coin)?.nextUpdateTime ?? 0, {
      text: (ms) => TimerUtils.getTimeDesc(ms, 1),
      done: () => this.showBoards(),
    });
  }

  // ---- boards ----

  private showBoards(): void {
    for (const resId of BOARDS) showBoard(this.need(`board_${resId}`), resId);
  }

  private take(resId: E_ResId): void {
    const { ClickGold } = E_WeChatShareType;
    const ask = (buyMethod: E_ResBuyMethod) => claim('activity/RecvGoldClickReward', { buyMethod, resId });
    // This has to be asked first. A second coin claim with `leftCount` above 0 would otherwise go
    // out as `OtherRes`, at the price in `resNum`, instead of for a video or a share.
    if (isSpecial(resId))
      earnExtra(this, E_PlayAdType.ClickGold, ClickGold, async () => {
        // The way is looked up again when the reward is due, and `buryingShare` follows only a
        // claim that succeeded.
        if (await ask(extraWay() === 'share' ? E_ResBuyMethod.Share : E_ResBuyMethod.AD)) SDKMain.buryingShare(ClickGold);
      });
    else if (SDExpendItem.check(MyServer.sdPlayer, GoldClick, E_ResBuyMethod.OtherRes, resId).leftCount) ask(E_ResBuyMethod.OtherRes);
    else SuspendTip.add('暂无次数');
  }

  // ---- privileges ----

  private showPrivileges(): void {
    const cards = [
      { name: 'month', card: E_VipType.MonthVip },
      { name: 'forever', card: E_VipType.LifetimeVip },
    ].map((one) => ({ ...one, isValid: SDManagePrivilege.vipIsValid(MyServer.sdPlayer, one.card) }));
    // One valid card is enough to replace the offer by the view of both cards, where the one that
    // is not valid keeps its button.
    const hasAny = cards.some(({ isValid }) => isValid);
    const goTo = (card: E_VipType) => () => JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, card);
    fill(this, { no_privilege: !hasAny, have_privilege: hasAny, 'no_privilege/btn_go': goTo(E_VipType.LifetimeVip) });
    for (const { name, card, isValid } of cards) {
      fill(this.need(`have_privilege/${name}`), { btn_go: [!isValid, goTo(card)], valid: isValid });
      this.need(`have_privilege/${name}/caption`).color = isValid ? VALID : INVALID;
    }
  }
}

/**
 * Sets every state both ways, so a board can be drawn again at any time. With `leftCount` 3 and
 * `resNum` 0 it reads 免费 and has no cost icon; with 3 and 50 it shows the icon and 50; with 0 left
 * it reads 已售罄, whatever the price.
 */
function showBoard(board: SceneNode, resId: E_ResId): void {
  const player = MyServer.sdPlayer;
  // If the check gives no `leftCount`, the board counts as sold out.
  const { leftCount = 0, resId: costId = 0, resNum = 0 } = SDExpendItem.check(player, GoldClick, E_ResBuyMethod.OtherRes, resId);
  const isSold = leftCount > 0;
  // Either 'share', 'ad' or empty. When it is set, the layer of that way takes the place of the
  // cost and of the remaining count.
  const special = isSpecial(resId) ? extraWay() : '';
  fill(board, {
    reach: isSold,
    consume_icon: isSold && resNum > 0 && [resIcon(costId), true],
    consume_num: !isSold ? '已售罄' : resNum > 0 ? big(resNum) : '免费',
    res_icon: resIcon(resId),
    res_num: big(Math.floor(SDActivity.getGoldClickResNum(player, resId))),
    left_text: [`<color=#512811>剩余<color=${isSold ? '#512811' : '#ec3b3b'}>${leftCount}</c>次</color>`, !special],
    consume_list: !special,
    'share_layer?': special === 'share',
    'ad_layer?': special === 'ad',
  });
  // The special claim does not depend on `leftCount`, so with 0 left the coin board still keeps
  // its colour.
  NodeUtils.need(board, 'cost_bg').gray = !isSold && !special;
  // Comes after `fill`, which may have hidden the icon or changed the text in this row.
  NodeUtils.updateLayout(NodeUtils.getChildByName(board, 'consume_list'));
}
