// The devices of the fighting hall in use.
import { Skeleton } from '../../../api/nodes/ani/Skeleton';
import { SceneNode } from '../../../engine';
import { E_BIZDeviceType } from '../../../shared/enums';
import { point, put, swing } from '../scenery/props';
import { type DeviceUse, onDevice, type Performances, stayVisible } from './DeviceUse';
import { bySeat, spots } from './spots';
import { UDPosUtils } from './UDPosUtils';

/**
 * Maps device types to performances: the action a customer's figure plays, the entry of the device
 * it is tied to, and where it stands for its seat. Plain fields end up in the config of the use,
 * while functions such as `at` and `choose` are run for each use with its level, seat and node.
 * The forge goes further and swaps part of the device for an animated one while it is in use.
 */
const t = E_BIZDeviceType;
const [STRIKING, SITTING] = ['04_Duanti', '23_Sit'];

export const UDFightingHall: Performances = {
  [t.BoxingRing]: onDevice(STRIKING, {
    entry: 0,
    at: spots([2.7, 1.1, 26], [1.3, 1.9, 26]),
    // Seat 0 is drawn in front with zIndex 2; seat 1 is mirrored and drawn behind it, so the two
    // boxers look opposite ways.
    choose: ({ seat }) => ({ scaleX: seat ? -1 : 1, zIndex: seat ? 1 : 2 }),
  }),
  [t.WoodenDummy]: onDevice(STRIKING, {
    entry: 0,
    isChild: false,
    sortInVenue: true,
    showShadow: true,
    scaleX: -1,
    actionTime: 1.6,
    at: spots([1.8, 3.1, 0]),
    effects: (use) => use.loop(use.node, { angle: 0 }, swing({ angle: 1.5 }, { angle: 0 }, 0.1), 0.3),
  }),
  [t.Sandbag]: onDevice(STRIKING, { entry: 0, showShadow: true, scaleX: -1, at: spots([1.2, 2.5, 0], [2.8, 2.5, 0]), choose: bySeat }),
  [t.MeditationMat]: onDevice(SITTING, { entry: 0, showShadow: true, at: spots([1.2, 1.5, -8], [2.9, 1.5, -8]), choose: bySeat }),
  [t.Barbell]: onDevice('15_Qianshouguanyin', { entry: 0, actionTime: 0.4, at: spots([2, 1.6, 38]) }),
  [t.RunningMachine]: onDevice('02_Run', { entry: 0, at: spots([2.3, 0.75, 17], [2.3, 2.3, 17]), choose: bySeat }),
  [t.Bicycle]: onDevice('02_Run', { entry: 0, actionTime: 0.6, at: spots([2.6, 0.75, 40], [2.6, 2.3, 40]), choose: bySeat }),
  [t.Sofa]: onDevice(SITTING, {
    // Two neighbours share an entry: seats 0 and 1 give 0, seats 2 and 3 give 1.
    entry: (seat) => seat >> 1,
    scaleX: -1,
    choose: bySeat,
    // Level 1, seat 2 reads the third pair of the first row, so x is -65 and y is 110.
    at: ({ level, seat }) => UDPosUtils.getFHSofaPos(level, seat),
  }),
  [t.VIPSofa]: onDevice(SITTING, { entry: 0, scaleX: -1, at: ({ level, seat }) => UDPosUtils.getFHVipSofa(level, seat), choose: bySeat }),
  // Each of the two forges is an anvil and the hammer above it.
  [t.StrengthenMachine]: onDevice(STRIKING, {
    // Anvils have the even entries and hammers the odd ones, so seat 1 works at entry 2 under the
    // hammer at entry 3.
    entry: (seat) => 2 * seat,
    isChild: false,
    zConnectOffset: 0.5,
    at: () => point(0, 16),
    // `addHolder` lets the figure follow the z-index of the anvil, 0.5 above it, only if this id
    // is set and the figure stands beside the device.
    choose: ({ device }) => ({ zConnectDeviceId: device.device.config.id }),
    effects: duantiExtraPerform,
  }),
  [t.WelcomeDesk]: stayVisible,
  [t.WelcomeMat]: stayVisible,
  [t.DrinksMachine]: stayVisible,
  [t.SnacksTable]: stayVisible,
};

/** A hammer on bones takes the place of the one that hangs still. */
function duantiExtraPerform(use: DeviceUse): void {
  const { node, seat, layer } = use;
  const part = use.entry(2 * seat + 1);
  if (!part || !node.parent) return;
  // The new hammer is a sibling of the anvil, so its offset is added to the anvil's own position.
  const hammer = use.keep(put(node.parent, new SceneNode('hammer'), { x: node.x - 41, y: node.y + 57 }));
  layer.renderSort.keep(hammer, part.zIndex);
  use.change(part, { active: false });
  // The bones arrive later and may be null, in which case the hammer node stays empty. Seat 0
  // loads the art that ends in 1.
  Skeleton.createAsync(`device/duantiji/Chui_0${seat + 1}`, (bones) => bones && put(hammer, bones).play(STRIKING), hammer);
}
