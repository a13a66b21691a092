// The scenes of the mansion and of the halls.

import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { HeroActor, SBIZActor, VenueActor, VisitorActor } from '../../../data/struct_business';
import { animate, type Point, Prefab } from '../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_BIZWorldEvent, E_BIZZIndex, E_EDWorldEventType, E_VisitorClick } from '../../../shared/enums';
import { WndWishTask } from '../../plot/WndWishTask';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { PlotActivateUtils } from '../../utils/PlotActivateUtils';
import { BIZDeviceNodeData } from '../data/BIZDeviceNodeData';
import { BIZWorld } from '../data/BIZWorld';
import { HallDevices } from '../hall/HallDevices';
import { BIZShowVisitor } from '../mansion/BIZShowVisitor';
import { beautyOffer, initNpcListener } from '../mansion/guests';
import { BIZWeatherLayer, WEATHER_Z } from '../scenery/BIZWeatherLayer';
import { UsingDevice } from '../using_device_effect/UsingDevice';
import type { BIZActorShow } from './BIZActorShow';
import { BIZBaseLayer, effectSeconds } from './BIZBaseLayer';
import { initTrash } from './trash';

/**
 * Adds to the base scene what depends on the kind of venue. A hall gets its devices, trash and
 * touch handling, while other venues get weather; the mansion also listens for what happens to its
 * passers-by. Most reactions start from an event of the world, look up the actor's figure in
 * actorShows by uniqId and do nothing if this layer has none. Listeners are registered with the
 * layer as caller, because the base class removes them by caller when the layer is destroyed.
 */
const SPIN_S = 0.618;
const MINUS_S = 0.218;
/** A touch that moves so far is no tap. */
const STILL = 5;

export class BIZLayer extends BIZBaseLayer {
  /**
   * The base init has to come first: it runs initListener, overridden below, and starts the map,
   * so the listeners stand before the devices are built.
   */
  override init(): void {
    super.init();
    this.initVenue(this.venueActor);
  }

  private initVenue(venue: VenueActor): void {
    const { venueType } = venue.venue;
    // Weather goes into the OverActor layer, above the people, and nothing further is set up for
    // such a venue.
    if (!this.isHall) {
      this.layers[E_BIZZIndex.OverActor].addChild(new BIZWeatherLayer(venue), WEATHER_Z);
      return;
    }
    // A hall without node data is reported but still built.
    if (!BIZDeviceNodeData.hasDeviceNodeData(venueType)) BIZWorld.addOnceTip(`no venue show info config. ${venue.aAName}`);
    new HallDevices(venue, this);
    UsingDevice.deviceListener(venue, this);
    this.initTouch();
    initTrash(venue, this);
  }

  protected override initListener(venue: VenueActor): void {
    super.initListener(venue);
    venue.world.on(E_BIZWorldEvent.UI_OpenDoor, this, ({ door }: SBIZActor) => {
      // Actors without a door are passed over. The target is the venue type behind the door, not
      // the venue in which the door stands.
      if (door) JumpPageUtils.enterVenue?.(door.openVenue.venue.venueType, () => {});
    });
    if (venue.venue.venueType === E_BIZVenueType.Mansion) this.showPassersBy(venue);
  }

  private showPassersBy({ world }: VenueActor): void {
    initNpcListener(this);
    const offerHelp = beautyOffer(world);
    world.on(E_BIZWorldEvent.ClickActor, this, (actor: SBIZActor) => {
      // Just npcs and visitors are looked up here; the figure may also be missing while the layer
      // is hidden, since it then creates none.
      const show = actor.npc || actor.visitor ? this.actorShows.get(actor.uniqId) : null;
      if (show?.showNode.isValid) BIZShowVisitor.clickActor(show);
    });
    world.on(E_BIZWorldEvent.ActorResLoadComplete, this, (show: BIZActorShow) => {
      // The event comes from the whole world, so the figure must belong to this layer.
      if (show.bbl === this && show.actor.visitor) BIZShowVisitor.loadResCompleteShow(show);
    });
    world.on(E_BIZWorldEvent.VisitorBanish, this, ({ uniqId }: VisitorActor) => {
      const show = this.actorShows.get(uniqId);
      const art = show?.sysNode;
      if (!art) return;
      // He turns about his middle.
      if (show.skeleton) NodeUtils.resetAnchorKeepInPos(art, { x: 0, y: art.height / 2 });
      // Two full turns in 0.618 s, repeated without end. Nothing here stops it, so it lasts as
      // long as the art does.
      animate(art, [{ by: { angle: 720 }, in: SPIN_S }], { times: Infinity });
    });
    world.on(E_BIZWorldEvent.VisitorClickComplete, this, (visitor: VisitorActor, by: E_VisitorClick) => {
      // Clicks made by this helper bring neither an offer of help nor the vitality mark.
      if (by === E_VisitorClick.NpcHcz) return;
      offerHelp();
      // The offer above is made even when the layer is hidden; just the mark needs somebody to see
      // it.
      if (this.activeInHierarchy) this.showVitalityMinus(visitor);
    });
    world.on(E_BIZWorldEvent.ClickUnRecruitHero, this, ({ hero }: HeroActor) => {
      // The task to open is read at the moment of the click and does not come from the hero.
      if (hero.unRecruit?.talkDone) WndWishTask.open(PlotActivateUtils.plotTaskId);
    });
  }

  /** He has cost a point of vitality. */
  private showVitalityMinus(visitor: VisitorActor): void {
    // Noted before loading starts, because the prefab may arrive after the visitor has gone.
    const { uniqId } = visitor;
    Loader.loadRes('prefabs/ui/business/vitality_minus', 'prefab', (_error, prefab) => {
      // Looked up again once the prefab is there. If the figure has gone or the actor is no longer
      // the same visitor, the mark is dropped.
      const show = this.actorShows.get(uniqId);
      if (!(prefab instanceof Prefab) || !visitor.isSame(uniqId) || !show?.infoNode.isValid) return;
      const mark = NodeUtils.instantiate(prefab);
      // Starts a little above the art's own y. A mark 40 high with a draw of 5 over art at 10
      // stands at 20 + 5 + 10 = 35.
      mark.y = mark.height / 2 + MathUtils.random(3, 7) + (show.sysNode?.y ?? 0);
      // Bulbs are added to the same node at 2, so the mark ranks below them.
      show.infoNode.addChild(mark, 1.5);
      animate(mark, [{ set: { opacity: 200 } }, { by: { y: 20 }, to: { opacity: 255 }, in: effectSeconds(MINUS_S) }, () => mark.destroy()]);
    });
  }

  /** A plain tap anywhere in a hall puts the offered devices away. */
  private initTouch(): void {
    const touches = this.venueActor.useEvent();
    // Holds where the touch began as long as it may still be a tap; null means there is no touch
    // or it has moved too far.
    let start: Point | null = null;
    touches.on(E_EDWorldEventType.TouchStart, this, ({ x, y }: Point) => void (start = { x, y }));
    touches.on(E_EDWorldEventType.TouchMove, this, ({ x, y }: Point) => {
      // Measured straight from the start, not along the way. Being 3 and 3 off gives about 4.2 and
      // is still a tap; 3 and 4 gives 5 and ends it, even if the finger comes back.
      if (start && Math.hypot(x - start.x, y - start.y) >= STILL) start = null;
    });
    touches.on(E_EDWorldEventType.TouchEnd, this, () => {
      if (start) IAsync.dispatch(E_AsyncEvent.ShowDeviceUnlockBox, false);
      start = null;
    });
  }
}
