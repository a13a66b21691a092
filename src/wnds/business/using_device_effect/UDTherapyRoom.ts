// The devices of the therapy room in use.
import { stopMotions } from '../../../engine';
import { E_BIZDeviceType } from '../../../shared/enums';
import { blink, bob, once, point, swing, to } from '../scenery/props';
import { type DeviceUse, deviceOnly, onDevice, type Performances, stayVisible } from './DeviceUse';
import { SCANNER_RINGS, UDPosUtils } from './UDPosUtils';

/**
 * Maps device types to performances whose effects move parts of the device itself, such as the
 * needle, the scanner's rings or the lights. Parts are found by their index among the children, so
 * the order of children in the device's scene matters. Needle and rings outlive a use by a short
 * return to rest, which is why a new use first stops what still moves them.
 */
const t = E_BIZDeviceType;
const SITTING = '23_Sit';
const UPRIGHT = { angle: 0 };
const LIT = { opacity: 255 };

export const UDTherapyRoom: Performances = {
  [t.AcupunctureBed]: onDevice('20_Zhenjiu', {
    at: ({ level }) => UDPosUtils.getAcupuncturePos(level),
    // The level 5 bed has its own angle, just as `getAcupuncturePos` gives it its own position.
    choose: ({ level }) => ({ angle: level === 5 ? 20 : 15 }),
    effects: needleAnimation,
  }),
  [t.MassageChair]: onDevice(SITTING, {
    zIndex: 1,
    // The height matters only at level 2, where y is 1.25 times it: a height of 60 gives 75.
    at: ({ level, node }) => UDPosUtils.getMassageChairPos(level, node.height),
    effects: massageChairShake,
  }),
  [t.WashPool]: onDevice(SITTING, { isMask: true }),
  [t.SupplyDepot]: stayVisible,
  [t.Scanner]: onDevice('00_Idle', { zIndex: 1, scaleX: -1, at: () => point(70, -15), effects: scanAnimation }),
  [t.RecoveryCabin]: deviceOnly(scanShakeAnime),
  [t.PhototherapyEquipment]: deviceOnly((use) => [lightDoor(use), dnaAnimation(use)]),
};

function needleAnimation(use: DeviceUse): void {
  const needle = use.parts[2]?.children[0];
  if (!needle) return;
  // The return started by the previous use takes half a second and would otherwise pull against
  // the new loop.
  stopMotions(needle);
  use.loop(needle, {}, to({ angle: -15 }, 0.15), to(UPRIGHT, 0.2));
  use.atEnd(() => once(needle, to(UPRIGHT, 0.5)));
}

function scanAnimation(use: DeviceUse): void {
  // The third and fourth parts pair up by index with `SCANNER_RINGS`: the far half rests at
  // 86.016, the near one at 55.44.
  const rings = use.parts.slice(2, 4);
  // The customer has zIndex 1, so the near half passes in front of him.
  if (rings[1]) rings[1].zIndex = 2;
  for (const [i, ring] of rings.entries()) {
    // The next customer may come before it has settled.
    stopMotions(ring);
    // Setting the resting height first keeps a return that was cut short from shifting the range
    // in which the ring bobs.
    use.loop(ring, {}, { set: { y: SCANNER_RINGS[i] } }, bob(-70, 1));
    use.atEnd(() => once(ring, to({ y: SCANNER_RINGS[i] }, 1)));
  }
}

function scanShakeAnime(use: DeviceUse): void {
  const light = use.node.child('nengliangcangdeng');
  use.loop(use.node, UPRIGHT, swing({ angle: -2 }, { angle: 2 }, 0.2));
  use.change(use.parts[0], { active: true });
  use.change(light, { active: true });
  use.loop(light, LIT, blink(0.5));
}

function lightDoor(use: DeviceUse): void {
  const children = use.parts;
  if (use.level === 2) use.change(children[1], { active: false });
  // The last two parts are switched on, but only the first of them blinks.
  for (const part of children.slice(-2)) use.change(part, { active: true });
  use.loop(children.at(-2), LIT, blink(0.5));
}

function dnaAnimation(use: DeviceUse): void {
  const { node, level, parts } = use;
  // Levels 2 to 4 select shows 0 to 2, so level 3 gets the second one at x 7 and y 85. Other
  // levels have none.
  if (level < 2 || level > 4 || !parts.length) return;
  // All parts end up at 1.5 or more, which leaves the animation at 0.5 behind them.
  for (const [i, part] of parts.entries()) part.zIndex = 1.5 + i;
  const shows = [
    ['action_dna', -3, 100],
    ['action_zhusi', 7, 85],
    ['qiu', parts[0].x, parts[0].y + parts[0].height / 2],
  ] as const;
  const [name, x, y] = shows[level - 2];
  use.addAni(node, name, 100, { x, y, zIndex: 0.5 });
}

function massageChairShake(use: DeviceUse): void {
  // At level 2 just one part rocks instead of the whole chair. The angles and the time equal those
  // `extraPerform` gives the customer.
  use.loop(use.level === 2 ? use.parts[1] : use.node, UPRIGHT, swing({ angle: 1 }, { angle: -1 }, 0.15));
}
