// The desk before the house, where the manager sees to extensions, bonuses and skins.
import { ISync } from '../../../../api/event/ISync';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../../api/utils/assign';
import { SceneNode } from '../../../../engine';
import { E_ClientWeakGuide, E_RedPointType, E_SyncEvent, E_TaskType } from '../../../../shared/enums';
import { weakNode } from '../../../new_guide/guideNodes';
import { pages } from '../../../utils/pages';
import { RedPointUtils } from '../../../utils/RedPointUtils';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { followTheNight } from '../../scenery/night';
import { bob, forever } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';
import { makeEntrance } from './makeEntrance';

const { VenueOverviewCanExtend, VenueOverviewCanUpgrade, MansionSkinCanReplace } = E_RedPointType;

export class AccreditedDesk {
  /**
   * The desk is loaded once, as soon as the plaza is built or the debug switch is on. Until then
   * the place stays empty and is checked again.
   */
  static init(map: SceneNode): void {
    const place = NodeUtils.need(map, 'desk_place');
    MansionEffect.showWhen(
      place,
      () => E_ME_Show.MansionDesk || MansionEffectUtils.isPlazaBuilt(),
      () => MansionEffectUtils.loadPrefab('accredited_desk', place, dress),
    );
  }
}

function dress(desk: SceneNode): void {
  // This part runs for each skin that is loaded, since a new skin brings its own lamp and clerk.
  // What follows below hangs on the desk itself and is set up once.
  MansionEffectUtils.loadSkinPrefab(NodeUtils.need(desk, 'skin'), 'desk_skin', (skin) => {
    followTheNight(NodeUtils.need(skin, 'accredited_night'));
    forever(NodeUtils.need(skin, 'clerk'), bob(5, 1.2));
  });
  const reveal = makeEntrance(desk, 'enter_venue_overview', () => pages.venueOverview.open(0, 0));
  // Whoever stands before the desk covers its lower half with what he has to say.
  const free = assign(new SceneNode('upper_half'), { width: desk.width, height: desk.height / 2, y: desk.height / 4 });
  desk.addChild(free);
  // The client's own guide is listed with a minus sign among the types of tasks.
  weakNode(free, [E_TaskType.UnlockVenue, E_TaskType.ExpendBuilding, E_TaskType.ManagePrivilege, -E_ClientWeakGuide.ReplaceMansionSkin], {
    reveal,
  });
  RedPointUtils.setRedPoint(desk, [[VenueOverviewCanExtend], [VenueOverviewCanUpgrade], [MansionSkinCanReplace]]);
  // The desk gives itself as the target for the flying vitality. The asker reads the array as soon
  // as the dispatch returns, so this has to answer at once and not after a wait.
  ISync.on(E_SyncEvent.GetAccreditedDeskPosNode, desk, (answer) => void answer.push(desk));
}
