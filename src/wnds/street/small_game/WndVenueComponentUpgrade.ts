// The components of the gravity chamber, the bathroom and the therapy room.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { E_BIZVenueType, E_ResId } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { countRes } from '../../kit/resCounter';
import { resIcon } from '../../utils/GameIconUtils';
import { listComponents, showMaterials } from './components';
import { WndLinkBag } from './therapy_room/WndLinkBag';

/**
 * Lists a venue's components and shows what their upgrades are paid with. The venue id from init
 * decides between two layouts: points and materials on the window itself, or a button that opens
 * the bag. The list of components is filled by the same helper for both.
 */
export class WndVenueComponentUpgrade extends PrefabUIWnd {
  private venueId = 0;

  override init(venueId: number): void {
    this.venueId = venueId;
    this.loadUIPrefab('ui/small_game/venue_component_upgrade');
  }

  /** Only the gravity chamber has points; what the others need lies in the bag. */
  override initPrefabUI(): void {
    const { venueId } = this;
    NodeUtils.touchNodesOutside([this.need('main_box')], this);
    const hasPoints = venueId === E_BIZVenueType.GravityChamber;
    // The numbers are venue ids and also part of the node names: with venue 4, title_4 stays and
    // title_2 and title_5 are hidden.
    for (const id of [2, 4, 5]) this.need(`title_${id}`).active = id === venueId;
    fill(this, { point_box: hasPoints, material_box: hasPoints, btn_bag: [!hasPoints, () => WndLinkBag.open(venueId)] });
    if (hasPoints) {
      fill(this.need('point_box'), { icon: resIcon(E_ResId.Point2048) });
      countRes(this.need('point_box/num'), E_ResId.Point2048);
      showMaterials(this.need('material_box'));
    }
    listComponents(this, venueId);
  }
}
