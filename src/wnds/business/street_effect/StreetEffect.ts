// What moves in the street: the night with its lamps, a little show at each shop, and the aircraft overhead. It decides nothing,
// and all of it ends with the scene.
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { Building, StreetMgr } from '../../../data/struct';
import { SceneNode } from '../../../engine';
import { E_BIZZIndex } from '../../../shared/enums';
import { onChange } from '../../kit/follow';
import { isOpen } from '../../utils/shopStage';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';
import { followTheNight, MANSION_NIGHT_MASK_DURATION } from '../scenery/night';
import { addAni, blink, every, forever, loadPrefab, nowAndEvery, once, passing, put, swing, times, to } from '../scenery/props';
import { showShops } from './shopShows';

/** A shop's lights come on when its opening has been celebrated. */
const LIGHTS_AFTER_MS = 1500;
const MASK_Y = 125;
const BAR_LAMPS = [
  [10, -10],
  [20, -20],
  [-30, 0],
];
/** From where to where, and where the engines burn. Flights take turns. */
const FLIGHTS = [
  {
    from: { x: -1200, y: -660 },
    goal: { x: 1200, y: 660 },
    scale: 1,
    fires: [
      [-110, -5],
      [25, -95],
    ],
  },
  {
    from: { x: 1200, y: 1320 },
    goal: { x: -1200, y: 0 },
    scale: -1,
    fires: [
      [-15, 70],
      [118, -15],
    ],
  },
];

/** In the order in which they lie over the houses and the people. */
export enum E_StreetZ {
  Skate = 1,
  Player = 2,
  Train = 3,
  Mask = 4,
  Lights = 5,
}

export class StreetEffect {
  /** Over all that is sorted by depth, below the marks of the shops. */
  readonly cover = new SceneNode('street_cover');

  static init(scene: BIZBaseLayer): void {
    new StreetEffect(scene);
  }

  private constructor(readonly scene: BIZBaseLayer) {
    scene.addChild(this.cover, E_BIZZIndex.ActorCover + 0.5);
    this.overlay('night_mask', E_StreetZ.Mask, showFronts);
    this.overlay('light_effect', E_StreetZ.Lights, showLights, moveLights);
    showShops(this);
    let flights = 0;
    nowAndEvery(E_Timer.Minute, scene, () => fly(scene.layers[E_BIZZIndex.OverActor], flights++ % FLIGHTS.length));
  }

  find(name: string): SceneNode {
    return NodeUtils.need(this.scene.layers[E_BIZZIndex.ActorCover], name);
  }

  /** Once: now if the shop is open, else so long after it has opened. */
  whenOpen(shop: number, start: () => unknown, delayMs = 0): void {
    if (isOpen(shop)) return void start();
    let isStarted = false;
    const look = (): void => {
      if (isStarted || !isOpen(shop)) return;
      isStarted = true;
      if (delayMs) ITimer.once(delayMs, this.cover, start);
      else start();
    };
    onChange(this.cover, look, Building, StreetMgr);
  }

  private overlay(name: string, zIndex: E_StreetZ, show: (node: SceneNode) => void, move?: (node: SceneNode) => void): void {
    loadPrefab(`business/street/${name}`, this.cover, (node) => {
      followTheNight(put(this.cover, node, { y: MASK_Y, zIndex }), MANSION_NIGHT_MASK_DURATION);
      const draw = (): void => show(node);
      onChange(node, () => ITimer.once(LIGHTS_AFTER_MS, node, draw), Building, StreetMgr);
      draw();
      move?.(node);
    });
  }
}

function showFronts(mask: SceneNode): void {
  for (const front of mask.children) {
    const [state, shop] = front.name.split('_');
    if (!Number(shop)) continue;
    front.active = isOpen(Number(shop)) === (state === 'unlock');
    if (front.active) Loader.loadDynamicSprite(front, `images/business/night_effect/${front.name}`);
  }
}

function showLights(lights: SceneNode): void {
  for (const light of lights.children) light.active = isOpen(Number.parseInt(light.name, 10));
}

function moveLights(lights: SceneNode): void {
  const flicker = (name: string, ms: number, count: number): void => {
    const light = NodeUtils.need(lights, name);
    every(ms, light, () => once(light, times(count, blink(0.1))));
  };
  flicker('4_board_light', 15_000, 4);
  flicker('5_screen', 10_000, 2);
  barLightEffect(lights);
}

function barLightEffect(lights: SceneNode): void {
  for (const [i, [first, second]] of BAR_LAMPS.entries())
    forever(NodeUtils.need(lights, `2_light_${i + 1}`), swing({ angle: first }, { angle: second }, 2));
}

function fly(sky: SceneNode, turn: number): void {
  const { from, goal, scale, fires } = FLIGHTS[turn];
  loadPrefab('business/street/aircraft_node', sky, (craft) => {
    put(sky, craft, { ...from, zIndex: 999, scale: 0.35 });
    assign(NodeUtils.need(craft, `aircraft_${turn + 1}`), { active: true, zIndex: 3 });
    NodeUtils.need(craft, 'aircraft_shadow').scale = scale;
    for (const [i, [x, y]] of fires.entries()) addAni(craft, 'street_prop/aircraft_fire', 150, { x, y, scale, zIndex: i + 1 });
    passing(craft, to(goal, 8));
  });
}
