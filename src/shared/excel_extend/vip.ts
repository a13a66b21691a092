/** Views of VIP cards, VIP levels and manager privileges. */
import { HashMap } from '../../api/struct/HashMap';
import { CDPrivilegeLevel, CDVipLevel, CDVipLevelPrivilege, CDVipPrivilege } from '../../data/excel';
import { E_VipPrivilegeType } from '../enums';
import { atOrBelow, extension, rowBy } from './grouping';

/** Privileges that only hand out resources are not listed. */
function shown<R extends { privilegeType: number }>(privileges: HashMap<number, R> | null): R[] {
  const hidden = [E_VipPrivilegeType.JustGetRes, E_VipPrivilegeType.DailyGetRes];
  return (privileges?.getValues() ?? []).filter((row) => !hidden.includes(row.privilegeType));
}

export class CEVipPrivilege extends extension({
  allPrivilege: rowBy(CDVipPrivilege, ['vipCardId', 'id']),
  /** Card → kind of privilege → id → privilege. */
  privilegeType: rowBy(CDVipPrivilege, ['vipCardId', 'privilegeType', 'id']),
}) {
  static getShowPrivilegeList(vipCardId: number): CDVipPrivilege[] {
    return shown(CEVipPrivilege.allPrivilege.get(vipCardId));
  }
}

/** The levels up to this one are shown to everybody. */
const SHOWN_LEVELS = 7;

export class CEVipLevelPrivilege extends extension({
  allLevelPrivilege: rowBy(CDVipLevelPrivilege, ['levelId', 'id']),
  /** VIP level → kind of privilege → id → privilege. */
  privilegeType: rowBy(CDVipLevelPrivilege, ['levelId', 'privilegeType', 'id']),
}) {
  /** Kind of privilege → lowest VIP level above 0 that has it; 0 when only level 0 does. */
  static readonly minLevel = new HashMap<number, number>();

  static override init(): void {
    super.init();
    const { minLevel, privilegeType } = CEVipLevelPrivilege;
    for (const level of privilegeType.getKeys())
      for (const type of privilegeType.get(level)?.getKeys() ?? []) if (!minLevel.get(type)) minLevel.put(type, level);
  }

  static getShowPrivilegeList(level: number): CDVipLevelPrivilege[] {
    return shown(CEVipLevelPrivilege.allLevelPrivilege.get(level));
  }

  /** The levels whose privileges a player of this level sees: always one more than reached. */
  static getShowLevel(vipLevel: number): number[] {
    const last = Math.max(SHOWN_LEVELS, vipLevel + 1);
    return CEVipLevelPrivilege.allLevelPrivilege.getKeys().filter((level) => level <= last);
  }
}

export class CEVipLevel extends extension({
  /** Experience → level that it reaches. */
  levelNeedExp: rowBy(CDVipLevel, ['exp']),
  vipGoods: rowBy(CDVipLevel, ['goodsId']),
}) {
  static getLevelByExp(exp: number): CDVipLevel | null {
    return atOrBelow(CEVipLevel.levelNeedExp, exp);
  }

  static getPreLevelByExp(exp: number): CDVipLevel | null {
    const level = CEVipLevel.getLevelByExp(exp);
    return level && CDVipLevel.getData(level.level - 1);
  }

  static getNextLevelByExp(exp: number): CDVipLevel | null {
    const level = CEVipLevel.getLevelByExp(exp);
    return level && CDVipLevel.getData(level.level + 1);
  }

  /** VIP experience for logging in on so many days in a row. */
  static getContinuousLoginExp(level: number, days: number): number {
    const row = CDVipLevel.getData(level);
    return row ? Math.min(row.everydayExp + Math.max(days - 1, 0) * row.continuousExtraExp, row.expMax) : 0;
  }
}

export class CEPrivilegeLevel extends extension({
  privilegeLevel: rowBy(CDPrivilegeLevel, ['type', 'level']),
}) {}
