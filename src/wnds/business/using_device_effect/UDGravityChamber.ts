// The devices of the gravity chamber in use.
import { MathUtils } from '../../../api/math/MathUtils';
import { SortUtils } from '../../../api/utils/SortUtils';
import type { CustomerActor } from '../../../data/struct_business';
import { E_BIZDeviceType } from '../../../shared/enums';
import { BIZCustomer_Venue } from '../data/customer/venue/BIZCustomer_Venue';
import { addImage, by, passing, point, swing, times, to } from '../scenery/props';
import { type DeviceUse, deviceOnly, onDevice, type Performances, stayVisible } from './DeviceUse';
import { SKIPPING } from './extraPerform';
import { playSound } from './playSound';

/**
 * Maps device types to performances, most of which place the figure by the size of the device's
 * node, because the running devices start it at one end and `extraPerform` then walks it to the
 * other. Some devices only move themselves and show no separate action here. The helpers below the
 * table add belts, spikes, wind and bullets through the `DeviceUse` they are given. Whether the
 * launcher fires is remembered per customer between uses, outside the use itself.
 */
const t = E_BIZDeviceType;
const SPIKES = 13;
/** So many of them stand behind the runner. */
const FAR_SPIKES = 7;
const UPRIGHT = { angle: 0 };

export const UDGravityChamber: Performances = {
  [t.ControlTable]: stayVisible,
  [t.EnergyCabin]: deviceOnly((use) => use.move(use.parts[0], { scale: 1 }, { set: { scale: 0 } }, to({ scale: 1 }, 0.5)), {
    effects: cabinMove,
  }),
  [t.SimulatorCabin]: deviceOnly(simCabinMove, { entry: 0 }),
  [t.ExerciseArea]: onDevice(SKIPPING, {
    entry: 1,
    // About half of the customers get the other exercise. The chosen name is merged into the
    // config before `at` runs, so both `at` and the rope in `extraPerform` can go by it.
    choose: ({ node }) => ({ zIndex: node.zIndex, animationName: MathUtils.random(1, 100) > 50 ? '19_Fuwocheng' : SKIPPING }),
    at: ({ config, node }) => (config.animationName === SKIPPING ? point(0, 55) : point(-15, node.height / 2 - 10)),
  }),
  [t.BalanceWood]: onDevice('21_Zougangsi', {
    entry: 0,
    zIndex: 1,
    scaleX: -1,
    at: ({ node }) => point(node.width / 4, node.height / 2 + 50),
  }),
  [t.WindArea]: onDevice('17_Jiannanzoulu', {
    entry: 0,
    zIndex: 1,
    at: ({ node }) => point(20 - node.width / 2, node.height / 8),
    effects: (use) => [duciShow(use), windShow(use)],
  }),
  [t.ChasingArea]: onDevice('02_Run', {
    entry: 0,
    zIndex: 1,
    scaleX: -1,
    at: ({ node }) => point(node.width / 4 + 10, node.height / 2 + 50),
    effects: chasingAreaShow,
  }),
  [t.Launcher]: onDevice('15_Qianshouguanyin', {
    entry: 1,
    at: ({ node }) => point(0, node.height / 2),
    choose: ({ node }) => ({ zIndex: node.zIndex + 0.5 }),
    // The turn is decided once, as the use begins; if it is not his turn, no volley is scheduled
    // for the whole use.
    effects: (use) => isTurnToFire(use.actor) && use.repeat(1000, () => launchBullet(use)),
  }),
};

function cabinMove(use: DeviceUse): void {
  // The rocking waits a second, whereas the first part of the cabin needs half a second to grow to
  // full size.
  use.after(1000, () => use.loop(use.node, UPRIGHT, swing({ angle: -5 }, UPRIGHT, 0.15), swing({ angle: -5 }, UPRIGHT, 0.1)));
}

function simCabinMove(use: DeviceUse): void {
  use.loop(use.node, UPRIGHT, swing({ angle: -2 }, UPRIGHT, 0.05));
}

function chasingAreaShow(use: DeviceUse): void {
  use.addAni(use.node, `lvdai_${use.level}`, 80, { y: use.node.height / 2 });
}

function duciShow(use: DeviceUse): void {
  // The digits in the node's name select the names of its spikes: a name that starts with
  // `fengchang3-` leads to `ci3-1` up to `ci3-13`.
  const [, set] = /^fengchang(\d+)-/.exec(use.node.name) ?? [];
  for (let k = 1; k <= SPIKES; k++) {
    const spike = use.node.child(`ci${set}-${k}`);
    // The customer has zIndex 1 here. Spike 7 gets 0.7 and lies behind him, spike 8 gets 1.8 and
    // lies in front.
    if (spike) spike.zIndex = 0.1 * k + (k > FAR_SPIKES ? 1 : 0);
    // One cycle lasts a second: 0.1 to sink, 0.6 down, 0.1 to rise and 0.2 standing.
    use.loop(spike, { scaleY: 1 }, to({ scaleY: 0 }, 0.1), 0.6, to({ scaleY: 1 }, 0.1), 0.2);
  }
}

function windShow(use: DeviceUse): void {
  const fan = use.node.child('fengchang-wind');
  if (fan) use.addAni(use.node, 'wind', 150, { x: fan.x, y: fan.y + fan.height / 2 });
}

/** Whether the launcher fired at a customer's last use, and when that began: a use that is only shown anew is the same one. */
const tempStoreShowNum = new WeakMap<CustomerActor, { readonly since: number | undefined; readonly fires: boolean }>();

/**
 * Flips the answer whenever the start time differs from the remembered one, beginning with true.
 * Uses that began at 100, again 100 and then 250 give true, true and false, so showing a use anew
 * does not cost the customer his turn.
 */
function isTurnToFire(actor: CustomerActor): boolean {
  const since = BIZCustomer_Venue.getUseDevice(actor)?.startUseTime;
  const last = tempStoreShowNum.get(actor);
  const fires = last && last.since === since ? last.fires : !last?.fires;
  tempStoreShowNum.set(actor, { since, fires });
  return fires;
}

function launchBullet(use: DeviceUse): void {
  const launcher = use.entry(0);
  if (!launcher) return;
  // Each volley has at least one long and one short shot; the third is drawn at random, and
  // shuffling hides which is which.
  const isLong = [true, false, MathUtils.random(0, 1) > 0];
  SortUtils.shuffle(isLong);
  for (const [j, long] of isLong.entries()) {
    const placing = { x: MathUtils.random(-70, -60), y: MathUtils.random(40, 65), angle: 10, scale: 0.8, opacity: 0 };
    const bullet = addImage(launcher, `images/dynamic_icon/device_extra/bullet_${use.level}`, placing);
    // Bullets stay invisible until their turn, 0.1 seconds apart. Both kinds cross 500 units a
    // second sideways; the short one merely stops after half the way.
    passing(bullet, 0.1 * j, to({ opacity: 255 }, 0.01), long ? by({ x: -100, y: -20 }, 0.2) : by({ x: -50, y: -20 }, 0.1));
  }
  use.move(launcher, UPRIGHT, times(3, swing({ angle: -1 }, { angle: 1 }, 0.1)));
  playSound('fashezhuangzhi');
}
