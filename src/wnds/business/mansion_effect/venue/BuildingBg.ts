// The front of the house: its three parts, the plaza, and what each skin adds to it. They follow the halls that look open.
import { IAsync } from '../../../../api/event/IAsync';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import type { SceneNode } from '../../../../engine';
import { E_AsyncEvent, E_BIZVenueType } from '../../../../shared/enums';
import { followTheNight } from '../../scenery/night';
import { forever, Slot, to } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils, moveTo, type SkinDir } from '../MansionEffectUtils';

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const PLAZA_DY = 390;
const TO_PLAZA_MS = 200;

const isOpen = (hall: E_BIZVenueType): boolean => MansionEffectUtils.isVenueShowOpen(hall);
/**
 * One hall of the two is enough to open the floor; the third floor below works the same way.
 */
const hasSecondFloor = (): boolean => isOpen(GravityChamber) || isOpen(AbilityChamber);
const hasThirdFloor = (): boolean => isOpen(Bathroom) || isOpen(TherapyRoom);

/** When the parts look open, from the ground up. */
const PARTS: readonly (() => boolean)[] = [
  () => isOpen(FightHall) && MansionEffectUtils.isPlazaBuilt(),
  hasSecondFloor,
  () => isOpen(FightHall),
];

/** Pictures of one skin alone, by node, and when they show. */
const EXTRAS: readonly (readonly [dir: SkinDir, name: string, isShown: () => boolean])[] = [
  ['def', 'vegetation_2_lock', () => !hasSecondFloor()],
  ['def', 'vegetation_2_open', hasSecondFloor],
  ['def', 'vegetation_3_lock', () => !hasThirdFloor()],
  ['def', 'vegetation_3_open', hasThirdFloor],
  ['dragon_boat', 'dragon_1_open', hasThirdFloor],
  ['dragon_boat', 'dragon_2_open', hasThirdFloor],
  ['dragon_boat', 'dragon_3_open', hasThirdFloor],
];

/**
 * Sets up the front on a freshly placed map. Plaza, parts and extras register their own updates on
 * their nodes, so later openings and skin changes need no second call of `init`.
 */
export class BuildingBg {
  static init(map: SceneNode): void {
    showPlaza(NodeUtils.need(map, 'plaza'));
    // The position in `PARTS` gives the node name: entry 0 drives `mansion_1_lock` and
    // `mansion_1_open`, entry 2 drives `mansion_3_lock` and `mansion_3_open`. Reordering the list
    // would tie the conditions to the wrong floors.
    for (const [i, isDue] of PARTS.entries()) showPart(NodeUtils.need(map, 'building_bg'), `mansion_${i + 1}`, isDue);
    showExtras(NodeUtils.need(map, 'top_bg/uis'));
    followTheNight(NodeUtils.need(map, 'night_lights'));
    // Each lantern swings between 5 and -5 degrees, and each takes 0.1 longer per half swing than
    // the one before it (1.4, 1.5, 1.6), so they drift out of step.
    for (const [i, lantern] of NodeUtils.need(map, 'venue_font_max').children.entries())
      forever(lantern, to({ angle: 5 }, 1.4 + 0.1 * i, 'sineInOut'), to({ angle: -5 }, 1.4 + 0.1 * i, 'sineInOut'));
    for (const hall of [GravityChamber, AbilityChamber, Bathroom, TherapyRoom]) {
      const light = NodeUtils.need(map, `venue_light/floor_light_${hall}`);
      if (isOpen(hall)) followTheNight(light);
      else light.active = false;
    }
  }
}

/** One that is built before the player's eyes is shown to him. */
function showPlaza(plaza: SceneNode): void {
  // Read before `showWhen` is set up, so it records whether the plaza was still missing when the
  // map was made. A plaza that already stood gets no camera move.
  let isNew = !MansionEffectUtils.isPlazaBuilt();
  const present = (built: SceneNode): void => {
    if (!isNew) return;
    // Cleared at the first showing, so that a later load of the plaza, for instance in another
    // skin, does not move the view again.
    isNew = false;
    const floor = NodeUtils.need(built, 'door_floor');
    MansionEffect.gotoTargetNode(floor, 0, PLAZA_DY, TO_PLAZA_MS);
    MansionEffectUtils.sweep(floor, 0.08);
  };
  MansionEffect.showWhen(plaza, MansionEffectUtils.isPlazaBuilt, () => MansionEffectUtils.loadSkinPrefab(plaza, 'plaza', present));
}

function showPart(facade: SceneNode, name: string, isDue: () => boolean): void {
  const [lock, open] = ['lock', 'open'].map((state) => NodeUtils.need(facade, `for_show/${name}_${state}`));
  lock.active = !isDue();
  // The lock picture is fetched only while the part is shut; a part that is open from the start
  // never asks for it.
  if (lock.active) MansionEffect.loadDynamicSprite(lock, `mansion/${lock.name}`);
  MansionEffect.showWhen(facade, isDue, () => {
    lock.active = false;
    open.active = true;
    MansionEffectUtils.followSkin(open, (dir) => {
      // The prefab holds a node of the same name under `bg_<skin>`, and the open picture takes its
      // place from there, since the skins differ in layout.
      moveTo(open, NodeUtils.getChildByName(facade, `bg_${dir}/${open.name}`));
      // Only the default skin has no folder of its own: `mansion/mansion_2_open` for `def`,
      // `mansion/skin_dragon_boat/mansion_2_open` for `dragon_boat`.
      MansionEffect.loadDynamicSprite(open, `mansion${dir === 'def' ? '' : `/skin_${dir}`}/${open.name}`);
    });
  });
}

function showExtras(uis: SceneNode): void {
  const pipe = new Slot(NodeUtils.need(uis, 'pipe'));
  // Kept in the order of `EXTRAS`, because `refresh` pairs nodes and rows by index.
  const nodes = EXTRAS.map(([, name]) => NodeUtils.need(uis, name));
  const refresh = (): boolean => {
    const skin = MansionEffectUtils.getSkinDir();
    if (skin === 'def') pipe.show('business/mansion/skin/def/pipe');
    else pipe.clear();
    for (let i = 0; i < EXTRAS.length; i++) {
      const [dir, name, isShown] = EXTRAS[i];
      const shows = dir === skin && isShown();
      // This must come before `active` is set, as it reads the old state: the picture is requested
      // only when a node goes from hidden to shown, not at each refresh.
      if (shows && !nodes[i].active) MansionEffect.loadDynamicSprite(nodes[i], `mansion/skin_${dir}/${name}`);
      nodes[i].active = shows;
    }
    return false;
  };
  IAsync.on(E_AsyncEvent.MansionSkinUpdate, uis, refresh);
  MansionEffect.listenUpdate(uis, refresh);
}
