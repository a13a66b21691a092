/** What the attributes of the player and those of heroes have in common. */
import { HashMap } from '../../api/struct/HashMap';
import type { Player } from '../../data/struct';
import type { E_VipPrivilegeType } from '../enums';
import { SDManagePrivilege } from './SDManagePrivilege';

/** Rates have four places: this one is the last below 1. */
const MAX_REDUCTION = 0.9999;

export class SDAttr {
  /** The attributes that VIP privileges of a kind raise. */
  static getAttrByVIP(player: Player, kind: E_VipPrivilegeType): HashMap<number, number> {
    const attributes = new HashMap<number, number>();
    for (const { param } of SDManagePrivilege.getPrivileges(player, kind))
      if (param.length === 2) HashMap.addV(attributes, param[0], param[1]);
    return attributes;
  }

  /** How much more damage can be taken, as a share, when this share of it is kept off. */
  static getToughness(reduction: number): number {
    const kept = Math.min(reduction, MAX_REDUCTION);
    return kept / (1 - kept);
  }
}
