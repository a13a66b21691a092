// The weather over the mansion and the street. It lies over the people and moves with the view.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import { MyNode } from '../../../api/nodes/MyNode';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import type { VenueActor } from '../../../data/struct_business';
import { ClipPlayer, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZVenueType, E_WeatherType } from '../../../shared/enums';
import { fadeWithNight } from './night';
import { addCopy, by, every, flare, forever, nowAndEvery, once, passing, Slot, to } from './props';

const { Sunny, Rainy, Cloudy, Storm, Windy, Snowy } = E_WeatherType;
const PREFABS: Partial<Record<number, string>> = {
  [Sunny]: 'sun',
  [Rainy]: 'rain',
  [Cloudy]: 'cloudy',
  [Storm]: 'storm',
  [Windy]: 'windy',
  [Snowy]: 'snow',
};
/** Opacity of the gloom by day; the night is dark enough. */
const GLOOM = 38;
/** Over all else that lies over the people. */
export const WEATHER_Z = 10_000;
const LIGHTNING_MS = 5000;
const FLAKES = 6;

/**
 * Rounded first because callers pass fractions of a size: a height of 1000 divided by -3 becomes
 * -333.
 */
const between = (low: number, high: number): number => MathUtils.random(Math.round(low), Math.round(high));

/**
 * Shows one weather at a time, held in a Slot. The constructor shows the weather of the moment,
 * and each UpdateWeather event calls show again. The timers for drops, flakes and lightning are
 * owned by the weather's layout and not by this layer.
 */
export class BIZWeatherLayer extends MyNode {
  private readonly baseScale = 0.7;
  private readonly isStreet: boolean;
  private readonly slot = new Slot(this);

  constructor({ venue, width, height }: VenueActor) {
    super();
    this.isStreet = venue.venueType === E_BIZVenueType.Street;
    const margin = this.isStreet ? 0 : 10;
    this.width = width + margin;
    this.height = height + margin;
    this.show(MyServer.sdPlayer.envMgr?.weatherId ?? 0);
    IAsync.on(E_AsyncEvent.UpdateWeather, this, this.show);
  }

  private show(weatherId: number): void {
    const name = PREFABS[weatherId];
    // Cleared before the name is checked, so a weather without a layout leaves an empty sky.
    // Clearing also forgets the path, and a load still on its way no longer matches and is
    // destroyed on arrival.
    this.slot.clear();
    if (!name) return;
    this.slot.show(`weather/${name}`, (weather) => {
      assign(weather, { name: 'weather', zIndex: 1, width: this.width, height: this.height });
      const gloom = weather.child('rain_mask');
      if (gloom) fadeWithNight(gloom, GLOOM, 0, 1);
      if (weatherId === Sunny) fadeWithNight(weather, 255, 0);
      weather.get(ClipPlayer)?.play(undefined, true);
      if (weatherId === Rainy) rain(weather);
      else if (weatherId === Snowy) snow(weather);
      else if (weatherId === Storm) this.performStorm(weather);
    });
  }

  private performStorm(weather: SceneNode): void {
    const { width, height } = weather;
    // A drop every 50 ms that falls for 0.8 seconds makes about 16 in the air at once, and one
    // every 10 ms on the street about 80. Plain rain keeps about 20.
    pour(weather, this.isStreet ? 10 : 50, 0.8, -height, -height / 3);
    const cloud = addCopy(NodeUtils.need(weather, 'yun'), { x: -width / 2, y: -height / 7, scale: this.baseScale, zIndex: 1 });
    const seconds = this.isStreet ? 14 : 18;
    // Out by the full width and back, so the cloud's x stays between -width/2 and width/2. The two
    // relative steps must cancel out, or it would wander off over the rounds.
    forever(cloud, by({ x: width }, seconds), by({ x: -width }, seconds));
    forever(cloud, by({ scaleY: 0.2 }, 0.25), by({ scaleY: -0.2 }, 0.25), 1);
    // Depths in a stroke: bolt 0, cloud 1, glow 2, and the flash over them at 3.
    NodeUtils.need(weather, 'light_mask').zIndex = 3;
    // Nothing strikes on arrival: the first stroke comes after five seconds.
    every(LIGHTNING_MS, weather, () => strike(weather, cloud));
  }
}

const inTheSky = (template: SceneNode, { width, height }: SceneNode): SceneNode =>
  addCopy(template, { x: between(-width / 2, width / 2), y: height / 2 + 10 });

function pour(weather: SceneNode, ms: number, seconds: number, lowest: number, highest: number): void {
  const [water, ring] = ['yu1', 'yu2'].map((name) => NodeUtils.need(weather, name));
  nowAndEvery(ms, weather, () => {
    const drop = inTheSky(water, weather);
    passing(drop, to({ y: between(lowest, highest) }, seconds), () => {
      // The drop is destroyed only after this step, so its position can still be read. Roughly
      // half of the drops leave a ring.
      if (MathUtils.random(1, 100) > 50) passing(addCopy(ring, { x: drop.x, y: drop.y, opacity: 0 }), to({ opacity: 255 }, 0.5), 0.1);
    });
  });
}

function rain(weather: SceneNode): void {
  pour(weather, 100, 2, -weather.height / 3, -weather.height / 6);
  // Sounded once, when the layout arrives, and left out if the weather is not on view then.
  if (weather.activeInHierarchy) AudioMgr.playEffect('weather_rain');
}

function snow(weather: SceneNode): void {
  const { height } = weather;
  const kinds = Array.from({ length: FLAKES }, (_, i) => NodeUtils.need(weather, `xue${i + 1}`));
  nowAndEvery(150, weather, () => {
    const fall = { by: { x: between(-200, 200) }, to: { y: between(-height / 3, -height / 6) }, in: between(6, 10) };
    passing(inTheSky(kinds[between(0, FLAKES - 1)], weather), fall);
  });
}

function strike(weather: SceneNode, cloud: SceneNode): void {
  const { height } = weather;
  once(NodeUtils.need(cloud, 'light'), flare(0.1));
  const bolt = addCopy(NodeUtils.need(weather, 'lightening'), { x: cloud.x, y: cloud.y - cloud.height / 2, zIndex: 0 });
  // The bolt reaches down in 0.1 seconds, then glow and flash start together. Thunder waits until
  // the flash has risen and faded, 0.2 seconds each way, and so comes 0.5 seconds after the stroke
  // began.
  passing(bolt, to({ y: between(-height / 1.5, -height / 3), scaleY: 1.4 }, 0.1), () => {
    passing(addCopy(NodeUtils.need(weather, 'gaoguang'), { x: bolt.x, y: bolt.y, zIndex: 2, opacity: 0 }), flare(0.1));
    once(NodeUtils.need(weather, 'light_mask'), flare(0.2, 180), () => AudioMgr.playEffect('weather_thunder'));
  });
}
