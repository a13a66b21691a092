// The scene of a venue: its map, the people in it and what hangs over their heads. It is the venue's view node, so moving and
// scaling it moves and scales the view. `init` builds it, once the layer stands in its screen.

import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { MyImage } from '../../../api/nodes/MyImage';
import { MyNode } from '../../../api/nodes/MyNode';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../../api/struct/HashMap';
import { ITimer } from '../../../api/timer/ITimer';
import type { SBIZActor, VenueActor, VisitorActor } from '../../../data/struct_business';
import { animate, SceneNode } from '../../../engine';
import { E_BIZConfig, E_BIZVenueType, E_BIZWorldEvent, E_BIZZIndex } from '../../../shared/enums';
import { BIZCamera } from '../common/BIZCamera';
import { BIZWorld } from '../data/BIZWorld';
import { loadPrefab } from '../scenery/props';
import { BIZRenderSort } from '../sort/BIZRenderSort';
import { BIZActorShow } from './BIZActorShow';
import { BIZGraphics } from './BIZGraphics';
import { BIZMap, EVENT_BIZ_MAP_LOAD_COMPLETE } from './BIZMap';
import { initPosInView } from './moveView';
import { overlays } from './overlays';

const { FightHall, AutoInc, Mansion, Street } = E_BIZVenueType;
const BULB_AFTER_MS = 200;
const BULB_S = 0.618;

/** Seconds of a small effect; developers may let the world run faster. */
export const effectSeconds = (seconds: number): number => seconds / (E_BIZConfig.DebugRunSpeed || 1);

export class BIZBaseLayer extends MyNode {
  /** What the scene still waits for. From 0 on it can be shown. */
  unLoadedResCount = 0;
  /** By E_BIZZIndex. All have the venue's coordinates. */
  readonly layers: SceneNode[] = [];
  /** By the `uniqId` of the actor. */
  readonly actorShows = new HashMap<number, BIZActorShow>();
  readonly renderSort: BIZRenderSort;
  private lastFrameVisible = false;

  constructor(readonly venueActor: VenueActor) {
    super();
    for (let z = E_BIZZIndex.Map; z < E_BIZZIndex.Debug; z++) this.addLayer(z, new SceneNode(E_BIZZIndex[z]));
    this.renderSort = new BIZRenderSort(venueActor, this.layers[E_BIZZIndex.ActorCover]);
  }

  init(): void {
    const { venueActor } = this;
    const { venue } = venueActor;
    venue.node = this;
    this.initListener(venueActor);
    this.initMap(venueActor);
    this.addLayer(E_BIZZIndex.Debug, new BIZGraphics(venueActor));
    this.scale = venue.viewSale = this.getVenueDefaultScale();
    if (venue.venueType === Street) this.pos(BIZCamera.lastStreetVenuePos.x, BIZCamera.lastStreetVenuePos.y);
    BIZCamera.clampInView(venueActor);
    // The world was there before, so it has made its steps when this comes.
    ITimer.frameLoop(1, this, this.frameLoop);
  }

  /** The business lives on, and would keep the layer with its listeners. */
  override destroy(): boolean {
    const { venueActor } = this;
    venueActor.world?.offCaller(this);
    venueActor.offCaller(this);
    return super.destroy();
  }

  private addLayer(z: E_BIZZIndex, node: SceneNode): void {
    this.layers[z] = node;
    this.addChild(node, z);
  }

  /** The smallest scale at which the venue covers the screen, within what suits its kind. */
  getVenueDefaultScale(): number {
    const { width, height, venue } = this.venueActor;
    const fit = Math.max(WndMgr.sw / width, WndMgr.sh / height);
    if (venue.venueType === Street) return fit;
    return venue.venueType === Mansion ? MathUtils.clamp(fit, 0.85, 1.2) : MathUtils.clamp(fit, 1, 1.618);
  }

  get isHall(): boolean {
    const { venueType } = this.venueActor.venue;
    return venueType >= FightHall && venueType < AutoInc;
  }

  /** A layout that the screen waits for. */
  load(path: string, use: (node: SceneNode) => unknown): void {
    this.unLoadedResCount++;
    loadPrefab(path, this, use, () => this.unLoadedResCount--);
  }

  protected initMap(venue: VenueActor): void {
    this.unLoadedResCount++;
    IAsync.on(EVENT_BIZ_MAP_LOAD_COMPLETE, this, (venueType) => {
      if (venueType !== venue.venue.venueType) return false;
      this.unLoadedResCount--;
      return true;
    });
    this.layers[E_BIZZIndex.Map].addChild(new BIZMap(venue));
  }

  protected initListener(venue: VenueActor): void {
    for (const overlay of overlays) overlay(venue, this);
    initPosInView(venue, this);
    venue.world.on(E_BIZWorldEvent.CreateCustomerBulb, this, this.onCreateCustomerBulb);
    venue.on(E_BIZWorldEvent.VenueAddActor, this, (actor: SBIZActor) => {
      // Hidden layers catch up when they show again.
      if (this.activeInHierarchy && !this.actorShows.get(actor.uniqId)) this.onActorCreate(actor);
    });
    venue.on(E_BIZWorldEvent.VenueRemoveActor, this, ({ uniqId }: SBIZActor) => this.onActorDestroy(uniqId));
  }

  private onActorCreate(actor: SBIZActor): void {
    this.actorShows.put(actor.uniqId, new BIZActorShow(this, actor));
  }

  private onActorDestroy(uniqId: number): void {
    this.actorShows.remove(uniqId)?.destroy();
  }

  // ---- every frame ----

  private frameLoop(): void {
    const isVisible = this.activeInHierarchy;
    if (isVisible && !this.lastFrameVisible) this.updateActorStatus();
    this.lastFrameVisible = isVisible;
    if (!isVisible) return;
    BIZActorShow.updateShow(this.venueActor, this.actorShows.getValues());
    if (BIZWorld.lastUpdateFrameTime === ITimer.getFrameTime()) this.renderSort.frameLoop();
    for (const show of this.actorShows.getValues()) show.updateInfoShow();
  }

  /** People have come and gone while nobody looked. */
  private updateActorStatus(): void {
    const { actor } = this.venueActor.venue;
    const [, gone, come] = MathUtils.intersectSortedArraySimple(this.actorShows.getKeys(), actor.getKeys());
    for (const uniqId of gone.reverse()) this.onActorDestroy(uniqId);
    for (const uniqId of come) this.onActorCreate(actor.get(uniqId) as SBIZActor);
  }

  // ---- visitors who bring customers ----

  private onCreateCustomerBulb(visitor: VisitorActor, count: number): void {
    const show = this.actorShows.get(visitor.uniqId);
    if (!show || !this.activeInHierarchy) return;
    ITimer.once(
      BULB_AFTER_MS,
      this,
      () => {
        const art = show.isCurrent ? show.sysNode : null;
        if (!art?.isValid) return;
        const spread = Math.floor((art.width / 4) * Math.abs(show.showNode.scaleX));
        const isAlone = visitor.visitor.config.customerCount <= 1 && count <= 1;
        for (let i = 0; i < count; i++) addBulb(show, isAlone ? 0 : MathUtils.random(-spread, spread), art.y);
      },
      null,
      undefined,
      false,
    );
  }
}

function addBulb({ infoNode }: BIZActorShow, x: number, artY: number): void {
  const bulb = new MyImage('images/business/visitor/bulb');
  infoNode.addChild(bulb.pos(x, bulb.height / 2 + MathUtils.random(3, 7) + artY), 2);
  animate(bulb, [{ set: { opacity: 128 } }, { by: { y: 20 }, to: { opacity: 255 }, in: effectSeconds(BULB_S) }, () => bulb.destroy()]);
}
