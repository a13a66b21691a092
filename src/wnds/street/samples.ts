// The shops of the street: built, raised, and the work in them.
import { Loader } from '../../api/io/Loader';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { E_BIZStreetBuilding } from '../../shared/enums';
import { CETalkEvent } from '../../shared/excel_extend/talk';
import { lastStroll } from './cultivation/strolls';
import { WndExerciseResult } from './cultivation/WndExerciseResult';
import { WndPlayerExercise } from './cultivation/WndPlayerExercise';
import { WndStreetBuildingInsideHang } from './cultivation/WndStreetBuildingInsideHang';
import { WndStreetBuildingInteraction } from './cultivation/WndStreetBuildingInteraction';
import { WndStreetDevelopAnime } from './cultivation/WndStreetDevelopAnime';
import { WndStreetBuildingBuild } from './WndStreetBuildingBuild';
import { WndStreetBuildingInside } from './WndStreetBuildingInside';
import { WndStreetBuildingUpgrade } from './WndStreetBuildingUpgrade';
import { WndStreetHeroTask } from './WndStreetHeroTask';
import { WndStreetSavingsBox } from './WndStreetSavingsBox';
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
sample('street/task', () => WndStreetHeroTask.open(null, EquipmentStore));
sample('street/savings', () => WndStreetSavingsBox.open());

sample('stroll/shops', () => WndPlayerExercise.open());
sample('stroll/visit', () => {
  Loader.setLocalStorage(`_dialogue_show_done_${EquipmentStore}`, '1');
  WndStreetBuildingInsideHang.open(EquipmentStore);
});
sample('stroll/training', () => WndStreetDevelopAnime.open(EquipmentStore));
sample('stroll/talk', () => WndStreetBuildingInteraction.open(EquipmentStore, CETalkEvent.sectionConfig.getKeys()[3]));
sample('stroll/result', () => {
  lastStroll.keep(EquipmentStore, 14);
  WndExerciseResult.open(1);
});
sample('stroll/result of a talk', () => {
  lastStroll.keep(EquipmentStore, 14);
  WndExerciseResult.open(3, 0, CETalkEvent.sectionConfig.getKeys()[3], 1, 1, true);
});
