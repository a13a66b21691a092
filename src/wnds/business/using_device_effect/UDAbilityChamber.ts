// The devices of the ability chamber in use.
import { MathUtils } from '../../../api/math/MathUtils';
import { random } from '../../../engine';
import { E_BIZDeviceType } from '../../../shared/enums';
import { addAni, bob, by, point, times, to } from '../scenery/props';
import { type DeviceUse, deviceOnly, onDevice, type Performance, type Performances } from './DeviceUse';
import { onPad } from './extraPerform';
import { playSound } from './playSound';
import { UDPosUtils } from './UDPosUtils';

const t = E_BIZDeviceType;
const STRIKING = '04_Duanti';
/** No name stands for the last action of the figure. */
const ANY = '';

/**
 * Measured from the node's anchor, in the node's own height, so it suits nodes of any size.
 */
const inTheMiddle: Performance['at'] = ({ node }) => point(0, node.height / 2);

/**
 * Where no entry is given, the use belongs to the node of the customer's own seat.
 */
export const UDAbilityChamber: Performances = {
  [t.PowerStrengthen]: onDevice('23_Sit', {
    zIndex: 1,
    at: ({ level }) => UDPosUtils.getPowerStrengthenPos(level),
    // The parts are stacked from 2 upward in their stored order, above the figure at 1.
    effects: ({ parts }) => parts.map((part, i) => (part.zIndex = 2 + i)),
  }),
  [t.FlashMove]: onDevice(ANY, { entry: 0, scaleX: -1, at: ({ node, level }) => onPad(node, level) }),
  [t.SpiritPractice]: onDevice(STRIKING, { at: inTheMiddle, effects: spiritMoveItem }),
  [t.TransformCabin]: deviceOnly(transformAnime),
  [t.ElectricityTool]: onDevice(STRIKING, { entry: 1, at: inTheMiddle, effects: (use) => use.repeat(1000, () => electricShockAnime(use)) }),
  [t.FlamePractice]: onDevice(STRIKING, {
    entry: 0,
    scaleX: -1,
    at: ({ level }) => UDPosUtils.getFlamePracticePos(level),
    effects: callFlameDevil,
  }),
  [t.IcePractice]: onDevice(ANY, {
    entry: 0,
    // Seat 0 lies at 1 and seat 1 at 2, so a later seat covers an earlier one.
    choose: ({ seat }) => ({ zIndex: seat + 1 }),
    // Every seat after the first shares the second position.
    at: ({ level, seat }) => UDPosUtils.getIcePracticePos(level, Math.min(seat, 1)),
  }),
};

function spiritMoveItem(use: DeviceUse): void {
  // The items hang on the entry after the seat's own. If there is none, nothing moves.
  for (const [k, item] of (use.entry(use.seat + 1)?.children ?? []).entries()) {
    const { y } = item;
    const hover = times(10, bob(-MathUtils.random(10, 20), 0.5));
    // The y read beforehand is both the last step and the pose of rest, so an item caught in the
    // air returns to its place when the use ends. The wait grows with k: none for the first item,
    // 0.6 to 1.2 seconds for the third.
    use.move(item, { y }, (0.3 + 0.3 * random()) * k, by({ y: MathUtils.random(40, 100) }, 1), hover, to({ y }, 1));
  }
}

function transformAnime(use: DeviceUse): void {
  // One round takes 1.5 + 0.15 + 0.2 + 0.15 = 2 seconds, mostly standing still.
  use.loop(use.node, { angle: 0 }, 1.5, to({ angle: -5 }, 0.15), to({ angle: 5 }, 0.2), to({ angle: 0 }, 0.15));
  use.addAni(use.node, 'bian_shen', 618, { ...UDPosUtils.getTransformGlowPos(use.level), zIndex: -1 });
}

function electricShockAnime(use: DeviceUse): void {
  // The sound waits for the animation and is left out if none came.
  const done = (ani: unknown): unknown => ani && playSound('dianjizhuangzhi');
  addAni(use.node, 'device/electric_shock', 80, UDPosUtils.getShockPos(use.level), { isOnce: true, isWanted: () => !use.isOver, done });
}

function callFlameDevil(use: DeviceUse): void {
  const [devil] = use.parts;
  // The former value of active is noted and put back at the end of the use. Without a first part,
  // both calls do nothing.
  use.change(devil, { active: true });
  // Unseen for 2 seconds, then fading in over 3, so fully visible after 5. At the end of the use
  // the opacity goes back to 0.
  use.move(devil, { opacity: 0 }, { set: { opacity: 0 } }, 2, to({ opacity: 255 }, 3));
}
