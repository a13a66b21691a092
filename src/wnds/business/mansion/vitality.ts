// A customer has brought vitality: it flies from his head to the desk, and counts when it is there.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { MathUtils } from '../../../api/math/MathUtils';
import { Label } from '../../../api/nodes/label/Label';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import type { CustomerActor } from '../../../data/struct_business';
import { animate, type Point, type SceneNode, type Vector2 } from '../../../engine';
import { E_AsyncEvent, E_BIZWorldEvent, E_BIZZIndex, E_ResId, E_SyncEvent } from '../../../shared/enums';
import { resIcon } from '../../utils/GameIconUtils';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';

/**
 * Seven icons leave 0.1 s apart, so the last starts after 6 * 0.1 = 0.6 s and, with 0.8 s in the
 * air, arrives at 1.4 s. LANDED_MS has to change together with these three numbers.
 */
const ICONS = 7;
const BETWEEN_S = 0.1;
const FLIGHT_S = 0.8;
/** When the last icon lands. */
const LANDED_MS = 1400;
const ARC = 168;

/**
 * Each gain sends the same amount twice, first as added and after LANDED_MS as -added, so that the
 * two cancel out. An asked of 0 still lets the icons fly, but changes no number and shows no
 * label.
 */
export function listenCustomerSkill(scene: BIZBaseLayer): void {
  const layer = scene.layers[E_BIZZIndex.OverActor];
  const top = 2 * scene.venueActor.height + 1;
  scene.venueActor.world.on(E_BIZWorldEvent.CustomerSkillAddVitality, scene, (actor: CustomerActor, asked: number, added: number) => {
    // While the scene is hidden there is no desk to fly to. Icons and label are then left out, but
    // the pair of events is still sent.
    const desk = scene.activeInHierarchy ? findDesk(layer) : null;
    const from = { x: actor.x, y: actor.y + actor.height };
    if (desk) for (let i = 0; i < ICONS; i++) fly(layer, from, desk, i * BETWEEN_S, top);
    if (!asked) return;
    IAsync.dispatch(E_AsyncEvent.ShowHuoLiUpdateDelay, added);
    const land = (): void => {
      IAsync.dispatch(E_AsyncEvent.ShowHuoLiUpdateDelay, -added);
      if (desk) showGain(layer, desk, asked, top + 1);
    };
    ITimer.once(LANDED_MS, scene, land, null, undefined, false);
  });
}

/**
 * Whoever has the desk pushes its node into the array during the dispatch, so the first entry can
 * be read right after it. The result is null when nobody answered or the node is no longer valid.
 */
function findDesk(layer: SceneNode): Vector2 | null {
  const answer: SceneNode[] = [];
  ISync.dispatch(E_SyncEvent.GetAccreditedDeskPosNode, answer);
  const [desk] = answer;
  return desk?.isValid ? NodeUtils.coverNodePos(desk, layer, { x: -36, y: 3 - 0.3 * desk.height }) : null;
}

function fly(layer: SceneNode, { x, y }: Point, to: Point, delay: number, z: number): void {
  const icon = new MyImage(resIcon(E_ResId.Vitality));
  // The side is chosen once for each icon and used for both bends of its curve, so that the path
  // doesn't cross over the customer's head.
  const side = MathUtils.random(0, 1) ? 1 : -1;
  const aside = (): number => x + side * (20 + MathUtils.random(0, 10));
  layer.addChild(icon.pos(x, y), z);
  // The icon waits out its delay at opacity 1, all but invisible, and is shown fully only when it
  // sets off.
  animate(icon, [
    { set: { scale: 0.7, opacity: 1 } },
    delay,
    { set: { opacity: 255 } },
    { curve: [{ x: aside(), y }, { x: aside(), y: y + ARC }, to], in: FLIGHT_S },
    { to: { opacity: 0, scale: 0.3 }, in: 0.1 },
    () => icon.destroy(),
  ]);
}

function showGain(layer: SceneNode, { x, y }: Point, count: number, z: number): void {
  const label = new Label(`+${count}`, 0xffffff, 32, 3, 0);
  layer.addChild(label.pos(x, y), z);
  animate(label, [{ by: { y: 16.8 }, in: 0.618, ease: 'expoOut' }, () => label.destroy()]);
}
