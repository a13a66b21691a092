// What the screens of the mansion, of its halls and of the street have in common: a venue's scene with its touches below and
// its controls above.
import { Wnd } from '../../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import type { HeroActor, VenueActor } from '../../../data/struct_business';
import type { SceneNode } from '../../../engine';
import { E_BIZActorEvent, E_BIZConfig, type E_BIZVenueType, E_BIZWndZIndex } from '../../../shared/enums';
import { BIZCamera } from '../common/BIZCamera';
import { BIZWorld } from '../data/BIZWorld';
import type { BIZBaseLayer } from './BIZBaseLayer';
import { BIZTouchLayer } from './BIZTouchLayer';
import { addHeroAccreditIncome } from './heroIncome';

export interface HudLayer extends SceneNode {
  /** Its layout is there, or could not be loaded. */
  readonly resLoadComplete: boolean;
}

export abstract class BusinessScreen extends Wnd {
  /** By E_BIZWndZIndex. */
  readonly layers: SceneNode[] = [];

  constructor() {
    super();
    WndMgr.fillScreen(this);
  }

  get scene(): BIZBaseLayer {
    return this.layers[E_BIZWndZIndex.Business] as BIZBaseLayer;
  }

  protected addLayer(z: E_BIZWndZIndex, layer: SceneNode): void {
    this.layers[z] = layer;
    this.addChild(layer, z);
  }

  protected venueOf(type: E_BIZVenueType): VenueActor {
    const venue = BIZWorld.world?.getVenue(type);
    if (!venue) throw new Error(`there is no venue ${type}: the business has not begun`);
    return venue;
  }

  /** Builds the scene with its touches and the controls above it. Heroes at work there show what they have earned. */
  protected showVenue(venue: VenueActor, scene: BIZBaseLayer, makeHud: () => HudLayer): void {
    this.addLayer(E_BIZWndZIndex.Business, scene);
    scene.init();
    const touches = new BIZTouchLayer(venue);
    this.addLayer(E_BIZWndZIndex.Touch, touches);
    touches.zoomByWheelOn(this);
    this.addLayer(E_BIZWndZIndex.UI, makeHud());
    // The venue goes on covering the screen.
    this.on('resize', () => BIZCamera.tranToScale(venue, scene.scale));
    venue.on(E_BIZActorEvent.UpdateAccreditHeroInfo, this, (hero: HeroActor) => addHeroAccreditIncome(hero, scene));
    for (const hero of venue.venue.getHeroValues()) if (!hero.hero.unRecruit) addHeroAccreditIncome(hero, scene);
  }

  override destroy(): boolean {
    const { venueActor } = this.scene ?? {};
    venueActor?.world?.offCaller(this);
    venueActor?.offCaller(this);
    return super.destroy();
  }

  /** Calls back once, when scene and controls can be shown, or when that takes too long. */
  protected whenReady(done: () => unknown): void {
    const since = ITimer.getFrameTime();
    const look = (): void => {
      const isReady = this.scene.unLoadedResCount <= 0 && (this.layers[E_BIZWndZIndex.UI] as HudLayer).resLoadComplete;
      if (!isReady && ITimer.getFrameTime() - since < E_BIZConfig.TransWaitTime) return;
      ITimer.clear(this, look);
      done();
    };
    ITimer.frameLoop(1, this, look);
  }
}
