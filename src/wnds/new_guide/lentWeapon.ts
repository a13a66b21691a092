// The weapon that the tutorial lends after a lost fight. Only the client knows of it.
import { IAsync } from '../../api/event/IAsync';
import { MyServer } from '../../data/MyServer';
import { E_WeaponMgr, Weapon, WeaponMgr } from '../../data/struct';
import { E_WeaponType } from '../../shared/enums';
import { CEWeaponLevel } from '../../shared/excel_extend/weapon';

export const LENT_WEAPON = E_WeaponType.HeiJingQuanBi;
/** No weapon has so many that was just won. By them the two are told apart: the server's copy of the player fills the same record. */
const STARS = 6;

let giveWeapon: Weapon | null = null;
let oldUseWeaponId = 0;
let isInUse = false;

/** The player has it, and not for good: using it is nothing to tell the server. */
export const isLent = (weaponId: number): boolean =>
  giveWeapon?.topped === STARS && weaponId === LENT_WEAPON && MyServer.sdPlayer.weaponMgr.getWeapon(weaponId) === giveWeapon;

export const ownsWeapon = (): boolean => !!MyServer.sdPlayer.weaponMgr.getWeapon(LENT_WEAPON) && !isLent(LENT_WEAPON);

function use(weaponId: number): void {
  MyServer.sdPlayer.weaponMgr.useWeaponId = weaponId;
  IAsync.dispatch(WeaponMgr.EVENT_ID, 0, E_WeaponMgr.USE_WEAPON_ID);
}

export function createWeapon(): void {
  const { weaponMgr } = MyServer.sdPlayer;
  if (weaponMgr.getWeapon(LENT_WEAPON)) return;
  oldUseWeaponId = weaponMgr.useWeaponId;
  isInUse = false;
  lend();
  IAsync.on(WeaponMgr.TOTAL_EVENT_ID, lend, lendAgain);
}

function lend(): void {
  const level = CEWeaponLevel.weaponLevel.get(LENT_WEAPON)?.getKeys().at(-1) ?? 1;
  giveWeapon = Weapon.create({ id: LENT_WEAPON, level, topped: STARS, subTopped: 10 });
  MyServer.sdPlayer.weaponMgr.putWeapon(LENT_WEAPON, giveWeapon);
  IAsync.dispatch(WeaponMgr.EVENT_ID, 0, E_WeaponMgr.WEAPON);
}

/** The server's copy of the player, which comes with each new connection, knows nothing of it. */
function lendAgain(): void {
  if (!giveWeapon || MyServer.sdPlayer.weaponMgr.getWeapon(LENT_WEAPON)) return;
  lend();
  if (isInUse) useLentWeapon();
}

export function useLentWeapon(): void {
  isInUse = true;
  use(LENT_WEAPON);
}

/** One that was won meanwhile stays. */
export function takeWeaponBack(): void {
  if (!giveWeapon) return;
  IAsync.offCaller(lend);
  if (isLent(LENT_WEAPON)) MyServer.sdPlayer.weaponMgr.removeWeapon(LENT_WEAPON, true);
  giveWeapon = null;
  use(oldUseWeaponId);
}
