// How cells and the stars of their areas look, on the board and in its windows.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ApiUtils } from '../../api/utils/ApiUtils';
import { CDDevice, CDDeviceType } from '../../data/excel';
import type { SceneNode } from '../../engine';
import { E_MiniWorldCellType } from '../../shared/enums';
import { GameIconUtils, resIcon } from '../utils/GameIconUtils';

const C = E_MiniWorldCellType;
const COLOURS: Readonly<Record<E_MiniWorldCellType, number>> = {
  [C.Start]: 0xffc94d,
  [C.Prison]: 0xb9c3d6,
  [C.Imprison]: 0x8d9bb8,
  [C.Park]: 0xa6e07c,
  [C.KickTheGuild]: 0xff8a6b,
  [C.RandomEvent]: 0xc9a2ff,
  [C.Defense]: 0x7cc8ff,
  [C.Tax]: 0xe3b48a,
  [C.QuantumTax]: 0xd59ac8,
  [C.HappyFund]: 0xffa6cf,
  [C.DeviceArea]: 0xfff1cf,
  [C.BlockParty]: 0xffa6cf,
  [C.BlockBuilding]: 0xfff1cf,
  [C.Transportation]: 0x7fe3d4,
  [C.MassiveCoins]: 0xffdf6e,
  [C.ResCell]: 0xc4ecff,
  [C.SpecialResCell]: 0xe4c6ff,
};

/** Three stars of each colour, then the next one. */
const STARS = 3;
const TIERS = 3;
export const starTier = (level: number): number => Math.min(Math.max(Math.ceil(level / STARS), 1), TIERS);

export class MonopolyItemUtils {
  /** Fills "tile" and "face". What the cell stands for may have a picture of its own. */
  static showBlockUI(node: SceneNode, param: number | null, kind: E_MiniWorldCellType): void {
    NodeUtils.need(node, 'tile').color = ApiUtils.rgba(COLOURS[kind] ?? 0xffffff);
    Loader.loadDynamicSprite(NodeUtils.need(node, 'face'), MonopolyItemUtils.getBlockIcon(param, kind));
  }

  static getBlockIcon(param: number | null, kind: E_MiniWorldCellType): string {
    if (param && kind === C.BlockBuilding) return GameIconUtils.getBuildingSpr(param);
    if (param && (kind === C.ResCell || kind === C.SpecialResCell)) return resIcon(param);
    return GameIconUtils.getMiniWorldBlockItem(kind);
  }

  static getDeviceIcon(deviceId: number, level: number): string {
    const { venueId = 0, deviceType = 0 } = CDDevice.getData(deviceId) ?? {};
    return GameIconUtils.getDeviceIconUrl(venueId, Math.max(level, 1), CDDeviceType.getData(deviceType)?.imgName ?? '');
  }

  /** Lights the children of the row, in order. */
  static showStars(row: SceneNode, level: number): void {
    const tier = starTier(level);
    const lit = level - STARS * (tier - 1);
    Loader.loadDynamicSprite(row, `images/uis/monopoly/star_bg_${tier}`);
    for (const [i, star] of row.children.entries()) {
      star.active = i < lit;
      if (star.active) Loader.loadDynamicSprite(star, `images/uis/monopoly/star_${tier}`);
    }
  }
}
