// The reveal of a draw: an opening, then whoever is new, then everything that came.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { GameReward } from '../../data/struct';
import { ClipPlayer, Color, Prefab, type SceneNode } from '../../engine';
import { SDK_Brisal } from '../../sdk/brisal/SDK_Brisal';
import { E_AsyncEvent, E_CardPoolType, E_LuckDrawCount, E_RewardType } from '../../shared/enums';
import { SDReward } from '../../shared/server_data/SDReward';
import { tapAnywhere } from '../kit/closable';
import { copies, gridWidth } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { badgeOfPiece } from '../kit/pieces';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { WndUtils } from '../utils/WndUtils';
import type { DrawResult, Seen } from './DrawCardBase';
import { type Drawn, sortOut, starsOf } from './drawn';
import { poolRow } from './pools';
import { Showcase } from './Showcase';

const { None, Special, NormalWeapon, EnumCount } = E_CardPoolType;

/** How reports name the pools. */
const WAYS: Partial<Record<E_CardPoolType, string>> = { 1: '全域广播', 2: '时空乱流', 3: '武器库', 4: '格斗盛宴', 5: '武器盛宴' };
/** The opening's light tells beforehand whether somebody new comes. */
const GOLD = new Color(0xfe, 0xea, 0xa5);
const BLUE = new Color(0x54, 0x87, 0xf4);

const SINGLE_SCALE = 2;

/**
 * The amount is null for heroes and weapons, which leaves the number on the card hidden; customers
 * and items carry theirs, so 3 is written as x3.
 */
type Card = readonly [kind: E_RewardType, id: number, num: number | null];

/**
 * Moves one way: init sorts the reply and loads the layout, initPrefabUI picks the road to
 * showResult (opening, Showcase, or neither), and a tap there leads to leave. The reply, the
 * sorted draw and the flags are set once in init and only read afterwards.
 */
export class WndDrawCardResult extends PrefabUIWnd {
  override fullScreen = true;
  private netReward!: DrawResult;
  private drawn!: Drawn;
  private type = E_LuckDrawCount.OneDraw;
  private cardType = None;
  private isWeapon = false;
  private isSkip = false;
  private cb: Seen | null = null;
  /**
   * Filled from the reply in init and handed out in destroy, so listeners hear of the rewards when
   * the reveal is over and not when it begins.
   */
  private readonly gr = GameReward.create();
  /** Begins with everything that came. */
  isRevealed = false;

  override init(
    result: DrawResult,
    size: E_LuckDrawCount,
    seen: Seen | null = null,
    isWeapon = false,
    pool: E_CardPoolType = None,
    skip = false,
  ): void {
    WndUtils.existWndList.push(this);
    this.netReward = result;
    this.type = size;
    this.cb = seen;
    this.isWeapon = isWeapon;
    this.cardType = pool;
    this.isSkip = skip;
    // Has to be done before the layout is asked for, because initPrefabUI reads the sorted draw to
    // choose between showcase and list.
    this.drawn = sortOut(result, isWeapon);
    SDReward.loadFromNet(this.gr, result);
    // Reported only for a reply with a reward and a pool strictly between None and EnumCount, so
    // the default pool None is left out. Every size other than OneDraw counts as 10.
    if (SDK_Brisal.inUse && result.reward && pool > None && pool < EnumCount)
      SDK_Brisal.track('Recruit', { recruit_way: WAYS[pool], recruit_num: size === E_LuckDrawCount.OneDraw ? 1 : 10 });
    this.loadUIPrefab('ui/draw_card/draw_card_result');
  }

  override isSingle(): boolean {
    return false;
  }

  override initPrefabUI(node: SceneNode): void {
    // The result box stays hidden until showResult fills it, so the opening and the showcase play
    // over the bare background.
    fill(this, { bg: `images/uis/draw_card/${this.cardType === Special ? 'bg_limit' : 'ck_bg'}`, result_box: false });
    const { stars } = this.drawn;
    const showcase = new Showcase(this.need('get_weapon_show'), stars, this.isWeapon, () => this.showResult());
    // isRevealed is read when this runs, not when it is built, so setting it while the opening
    // still plays takes effect. A draw without stars goes straight to the list of cards.
    const next = (): void => {
      if (stars.length && !this.isRevealed) showcase.start();
      else this.showResult();
    };
    // Skipping leaves out only the opening clip; stars still go through the showcase unless
    // isRevealed is set.
    if (this.isSkip) next();
    else this.playOpening(node, next);
  }

  /** Without its layout the draw is revealed at once. */
  private playOpening(node: SceneNode, next: () => void): void {
    Loader.loadRes(`clip_ani/ck_ani${this.isWeapon ? '2' : ''}`, 'prefab', (_error, prefab) => {
      // The window may have been closed while the clip was loading; going on would add nodes to a
      // destroyed one.
      if (this.destroyed) return;
      const opening = prefab instanceof Prefab ? NodeUtils.instantiate(prefab) : null;
      const player = opening?.get(ClipPlayer);
      if (!opening || !player) {
        next();
        return;
      }
      node.addChild(opening, 2);
      const light = NodeUtils.getChildByName(opening, 'color');
      if (light) light.color = this.drawn.stars.length ? GOLD : BLUE;
      // Listens before play is called, so the end of the clip can't be missed. The opening is
      // removed before the next step, so it doesn't cover what that step shows.
      player.finished.add(() => {
        opening.destroy();
        next();
        AudioMgr.playEffect('open_chest');
      });
      player.play();
      AudioMgr.playEffect('recruiting');
    });
  }

  // ---- everything that came ----

  private showResult(): void {
    // They were meant for the heroes before.
    blockFirstTaps(this);
    const { isWeapon, cardType: pool, type: size } = this;
    const { stars, again, customers, items } = this.drawn;
    const isOne = size === E_LuckDrawCount.OneDraw;
    // The order here is the order on screen: stars, then customers, then items. Two stars, one
    // customer and three items make six cards.
    const cards: Card[] = [
      ...stars.map((id): Card => [isWeapon ? E_RewardType.Weapon : E_RewardType.Hero, id, null]),
      ...customers.map(({ id, num }): Card => [E_RewardType.RecruitmentCustomer, id, num]),
      ...items.map(({ id, num }): Card => [E_RewardType.Res, id, num]),
    ];
    const heroStars = starsOf(this.netReward);
    const list = this.need('card_list');
    list.width = gridWidth(this.need('card'), cards.length, 5);
    // Only a lone card is enlarged; from two cards on the list keeps its normal scale.
    list.scale = cards.length === 1 ? SINGLE_SCALE : 1;
    copies(list, this.need('card'), cards, (cell, card) => showCard(cell, card, heroStars.get(card[1])));
    const { pointResId, rewardPoint } = poolRow(pool);
    // The points follow from the pool's row and the size: with a rewardPoint of 10, one draw shows
    // +10 and the larger size +100. NormalWeapon and None show no points line.
    fill(this, {
      result_box: true,
      points_line: pool !== NormalWeapon && pool !== None,
      point_icon: resIcon(pointResId),
      point_num: `+${isOne ? rewardPoint : 10 * rewardPoint}`,
    });
    // The repeats are passed on as a fresh array, and only if the draw had stars; otherwise leave
    // gets undefined.
    tapAnywhere(this, this.need('result_box'), () => this.leave(stars.length ? [...again] : undefined));
  }

  private leave(again?: number[]): void {
    const { cb, isWeapon } = this;
    // Closes first, so the callback runs with this window already on its way out and can open
    // another one.
    this.close();
    // An empty array is truthy: stars without repeats still reach the callback as [], together
    // with isWeapon. Only undefined leads to the call without arguments.
    if (again) cb?.(again, isWeapon);
    else cb?.();
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Sent only when the base class reports that it really destroyed the window, so a call that
    // returns false announces nothing.
    if (done) IAsync.dispatch(E_AsyncEvent.DrawCardRecruit, this.gr);
    return done;
  }
}

function showCard(cell: SceneNode, [kind, id, num]: Card, star: number | null): void {
  const item = GameItemUtils.setRewardItemDef(NodeUtils.need(cell, 'item'));
  // Must come before the fill below, which takes the name from a field shared through
  // GameItemUtils; another card drawn in between could replace it.
  GameItemUtils.showAllForRewardType(item, id, null, kind, true, true, star);
  const isCustomer = kind === E_RewardType.RecruitmentCustomer;
  // A customer swaps the item for his own picture, and only rewards of the kind Res can carry a
  // grade badge.
  fill(cell, {
    item: !isCustomer,
    customer_box: isCustomer,
    customer: orHide(isCustomer ? GameIconUtils.getCustomerImgUrl(id) : null),
    grade: orHide(kind === E_RewardType.Res ? badgeOfPiece(id) : null),
    name: GameItemUtils.showAllForRewardTypeItemName ?? '',
    num: orHide(num === null ? null : `x${num}`),
  });
}
