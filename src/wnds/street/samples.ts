// The shops of the street: built, raised, and the work in them.

import { Loader } from '../../api/io/Loader';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDIrrelevantNews, CDRelevantChat, CDRelevantNews } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Building, GameReward } from '../../data/struct';
import { PageView } from '../../engine';
import { sample } from '../../samples';
import { E_BIZStreetBuilding, E_ResId, E_WeatherType, E_Weekday } from '../../shared/enums';
import { CETalkEvent } from '../../shared/excel_extend/talk';
import { MyGameDate } from '../env/MyGameDate';
import { Weather } from '../env/Weather';
import { lastStroll } from './cultivation/strolls';
import { WndExerciseResult } from './cultivation/WndExerciseResult';
import { WndPlayerExercise } from './cultivation/WndPlayerExercise';
import { WndStreetBuildingInsideHang } from './cultivation/WndStreetBuildingInsideHang';
import { WndStreetBuildingInteraction } from './cultivation/WndStreetBuildingInteraction';
import { WndStreetDevelopAnime } from './cultivation/WndStreetDevelopAnime';
import { WndExtraProfit } from './WndExtraProfit';
import { WndStreetBuildingBuild } from './WndStreetBuildingBuild';
import { WndStreetBuildingInside } from './WndStreetBuildingInside';
import { WndStreetBuildingUpgrade } from './WndStreetBuildingUpgrade';
import { WndStreetBusiness } from './WndStreetBusiness';
import { WndStreetHeroTask } from './WndStreetHeroTask';
import { WndStreetSavingsBox } from './WndStreetSavingsBox';
import { WndStreetUpgradeSuccess } from './WndStreetUpgradeSuccess';

const { EquipmentStore, Barbecue, Bar, BookStore } = E_BIZStreetBuilding;

/** Two of three shops are in demand; the paper and the chat know more. */
function manage() {
  const { streetMgr } = MyServer.sdPlayer.business;
  // Only the book store is added here. The other two shops have to be in the player's data
  // already.
  streetMgr.putBuilding(BookStore, Building.create({ id: BookStore, level: 1, unlockTime: ITimer.getServerTime() }));
  // The content ids are taken from the tables' own keys, so they point at rows that exist,
  // whatever the tables hold. The chat gets up to three entries, numbered from 0.
  streetMgr.streetManage.parse({
    rightBuilding: { [EquipmentStore]: 1, [Barbecue]: 1 },
    rightIncome: 20,
    topFlow: { [EquipmentStore]: 120, [Barbecue]: 80, [BookStore]: 45 },
    luckInfo: { isRelated: true, contentId: CDRelevantNews.dataMap.getKeys()[0] },
    newsInfo: { isRelated: false, contentId: CDIrrelevantNews.dataMap.getKeys()[0] },
    chat: Object.fromEntries(
      CDRelevantChat.dataMap
        .getKeys()
        .slice(0, 3)
        .map((contentId, i) => [i, { isRelated: true, contentId }]),
    ),
  });
  // Handed back so that a sample can go on to change the same street, as those with a choice do.
  return streetMgr;
}

/** The crew of the equipment store has earned something. */
const earn = (): unknown =>
  MyServer.sdPlayer.business.streetMgr.getBuilding(EquipmentStore)?.workMgr.confirmCalcIncome.put(E_ResId.Coin, 24_680);

// The income is put in before the window opens, because open() is told only the shop.
sample('street/shop at work', () => {
  earn();
  WndStreetBuildingInside.open(EquipmentStore);
});
// Unlike the sample above, this one adds no income first.
sample('street/shop without workers', () => WndStreetBuildingInside.open(Barbecue));
// No sample gives the bar a building, as this window is about a shop still to be built.
sample('street/build', () => WndStreetBuildingBuild.open(Bar));
sample('street/upgrade', () => WndStreetBuildingUpgrade.open(EquipmentStore));
sample('street/upgrade at the top', () => {
  // The window gets only the shop's id, so the level has to be in the player's data before it
  // opens.
  assign(MyServer.sdPlayer.business.streetMgr.getBuilding(Barbecue), { level: 10 });
  WndStreetBuildingUpgrade.open(Barbecue);
});
sample('street/upgrade under way', () => {
  // Uses the server's clock, like the other times of the street; the level itself stays as it was.
  assign(MyServer.sdPlayer.business.streetMgr.getBuilding(EquipmentStore), { levelUpTime: ITimer.getServerTime() });
  WndStreetBuildingUpgrade.open(EquipmentStore);
});
sample('street/upgraded', () => {
  // The new level is written straight into the data. No upgrade is run, only its closing window is
  // shown.
  assign(MyServer.sdPlayer.business.streetMgr.getBuilding(Barbecue), { level: 4 });
  WndStreetUpgradeSuccess.open(Barbecue);
});
sample('street/task', () => WndStreetHeroTask.open(null, EquipmentStore));
sample('street/savings', () => {
  // The same 24,680 coins in the equipment store as in the shop at work.
  earn();
  WndStreetSavingsBox.open();
});

/**
 * Weekday and weather are shared static values, not arguments of the windows, so this has to run
 * before a stroll window is opened.
 */
const onMonday = (): void => {
  MyGameDate.dateId = E_Weekday.Monday;
  Weather.weatherId = E_WeatherType.Cloudy;
};
sample('stroll/shops', () => {
  onMonday();
  WndPlayerExercise.open();
});
sample('stroll/visit', () => {
  onMonday();
  // The key ends with the shop's id, so the flag counts for this shop alone.
  Loader.setLocalStorage(`_dialogue_show_done_${EquipmentStore}`, '1');
  WndStreetBuildingInsideHang.open(EquipmentStore);
});
sample('stroll/training', () => {
  onMonday();
  WndStreetDevelopAnime.open(EquipmentStore);
});
// Takes the fourth key of the table, so the table needs at least four sections.
sample('stroll/talk', () => WndStreetBuildingInteraction.open(EquipmentStore, CETalkEvent.sectionConfig.getKeys()[3]));
sample('stroll/result', () => {
  // The result window is told neither the shop nor the 14; they have to be kept in lastStroll
  // first.
  lastStroll.keep(EquipmentStore, 14);
  WndExerciseResult.open(1);
});
sample('stroll/result of a talk', () => {
  lastStroll.keep(EquipmentStore, 14);
  // The same stroll as above, but with a talk: the section is the one that 'stroll/talk' opens.
  WndExerciseResult.open(3, 0, CETalkEvent.sectionConfig.getKeys()[3], 1, 1, true);
});
sample('street/management', () => {
  manage();
  WndStreetBusiness.open();
});
sample('street/management with a choice', () => {
  const { streetManage } = manage();
  // The equipment store is one of the right shops set by manage(), so rightPicks() finds one hit.
  streetManage.putSelectBuilding(EquipmentStore, 1);
  // Puts now in the middle of a span of two hours. Unless a reward was collected later than
  // settingTime, effectTime() gives about one hour.
  assign(streetManage, {
    settingTime: ITimer.getServerTime() - E_Timer.Hour,
    maxEffectiveTime: ITimer.getServerTime() + E_Timer.Hour,
  });
  WndStreetBusiness.open();
});
sample('street/chat of the keepers', () => {
  manage();
  const wnd = WndStreetBusiness.open();
  // The page is turned 400 ms after the opening, not in the same step, and the timer is registered
  // on the window. Page 1 is the second one.
  ITimer.once(400, wnd, () => wnd.need('page_view_root', PageView).scrollToPage(1));
});
sample('street/extra income', () => {
  manage().streetManage.putSelectBuilding(EquipmentStore, 1);
  // The 5200 coins are handed to the window directly; they aren't worked out from the choice made
  // above.
  const found = GameReward.create();
  found.putRes(E_ResId.Coin, 5200);
  WndExtraProfit.open(found);
});
