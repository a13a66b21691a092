// Random attributes in rows: icon, name, amount and grade, and a lock where they can be kept.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { HeroEquip, HeroEquipAttr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { attributeIcon, attributeName } from '../../com/itemInfoContent';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { GameDescUtils } from '../../utils/GameDescUtils';
import { gradeOf } from './equipTexts';

interface RowOptions {
  /** Keys of those that are kept; none can be, without it. */
  readonly locks?: ReadonlySet<number>;
  readonly toggle?: (key: number) => unknown;
  readonly isNew?: (key: number) => boolean;
}

/** The box arranges copies of its "attr_row". */
export function showAttributeRows(
  box: SceneNode,
  equip: HeroEquip,
  keys: readonly number[],
  attributes: readonly HeroEquipAttr[],
  { locks, toggle, isNew }: RowOptions = {},
): void {
  copies(box, NodeUtils.need(box, 'attr_row'), attributes, (row, attr, i) => {
    const { attrType, attrId, attrValue } = attr;
    const isLocked = !!locks?.has(keys[i]);
    fill(row, {
      icon: attributeIcon(attrType, attrId),
      name: attributeName(attrType, attrId),
      value: GameDescUtils.getHeroEquipAttributeNum(attrType, attrId, attrValue),
      tag: gradeOf(equip, attr),
      lock_bg: [!!locks, () => toggle?.(keys[i])],
      lock_0: !isLocked,
      lock_1: isLocked,
      'mark_new?': !!isNew?.(keys[i]),
    });
  });
}
