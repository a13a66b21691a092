/** Views of the heroes' tables. */
import { HashMap } from '../../api/struct/HashMap';
import { CDChiefPower } from '../../data/excel';
import { E_PlayerPropertyId } from '../enums';
import { extension, rowBy } from './grouping';

const TEAM_PROPERTIES = [
  E_PlayerPropertyId.Attack,
  E_PlayerPropertyId.Health,
  E_PlayerPropertyId.CriticalHitValue,
  E_PlayerPropertyId.CriticalDamage,
];

export class CEChiefPower extends extension({
  /** Team level → property → bonus. */
  addAttrNumMap: rowBy(CDChiefPower, ['leavel'], {
    value({ att, blood, crit, critDamage }) {
      const bonus = new HashMap<number, number>();
      bonus.setKeyAndValueListBySort(TEAM_PROPERTIES, [att, blood, crit, critDamage]);
      return bonus;
    },
  }),
}) {}
