// Something has run short: where to get more of it, and what the shop offers for the occasion.
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { ScrollViewUtils } from '../../api/nodes/list/ScrollViewUtils';
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../api/struct/HashMap';
import { type CDGetWay, CDGiftBag, CDItemType, CDPlayerProperty, CDShopGoods } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_VipMgr, VipMgr } from '../../data/struct';
import { type SceneNode, TextLabel } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { SDKMain } from '../../sdk/SDKMain';
import { E_ChannelType, E_GameFeature, E_JumpType, E_PlayAdType, E_RewardType, E_VipType } from '../../shared/enums';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { SDRes } from '../../shared/server_data/SDRes';
import { addCopy } from '../kit/copies';
import { follow, NEW_DAY } from '../kit/follow';
import { maySell } from '../kit/Poster';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { GameParamUtils } from '../utils/GameParamUtils';
import { discountText } from '../utils/itemPrices';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { oneAtATime } from '../utils/oneAtATime';
import { buyWays, useBuyWay } from './buyWays';
import { showChannels } from './getWays';
import { showPieceScore } from './itemInfoContent';
import { WndGetReward } from './WndGetReward';

/**
 * The height depends on both the list and the VIP hint, so whichever of them changes sends this
 * event with the content's height, and one listener in initPrefabUI sets the window's.
 */
const RESET_HEIGHT = 'Event_Reset_Height_WndResLessTip';

declare module '../../api/event/events' {
  interface GameEvents {
    [RESET_HEIGHT]: [contentHeight: number];
  }
}

/** What is missing. */
const [ITEM, PROPERTY] = [1, 2];
/**
 * Properties get this fixed quality for their background, where items take it from their own row.
 */
const PROPERTY_QUALITY = 3;
/** What the layout holds besides its list. */
const FRAME_HEIGHT = 300;

/**
 * init keeps what is missing, and initPrefabUI fills three parts from it: the lacking thing, the
 * shop's offer and the list of ways. The list is built anew by updateChannels, the VIP hint
 * follows its own event, and a way that succeeds closes the window.
 */
export class WndResLessTip extends PrefabUIWnd {
  private lackId = 0;
  /**
   * Ids of the ways that the caller knows for this thing; which of them are open is decided in
   * updateChannels.
   */
  private channels: readonly number[] = [];
  private type = 0;
  /**
   * This list and the next are replaced at each updateChannels and keep the two kinds apart, so
   * that gifts come before play in the list.
   */
  private giftChannels: CDGetWay[] = [];
  private playChannels: CDGetWay[] = [];

  override init(id: number, ways: readonly number[], type: number): void {
    this.lackId = id;
    this.channels = ways;
    this.type = type;
    this.loadUIPrefab('ui/com/res_less_tip');
  }

  override initPrefabUI(node: SceneNode): void {
    // It comes by a refusal, too, and sells for money.
    blockFirstTaps(this);
    // The refusal's toast says the same, and would lie over the title.
    SuspendTip.clearAll();
    this.click('btn_close', () => this.close());
    NodeUtils.touchNodesOutside([node], this);
    // This has to listen before the list or the hint sends its first height, or the window would
    // keep the size it has in the layout.
    IAsync.on(RESET_HEIGHT, node, (height) => {
      const hint = this.need('vip_tip');
      // FRAME_HEIGHT counts the hint in, so a hidden hint is taken off again. A content of 400
      // gives 700 with the hint, and 640 without it if the hint is 60 high.
      node.height = height + FRAME_HEIGHT - (hint.active ? 0 : hint.height);
      NodeUtils.updateAlignment(node);
    });
    // Everything that isn't a property is treated as an item.
    if (this.type === PROPERTY) this.showProperty();
    else this.showItem();
    this.showGift();
    follow(node, () => this.updateChannels(), NEW_DAY);
    // The window closes only if the jump succeeds; otherwise the player still has the other ways
    // before him.
    this.click('vip_tip/btn_go', () =>
      JumpPageUtils.storePage(E_JumpType.WelfarePrivilege, E_VipType.LifetimeVip, (ok) => ok && this.close()),
    );
    // Buying the card while the window is open takes the hint away at once. Other changes of the
    // VIP manager are ignored.
    IAsync.on(VipMgr.EVENT_ID, node, (_id: unknown, number: number) => {
      if (number === E_VipMgr.VIP) this.showVipHint();
    });
    this.showVipHint();
  }

  private showItem(): void {
    const item = CDItemType.getData(this.lackId);
    // Without a row for the item the name stays empty and the quality falls to 1, so the window
    // still opens.
    this.showLack(item?.name, item?.quality ?? 1, resIcon(this.lackId));
    // The cell may come without a score badge, hence the lookup that allows for none.
    const badge = NodeUtils.getChildByName(this.need('item'), 'score');
    if (badge) showPieceScore(badge, this.lackId);
  }

  private showProperty(): void {
    this.showLack(CDPlayerProperty.getData(this.lackId)?.type, PROPERTY_QUALITY, GameIconUtils.getPlayerPropertyUrl(this.lackId));
    const badge = NodeUtils.getChildByName(this.need('item'), 'score');
    // The score belongs to pieces of heroes and weapons; a property has none.
    if (badge) badge.active = false;
  }

  /**
   * An undefined name becomes the empty default, so the title never reads "undefined".
   */
  private showLack(name = '', quality: number, icon: string): void {
    this.need('name_tip', TextLabel).text = `${name}不足！`;
    Loader.loadDynamicSprite(this.need('item/quality_bg'), GameIconUtils.getItemQualityBg(quality));
    Loader.loadDynamicSprite(this.need('item/icon'), icon);
  }

  // ---- the shop's offer ----

  private showGift(): void {
    const box = this.need('res_gift');
    // The offer needs a missing item and a shop that may sell. For a property the shop isn't even
    // asked.
    const offer = this.type === ITEM && maySell() ? SDRes.getCurrentResNotEnoughGoods(MyServer.sdPlayer, this.lackId) : null;
    const goods = CDShopGoods.getData(offer?.goodsId);
    // The box depends on the goods' row and not on the offer alone: an offer whose goods aren't in
    // the table stays hidden as well.
    box.active = !!goods;
    if (!goods || !offer) return;
    NodeUtils.need(box, 'name', TextLabel).text = goods.name;
    Loader.loadDynamicSprite(NodeUtils.need(box, 'icon'), GameIconUtils.getResGiftIcon(offer.resId));
    this.showContents(NodeUtils.need(box, 'scroll_view_root'), goods);

    const button = NodeUtils.need(box, 'btn_buy');
    GameItemUtils.showPrice(NodeUtils.need(button, 'price_word'), NodeUtils.need(button, 'price_original'), goods);
    const tag = NodeUtils.need(button, 'tag_off');
    // The tag appears only for a positive rebate; its text is written either way and is hidden
    // with it.
    tag.active = goods.showRebate > 0;
    NodeUtils.need(tag, 'text', TextLabel).text = discountText(goods);
    // One piece is bought, paid in the first currency that the goods' row lists.
    const request = { goodsId: goods.id, currencyType: goods.currencyType[0], buyCount: 1 };
    const buy = (): Promise<void> =>
      SDKMain.pay(request, (reply) => {
        // The rewards are presented whenever the reply brings some, but only a success closes this
        // window. After a failed payment the offer stays for another try.
        WndGetReward.openIfNetRewardNotEmpty(reply);
        if (reply.isSucc) this.close();
      });
    Button.addDefaultListener(button, oneAtATime(buy));
    SDK_Brisal.trackGoods(goods.id);
  }

  private showContents(root: SceneNode, { itemType, rewardItem, rewardNum }: CDShopGoods): void {
    // Goods are either a gift bag with parallel lists of kinds, ids and numbers, or a single
    // reward. Without a bag the goods' own three fields serve as a list of one.
    const bag = itemType === E_RewardType.Gift ? CDGiftBag.getData(rewardItem) : null;
    const kinds = new HashMap<number, number>();
    const counts = new HashMap<number, number>();
    for (const [i, id] of (bag?.rewardItem ?? [rewardItem]).entries()) {
      // Both maps go by id, so an id that occurs twice in the bag gets one cell, with the kind of
      // its last entry.
      kinds.put(id, bag?.itemType[i] ?? itemType);
      HashMap.addV(counts, id, bag?.rewardNum[i] ?? rewardNum);
    }
    // This works on counts itself, so the cells must be drawn from its keys afterwards. It may
    // bring in ids that kinds has never seen, and draw takes those for plain resources.
    SDRes.transTimeResToNumAutoUse(MyServer.sdPlayer, counts);
    const draw = (cell: SceneNode, id: number): void =>
      GameItemUtils.showAllForRewardType(cell, id, counts.get(id), kinds.get(id) ?? E_RewardType.Res);
    const cell = GameItemUtils.setRewardItemDef(null, 0.65);
    ScrollViewUtils.showItems(root, cell, counts.getKeys(), draw, { vertical: false, paddingLeft: 20, cellDx: 10 });
  }

  // ---- ways to get more ----

  private updateChannels(): void {
    // Ways are checked again at each call, since a new day can change what is open and how many
    // times are left.
    const ways = showChannels(this.lackId, this.channels);
    // Ways of any kind other than Gift and Play are not listed.
    this.giftChannels = ways.filter(({ wayEnum }) => wayEnum === E_ChannelType.Gift);
    this.playChannels = ways.filter(({ wayEnum }) => wayEnum === E_ChannelType.Play);
    const list = this.need('get_way_list');
    const template = this.need('channel_item_normal');
    // The old rows go first, or a second call would show each way twice.
    list.clearChildren();
    const add = (text: string, icon: string, button: string, go: () => unknown): void => {
      const row = addCopy(list, template);
      NodeUtils.need(row, 'text', TextLabel).text = text;
      NodeUtils.need(row, 'btn_word', TextLabel).text = button;
      Loader.loadDynamicSprite(NodeUtils.need(row, 'icon'), icon);
      Button.addDefaultListener(NodeUtils.need(row, 'btn_go'), go);
    };
    // Only what costs nothing and is still left today gets a row. buyWays gives videos and sharing
    // the price 0, so diamonds drop out as soon as they have a price.
    const direct = this.type === ITEM ? buyWays(this.lackId).filter(({ left, price }) => left > 0 && !price) : [];
    // These come first because they bring the thing at once, without leaving the window. The
    // undefined keeps useBuyWay's usual kind of sharing, while the kind of video is this window's
    // own.
    for (const way of direct)
      add(
        `${way.text}（${way.left}次）`,
        way.icon,
        way.button,
        oneAtATime(() => useBuyWay(this, this.lackId, way, () => this.close(), undefined, E_PlayAdType.ResLessGet)),
      );
    for (const way of [...this.giftChannels, ...this.playChannels]) {
      // A way without an icon of its own gets the common one of its kind: kind 2 would show way_2.
      const icon = way.icon ? `images/dynamic_icon/get_way/${way.icon}` : `images/common/icon/way_${way.wayEnum}`;
      add(way.text, icon, '前往', () => JumpPageUtils.storePage(way.skipWindow, way.skipParam[0], (ok) => ok && this.close()));
    }
    // The heading goes away with an empty list. It must be switched before the layout is updated,
    // or its place would count in the height.
    this.need('more_ways').active = list.children.length > 0;
    const content = this.need('content');
    NodeUtils.updateLayout(content);
    IAsync.dispatch(RESET_HEIGHT, content.height);
  }

  /** Who has not got the card that skips videos hears of it. */
  private showVipHint(): void {
    const player = MyServer.sdPlayer;
    // The hint is for a player without the lifetime card, and only where videos can be played at
    // all; without them there is nothing to skip. The feature must be unlocked, too.
    const isWanted = !SDManagePrivilege.vipIsValid(player, E_VipType.LifetimeVip) && GameParamUtils.isSupportAd();
    const hint = this.need('vip_tip');
    // The listener reads hint.active when it works out the height, so the event goes out after the
    // change, and only if there was one.
    const wasActive = hint.active;
    hint.active = isWanted && FeatureUnLockUtils.isFeatureUnlock(player, E_GameFeature.VIPWelfare);
    if (wasActive !== hint.active) IAsync.dispatch(RESET_HEIGHT, this.need('content').height);
  }
}
