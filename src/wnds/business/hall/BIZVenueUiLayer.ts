// The controls over a hall, and the strip with its devices.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MyNode } from '../../../api/nodes/MyNode';
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { clearOfNotch } from '../../../api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { VenueActor } from '../../../data/struct_business';
import { Align, Blocker, Prefab, type SceneNode } from '../../../engine';
import { E_AsyncEvent, type E_BIZVenueType, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { VenueUIBtn_Project } from '../../customer/service_item/VenueUIBtn_Project';
import { BIZUiLayerUtils } from '../../hud/BIZUiLayerUtils';
import { PopImpInfoLayer } from '../../hud/PopImpInfoLayer';
import { fill } from '../../kit/fill';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { VenueUIBtn_Component } from '../../street/small_game/VenueUIBtn_Component';
import { VenueUIBtn_SmallGame } from '../../street/small_game/VenueUIBtn_SmallGame';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { DeviceUnlockBox } from './DeviceUnlockBox';
import { VenueUIBtn_DeviceLevelUp } from './VenueUIBtn_DeviceLevelUp';
import { VenueUIBtn_ExitVenue } from './VenueUIBtn_ExitVenue';
import { VenueUIBtn_Training } from './VenueUIBtn_Training';

/**
 * Both the prefab's file name and the name of the node made from it, so renaming one renames the
 * other.
 */
export const HALL_HUD = 'fight-hall-ui';

/**
 * Starts without a hud: the constructor only asks for the prefab, and the load callback adds the
 * hud and hands it to build. Whoever needs a node of the hud has to wait for that.
 */
export class BIZVenueUiLayer extends MyNode {
  /**
   * Tells that the load has answered, not that a hud exists: it also turns true when the prefab is
   * missing or the layer has gone in the meantime.
   */
  resLoadComplete = false;

  constructor({ venue: { venueType } }: VenueActor) {
    super();
    NodeUtils.addDefaultWidget(this);
    Loader.loadRes(`prefabs/ui/business/${HALL_HUD}`, 'prefab', (_error, prefab) => {
      this.resLoadComplete = true;
      // The answer can come after the layer was destroyed; building then would bind listeners to a
      // hud that nobody shows.
      if (!(prefab instanceof Prefab) || !this.isValid) return;
      const hud = NodeUtils.instantiate(prefab);
      hud.name = HALL_HUD;
      this.addChild(hud, 2);
      clearOfNotch(hud);
      NodeUtils.updateAlignment(this);
      build(hud, venueType);
    });
  }

  override destroy(): boolean {
    // The flag lives outside the layer, so one destroyed with its strip open would otherwise leave
    // it true.
    GameParamUtils.deviceUnlockShow = false;
    return super.destroy();
  }
}

function build(hud: SceneNode, hall: E_BIZVenueType): void {
  // Another button needs a static init that takes the hud and the hall, and a place in this list.
  for (const button of [
    VenueUIBtn_ExitVenue,
    VenueUIBtn_DeviceLevelUp,
    VenueUIBtn_Component,
    VenueUIBtn_SmallGame,
    VenueUIBtn_Project,
    VenueUIBtn_Training,
  ])
    button.init(hud, hall);
  BIZUiLayerUtils.initPlayerLevel(hud);
  BIZUiLayerUtils.initProsperousAndFightScore(hud);
  BIZUiLayerUtils.initResNumShow(hud);
  BIZUiLayerUtils.addResEffect(NodeUtils.need(hud, 'res_bar'));
  BIZUiLayerUtils.initVenueCoin(hud, hall);
  BIZUiLayerUtils.updateEnv(hud);
  BIZUiLayerUtils.countCustomers(hud);
  BIZUiLayerUtils.initChatEnter(hud);
  BIZUiLayerUtils.initMainTaskInfo(hud);
  BIZUiLayerUtils.initWishTaskInfo(hud);
  offerStationing(hud, hall);
  PopImpInfoLayer.show(hud);

  const strip = NodeUtils.need(hud, 'device_unlock_box');
  const back = NodeUtils.need(hud, 'back', Align);
  strip.add(Blocker);
  // Fills the strip once; later events only show or hide it. Its hide button, and a purchase
  // during a lesson, send false to the listener below.
  DeviceUnlockBox.init(strip, hall);
  IAsync.on(E_AsyncEvent.ShowDeviceUnlockBox, hud, (isShown) => {
    // Has to come before the strip is switched on, as it tells a real opening from a repeated
    // request by the old state.
    if (isShown && !strip.active) blockFirstTaps(strip);
    // The way out stays in sight.
    if (strip.active !== isShown) back.bottom = (back.bottom ?? 0) + (isShown ? strip.height : -strip.height);
    // Set after the back button has moved, since that test needs the old state too. With a strip
    // 300 high and a bottom of 20, opening gives 320, a second true changes nothing, and closing
    // returns to 20.
    strip.active = isShown;
    GameParamUtils.deviceUnlockShow = isShown;
  });
}

/** The heroes at work in the hall. */
function offerStationing(hud: SceneNode, hall: E_BIZVenueType): void {
  const button = NodeUtils.need(hud, 'accredit');
  // Registers the button under its guide name and gives back the function that tells the guide of
  // a tap, called below once the page has been asked to open.
  const report = guideNode('venue_accredit_hero', button);
  weakNode(button, [E_TaskType.VenueAccredit]);
  RedPointUtils.setRedPoint(button, [[E_RedPointType.venueCanAccreditHero, hall]]);
  fill(button, {
    '': () => {
      pages.accreditExtra.open(hall, 1, 0, 0);
      report();
    },
  });
}
