// The scene of the street: its shops, and what is shown over them.
import { IAsync } from '../../../api/event/IAsync';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { Building, E_Building, E_StreetMgr, StreetMgr } from '../../../data/struct';
import type { VenueActor } from '../../../data/struct_business';
import { animate, Component, input, type Motion, type NodeTouch, type Point, type SceneNode, Vector2 } from '../../../engine';
import { E_AsyncEvent, E_BIZActorEvent, E_BIZStreetBuilding, E_BIZVenueType, E_BIZZIndex, E_EDWorldEventType } from '../../../shared/enums';
import { onChange } from '../../kit/follow';
import { GuideMain } from '../../new_guide/GuideMain';
import { STREET_EVENT_SCROLL_BUILDING_IN_VIEW, STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE } from '../../new_guide/guideEvents';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { BIZCamera } from '../common/BIZCamera';
import { BIZBaseLayer } from '../layers/BIZBaseLayer';
import { EVENT_BIZ_MAP_LOAD_COMPLETE } from '../layers/BIZMap';
import { BIZWeatherLayer, WEATHER_Z } from '../scenery/BIZWeatherLayer';
import { BIZRenderSort } from '../sort/BIZRenderSort';
import { ShowingBuildingEffect } from '../street_effect/ShowingBuildingEffect';
import { StreetEffect } from '../street_effect/StreetEffect';
import { BuildingAccredit } from './BuildingAccredit';
import { StreetShop } from './StreetShop';

/**
 * Builds the street once its map has loaded and turns touches on it into presses of shops or
 * movements of the view. `initStreet` spreads the map's pieces over the layers, registers
 * footprints with the depth sort and makes a `StreetShop` from the pieces of each prefix; effects,
 * signs and touch handling build on the filled `shops`. Afterwards data changes refresh the shops,
 * while `scrollTo` brings one into view. At most one scroll is kept at a time, in `scroll`, and a
 * new one or a touch outside the guide ends it.
 */
const shop = E_BIZStreetBuilding;
/** Names of the shops' pieces in the map begin with these. */
const PREFIXES: readonly (readonly [shop: E_BIZStreetBuilding, prefix: string])[] = [
  [shop.TattooStore, 'wenshenguan'],
  [shop.Bar, 'jiuba'],
  [shop.SkatePark, 'liubingchang'],
  [shop.EquipmentStore, 'zhuangbeidian'],
  [shop.ArcadeHall, 'jiejiting'],
  [shop.BasketballPark, 'lanqiuguan'],
  [shop.FixingStore, 'weixiuchang'],
  [shop.Barbecue, 'shaokaotan'],
  [shop.BookStore, 'cangshuguan'],
  [shop.VideoStore, 'yingxiangguan'],
];
/** Pieces that lie on the ground; all else stands among the people. */
const GROUND = /(^|_)(shudizuo|eryu|daikaifa)(_|$)/;
/** On the screen, at any zoom: a finger that moves so far pans the view. */
const STILL = 16.8;
/** Units a second. */
const SCROLL_SPEED = 360;
const FAST_SPEED = 1080;

/** A finger that drags over a plot or a sign moves the view instead. */
class StreetDrag extends Component {
  /**
   * Refused during the guide and while more than one finger is down. A move of 12 by 12 measures
   * 16.97 and is enough; 10 by 12 gives 15.6 and is not.
   */
  override takesDrag(dx: number, dy: number): boolean {
    return !GuideMain.guideState.inGuide && input.held === 1 && Math.hypot(dx, dy) >= STILL;
  }
}

export class BIZStreetLayer extends BIZBaseLayer {
  readonly shops = new Map<number, StreetShop>();
  /**
   * Null when nothing scrolls. The shop's id is kept so that a repeated request can be told from a
   * new one.
   */
  private scroll: { readonly shop: number; readonly motion: Motion } | null = null;

  protected override initMap(venue: VenueActor): void {
    super.initMap(venue);
    IAsync.on(EVENT_BIZ_MAP_LOAD_COMPLETE, this, (venueType, map) => {
      // Maps of other venues and failed loads are answered with false; true is returned only once
      // the street has been built.
      if (venueType !== venue.venue.venueType) return false;
      if (map) this.initStreet(map);
      return !!map;
    });
  }

  private initStreet(map: SceneNode): void {
    const root = NodeUtils.need(map, 'pieces');
    // Must come before the pieces are moved: footprints that aren't stored are read from the
    // children of `root`, and their keys are the indexes there.
    const zones = BIZRenderSort.initZoneMap(E_BIZVenueType.Street, 1, root);
    // A copy, because `addChild` below takes pieces out of `root.children`. The indexes have to
    // stay those of the zone keys.
    const pieces = [...root.children];
    for (const [i, piece] of pieces.entries()) {
      const isFlat = GROUND.test(piece.name);
      this.layers[isFlat ? E_BIZZIndex.Bg : E_BIZZIndex.ActorCover].addChild(piece);
      if (!isFlat) this.renderSort.addZoneNode(piece, zones.get(`${i}`));
    }
    for (const [id, prefix] of PREFIXES) {
      // Searched from the layer and not from `map`, since the pieces have already moved. For the
      // bar these are `jiuba_node`, `jiuba_daikaifa` and `jiuba_build`; the second matches
      // `GROUND` and so lies in the background.
      const [house, lot, sign] = ['node', 'daikaifa', 'build'].map((kind) => NodeUtils.need(this, `${prefix}_${kind}`));
      const decorations = pieces.filter((piece) => piece.name.startsWith(`${prefix}_`) && ![house, lot, sign].includes(piece));
      const zone = zones.get(`${pieces.indexOf(house)}`) ?? [];
      this.shops.set(id, new StreetShop(this, id, { house, lot, sign, decorations, zone }));
    }
    // With the footprints registered, this first pass can already put cells and pieces in order,
    // before effects and weather are added.
    this.renderSort.frameLoop();
    this.initTouch();
    IAsync.on(STREET_EVENT_SCROLL_BUILDING_IN_VIEW, this, (id, isFast) => this.scrollTo(id, isFast));
    const update = (): void => {
      for (const one of this.shops.values()) one.updateBuildingShow();
    };
    onChange(this, update, [Building, E_Building.UNLOCK_TIME, E_Building.BUILDING_TIME], [StreetMgr, E_StreetMgr.BUILDING]);
    for (const id of this.shops.keys()) BuildingAccredit.init(id, this);
    BuildingAccredit.addBuildingOperation(this);
    BuildingAccredit.selectShow(this);
    StreetEffect.init(this);
    for (const { id, house } of this.shops.values()) ShowingBuildingEffect.updateEffect(id, house, this);
    this.layers[E_BIZZIndex.OverActor].addChild(new BIZWeatherLayer(this.venueActor), WEATHER_Z);
    // Has to wait until `shops` is filled, as `scrollTo` silently ignores an id that it doesn't
    // find.
    if (ButtonActiveUtils.fromHint) this.scrollTo(ButtonActiveUtils.showHeroTaskBuilding, true);
  }

  private initTouch(): void {
    this.add(StreetDrag);
    // From these the finger has reached the layer below as well, which moves the view.
    const passed = new WeakSet<NodeTouch>();
    this.on('touch-start', (touch) => void (touch.target.passTouches && passed.add(touch)));
    this.on('touch-move', (touch) => {
      const { target, startX, startY, dx, dy } = touch;
      // Leaves out touches that began on something else and those that the layer below handles as
      // well, which would otherwise move the view twice.
      if (target === this && input.held === 1 && !passed.has(touch))
        BIZCamera.touchMove(this.toLocal({ x: startX, y: startY }), this.venueActor, { x: dx, y: dy });
    });
    const touches = this.venueActor.useEvent();
    let pressed: StreetShop | undefined;
    let start = new Vector2();
    const release = (): void => {
      pressed?.press(false);
      pressed = undefined;
    };
    touches.on(E_EDWorldEventType.TouchStart, this, (point: Point) => {
      // Drops any press left from an earlier touch, so that no more than one shop is held down.
      release();
      if (!GuideMain.guideState.inGuide) this.endScroll();
      pressed = [...this.shops.values()].find((one) => one.contains(point));
      pressed?.press(true);
      // Kept in world space from the outset, so the distance is measured on the screen, whatever
      // the zoom, and a later pan doesn't shift the starting point.
      start = this.toWorld(point);
    });
    touches.on(E_EDWorldEventType.TouchMove, this, (point: Point) => {
      if (pressed && this.toWorld(point).sub(start).length() >= STILL) release();
    });
    // A zoom cancels the press, so lifting the finger afterwards chooses no shop.
    this.venueActor.on(E_BIZActorEvent.VenuePlayerZoom, this, release);
    touches.on(E_EDWorldEventType.TouchEnd, this, () => {
      // `choose` comes before `release`, which forgets the shop. A drag has released it already
      // and therefore ends like a tap beside the shops: the building buttons are hidden.
      if (pressed) pressed.choose();
      else IAsync.dispatch(E_AsyncEvent.HideBuildingButton);
      release();
    });
  }

  /** Lessons ask for it in every frame until they hear that it is done. */
  scrollTo(id: number, isFast = false): void {
    const house = this.shops.get(id)?.house;
    // A repeat for the shop already being scrolled to must not restart the motion, or requests in
    // every frame would keep it from arriving.
    if (!house || this.scroll?.shop === id) return;
    this.endScroll();
    const to = new Vector2(house.x, house.y + house.height);
    // Both calls change `to` in place, from a point one house height above the house's origin to
    // the position that the layer shall take.
    BIZCamera.getInMiddleOffset(this.venueActor, to);
    BIZCamera.clampInView(this.venueActor, to);
    // The speed is constant, so the time follows the distance: 720 units take 2 seconds, or two
    // thirds of a second when fast.
    const seconds = Math.hypot(to.x - this.x, to.y - this.y) / (isFast ? FAST_SPEED : SCROLL_SPEED);
    const end = (): void => {
      // Cleared before the event goes out, so that a listener can ask for the same shop again.
      this.scroll = null;
      IAsync.dispatch(STREET_EVENT_SCROLL_BUILDING_IN_VIEW_COMPLETE);
    };
    this.scroll = { shop: id, motion: animate(this, [{ to: { x: to.x, y: to.y }, in: seconds }, end]) };
  }

  private endScroll(): void {
    this.scroll?.motion.stop();
    this.scroll = null;
  }
}
