/** What is bought a limited number of times, and what refills with time. */
import { stateRecord } from '../StateRecord';
import { Long, records, Uint16, Uint32 } from '../stateFields';

/** Purchases by E_BuyItemType, then by variant; an action without variants counts under its own type. */
export class ExpendItemMgr extends stateRecord('ExpendItemMgr', {
  expendItemMap: [0, records(Uint32, () => ExpendItemGroup)],
}) {}

export class ExpendItemGroup extends stateRecord('ExpendItemGroup', {
  expendItem: [0, records(Uint32, () => ExpendItem)],
}) {}

export class ExpendItem extends stateRecord('ExpendItem', {
  nextUpdateTime: [0, Long], // when the counts start anew
  buyCountByRes: [1, Uint16],
  buyCountByAd: [2, Uint16],
  buyCountByFree: [3, Uint16],
  buyCountByShared: [4, Uint16],
}) {}
export const E_ExpendItem = ExpendItem.index;

/** By resource. The amount itself stands with the player's other resources. */
export class GeneralCountMgr extends stateRecord('GeneralCountMgr', {
  generalCount: [0, records(Uint32, () => GeneralCount)],
}) {}

export class GeneralCount extends stateRecord('GeneralCount', {
  updateTime: [0, Long], // start of the present refill
  buyCountNextUpdateTime: [1, Long],
  buyCountByDiamond: [2, Uint16],
  buyCountByAd: [3, Uint16],
  buyCountByShare: [4, Uint16],
}) {}
export const E_GeneralCount = GeneralCount.index;
