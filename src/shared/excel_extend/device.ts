/** Views of halls and their devices. */
import {
  CDDevice,
  CDDeviceArea,
  CDDeviceLevel,
  CDDeviceProject,
  CDDeviceProjectLevel,
  CDDeviceSuit,
  CDDeviceTrashArea,
  CDDeviceType,
  CDSpecialTraining,
  CDTrainLevel,
  CDVenue,
} from '../../data/excel';
import { atOrBelow, extension, rowBy, rowsBy } from './grouping';

const typeOf = (device: CDDevice): CDDeviceType | null => CDDeviceType.getData(device.deviceType);
const venueOf = (level: CDDeviceLevel): number | undefined => CDDevice.getData(level.deviceId)?.venueId;

export class CEVenue extends extension({
  /** Hall → how strongly it draws customers. */
  enterWeight: rowBy(CDVenue, ['id'], { value: (row) => row.enterWeight }),
  venues: rowBy(CDDevice, ['venueId', 'id']),
  /** Hall → type → its devices. */
  venueType: rowsBy(CDDevice, ['venueId', 'deviceType'], { where: (row) => typeOf(row) !== null }),
  /** Hall → types that customers use first. */
  primary: rowsBy(CDDevice, ['venueId'], { where: (row) => !!typeOf(row)?.isPrimary, value: (row) => row.deviceType, distinct: true }),
  /** Hall → types that customers choose from; those of the exit are not among them. */
  canVisit: rowsBy(CDDevice, ['venueId'], { where: (row) => !!typeOf(row)?.isVisitor, value: (row) => row.deviceType, distinct: true }),
}) {
  static override init(): void {
    super.init();
    const venues = CEVenue.canVisit.getKeys();
    const types = CEVenue.canVisit.getValues();
    for (const [i, venue] of venues.entries()) types[i] = types[i].filter((type) => type !== CDVenue.getData(venue)?.exitDevId);
  }
}

export class CEDevice extends extension({
  /** Hall → devices. */
  deviceMap: rowsBy(CDDevice, ['venueId']),
  deviceTypeMap: rowsBy(CDDevice, ['deviceType']),
}) {}

export class CEDeviceType extends extension({
  /** Hall → type. */
  deviceTypeMap: rowBy(CDDeviceType, ['venueId', 'id']),
}) {}

/** Numbers of the columns that hold something. */
function given(row: CDDeviceLevel): number[] {
  const columns: number[] = [];
  for (let column = 1; column < CDDeviceLevel.index.EnumCount; column++) {
    const value = row.getAttr(column);
    if (typeof value === 'number' && value !== 0) columns.push(column);
  }
  return columns;
}

export class CEDeviceLevel extends extension({
  deviceLevelMap: rowBy(CDDeviceLevel, ['deviceId', 'level']),
  deviceLevelIdMap: rowBy(CDDeviceLevel, ['deviceId', 'id']),
  /** Device → the columns that any of its levels raises. */
  updatePropertyMap: rowBy(CDDeviceLevel, ['deviceId', given], { value: () => true }),
  venueDeviceLevelMap: rowBy(CDDeviceLevel, [venueOf, 'id']),
  /** Hall → level → levels of its devices. */
  venueLevelMap: rowBy(CDDeviceLevel, [venueOf, 'level', 'id']),
}) {}

export class CEDeviceArea extends extension({
  areaMap: rowBy(CDDeviceArea, ['venueId', 'id']),
}) {}

export class CEDeviceTrashArea extends extension({
  venueTrash: rowBy(CDDeviceTrashArea, ['venueId', 'id']),
  /** Device → the trash before it. */
  deviceTrashMap: rowBy(CDDeviceTrashArea, ['deviceIdArr']),
}) {}

export class CEDeviceSuit extends extension({
  deviceSuitMap: rowBy(CDDeviceSuit, ['venueId', 'deviceLevel']),
}) {}

export class CEDeviceProject extends extension({
  venueProjectMap: rowBy(CDDeviceProject, ['venueId', 'projectId']),
  deviceProjectMap: rowBy(CDDeviceProject, ['deviceType', 'projectId']),
}) {}

export class CEDeviceProjectLevel extends extension({
  levelMap: rowBy(CDDeviceProjectLevel, ['projectId', 'projectLevel']),
}) {}

export class CESpecialTraining extends extension({
  venueTrainingDevice: rowBy(CDSpecialTraining, ['venueId', 'id']),
  /** Hall → goods → the training that they open. */
  venueUnlockTrainingDevice: rowBy(CDSpecialTraining, ['venueId', 'goodsId'], { value: (row) => row.id }),
}) {}

export class CETrainLevel extends extension({
  /** By the experience from which a level holds. */
  levelReward: rowBy(CDTrainLevel, ['exp']),
}) {
  static getLevel(exp: number): CDTrainLevel | null {
    return atOrBelow(CETrainLevel.levelReward, exp);
  }
}
