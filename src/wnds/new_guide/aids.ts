// Ways that several lessons lead the player: into a hall and out of it, through the overview to an extension, to a new device,
// to a shop of the street, to a tab of his own page.
import { IAsync } from '../../api/event/IAsync';
import { ISync } from '../../api/event/ISync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { SGuideEnterVenue, SGuideOverview } from '../../data/struct_business/guide';
import { type E_BIZDeviceType, type E_BIZVenueType, type E_ExtendBuilding, E_ExtendState } from '../../shared/enums';
import { CEDevice } from '../../shared/excel_extend/device';
import { SDDevice } from '../../shared/server_data/SDDevice';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { GuideLight } from './GuideLight';
import { GuideMain } from './GuideMain';
import {
  GUIDE_ENTER_OVERVIEW,
  NEW_GUIDE_CONTENT_EVENT,
  STREET_EVENT_SCROLL_BUILDING_IN_VIEW,
  STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE,
} from './guideEvents';
import { SOON_MS, type Stage } from './lessons';
import { isHome } from './moments';
import { type Act, press, unless } from './stages';

const BUILT_MS = 1018;

export const isInHall = (hall: E_BIZVenueType): boolean => JumpPageUtils.curVenue === hall && pages.venue.isOnTop();

/** Once the player is back in the mansion. */
function fromMansion(s: Stage, run: () => void): void {
  if (isHome()) run();
  else s.until(isHome, run);
}

/** Goes on when the hall is there. */
export const toEnter =
  (hall: E_BIZVenueType): Act =>
  (s) => {
    if (isInHall(hall)) s.next();
    else
      fromMansion(s, () => {
        const { guideState } = GuideMain;
        guideState.enterVenue?.destroy();
        const target = SGuideEnterVenue.create();
        target.venueType = hall;
        // The hall calls with 0 when it opens and with 1 when it is loaded.
        target.enterCall = (stage) => {
          GuideLight.close();
          if (!stage) return;
          target.enterCall = null;
          s.next();
        };
        guideState.enterVenue = target;
        s.light('enter_venue', {}, hall);
      });
  };

/** Goes on when the extension was bought. The overview shows the one that the tutorial names. */
export const toExtend =
  (building: E_ExtendBuilding): Act =>
  (s) =>
    fromMansion(s, () =>
      s.light('enter_venue_overview').clicked('enter_venue_overview', () => {
        const { guideState } = GuideMain;
        guideState.overview?.destroy();
        const target = SGuideOverview.create();
        target.extendType = building;
        guideState.overview = target;
        IAsync.dispatch(GUIDE_ENTER_OVERVIEW, building);
        s.light('extend_building').clicked('extend_building', () => {
          target.destroy();
          guideState.overview = null;
          s.next();
        });
      }),
    );

export const hasDevice = (hall: E_BIZVenueType, type: E_BIZDeviceType): boolean => {
  const venue = MyServer.sdPlayer.business.getVenue(hall);
  return !!venue && (CEDevice.deviceTypeMap.get(type) ?? []).some(({ id }) => venue.getDevice(id));
};

export function canBuild(type: E_BIZDeviceType): boolean {
  const [first] = CEDevice.deviceTypeMap.get(type) ?? [];
  return !!first && SDDevice.getDeviceUnlockState(MyServer.sdPlayer, first, 1) === E_ExtendState.Ready;
}

/** In the open hall; the strip of devices and the page of the device move the light to their buttons. */
export const guideToBuild =
  (type: E_BIZDeviceType): Act =>
  (s) => {
    if (!canBuild(type)) {
      console.error('引导失误，没有指定要建造的设施.', type);
      s.next();
      return;
    }
    const { guideState } = GuideMain;
    [guideState.toBuildDevice] = CEDevice.deviceTypeMap.get(type) ?? [];
    guideState.toBuildDeviceGuide = true;
    const find = (): void => {
      const hall = pages.venue.wnd && WndMgr.getWindowsByClass(pages.venue.wnd);
      const button = hall && NodeUtils.getChildByName(hall, 'dev_level_up_btn');
      if (!button?.activeInHierarchy || guideState.light?.node?.isValid || !canBuild(type)) return;
      GuideLight.newLight().node = button;
      GuideLight.open();
    };
    s.each(find).clicked('unlock_device', () => s.after(BUILT_MS, s.next));
  };

/** Moves the street until the shop is in view. */
export const showShop =
  (buildingId: () => number): Act =>
  (s) => {
    IAsync.on(STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE, s, s.next);
    s.each(() => IAsync.dispatch(STREET_EVENT_SCROLL_BUILDING_IN_VIEW, buildingId()));
  };

export const toStreet: Act = unless(() => pages.street.isOnTop(), press('enter_street', { wait: SOON_MS }));

/** Opens a tab of the player's page, which does it itself when it is asked for. */
export const openTab =
  (name: string): Act =>
  (s) =>
    GuideLight.waitNodeToAdd(
      name,
      () => {
        ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, name);
        s.after(SOON_MS, s.next);
      },
      false,
    );
