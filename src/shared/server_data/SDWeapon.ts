/** What the player's weapons add, their pieces, and which of them are shown. */
import { HashMap } from '../../api/struct/HashMap';
import { CDConstant, CDPlayerWeapon } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_ConstantParam, E_WeaponRating, E_WeaponType } from '../enums';
import { eachStep } from '../excel_extend/levels';
import { CEWeaponLevel, CEWeaponResonance, CEWeaponTopped } from '../excel_extend/weapon';
import type { Amounts } from './amounts';
import { SDServer } from './SDServer';

/** The pieces of a weapon are the resource so far behind it. */
const PIECE_OFFSET = 29200;
/** The server's day from which on everybody sees the weapon that is sold last. */
const LAST_WEAPON_DAY = 11;

export class SDWeapon {
  static getWeaponAddProperty(player: Player | null, weaponId: number, output: Amounts = new HashMap()): Amounts {
    SDWeapon.addWeaponLevelAddProperty(player, weaponId, output);
    SDWeapon.addWeaponToppedAddProperty(player, weaponId, output);
    SDWeapon.addWeaponResonanceAddProperty(player, weaponId, output);
    return output;
  }

  static addWeaponLevelAddProperty(player: Player | null, weaponId: number, output: Amounts): void {
    const weapon = player?.weaponMgr.getWeapon(weaponId);
    if (!weapon) return;
    for (const { level, propertyType, propertyNum } of CEWeaponLevel.weaponLevel.get(weaponId)?.getValues() ?? []) {
      if (weapon.level < level) break;
      SDWeapon.addProperty(propertyType, propertyNum, output);
    }
  }

  static addWeaponToppedAddProperty(player: Player | null, weaponId: number, output: Amounts): void {
    const weapon = player?.weaponMgr.getWeapon(weaponId);
    if (!weapon) return;
    eachStep(CEWeaponTopped.weaponTopped.get(weaponId), weapon.topped, weapon.subTopped, ({ PropertyType, PropertyNum }) =>
      SDWeapon.addProperty(PropertyType, PropertyNum, output),
    );
  }

  static addWeaponResonanceAddProperty(player: Player | null, weaponId: number, output: Amounts): void {
    if (!player?.weaponMgr.getWeapon(weaponId)) return;
    const rows = CEWeaponResonance.weaponBelongResonance.get(weaponId)?.getValues() ?? [];
    for (const type of new Set(rows.map((row) => row.type))) HashMap.mergeMap(output, resonanceBonus(player, type));
  }

  /** Adds the amounts to the properties beside them. */
  static addProperty(ids: readonly number[] | null, amounts: readonly number[] | null, output: Amounts | null): void {
    if (!ids || !amounts || !output) return;
    for (let i = 0; i < ids.length && i < amounts.length; i++) HashMap.addV(output, ids[i], amounts[i]);
  }

  /** What all resonances add, each once however many of its weapons the player has. */
  static getResonanceAddProperty(player: Player): Amounts {
    const output: Amounts = new HashMap();
    for (const type of player.weaponMgr.getResonanceKeys()) HashMap.mergeMap(output, resonanceBonus(player, type));
    return output;
  }

  static getWeaponResonanceAddNum(player: Player, propertyId: number): number {
    return SDWeapon.getResonanceAddProperty(player).get(propertyId) ?? 0;
  }

  /** Activates it, or raises it: all its weapons have the star of the present level and the level of the next one. */
  static canResonate({ weaponMgr }: Player, type: number): boolean {
    const levels = CEWeaponResonance.weaponResonance.get(type);
    const level = weaponMgr.getResonance(type)?.level ?? 0;
    const now = levels?.get(level || 1);
    const next = levels?.get(level + 1);
    if (!now || !next) return false;
    return now.weaponId.every((weaponId) => {
      const had = weaponMgr.getWeapon(weaponId);
      return !!had && had.topped >= now.needStar && had.level >= next.needLevel;
    });
  }

  static getWeaponPieceId(weaponId: number): number {
    return weaponId + PIECE_OFFSET;
  }

  static getWeaponId(pieceId: number): number {
    return pieceId - PIECE_OFFSET;
  }

  /** Pieces that come in the place of a weapon that the player has already. */
  static getWeaponPieceCount(kind = 5): number {
    const constant = kind === 2 ? E_ConstantParam.WeaponDebrisChange2 : E_ConstantParam.WeaponDebrisChange;
    return CDConstant.getData(constant)?.param ?? 0;
  }

  /** The rarer ones give more. */
  static getDuplicatePieceCount(weaponId: number): number {
    return SDWeapon.getWeaponPieceCount((CDPlayerWeapon.getData(weaponId)?.score ?? 0) >= E_WeaponRating.SRank ? 2 : 1);
  }

  /** What the levels of all weapons have taken, by resource. */
  static getUseResTotalNum(player: Player): Amounts {
    const spent: Amounts = new HashMap();
    for (const { id, level } of player.weaponMgr.getWeaponValues())
      HashMap.mergeMap(spent, CEWeaponLevel.weaponLevelTotalRes.get(id)?.get(level) ?? null);
    return spent;
  }

  /** A star that the weapon can have; 0 for what is no weapon. */
  static starToRightStar(weaponId: number, star: number): number {
    if (!CDPlayerWeapon.getData(weaponId)) return 0;
    const stars = CEWeaponTopped.weaponTopped.get(weaponId)?.getKeys() ?? [];
    return Math.min(star || 1, stars.at(-1) ?? Number.POSITIVE_INFINITY);
  }

  static isShowWeapon(player: Player, weaponId: number): boolean {
    if (player.weaponMgr.getWeapon(weaponId)) return true;
    if (weaponId >= E_WeaponType.EnumCount) return false;
    return weaponId !== E_WeaponType.HeiDongMoDaoShu || SDServer.getServerOpenDays(player) >= LAST_WEAPON_DAY;
  }
}

const resonanceBonus = (player: Player, type: number): Amounts | null =>
  CEWeaponResonance.addAttrNumMap.get(type)?.get(player.weaponMgr.getResonance(type)?.level ?? 0) ?? null;
