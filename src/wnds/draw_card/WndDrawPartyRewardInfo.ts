// What a card pool can give, and how likely.
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { CDGameplayTips, type CDLuckyDraw } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_CardPoolType, E_GamePlayInfo, E_RewardType } from '../../shared/enums';
import { copies, gridWidth } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { listedOdds, rateText, showOdds } from '../kit/odds';
import { GameIconUtils } from '../utils/GameIconUtils';
import { GameItemUtils } from '../utils/GameItemUtils';
import { entriesOf, featuredOf, isLimited, isWeaponPool } from './pools';

const { Normal, Special, Special2, NormalWeapon } = E_CardPoolType;
/** The parties explain themselves elsewhere. */
const RULES: Partial<Record<E_CardPoolType, E_GamePlayInfo>> = {
  [Normal]: E_GamePlayInfo.NormalDraw,
  [Special]: E_GamePlayInfo.LimitDraw,
  [Special2]: E_GamePlayInfo.LimitDraw,
  [NormalWeapon]: E_GamePlayInfo.weaponDraw,
};

/**
 * Splits the entries of a pool in two: the featured ones stand in a box on top, and those not
 * marked isUp follow below with their odds.
 */
export class WndDrawPartyRewardInfo extends PrefabUIWnd {
  private pool = Normal;

  override init(pool: E_CardPoolType): void {
    this.pool = pool;
    this.loadUIPrefab('ui/draw_card/draw_party_reward_info');
  }

  override initPrefabUI(): void {
    const { pool } = this;
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    const rules = RULES[pool];
    // Pools missing in RULES hide the whole box, and the text falls back to an empty one. The same
    // happens to the text when the table has no tip for the rules.
    fill(this, { content_box: !!rules, 'content_box/content': (rules && CDGameplayTips.getData(rules)?.tips) ?? '' });
    this.showFeatured();
    // Entries marked isUp are taken out before the list of odds is made, so this list holds only
    // the ordinary ones.
    const others = listedOdds(entriesOf(pool).filter(({ isUp }) => !isUp));
    const box = this.need('normal_box');
    // showGuest is handed along to rework the cells of customers; it leaves the other kinds as
    // they are.
    showOdds(NodeUtils.need(box, 'show_list'), this.need('show_item'), others, showGuest);
    // Comes last, when both boxes have their contents, so the parent is laid out by their final
    // sizes.
    NodeUtils.updateLayout(box.parent);
  }

  private showFeatured(): void {
    const { pool } = this;
    const isWeapon = isWeaponPool(pool);
    const featured = featuredOf(pool);
    const box = this.need('special_box');
    // A pool that features nobody hides the box; the steps below then work on an empty list.
    box.active = featured.length > 0;
    // The order of the checks matters: a weapon pool gets the weapon heading even if it is limited
    // as well.
    const heading = isWeapon ? '限时出现稀有武器' : isLimited(pool) ? '限时概率提升的SS级格斗家' : '限时出现强力格斗家';
    fill(box, { show_text: heading });
    const template = this.need(isWeapon ? 'show_weapon' : 'show_hero');
    const list = NodeUtils.need(box, 'show_list');
    list.width = gridWidth(template, featured.length, 3);
    copies(list, template, featured, (cell, { rewardType, rewardId, rewardStar, shopProbability }) => {
      const item = GameItemUtils.setRewardItemDef(NodeUtils.need(cell, 'show'));
      GameItemUtils.showAllForRewardType(item, rewardId, null, rewardType, false, true, rewardStar);
      // The name is read right after the item was drawn, because the next cell uses the same
      // shared field. Limited pools show no rate here.
      fill(cell, {
        name: GameItemUtils.showAllForRewardTypeItemName ?? '',
        rate: orHide(isLimited(pool) ? null : rateText(shopProbability)),
      });
    });
  }
}

/** Customers who come once show how rare they are. */
function showGuest(cell: SceneNode, { rewardType, rewardStar }: CDLuckyDraw): void {
  if (rewardType !== E_RewardType.RecruitmentCustomer) return;
  const item = NodeUtils.need(cell, 'item_all');
  // Switches off all parts of the item but reward_item, which then carries the customer's picture
  // and frame.
  for (const part of item.children) part.active = part.name === 'reward_item';
  // Pictures are asked for from one star upwards: a star of 0 is treated as 1, while 3 stays 3.
  const star = Math.max(rewardStar, 1);
  // Both pictures come from the same star, one of them as the 'guest' variant, so the figure and
  // its background always match. The amount is emptied.
  fill(NodeUtils.need(item, 'reward_item'), {
    icon: GameIconUtils.getCustomerHeadQuality(star, 'guest'),
    quality_bg: GameIconUtils.getCustomerHeadQuality(star),
    item_num: '',
  });
}
