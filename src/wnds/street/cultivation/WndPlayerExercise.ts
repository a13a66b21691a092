// Where the owner can work on himself: the shops by attribute, and which one is best just now.

import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { CDBlockBuilding, CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Building, E_Building } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BIZStreetBuilding, E_BIZVenueType, E_PlayerPropertyId, E_TaskType } from '../../../shared/enums';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { WndTrans } from '../../com/WndTrans';
import { showWorld, type WorldStates, worldStates } from '../../env/worldStates';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { onChange } from '../../kit/follow';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { pages } from '../../utils/pages';
import { attributeName, getBuildingPreference, matchesOf, showActions } from './strolls';
import { WndStreetBuildingInsideHang } from './WndStreetBuildingInsideHang';

/**
 * Lists the shops where the player can train, one row for each of five attributes, and marks in
 * each row the built shop that suits the present world states best. `draw` rebuilds all rows, both
 * when the states change and when a building is added or unlocked. It chooses the recommended card
 * and the card the guide points at, and leaves the rest to `drawShop`. Tapping a built shop opens
 * its training window, and any other leads to the street through `toBuild`.
 */
const { Alert, Charm, Courage, Tenacity, Iq } = E_PlayerPropertyId;
/**
 * The order here is the order of the rows on the page.
 */
const ATTRIBUTES = [Alert, Charm, Courage, Tenacity, Iq];

const isBuilt = (id: number): boolean => SDStreet.isBuildingOpen(MyServer.sdPlayer, id);

/** The built shop whose wishes fit best; of two equal ones either. -1 when nothing fits. */
export function getRecommendBuilding(buildings: readonly number[], states: WorldStates): number {
  // The result is a place in the given list, not a building id. As the best score starts at 0, a
  // shop with no matching wish does not get in.
  let [best, place] = [0, -1];
  for (const [i, id] of buildings.entries()) {
    // A shop that is not built scores 0, so it is not recommended however well it would fit.
    const score = isBuilt(id) ? matchesOf(id, states).length : 0;
    if (score > best) [best, place] = [score, i];
    else if (score === best && best > 0) place = MathUtils.random(0, 1);
  }
  return place;
}

/** By their numbers; those for the first row stand the other way round. */
function shopsFor(attribute: number): number[] {
  // Only the first entry of `unlockProperty` decides the row. `flatMap` drops the others by
  // returning an empty list.
  const shops = CDBlockBuilding.dataMap.getValues().flatMap(({ id, unlockProperty }) => (unlockProperty[0] === attribute ? id : []));
  // Reversing in place is harmless to the table, as `flatMap` has just made this list.
  return attribute === Alert ? shops.reverse() : shops;
}

export class WndPlayerExercise extends PrefabUIWnd {
  override fullScreen = true;

  override init(): void {
    this.loadUIPrefab('ui/player/player_exercise');
  }

  override initPrefabUI(): void {
    this.click('button_back', () => this.close());
    showActions(this.need('exercise_info_box'));
    const status = this.need('current_status');
    // The states are handed in here, while a building change brings none, so the subscription
    // below has to fetch them itself.
    showWorld(status, (states) => this.draw(states));
    onChange(this.need('building_box'), () => this.draw(worldStates()), [Building, E_Building.UNLOCK_TIME]);
    guideNode('player_exercise_new_guide_zone_1', this.need('player_exercise_new_guide_zone_1'));
    guideNode('show_current_status', status);
    guideNode('show_current_status_day_or_night', NodeUtils.need(status, 'time'));
  }

  private draw(states: WorldStates): void {
    copies(this.need('building_box'), this.need('attr_box'), ATTRIBUTES, (row, attribute) => {
      const shops = shopsFor(attribute);
      const best = getRecommendBuilding(shops, states);
      // The guide needs a card even when nothing is recommended. With -1 as best and the first
      // built shop at 1 it points at 1; with nothing built, at -1, -1 and 0, it points at the
      // first card.
      const pointed = Math.max(best, shops.findIndex(isBuilt), 0);
      fill(row, { attr_name: attributeName(attribute), attr_icon: GameIconUtils.getPlayerAttrUrl(attribute) });
      copies(NodeUtils.need(row, 'building_layout'), NodeUtils.need(row, 'building_card'), shops, (card, id, i) => {
        // Rows are drawn again and again, so a card may still carry a guide name from an earlier
        // drawing. It has to be cleared before `drawShop` and `weakNode` give new ones.
        unname(card);
        drawShop(card, id, i === best);
        if (i === pointed) weakNode(card, [E_TaskType.Dimension], { param: attribute });
      });
    });
  }
}

function drawShop(card: SceneNode, id: number, isBest: boolean): void {
  const isOpen = isBuilt(id);
  const icons = NodeUtils.need(card, 'need_state_layout');
  // One shop has a guide step of its own. The others get an empty function, so the tap handler can
  // call `told` without asking which shop it is.
  const told = id === E_BIZStreetBuilding.EquipmentStore ? guideNode('show_equip_status_day_or_night', card) : () => {};
  if (id === E_BIZStreetBuilding.EquipmentStore) guideNode('show_equip_status', icons);
  fill(card, {
    building_name: CDBlockBuilding.getData(id)?.name ?? '',
    building_icon: GameIconUtils.getBuildingSpr(id, 'icon'),
    state_lock: !isOpen,
    need_state_layout: isOpen,
    state_suit: isOpen && isBest,
    '': () => {
      // Comes before the branch, so the guide hears of the tap for unbuilt shops too.
      GuideWeak.mayBeComplete(card);
      if (isOpen) {
        WndStreetBuildingInsideHang.open(id);
        told();
      } else toBuild(id);
    },
  });
  // The icon of an unbuilt shop stays visible but grey, and its wishes are hidden through
  // `need_state_layout` above, although their icons are still filled in.
  NodeUtils.need(card, 'building_icon').gray = !isOpen;
  copies(icons, NodeUtils.need(card, 'need_state'), getBuildingPreference(id), (icon, state) =>
    fill(icon, { '': GameIconUtils.getStateSprUrl(state) }),
  );
}

/** Through the curtain to the street, where the shop is still to be built, or its builders are at work. */
function toBuild(id: number): void {
  // The tip is given first, as the player is about to be taken away from the card he tapped.
  SuspendTip.add('该建筑未建造，请先建造');
  pages.mansion.open();
  WndTrans.open((lift) => {
    pages.street.open(lift);
    // The build page is opened only when the player's data has no record of the shop. One that has
    // a record but is not open yet is shown on the street alone.
    if (!MyServer.sdPlayer.business.streetMgr.getBuilding(id)) pages.streetBuild.open(id);
  }, CDVenue.getData(E_BIZVenueType.Street)?.name);
}
