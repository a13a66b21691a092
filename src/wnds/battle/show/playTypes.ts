// What battles with rules of their own show on the ground: circles of light, and the seats of formation defence.
import { MyImage } from '../../../api/nodes/MyImage';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import type { SBDPtLightFormationCircle } from '../../../data/struct_battle';
import type { Sprite } from '../../../engine';
import { E_BattleConfig, E_BattleZIndex, E_BDWorldEvent } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { BDHero } from '../data/actors/BDHero';
import { towards } from '../data/utils/paths';
import type { BattleLogicLayer } from '../layers/BattleLogicLayer';
import { hear, together, type View } from './effects';
import { withPrefab } from './pins';
import { pointTo } from './wayArrow';

/**
 * Draws the ground of two special kinds of battle. For the light circles, `Show` draws an image
 * with a ring for each circle and files it by `uniqId`; progress and completion events find it
 * there, and `Destroy` empties the map. A counter over the battle listens to the same world events
 * on its own, without using that map. The formation view has no listeners: it paints the floors
 * and the free seats once, from the team as it stands when the view is set up.
 */
const event = E_BDWorldEvent;
const { Halo, UnderEffect, UI } = E_BattleZIndex;
const LIGHT = 'images/battle/play_type/light_formation/';
const DEFENSE = 'images/battle/play_type/defense_mode/';

// ---- circles of light ----

interface Circle {
  readonly ground: MyImage;
  /** Fills while the player stands in the circle. */
  readonly ring: Sprite;
  /**
   * Kept by reference, because later handlers read `standTime`, `maxTime` and `complete` from it.
   */
  readonly state: SBDPtLightFormationCircle;
}

const showLightFormation: View = (layer) => {
  const { world } = layer;
  // Keyed by `uniqId`, the id that the update and completion events carry.
  const circles = new Map<number, Circle>();
  // The arrow is made once for each layer. It asks `nearestOpen` for its target, so circles of a
  // later `Show` need no second arrow.
  let hasArrow = false;
  // The ring was added to the ground as a child, so only the ground is destroyed.
  const clear = (): void => {
    for (const { ground } of circles.values()) ground.destroy();
    circles.clear();
  };
  // Leaves out completed circles and sorts the rest by distance from the centre of the view. From
  // (0, 0), a zone at (0, 450) comes before one at (300, 400), which is 500 away. With none open
  // the result is undefined.
  const nearestOpen = (): SBDPtLightFormationCircle['zone'] | undefined => {
    const far = ({ x, y }: { x: number; y: number }): number => Math.hypot(x - world.viewCenterX, y - world.viewCenterY);
    const open = [...circles.values()].map(({ state }) => state).filter(({ complete }) => !complete);
    return open.map(({ zone }) => zone).sort((a, b) => far(a) - far(b))[0];
  };
  hear(layer, event.LightFormationInfo_Show, undefined, () => {
    // Without this, a repeated `Show` would replace the map entries and leave the earlier images
    // on the ground.
    clear();
    for (const state of world.playType.lightFormation?.getCircleValues() ?? []) circles.set(state.uniqId, draw(layer, state));
    if (!hasArrow) pointTo(layer, nearestOpen);
    hasArrow = true;
  });
  hear(layer, event.LightFormationInfo_Update, undefined, (id) => {
    const { ring, state } = circles.get(id) ?? {};
    // The share of the needed time, such as 0.5 for 1.5 of 3, held at 1 when the time runs over.
    // An unknown id gives no ring and changes nothing.
    if (ring && state) ring.fillRange = Math.min(1, state.standTime / state.maxTime);
  });
  hear(layer, event.LightFormationInfo_UpdateComplete, undefined, (id) => circles.get(id)?.ground.setSkin(`${LIGHT}circle_done`));
  hear(layer, event.LightFormationInfo_Destroy, undefined, clear);
};

/** Over the battle: how many of the circles are done. */
const countCircles: View = (layer) =>
  hear(layer, event.LightFormationInfo_Show, undefined, () =>
    withPrefab(layer, 'battle/play_type/light_formation_count', null, (sign) => {
      const formation = layer.world.playType.lightFormation;
      // Reads the counts anew at each call, so the same function serves for the first text and for
      // every completion.
      const show = (): void => fill(sign, { count: `光阵 ${formation?.completeCount}/${formation?.circle.size()}` });
      layer.layers[UI].addChild(sign);
      layer.world.on(event.LightFormationInfo_UpdateComplete, sign, show);
      layer.world.on(event.LightFormationInfo_Destroy, sign, () => void sign.destroy());
      // The events bring only later changes; this call writes the starting count.
      show();
    }),
  );

function draw(layer: BattleLogicLayer, state: SBDPtLightFormationCircle): Circle {
  const { x, y, circle } = state.zone;
  // The zone has a radius and the images need a diameter: 60 becomes 120. A zone without a circle
  // gives size 0.
  const size = 2 * (circle?.r ?? 0);
  const ground = new MyImage(`${LIGHT}circle`).pos(x, y);
  const progress = new MyImage(`${LIGHT}circle_ring`);
  for (const one of [ground, progress]) assign(one, { width: size, height: size });
  const ring = progress.sysImage;
  // A range of 0 keeps the ring empty until the first update sets its share.
  assign(ring, { mode: 'filled', fill: 'radial', fillStart: 0.25, fillRange: 0 });
  ground.addChild(progress, 1);
  layer.layers[Halo].addChild(ground);
  return { ground, ring, state };
}

export const ShowPlayType_LightFormation = together(showLightFormation, countCircles);

// ---- formation defence ----

/** Heroes stand on their seats, not around them. */
const FEET = -50;
const INNER_SEATS = 4;

export const ShowPlayType_Chapter: View = (layer) => {
  if (!layer.world.bossBattle?.param.fms.inFormationDefenseMode) return;
  const { heroMgr } = MyServer.sdPlayer;
  const team = heroMgr.getHeroTeam(heroMgr.onBattleTeam);
  // `depth` orders the images within one layer: the outer floor at 1, the inner floor at 2 and the
  // seats at 3.
  const add = (name: string, x: number, y: number, depth: number): void => {
    layer.layers[UnderEffect].addChild(new MyImage(DEFENSE + name).pos(x, y + FEET), depth);
  };
  const isOpen = (seat: number): boolean => heroMgr.getBattleTeamSiteStatus(seat) > 0;
  // The last inner seat, index 3, decides for the whole outer ring: unless it is open, neither the
  // second floor nor any outer seat is drawn.
  const hasOuterSeats = isOpen(INNER_SEATS - 1);
  add('floor_1', 0, 0, 2);
  if (hasOuterSeats) add('floor_2', 0, 18, 1);
  for (const [seat, angle] of BDHero.BATTLE_HERO_FORMATION_POS_RADIAN_NINE.entries()) {
    const isInner = seat < INNER_SEATS;
    // Skips outer seats while their ring is hidden, and open seats that hold a hero. A seat that
    // isn't open is still drawn, even if the team lists a hero for it. A missing hero and id 0
    // both count as empty.
    if ((!isInner && !hasOuterSeats) || (isOpen(seat) && (team?.getHero(seat) ?? 0) > 0)) continue;
    const { HeroHoldTheLineDistance_9_Near: near, HeroHoldTheLineDistance_9_Far: far } = E_BattleConfig;
    const { x, y } = towards({ x: 0, y: 0 }, angle, isInner ? near : far);
    // `circle_2` marks an open seat that is free, `circle_1` one that isn't open.
    add(isOpen(seat) ? 'circle_2' : 'circle_1', x, y, 3);
  }
};
