// Bonuses of groups of weapons: how far the player is with each, and in which order they are shown.
import type { CDWeaponResonance } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { CEWeaponResonance } from '../../shared/excel_extend/weapon';
import { SDWeapon } from '../../shared/server_data/SDWeapon';

export enum E_ResonanceState {
  canActivate = 1,
  canStrengthen = 2,
  notReachCondition = 3,
}

export interface Resonance {
  readonly type: number;
  /** 0 while it is not active. */
  readonly level: number;
  /** The level that is shown: the first one before the activation. */
  readonly row: CDWeaponResonance;
  readonly next: CDWeaponResonance | null;
  readonly state: E_ResonanceState;
}

/** Those whose weapons the player can know of. */
export const listedResonances = (): number[] =>
  CEWeaponResonance.weaponResonance.getKeys().filter((type) =>
    CEWeaponResonance.weaponResonance
      .get(type)
      ?.get(1)
      ?.weaponId.every((id) => SDWeapon.isShowWeapon(MyServer.sdPlayer, id)),
  );

export function resonanceOf(type: number): Resonance | null {
  const { weaponMgr } = MyServer.sdPlayer;
  const level = weaponMgr.getResonance(type)?.level ?? 0;
  const levels = CEWeaponResonance.weaponResonance.get(type);
  const row = levels?.get(Math.max(level, 1));
  const next = levels?.get(level + 1) ?? null;
  if (!row) return null;
  const { canActivate, canStrengthen, notReachCondition } = E_ResonanceState;
  return {
    type,
    level,
    row,
    next,
    state: !SDWeapon.canResonate(MyServer.sdPlayer, type) ? notReachCondition : level ? canStrengthen : canActivate,
  };
}

export const byReadiness = (a: Resonance, b: Resonance): number =>
  a.state - b.state || a.row.needStar - b.row.needStar || a.level - b.level || a.type - b.type;
