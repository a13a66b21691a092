// The first lessons: the fighting hall and its first devices, the first shop of the street, the first case.
import { ISync } from '../../../api/event/ISync';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { CDEventBase, CDInteractEvent } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Event, Player } from '../../../data/struct';
import type { CustomerActor } from '../../../data/struct_business';
import { SDK_Brisal } from '../../../sdk/brisal/SDK_Brisal';
import {
  E_BIZCustomerCreateFrom,
  E_BIZCustomerType,
  E_BIZDeviceType,
  E_BIZEventStatus,
  E_BIZStreetBuilding,
  E_BIZVenueType,
  E_ExtendBuilding,
  E_ExtendState,
  E_GameFeature,
  E_Guide_Event,
  E_Guide_Main,
  E_Guide_Mansion,
  E_Guide_Street,
} from '../../../shared/enums';
import { CEEventGrade } from '../../../shared/excel_extend/customerEvent';
import { SDEvent } from '../../../shared/server_data/SDEvent';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { BIZWorld } from '../../business/data/BIZWorld';
import { BIZCustomer } from '../../business/data/customer/BIZCustomer';
import { BIZCustomer_Mansion } from '../../business/data/customer/BIZCustomer_Mansion';
import { BIZInteractEvent, GUIDE_CUSTOMER_NMW_EVENT_ID } from '../../business/data/customer/BIZInteractEvent';
import { BIZMansion } from '../../business/data/mansion/BIZMansion';
import { WndEventsHandlePage } from '../../events/WndEventsHandlePage';
import { pages } from '../../utils/pages';
import { WndUtils } from '../../utils/WndUtils';
import { canBuild, guideToBuild, hasDevice, isInHall, showShop, toEnter, toExtend, toStreet } from '../aids';
import { GuideMain } from '../GuideMain';
import { NEW_GUIDE_CONTENT_EVENT } from '../guideEvents';
import { isNodeShown } from '../guideNodes';
import { guideFacts } from '../lessonHooks';
import { lesson, SOON_MS } from '../lessons';
import { isHome, isUnlocked } from '../moments';
import { type Act, end, inOrder, line, mark, onlyIf, press, show, toMansion, unless, ZONE } from '../stages';

const { FightHall } = E_BIZVenueType;
const { EquipmentStore } = E_BIZStreetBuilding;

// ---- the fighting hall ----

const HALL_QUEST = 6;

// Counts as learnt once the hall has an entry in the expansion log, and can begin only at home
// while the extension's state is Ready. The third stage waits for the venue itself to be open, a
// different check from the log, so the lesson does not end on the press alone.
lesson(E_Guide_Main.Mansion, E_Guide_Mansion.UnLockFightingHall, {
  passedWith: HALL_QUEST,
  done: ({ overviewMgr }) => overviewMgr.getExpansionLog(E_ExtendBuilding.FightingHall) > 0,
  ready: (player) => isHome() && SDVenue.getExtendState(player, E_ExtendBuilding.FightingHall) === E_ExtendState.Ready,
  stages: inOrder([
    line(10101),
    (s) => {
      // Unlike the shared `tip`, this one gets no callback, so putting it away does not move the
      // lesson on. The act from toExtend is called here on the same stage, which keeps the tip and
      // the way to the extension together instead of making them two stages.
      s.tip(10001);
      toExtend(E_ExtendBuilding.FightingHall)(s);
    },
    (s) => s.until(() => SDVenue.isVenueOpen(MyServer.sdPlayer, FightHall), s.next),
    end,
  ]),
});

/**
 * Builds the lesson for one device in the hall. The stages are numbered by inOrder after the
 * spread, so the optional one leaves no gap: the boxing ring gets 1 to 4 with the way out of the
 * venue as 3, the welcome desk gets 1 to 3.
 */
const teachDevice = (step: E_Guide_Mansion, type: E_BIZDeviceType, ready: () => boolean): void =>
  lesson(E_Guide_Main.Mansion, step, {
    passedWith: HALL_QUEST,
    // The device itself is what counts, so a player who built it without the lesson is not taught
    // it again.
    done: () => hasDevice(FightHall, type),
    ready: () => ready() && canBuild(type),
    stages: inOrder([toEnter(FightHall), guideToBuild(type), ...(type === E_BIZDeviceType.BoxingRing ? [press('leave_venue')] : []), end]),
  });
teachDevice(E_Guide_Mansion.UnLockBoxingRing, E_BIZDeviceType.BoxingRing, isHome);
// Unlike the ring, the desk can also be taught to a player who is already in the hall.
teachDevice(E_Guide_Mansion.UnLockYBT, E_BIZDeviceType.WelcomeDesk, () => isHome() || isInHall(FightHall));

const NIU_MO_WANG_COMES_MS = 1200;
/** So far from the hall's door that he has not gone in by then. */
const NIU_MO_WANG_X = 280;

/** He is on his way to the fighting hall, and goes in without training there first. */
function createNiuMoWang(): CustomerActor | null {
  // Without a world or a mansion venue this stays undefined, create is skipped, and the function
  // returns null just as when create itself yields nobody.
  const mansion = BIZWorld.world?.getVenue(E_BIZVenueType.Mansion);
  const niuMoWang = mansion && BIZCustomer.create(mansion, E_BIZCustomerType.Niumowang, E_BIZCustomerCreateFrom.PlayerGuide);
  if (!niuMoWang) return null;
  // He is placed before gotoVenue sends him off. The height is taken from the mansion's line: a
  // line of 300 puts him at 232, and without places he stands at -68.
  assign(niuMoWang, { x: NIU_MO_WANG_X, y: (BIZMansion.places?.line ?? 0) - 68 });
  assign(niuMoWang.customer, { firstUseTime: 99999, firstUseDeviceId: -1 });
  BIZCustomer_Mansion.gotoVenue(niuMoWang, FightHall, false, false);
  return niuMoWang;
}

/** He stops, waits to be spoken to, and says what he has come for. */
const meetNiuMoWang: Act = (s) => {
  // He is created as soon as the stage begins and walks while the timer runs; stop comes 1200 ms
  // later on the world's own timer.
  const niuMoWang = createNiuMoWang();
  const stop = (): void => {
    const bubble = CDInteractEvent.getData(GUIDE_CUSTOMER_NMW_EVENT_ID);
    if (niuMoWang && bubble) BIZInteractEvent.addEvent(niuMoWang, bubble);
    // The actor is given twice: as the param it picks which of the nodes with this name is lit,
    // and in the filter it makes a click on another customer's bubble count for nothing.
    s.light('niu_mo_wang_coming', {}, niuMoWang).clicked(
      'click_interact_event',
      () => {
        SDK_Brisal.trackOnboarding('guide_click_niu_mo_wang');
        s.after(SOON_MS, () => s.say(10201));
      },
      (actor) => actor === niuMoWang,
    );
  };
  // On the time by which he walks: after a look at another app he would be in the hall before he is to stop.
  ITimer.once(NIU_MO_WANG_COMES_MS, s, stop, null, BIZWorld.timer ?? undefined);
};

// Done depends on the wooden dummy and not on the meeting, so a lesson broken off before the dummy
// stands can come again, and he is then created anew.
lesson(E_Guide_Main.Mansion, E_Guide_Mansion.NiuMoWang, {
  passedWith: HALL_QUEST,
  done: () => hasDevice(FightHall, E_BIZDeviceType.WoodenDummy),
  ready: isHome,
  stages: inOrder([
    meetNiuMoWang,
    toEnter(FightHall),
    // He goes on, and leads the lesson on when he is in the hall.
    (s) => {
      ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, 'release_niu_mo_wang');
      s.wait();
    },
    // He trains first, and pays then. Whoever has left the hall meanwhile goes on without it.
    (s) =>
      s
        .when(() => !pages.venue.isOpen, s.leave)
        .until(
          () => isNodeShown('pick_up_venue_res'),
          () =>
            s.light('pick_up_venue_res', { hideBorder: true, hideMask: true }).clicked('pick_up_venue_res', () => {
              // Reported twice, to SDK_Brisal and through mark, which reports only while SDK_UMeng
              // is in use. The next stage follows a second after the click on the coins.
              SDK_Brisal.trackOnboarding('guide_pickup_gold');
              mark('Guide_1_Get_Coins');
              s.after(1000, s.next);
            }),
        ),
    // The quest's hand leads there, too.
    unless(() => hasDevice(FightHall, E_BIZDeviceType.WoodenDummy), guideToBuild(E_BIZDeviceType.WoodenDummy)),
    end,
  ]),
});

// ---- the street ----

const hasShop = (player: Player): boolean =>
  player.business.streetMgr
    .getBuildingValues()
    .some(({ id }) => SDStreet.isBuildingOpen(player, id) || SDStreet.isBuildingWaitToOpen(player, id));

/** On this device alone, so that the lesson can be played again. */
function tearDownForDebug({ business }: Player): boolean {
  const id = WndUtils.GUIDE_DEBUG_BUILD_BUILDING_ID;
  assign(business.streetMgr.getBuilding(id), { buildingTime: 0, unlockTime: 0 });
  // True tells done that a debug building is set, and so that the lesson still has to be played.
  return id > 0;
}

// Success is reported when the building has begun, not at the end. The last two stages merely lead
// to the finished shop, so they finish with a plain leave, and a player who closes the street
// while waiting has already succeeded.
lesson(E_Guide_Main.Street, E_Guide_Street.BuildEquipStore, {
  passedWith: 111,
  // The order matters, because tearDownForDebug writes to the building: it runs only when there is
  // a shop. With a debug id of 0 a shop means done; with an id of 7 the two times of building 7
  // are set to 0 and the lesson counts as not done.
  done: (player) => hasShop(player) && !tearDownForDebug(player),
  ready: (player) =>
    (isHome() || pages.street.isOnTop() || pages.venue.isOnTop()) &&
    player.overviewMgr.getExpansionLog(E_ExtendBuilding.Street) > 0 &&
    SDStreet.isBuildingCanBuild(player, EquipmentStore),
  stages: inOrder([
    unless(() => pages.street.isOnTop(), toMansion),
    toStreet,
    showShop(() => EquipmentStore),
    press('street_to_enter_build', { param: EquipmentStore }),
    (s) => s.light('street_build_start').clicked('street_build_start', (isBegun) => (isBegun ? s.succeed().next() : s.leave())),
    // It takes a while to build; then a gift box waits there.
    (s) => s.when(() => !pages.street.isOpen, s.leave).until(() => isNodeShown('street_build_wait_to_open'), s.next),
    (s) => s.light('street_build_wait_to_open').told('street_build_wait_to_open', s.leave),
  ]),
});

// ---- the first case ----

const FIRST_CASE = 1042;
/** Nobody begins with a case that runs out during the lesson. */
const TIME_LEFT_MS = 5 * 60_000;

/**
 * Both the event and its customer must match; undefined means the player has no such case at
 * present.
 */
const firstCase = (player: Player): Event | undefined =>
  player.eventMgr.getEventValues().find(({ eventId, customerId }) => eventId === FIRST_CASE && customerId === E_BIZCustomerType.Wanglun);

/**
 * True while the case is untouched and has more than five minutes left.
 */
function isWaiting(event: Event, player: Player): boolean {
  if (SDEvent.getEventStatus(event, player) !== E_BIZEventStatus.NotDeal) return false;
  const duration = CEEventGrade.eventGrade.get(CDEventBase.getData(event.eventId)?.grade ?? 0)?.duration ?? 0;
  // A case of 60 minutes counts as waiting until 55 minutes after its creation. If its data or
  // grade is not found the duration is 0, the limit becomes minus five minutes, and a case already
  // created is not waiting.
  return ITimer.getServerTime() - event.createTime < duration - TIME_LEFT_MS;
}

// Done means that the case is there but no longer waiting, be it dealt with or too near its end.
// Having no case at all is not done; ready holds the lesson back then. A forceToGuideType that is
// set overrides both, so that the lesson can run without the case.
lesson(E_Guide_Main.Event, E_Guide_Event.PlayMain, {
  passedWith: 8210,
  done(player) {
    const event = firstCase(player);
    return !!event && !isWaiting(event, player) && !GuideMain.forceToGuideType;
  },
  // A hero without work is required from the start, since a later stage has to choose one to send.
  ready: (player) =>
    (isHome() || isNodeShown('enter_back_event_card')) &&
    isUnlocked(E_GameFeature.Event) &&
    SDEvent.getUndeployHeroList(player).length > 0 &&
    (!!firstCase(player) || GuideMain.forceToGuideType > 0),
  stages: inOrder([
    unless(() => isNodeShown('enter_back_event_card'), press('enter_events', { wait: SOON_MS })),
    onlyIf(() => isNodeShown('show_create_event_customer_num'), show('show_create_event_customer_num', 130001, ZONE)),
    show('enter_show_hero_work', 130002, ZONE),
    press('enter_back_event_card'),
    show('event_customer', 130003, ZONE),
    show('event_customer_talk_info', 130004, ZONE),
    (s) => {
      // Takes the first free hero, or 0 if the list has become empty since ready was checked. It
      // is set before the seat is pressed, so that the id is known by the time heroes are offered.
      [guideFacts.toSelectHeroId = 0] = SDEvent.getUndeployHeroList(MyServer.sdPlayer);
      press('event_free_seat', { tip: 130005 })(s);
    },
    press('event_select_hero'),
    press('event_send_hero'),
    // The card with the reward lies beneath the page.
    (s) =>
      s.succeed().until(
        () => !WndMgr.isWindowsInStack(WndEventsHandlePage),
        () => (isNodeShown('show_event_complete_reward') ? s.next() : s.leave()),
      ),
    show('show_event_complete_reward', 130006, ZONE),
    end,
  ]),
  // The id is shared through guideFacts, so it is set back to 0 here and does not outlast the
  // lesson.
  end: () => void (guideFacts.toSelectHeroId = 0),
});
