// For samples that need the business around them.
import './feature';
import './scenery/feature';
import { Button } from '../../api/nodes/button/Button';
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import type { SceneNode } from '../../engine';
import { E_BIZCustomerCreateFrom, E_SyncEvent } from '../../shared/enums';
import { BIZWorld } from './data/BIZWorld';
import { BIZMansion } from './data/mansion/BIZMansion';
import { WndMansion } from './mansion/WndMansion';
import { deviceData, pathGrids } from './venueFiles';

/** World time until people are everywhere. */
const LIVED_MS = 9000;
const GUESTS = 10;
const HUD_MS = 500;

/** The one that was asked for last; those before it may still be waiting for the files. */
let wanted: (() => SceneNode) | null = null;

/** Opens a screen of the business when people walk in it. It ends with the screen. */
export function inBusiness(open: () => SceneNode): void {
  wanted = open;
  pathGrids.load(() => deviceData.load(() => wanted === open && begin(open)));
}

function begin(open: () => SceneNode): void {
  TouchEventCtrl.lastTouchEventDispatchTime = ITimer.getFrameTime();
  BIZWorld.destroy();
  const world = BIZWorld.create();
  const { uniqId } = world;
  // A screen that fades out may outlive its world, and must leave the next one alone.
  open().on(E_SyncEvent.NodeDestroy, () => BIZWorld.world?.uniqId === uniqId && BIZWorld.destroy());
  for (let i = 0; i < GUESTS; i++) BIZMansion.autoRecruitCustomer(null, E_BIZCustomerCreateFrom.PlayerGuide);
  BIZWorld.update(world, LIVED_MS);
}

export function press(screen: SceneNode, button: string): void {
  Button.click(NodeUtils.need(screen, button));
}

/** The mansion with its controls, and what happens there then. */
export function atMansion(then?: (mansion: WndMansion) => unknown): void {
  inBusiness(() => {
    const mansion = WndMansion.open();
    if (then) ITimer.once(HUD_MS, mansion, () => then(mansion));
    return mansion;
  });
}
