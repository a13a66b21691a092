// The street and its shops.
import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import { CDBlockBuilding } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Building } from '../../../data/struct';
import { sample } from '../../../samples';
import { E_AsyncEvent, E_BIZStreetBuilding } from '../../../shared/enums';
import { WndFightRollStore } from '../../street/WndFightRollStore';
import { inBusiness } from '../inBusiness';
import { WndBuildingUnlockComplete } from './WndBuildingUnlockComplete';
import { WndStreet } from './WndStreet';

/**
 * The scene is touched only after this many milliseconds, when the window has had time to open.
 * Both the scroll and the event then happen in one go.
 */
const HUD_MS = 500;

/** The street, seen from one of its shops, which was tapped. */
const streetAt = (shop: E_BIZStreetBuilding): void =>
  inBusiness(() => {
    const street = WndStreet.open();
    // The timer is entered under the street window as its owner, and streetScene is read only when
    // it fires, not when it is set.
    ITimer.once(HUD_MS, street, () => {
      street.streetScene.scrollTo(shop, true);
      IAsync.dispatch(E_AsyncEvent.ShowBuildingButton, shop);
    });
    return street;
  });

sample('business/street', () => inBusiness(() => WndStreet.open()));
sample('business/street at work', () => streetAt(E_BIZStreetBuilding.EquipmentStore));
sample('business/street full of shops', () => {
  const { streetMgr } = MyServer.sdPlayer.business;
  const now = ITimer.getServerTime();
  // Milliseconds back from now: the ArcadeHall began its upgrade a minute ago, the Bar 1e9 ms ago,
  // which is about 11.6 days. Shops not named here get 0 below.
  const levelUp = { [E_BIZStreetBuilding.ArcadeHall]: now - 60_000, [E_BIZStreetBuilding.Bar]: now - 1e9 } as Record<number, number>;
  // Shops with an unlockTime stay as they are. Among the others only the TattooStore gets
  // unlockTime 0, with building begun 9 seconds ago.
  for (const { id } of CDBlockBuilding.dataMap.getValues())
    if (!streetMgr.getBuilding(id)?.unlockTime)
      streetMgr.putBuilding(
        id,
        Building.create({
          id,
          level: 2,
          buildingTime: now - (id === E_BIZStreetBuilding.TattooStore ? 9000 : 1e9),
          levelUpTime: levelUp[id] ?? 0,
          unlockTime: id === E_BIZStreetBuilding.TattooStore ? 0 : now,
        }),
      );
  // Opened last, so the window finds the buildings already in streetMgr.
  inBusiness(() => WndStreet.open());
});
sample('business/shop opened', () => WndBuildingUnlockComplete.open(E_BIZStreetBuilding.Barbecue));
sample('business/street shop for scrolls', () => WndFightRollStore.open());
