// The two feasts among the activities: one draws heroes, the other one weapons.
import { E_CardPoolType, E_GamePlayInfo, E_ResId, E_ServerActivityType, E_WeChatShareType } from '../../shared/enums';
import { resIcon } from '../utils/GameIconUtils';

/**
 * What differs between the two feasts apart from the pool itself. Screens get it through partyOf,
 * so that they need not tell the feasts apart themselves.
 */
interface Party {
  readonly activity: E_ServerActivityType;
  /** Name of its pictures. */
  readonly art: string;
  readonly rules: E_GamePlayInfo;
  readonly coupon: E_ResId;
  /**
   * Used by tasks for sharing and also handed along with those for ads.
   */
  readonly share: E_WeChatShareType;
}

const HERO_PARTY: Party = {
  activity: E_ServerActivityType.FeastHeroCardPool,
  art: 'gdsy',
  rules: E_GamePlayInfo.FeastHero,
  coupon: E_ResId.FeastHeroCoupon,
  share: E_WeChatShareType.DrawHero,
};
const WEAPON_PARTY: Party = {
  activity: E_ServerActivityType.FeastWeaponCardPool,
  art: 'wqsy',
  rules: E_GamePlayInfo.FeastWeapon,
  coupon: E_ResId.FeastWeaponCoupon,
  share: E_WeChatShareType.DrawWeapon,
};

/**
 * Each pool but FeastWeapon gets the hero party. A pool that is no feast therefore gets the hero
 * coupon and share type, not undefined.
 */
export const partyOf = (pool: E_CardPoolType): Party => (pool === E_CardPoolType.FeastWeapon ? WEAPON_PARTY : HERO_PARTY);
export const couponIcon = (pool: E_CardPoolType): string => resIcon(partyOf(pool).coupon);
