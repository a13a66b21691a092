// Brings the people of the story into the business, and sends them home.
import { CDInteractEvent, CDMainPlot, CDMainQuest } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import type { CustomerActor, PlotCustomerActor, VenueActor } from '../../../../data/struct_business';
import type { Point } from '../../../../engine';
import { E_BIZActorEvent, E_BIZCustomerCreateFrom, E_BIZVenueType, E_PlotState } from '../../../../shared/enums';
import { CEPlotQuest } from '../../../../shared/excel_extend/plot';
import { CEMainQuest } from '../../../../shared/excel_extend/task';
import { SDTask } from '../../../../shared/server_data/SDTask';
import { PlotActivateUtils, type plotPeople } from '../../../utils/PlotActivateUtils';
import { BIZActor } from '../BIZActor';
import { BIZPathFind } from '../BIZPathFind';
import { BIZWorld } from '../BIZWorld';
import { businessHooks } from '../businessHooks';
import { BIZMansion } from '../mansion/BIZMansion';
import { BIZCustomer } from './BIZCustomer';
import { BIZCustomer_Mansion } from './BIZCustomer_Mansion';
import { BIZInteractEvent, PLOT_CREATE_CUSTOMER } from './BIZInteractEvent';
import { BIZPlotCustomer } from './BIZPlotCustomer';
import { BIZDeviceProject } from './venue/BIZDeviceProject';

/**
 * Puts people of the story into the venues and finds them again by plot. There are two kinds:
 * figures, made by `BIZPlotCustomer`, and talkers, ordinary customers in the mansion with an event
 * over them. Nothing is remembered here; each call searches the world anew, so `findFigure` and
 * `findTalker` both prevent doubles and tell `leave` whom to send off. `recall` brings back the
 * customer of a granted wish whose quest is still unfinished.
 */
const { PlotTalk, PlotWish } = E_BIZCustomerCreateFrom;
/** Places before the mansion, so far below the guests' line; two people stand no closer than this. */
const SPOTS = [-60, 60, -250, 250, -450];
const SPOT_DY = -68;
const SPACE = 50;

export const storyPeople: typeof plotPeople = {
  stand(customerId, venueType, plotId, isGranted = false) {
    const venue = BIZWorld.world?.getVenue(venueType);
    // Only an ungranted figure is kept from coming twice. A granted one may come while the first
    // is still on his way out.
    if (!venue || (!isGranted && findFigure(plotId))) return;
    if (venueType !== E_BIZVenueType.Mansion) {
      const entrance = BIZPathFind.drawPos(venue, venue.venue.config?.enterPos ?? []);
      BIZPlotCustomer.create(venue, customerId, plotId, isGranted, entrance ?? venue);
      return;
    }
    const spot = findSpot(venue);
    // From below, so that the place is his from the beginning.
    if (spot) BIZPlotCustomer.create(venue, customerId, plotId, isGranted, spot, { x: spot.x, y: -venue.height / 2 });
  },

  walkIn(customerId, plotId) {
    const mansion = BIZWorld.world?.getVenue(E_BIZVenueType.Mansion);
    const event = CDInteractEvent.getData(PLOT_CREATE_CUSTOMER);
    // All reasons to refuse come before anything is created, so a refused call changes nothing.
    if (!mansion || !event || !businessHooks.isMansionSeen() || findTalker(plotId)) return;
    const spot = findSpot(mansion);
    // Without a free spot `create` isn't called at all, or there would be a customer with nowhere
    // to stand.
    const actor = spot && BIZCustomer.create(mansion, customerId, PlotTalk);
    if (!actor) return;
    // `findSpot` measures by `x`, so he has to be on his spot before anyone else looks for one.
    Object.assign(actor, spot);
    BIZInteractEvent.addEvent(actor, event);
  },

  leave(plotId, isAtOnce) {
    const figure = findFigure(plotId);
    // At once means without a walk; otherwise the event starts the way out that
    // `BIZPlotCustomer.create` has prepared. `isAtOnce` makes no difference to a talker.
    if (figure && isAtOnce) BIZActor.destroy(figure);
    else figure?.dispatch(E_BIZActorEvent.PlotCustomerLeave, figure);
    const talker = findTalker(plotId);
    if (!talker) return;
    BIZInteractEvent.removeEvent(talker, false);
    BIZCustomer_Mansion.leaveHere(talker);
  },

  recall() {
    const quest = CDMainQuest.getData(MyServer.sdPlayer.taskMgr.getMainTaskKeys()[0]);
    const plot = quest && CEMainQuest.get13001VenueId(quest.questId);
    const hall = plot && BIZWorld.world?.getVenue(plot.produceVenue);
    const wish = plot && CEPlotQuest.plotTask.get(plot.startPlotId)?.getValues()[0];
    // A missing quest, plot, hall or wish ends it here, and so does a quest that has reached its
    // target: with progress 1 of 1 nobody is called back.
    if (!hall || !wish || SDTask.getMainTaskProcess(MyServer.sdPlayer, quest.questId) >= quest.target) return;
    if (PlotActivateUtils.plotStateMap.get(plot.startPlotId) !== E_PlotState.FinishPlot) return;
    // A customer counts as there only while he has his order; one who came for the wish but holds
    // none doesn't stop a new one.
    const isThere = hall.venue.getCustomerValues().some(({ customer }) => customer.fromType === PlotWish && customer.deviceProject);
    // A granted figure still walking in will hand over by himself, so a second customer would be
    // one too many.
    if (isThere || hall.venue.getPlotCustomerValues().some(({ plotCustomer }) => plotCustomer.doneWish)) return;
    // No figure is left to take the position from, so the hall itself stands in for one.
    const customer = BIZCustomer.cloneOtherPosAndJoinToVenue(hall, quest.param[0], PlotWish);
    if (customer) BIZDeviceProject.orderForStory(customer, wish.param[0]);
  },
};

/** Who waits for the player with this plot. */
function findFigure(plotId: number): PlotCustomerActor | undefined {
  const figures = BIZWorld.world?.getVenueValues().flatMap(({ venue }) => venue.getPlotCustomerValues());
  // Granted figures are left out: they wait for nobody, and `leave` must not send them off before
  // they hand over.
  return figures?.find(({ plotCustomer }) => plotCustomer.startPlotId === plotId && !plotCustomer.doneWish);
}

/** Who stands under a bubble for it. */
function findTalker(plotId: number): CustomerActor | undefined {
  // A talker is known by his customer type, not by the plot, so plots with the same customer find
  // the same talker. Without a plot row the type is undefined and matches nobody.
  const typeId = CDMainPlot.getData(plotId)?.customer;
  const customers = BIZWorld.world?.getVenue(E_BIZVenueType.Mansion)?.venue.getCustomerValues();
  return customers?.find(({ customer }) => customer.fromType === PlotTalk && customer.config.id === typeId && !customer.mansionWalk.leave);
}

/** Null when all places are taken: the plot waits. */
function findSpot({ venue }: VenueActor): Point | null {
  // Customers without an event only pass by and take no place.
  const people = [...venue.getPlotCustomerValues(), ...venue.getCustomerValues().filter(({ customer }) => customer.interactEvent)];
  // Exactly 50 apart is still free. With somebody at -30, the spot at -60 is only 30 away and is
  // skipped; 60 is 90 away and is taken.
  const isFree = (x: number): boolean => people.every((one) => Math.abs(one.x - x) >= SPACE);
  const x = BIZMansion.places && SPOTS.find(isFree);
  // Asks for a number and not for a truthy value, so a spot at 0 would be valid too. With the line
  // at 100, `y` is 32.
  return typeof x === 'number' ? { x, y: (BIZMansion.places?.line ?? 0) + SPOT_DY } : null;
}
