/** Views of what opens features, and random names. */
import { MathUtils } from '../../api/math/MathUtils';
import { CDRandName, CDUnlockFeature } from '../../data/excel';
import { E_GameFeatureUnlockType } from '../enums';
import { extension, listOf, rowBy } from './grouping';
import { CEMainQuest } from './task';

const types = (row: CDUnlockFeature): number[] => [row.unlockConditionType, row.unlockConditionType2];

/** The parameter of the first condition when it is of this type, else that of the second. */
const parameter = (row: CDUnlockFeature, type: E_GameFeatureUnlockType): number =>
  row.unlockConditionType === type ? row.parameters : row.parameters2;

/** Quests outside the main line come last. */
const NO_POSITION = 99999;

/** Features that open by days come in the order of the days, then of the main quests, then of their ids. */
function opensEarlier(a: CDUnlockFeature, b: CDUnlockFeature): number {
  const days = parameter(a, E_GameFeatureUnlockType.ServerOpenTime) - parameter(b, E_GameFeatureUnlockType.ServerOpenTime);
  if (days !== 0) return days;
  const [questA, questB] = [a, b].map((row) => parameter(row, E_GameFeatureUnlockType.MainTask));
  if (questA === questB) return a.id - b.id;
  const { sortTaskMap } = CEMainQuest;
  return (sortTaskMap.get(questA) ?? NO_POSITION) - (sortTaskMap.get(questB) ?? NO_POSITION);
}

export class CEUnlockFeature extends extension({
  /** Kind of condition → feature → row, under both kinds that the row has. */
  unlockFeature: rowBy(CDUnlockFeature, [types, 'id']),
  featurePreview: rowBy(CDUnlockFeature, ['rank'], { where: (row) => row.rank > 0 }),
  /** Features that open by days and whose opening the client reports. */
  unlockByCustomerAndDayList: listOf(CDUnlockFeature, {
    where: (row) => row.unLockByClient !== 0 && types(row).includes(E_GameFeatureUnlockType.ServerOpenTime),
  }),
}) {
  static unlockByCustomerAndDayListSorted = false;

  /** Sorts the list at the first call. */
  static sortCustomerAndDayList(): void {
    if (CEUnlockFeature.unlockByCustomerAndDayListSorted) return;
    CEUnlockFeature.unlockByCustomerAndDayList.sort(opensEarlier);
    CEUnlockFeature.unlockByCustomerAndDayListSorted = true;
  }
}

export class CERandName extends extension({
  surnameArr: listOf(CDRandName, { where: (row) => row.surname !== '', value: (row) => row.surname }),
  nameArr: listOf(CDRandName, { where: (row) => row.name !== '', value: (row) => row.name }),
}) {
  static randomNickName(): string {
    const [surname] = MathUtils.getRandomList(CERandName.surnameArr, 1) ?? [];
    const [name] = MathUtils.getRandomList(CERandName.nameArr, 1) ?? [];
    return surname && name ? surname + name : '馆长';
  }
}
