// Hands over the devices among which the player chooses one for a customer.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { Button } from '../../../api/nodes/button/Button';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { DeviceActor } from '../../../data/struct_business';
import { animate, SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZZIndex, E_SyncEvent } from '../../../shared/enums';
import { GuideLight } from '../../new_guide/GuideLight';
import { GuideMain } from '../../new_guide/GuideMain';
import { TOUCH } from '../../new_guide/GuideWeak';
import { guideNode } from '../../new_guide/guideNodes';
import type { BIZBaseLayer } from '../layers/BIZBaseLayer';

/**
 * Lays an invisible touch area with a moving hand over each device offered for a choice. ShowHand
 * creates the area and hands it back through the caller's array, a tap sends HandClick with the
 * device, and ClearHand removes all areas. The map of areas by device id, shared by the listeners
 * of a layer, keeps a device from getting two hands.
 */
const { SelectDevice_ClearHand, SelectDevice_HandClick, SelectDevice_ShowHand } = E_SyncEvent;
/** Of what takes the taps, at least. */
const [WIDTH, HEIGHT] = [64, 128];
const HAND_SCALE = 0.6;
const NAME = 'sel_device_project_device';
/** The hand slides down so far, until its fingertip lies on the device. */
const SLIDE = 30;

export function initSelectHandListener(layer: BIZBaseLayer, nodesOf: (deviceId: number) => readonly SceneNode[]): void {
  const catchers = new Map<number, SceneNode>();
  ISync.on(SelectDevice_ClearHand, layer, () => {
    for (const catcher of catchers.values()) catcher.destroy();
    // Without this the ids would still count as taken, and these devices would get no hand the
    // next time.
    catchers.clear();
  });
  ISync.on(SelectDevice_ShowHand, layer, (target, _unused, shown) => {
    const device = target as DeviceActor;
    const { id } = device.device.config;
    const nodes = nodesOf(id);
    // A device without nodes, or with a hand already, adds nothing to the caller's array.
    if (!nodes.length || catchers.has(id)) return;
    const { x, y, width, height } = NodeUtils.getBorderRect(layer.layers[E_BIZZIndex.EventTip], [...nodes]);
    const catcher = new SceneNode(NAME);
    // A small device gets a larger area: bounds of 40 by 90 become 64 by 128, while x and y stay
    // those of the bounds.
    assign(catcher, { x, y, width: Math.max(width, WIDTH), height: Math.max(height, HEIGHT) });
    // Of two the nearer one is touched.
    layer.layers[E_BIZZIndex.EventTip].addChild(catcher, layer.venueActor.height - y);
    catchers.set(id, catcher);
    const hand = new MyImage('images/new_guide/hand');
    assign(hand, { angle: 270, scale: HAND_SCALE, y: (catcher.height + HAND_SCALE * hand.width) / 2 - TOUCH + SLIDE });
    catcher.addChild(hand, 1);
    // Each round moves the hand by 30 within a second and then sets it back. The start is read
    // here, before the animation has moved it.
    animate(hand, [{ by: { y: -SLIDE }, in: 1 }, { set: { y: hand.y } }], { times: Infinity });
    // A lesson that still shows something else lets nobody choose yet.
    ITimer.frameLoop(1, catcher, () => {
      hand.opacity = GuideMain.guideState.inGuide && GuideLight.listenEventName !== NAME ? 0 : 255;
    });
    const report = guideNode(NAME, catcher, () => IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, catcher));
    const choose = (): void => {
      AudioMgr.playEffect('click_device');
      // The guide hears of the tap before the choice is sent out.
      report();
      ISync.dispatch(SelectDevice_HandClick, device);
    };
    Button.addDefaultListener(catcher, choose, 'none');
    shown.push(catcher);
  });
}
