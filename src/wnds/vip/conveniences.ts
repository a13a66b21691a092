// What spares the player work in battles. A card or his VIP level grants it, or a feature that opens later.
import { CDUnlockFeature } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { E_GameFeature, E_VipPrivilegeType } from '../../shared/enums';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';

export const CONVENIENCES = {
  doubleSpeed: [E_VipPrivilegeType.BattleSpeedUp, E_GameFeature.BattleSpeed2],
  automaticSkills: [E_VipPrivilegeType.HeroAutoReleaseSkill, E_GameFeature.HeroAutoReleaseSkill],
  oneKeyForward: [E_VipPrivilegeType.FastPassMiniBoos, E_GameFeature.BattleOneKeyForward],
  automaticForward: [E_VipPrivilegeType.BattleAutoForward, null],
} as const;
export type Convenience = keyof typeof CONVENIENCES;

export function mayUse(convenience: Convenience): boolean {
  const [privilege, feature] = CONVENIENCES[convenience];
  const { sdPlayer } = MyServer;
  return SDManagePrivilege.hasPrivilege(sdPlayer, privilege) || (!!feature && FeatureUnLockUtils.isFeatureUnlock(sdPlayer, feature));
}

/** The player's level that opens it. */
export const openingLevel = (convenience: Convenience): string =>
  `${CDUnlockFeature.getData(CONVENIENCES[convenience][1] ?? 0)?.parameters ?? ''}`;
