// Figures of the story: somebody with a wish comes to his place and waits under a bubble until the player taps him. When the
// wish has been granted he comes once more, and an ordinary customer orders in his place what it was about.
import { ISync } from '../../../../api/event/ISync';
import { assign } from '../../../../api/utils/assign';
import { CDCustomer, CDDeviceProject, CDMainPlot } from '../../../../data/excel';
import { type PlotCustomerActor, SBIZPlotCustomer, type VenueActor } from '../../../../data/struct_business';
import type { Point } from '../../../../engine';
import {
  E_ActorCanClickType,
  E_BIZActorEvent,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZPlotCustomerState,
  E_BIZWorldEvent,
  E_SyncEvent,
} from '../../../../shared/enums';
import { SDDevice } from '../../../../shared/server_data/SDDevice';
import { BIZActor } from '../BIZActor';
import { BIZMove } from '../BIZMove';
import { BIZPathFind } from '../BIZPathFind';
import { BIZMansion } from '../mansion/BIZMansion';
import { BIZVenue } from '../venue/BIZVenue';
import { BIZCustomer } from './BIZCustomer';
import { BIZDeviceProject } from './venue/BIZDeviceProject';

/**
 * Lets a figure of the story walk to his point and then take one of two ways. With an ungranted
 * wish he goes from `MoveToPos` to `PlotWait`, where `click` accepts a tap; with a granted one
 * `handOver` puts an ordinary customer in his place. The leave event sends him out from wherever
 * he is, and the end of that walk destroys him. `enterVenue` and `leftVenue` keep him in the
 * venue's own list of plot customers.
 */
const { MoveToPos, PlotWait, Leave } = E_BIZPlotCustomerState;
const SPEED = 80;

export class BIZPlotCustomer {
  /** `isGranted`: his wish has come true. In a hall he starts at the entrance, elsewhere where he is put. */
  static create(venue: VenueActor, typeId: number, plotId: number, isGranted: boolean, to: Point, from?: Point): PlotCustomerActor | null {
    const config = CDCustomer.getData(typeId);
    const plotConfig = CDMainPlot.getData(plotId);
    // Both rows are checked before anything is made, so an unknown id leaves no half-built actor
    // in the venue.
    if (!config || !plotConfig) return null;
    const plotCustomer = assign(SBIZPlotCustomer.create(), { config, plotConfig, startPlotId: plotId, doneWish: isGranted });
    const actor = BIZActor.create({ mainType: E_BIZActorMainType.PlotCustomer, name: config.name, currVenue: venue }, { plotCustomer });
    const scale = E_BIZConfig.CustomerSkeletonScale;
    // The animation follows the walking speed: 80 / 100 plays it at 0.8.
    assign(actor.showConfig, { action: '01_Zoulu', aniSpeed: SPEED / 100, scaleX: scale, scaleY: scale });
    BIZMove.setMoveSpeed(actor, SPEED);
    BIZVenue.addActor(venue, actor);
    if (from) assign(actor, { x: from.x, y: from.y });
    // Set before the walk begins, so that the state which the arrival sets is the one that stays.
    plotCustomer.mainState = MoveToPos;
    BIZMove.goStraight(actor, to, () => (isGranted ? handOver(actor) : wait(actor)));
    actor.on(E_BIZActorEvent.PlotCustomerLeave, actor, () => leave(actor));
    return actor;
  }

  static enterVenue(actor: PlotCustomerActor): void {
    actor.currVenue.venue.putPlotCustomer(actor.uniqId, actor);
  }

  static leftVenue(actor: PlotCustomerActor): void {
    stopWaiting(actor);
    actor.currVenue.venue.removePlotCustomer(actor.uniqId);
  }

  static click(actor: PlotCustomerActor): boolean {
    // On his way in or out a tap does nothing, and the caller learns so by false.
    if (actor.plotCustomer.mainState !== PlotWait) return false;
    ISync.dispatch(E_SyncEvent.ClickPlotCustomer, actor);
    return true;
  }
}

function wait(actor: PlotCustomerActor): void {
  // `showPop` also tells `stopWaiting` that there is a bubble and a click right to take back.
  assign(actor.plotCustomer, { mainState: PlotWait, showPop: true });
  actor.putCanClick(E_ActorCanClickType.ActivatePlot, 1);
  actor.world.dispatch(E_BIZWorldEvent.AddPlotCustomerPop, actor);
}

function stopWaiting(actor: PlotCustomerActor): void {
  // Both `leave` and `leftVenue` come here. Whichever is second finds the flag down, so the bubble
  // is taken away once.
  if (!actor.plotCustomer.showPop) return;
  actor.plotCustomer.showPop = false;
  actor.removeCanClick(E_ActorCanClickType.ActivatePlot);
  actor.world.dispatch(E_BIZWorldEvent.DelPlotCustomerPop, actor);
}

function leave(actor: PlotCustomerActor): void {
  const { currVenue: venue, plotCustomer } = actor;
  stopWaiting(actor);
  plotCustomer.mainState = Leave;
  // Without places he keeps his own position as the goal, and the walk ends where he stands.
  const [x, y] = BIZMansion.places?.enter[-1] ?? [actor.x, actor.y];
  const exit = venue.venue.mansion ? { x, y } : BIZPathFind.drawPos(venue, venue.venue.config?.exitPos ?? []);
  BIZMove.walkTo(actor, exit ?? actor, () => BIZActor.destroy(actor));
}

function handOver(actor: PlotCustomerActor): void {
  const { config, plotConfig } = actor.plotCustomer;
  const service = SDDevice.getDeviceProjectId(plotConfig?.produceRewardItem ?? 0);
  // Announced while the figure still exists; he is destroyed only at the end, since the clone
  // below is made from him.
  actor.world.dispatch(E_BIZWorldEvent.TakeOverPlotCustomer, actor);
  if (!CDDeviceProject.getData(service)) console.warn(`找不到设施项目配置：${service}.`);
  else {
    const customer = BIZCustomer.cloneOtherPosAndJoinToVenue(actor, config.id, E_BIZCustomerCreateFrom.PlotWish);
    if (customer) BIZDeviceProject.orderForStory(customer, service);
  }
  // Reached on both ways: without a project row nobody takes over, but the figure goes all the
  // same.
  BIZActor.destroy(actor);
}
