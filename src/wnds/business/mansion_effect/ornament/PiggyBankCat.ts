// The lucky cat by the gate keeps the savings. It beckons while there is something to see.
import { IAsync } from '../../../../api/event/IAsync';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { assign } from '../../../../api/utils/assign';
import { MyServer } from '../../../../data/MyServer';
import type { Motion, SceneNode } from '../../../../engine';
import { E_BIZVenueType, E_GameFeature, E_RedPointType } from '../../../../shared/enums';
import { CommonConstant } from '../../../../shared/server_data/SDConstant';
import { SDPlayer } from '../../../../shared/server_data/SDPlayer';
import { fill } from '../../../kit/fill';
import { isUnlocked } from '../../../utils/FeatureUnLockUtils';
import { pages } from '../../../utils/pages';
import { RedPointUtils } from '../../../utils/RedPointUtils';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { by, forever, nowAndEvery, type Pose, type Step, swing } from '../../scenery/props';
import { makeEntrance } from '../entrance/makeEntrance';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';

const MONEY_UPDATE = 'Event_PiggyBankCat_Money_Update';
const LOOK_MS = 1000;

/**
 * Adds the event to the shared GameEvents interface, so that dispatch and listeners agree on its
 * one boolean argument.
 */
declare module '../../../../api/event/events' {
  interface GameEvents {
    [MONEY_UPDATE]: [isMoving: boolean];
  }
}

/**
 * The last day is excluded: with a total of 10, day 9 still saves and day 10 doesn't. Both the tap
 * and the red points ask this, so they change together.
 */
const isSaving = (): boolean =>
  isUnlocked(E_GameFeature.PiggyBank) && SDPlayer.getCreateDays(MyServer.sdPlayer) < CommonConstant.piggyBankTotalDays;

export class PiggyBankCat {
  static init(map: SceneNode): void {
    const place = NodeUtils.need(map, 'cat_place');
    const isDue = (): unknown => E_ME_Show.PiggyBankCat || MansionEffectUtils.isVenueShowOpen(E_BIZVenueType.FightHall);
    MansionEffect.showWhen(place, isDue, () => MansionEffectUtils.loadPrefab('piggy_bank_cat', place, dress));
  }
}

function dress(cat: SceneNode): void {
  // No lesson name is given, so a tap reports to no guide.
  makeEntrance(cat, null, () => (isSaving() ? pages.piggyBank.open() : SuspendTip.add('喵~ 招财进宝')));
  MansionEffectUtils.loadSkinPrefab(NodeUtils.need(cat, 'skin'), 'piggy_bank_cat_skin', (skin) => {
    const hand = skin.child('piggy_bank_hand');
    // Starts at 22.5, turns by -45 and back by 45, so the hand waves between 22.5 and -22.5
    // degrees. A skin without a hand squashes the whole cat instead.
    if (hand) beckon(hand, { angle: 22.5 }, { angle: 0 }, by({ angle: -45 }, 1), by({ angle: 45 }, 1));
    else beckon(NodeUtils.need(skin, 'piggy_bank_cat_skin'), { scaleY: 1 }, { scaleY: 1 }, swing({ scaleY: 0.92 }, { scaleY: 1 }, 0.5));
  });
  // What hangs over the cat can be tapped like itself.
  const hint = NodeUtils.need(cat, 'hint_full');
  // Measured once, outside the timer, because the timer changes the height; taken inside, it would
  // grow with every look.
  const half = cat.height / 2;
  nowAndEvery(LOOK_MS, cat, () => {
    const holds = (kind: E_RedPointType.PiggyBankCanReceiveReward | E_RedPointType.PiggyBankDayOnce): boolean =>
      isSaving() && RedPointUtils.isShow([[kind]]);
    const isFull = holds(E_RedPointType.PiggyBankCanReceiveReward);
    fill(cat, { hint_full: isFull });
    const top = isFull ? hint.y + hint.height / 2 : half;
    // Stretches the touch area upwards while its lower edge stays. With half 100 and top 160, the
    // height is 260 and the anchor 100/260, about 0.385, which still leaves 100 below the origin.
    assign(cat, { height: half + top, anchorY: half / (half + top) });
    // Sent at every look, changed or not, so a skin that loads late learns the state within about
    // a second.
    IAsync.dispatch(MONEY_UPDATE, isFull || holds(E_RedPointType.PiggyBankDayOnce));
  });
}

function beckon(part: SceneNode, start: Pose, rest: Pose, ...steps: Step[]): void {
  let motion: Motion | null = null;
  IAsync.on(MONEY_UPDATE, part, (isMoving) => {
    // The news repeats each second; without this line the motion would start over each time.
    if (isMoving && motion) return;
    // Stopped before the pose is set, or the running motion could overwrite it.
    motion?.stop();
    Object.assign(part, isMoving ? start : rest);
    motion = isMoving ? forever(part, ...steps) : null;
  });
}
