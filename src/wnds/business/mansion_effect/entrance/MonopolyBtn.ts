// The die that hovers beside the house and leads to the board.
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { MyServer } from '../../../../data/MyServer';
import type { SceneNode } from '../../../../engine';
import { E_ExtendBuilding, E_GameFeature, E_RedPointType, E_TaskType } from '../../../../shared/enums';
import { openBoard } from '../../../monopoly/openBoard';
import { weakNode } from '../../../new_guide/guideNodes';
import { isUnlocked } from '../../../utils/FeatureUnLockUtils';
import { pages } from '../../../utils/pages';
import { RedPointUtils } from '../../../utils/RedPointUtils';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { bob, forever, swing } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';
import { makeEntrance } from './makeEntrance';

const R = E_RedPointType;
const T = E_TaskType;
const QUESTS = [
  T.MWGetRes,
  T.MWDice,
  T.MWGoToCell,
  T.MWPassCell,
  T.MWSameDiceCount,
  T.MWDiceCount,
  T.MWUnLuckBoard,
  T.UnLuckDeviceArea,
  T.MWDeviceAreaStart,
];
/**
 * Each entry is a tuple that begins with its kind. FloorHall passes the same shape with parameters
 * in second place; these kinds go without.
 */
const REWARDS = [
  [R.MonopolyDailyProgressReward],
  [R.MonopolyDailyTaskReward],
  [R.MonopolyPassportReward],
  [R.MonopolyWorldLevelReward],
] as const;

export class MonopolyBtn {
  static init(map: SceneNode): void {
    const place = NodeUtils.need(map, 'monopoly');
    // A truthy show flag settles the matter before the feature lock is asked.
    const isDue = (): unknown => E_ME_Show.Monopoly || isUnlocked(E_GameFeature.MiniWorld);
    MansionEffect.showWhen(map, isDue, () => {
      place.active = true;
      // makeEntrance runs while the arguments are gathered, so the touch listeners are attached
      // here. What it returns, the function that moves the view to the die, becomes the reveal of
      // the quests.
      weakNode(place, QUESTS, { reveal: makeEntrance(place, 'enter_monopoly', enter) });
      RedPointUtils.setRedPoint(place, REWARDS, E_GameFeature.MiniWorld);
      MansionEffectUtils.loadSkinPrefab(place, 'monopoly_entrance', (skin) => {
        const die = NodeUtils.need(skin, 'monopoly_entrance');
        forever(die, bob(14, 1.3));
        // A second endless motion on the same node as the bob. It touches the angle alone, between
        // 8 and -8 degrees.
        forever(die, swing({ angle: 8 }, { angle: -8 }, 2));
        forever(NodeUtils.need(skin, 'monopoly_light'), swing({ opacity: 140 }, { opacity: 255 }, 1.3));
      });
    });
  }
}

/**
 * The expansion log is read at each tap, so the die leads to the board as soon as the building is
 * logged, with no new setup. Until then it opens the venue overview at that building.
 */
function enter(): void {
  if (MyServer.sdPlayer.overviewMgr.getExpansionLog(E_ExtendBuilding.MiniWorld)) openBoard();
  else pages.venueOverview.open(0, E_ExtendBuilding.MiniWorld);
}
