import { CDItemType } from '../../data/excel';
import { E_ResSubType } from '../../shared/enums';
import { SDHero } from '../../shared/server_data/SDHero';
import { SDWeapon } from '../../shared/server_data/SDWeapon';
import { GameIconUtils } from '../utils/GameIconUtils';

/** Pieces wear the badge of the hero or weapon that they belong to; other items have none. */
export function badgeOfPiece(itemId: number): string | null {
  const { sonType } = CDItemType.getData(itemId) ?? {};
  if (sonType === E_ResSubType.HeroPiece) return GameIconUtils.getHeroScoreSpr(SDHero.getHeroId(itemId));
  return sonType === E_ResSubType.WeaponPiece ? GameIconUtils.getWeaponScoreSpr(SDWeapon.getWeaponId(itemId)) : null;
}
