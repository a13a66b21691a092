// The shops of the street: built, raised, and the work in them.
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_BIZStreetBuilding } from '../../shared/enums';
import { WndStreetBuildingBuild } from './WndStreetBuildingBuild';
import { WndStreetBuildingInside } from './WndStreetBuildingInside';
import { WndStreetBuildingUpgrade } from './WndStreetBuildingUpgrade';
import { WndStreetUpgradeSuccess } from './WndStreetUpgradeSuccess';

const { EquipmentStore, Barbecue, Bar } = E_BIZStreetBuilding;

sample('street/shop at work', () => WndStreetBuildingInside.open(EquipmentStore));
sample('street/shop without workers', () => WndStreetBuildingInside.open(Barbecue));
sample('street/build', () => WndStreetBuildingBuild.open(Bar));
sample('street/upgrade', () => WndStreetBuildingUpgrade.open(EquipmentStore));
sample('street/upgrade at the top', () => {
  Object.assign(MyServer.sdPlayer.business.streetMgr.getBuilding(Barbecue) ?? {}, { level: 10 });
  WndStreetBuildingUpgrade.open(Barbecue);
});
sample('street/upgraded', () => {
  Object.assign(MyServer.sdPlayer.business.streetMgr.getBuilding(Barbecue) ?? {}, { level: 4 });
  WndStreetUpgradeSuccess.open(Barbecue);
});
