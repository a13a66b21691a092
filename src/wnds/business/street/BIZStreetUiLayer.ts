// The controls over the street: the way home, what the player has, and the ways to what goes on in the shops.

import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { MyNode } from '../../../api/nodes/MyNode';
import { clearOfNotch } from '../../../api/nodes/utils/clearOfNotch';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { VenueActor } from '../../../data/struct_business';
import { Prefab, type SceneNode } from '../../../engine';
import { E_AsyncEvent, E_GameFeature, E_RedPointType, E_TaskType } from '../../../shared/enums';
import { BIZUiLayerUtils } from '../../hud/BIZUiLayerUtils';
import { addEntry, type Entry } from '../../hud/entry';
import { PopImpInfoLayer } from '../../hud/PopImpInfoLayer';
import { WndPlayerExercise } from '../../street/cultivation/WndPlayerExercise';
import { WndFightRollStore } from '../../street/WndFightRollStore';
import { WndStreetBusiness } from '../../street/WndStreetBusiness';
import { WndStreetSavingsBox } from '../../street/WndStreetSavingsBox';

/**
 * Puts the controls over the street as soon as their prefab is there. The constructor asks for the
 * prefab, and its callback attaches the instance, keeps it clear of the notch and hands it to
 * build, which fills in the player's figures and then wires the buttons of this table through
 * addEntry. The table is shared by all instances and keeps no state. The way back closes nothing
 * itself: it sends an event that the street's window answers by closing.
 */
const entries: readonly Entry[] = [
  { node: 'btn_exercise', open: () => WndPlayerExercise.open(), quests: [E_TaskType.Dimension] },
  {
    node: 'btn_manager',
    feature: E_GameFeature.Manager,
    open: () => WndStreetBusiness.open(),
    badge: [[E_RedPointType.streetBusinessAfter30min], [E_RedPointType.streetBusinessCanSet]],
  },
  {
    node: 'btn_savings',
    feature: E_GameFeature.StreetWork,
    open: () => WndStreetSavingsBox.open(),
    badge: [[E_RedPointType.BuildingCanReceiveProfit]],
    quests: [E_TaskType.RecvBuildingAccreditIncome],
  },
  { node: 'btn_hero_shop', open: () => WndFightRollStore.open(), lesson: 'enter_street_hero_shop' },
  { node: 'btn_back', open: () => IAsync.dispatch(E_AsyncEvent.CloseStreetInterface), more: BIZUiLayerUtils.initBackBtnWeakGuide },
];

export class BIZStreetUiLayer extends MyNode {
  /**
   * True once the load has ended, even if it failed or the layer was gone by then, so it doesn't
   * prove that the controls exist.
   */
  resLoadComplete = false;

  constructor(readonly venue: VenueActor) {
    super();
    NodeUtils.addDefaultWidget(this);
    Loader.loadRes('prefabs/ui/business/street_main', 'prefab', (_error, prefab) => {
      this.resLoadComplete = true;
      // The street may have been left while the prefab was loading, so nothing is attached to a
      // dead node. A failed load leaves the layer without controls.
      if (!(prefab instanceof Prefab) || !this.isValid) return;
      const hud = NodeUtils.instantiate(prefab);
      this.addChild(hud, 2);
      clearOfNotch(hud);
      NodeUtils.updateAlignment(this);
      this.build(hud);
      BIZUiLayerUtils.loadCleanButton(this, hud);
    });
  }

  private build(hud: SceneNode): void {
    BIZUiLayerUtils.initPlayerLevel(hud);
    BIZUiLayerUtils.initResNumShow(hud);
    BIZUiLayerUtils.addResEffect(NodeUtils.need(hud, 'res_bar'));
    BIZUiLayerUtils.initVenueCoin(hud, this.venue.venue.venueType);
    BIZUiLayerUtils.initChatEnter(hud);
    BIZUiLayerUtils.initMainTaskInfo(hud);
    BIZUiLayerUtils.initWishTaskInfo(hud);
    PopImpInfoLayer.show(hud);
    for (const entry of entries) addEntry(hud, entry);
  }
}
