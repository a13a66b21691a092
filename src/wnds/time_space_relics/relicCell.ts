// One difficulty in the list of the relics: what it may bring, and what can be done with it now.

import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import type { CDTimeSpaceBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { TimeSpaceRelicsChangeLog } from '../../data/struct';
import { Color, type SceneNode, TextLabel } from '../../engine';
import { E_BattleType, E_GameFeature, E_RedPointType, E_SubscribeId, E_TaskType } from '../../shared/enums';
import { CERewardWeightGroup } from '../../shared/excel_extend/economy';
import { SDRes } from '../../shared/server_data/SDRes';
import { launchParam } from '../battle/modes/launch';
import { crossSwords } from '../campaign/crossSwords';
import { WndTrans } from '../com/WndTrans';
import { everySecond } from '../kit/countDown';
import { fill } from '../kit/fill';
import { claim } from '../kit/requests';
import { type Reward, rewardsOf, showRewards } from '../kit/rewards';
import { GuideWeak } from '../new_guide/GuideWeak';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { resIcon } from '../utils/GameIconUtils';
import { platformOffers } from '../utils/platformOffers';
import { RedPointUtils } from '../utils/RedPointUtils';
import { E_TimeSpaceRelicsCellState, TimeSpaceRelicsUtils } from './TimeSpaceRelicsUtils';
import { hasEnergy, WndTimeSpaceRelicsAutoFight } from './WndTimeSpaceRelicsAutoFight';
import { WndTimeSpaceRelicsBattle } from './WndTimeSpaceRelicsBattle';
import { WndTimeSpaceRelicsStopAuto } from './WndTimeSpaceRelicsStopAuto';

const State = E_TimeSpaceRelicsCellState;
/**
 * This limits the ordinary drops that follow, not the rewards of a first win, which are all shown
 * even if there are more.
 */
const MOST_REWARDS = 8;
const BROWN = new Color(0x51, 0x28, 0x11);
const LIGHT = new Color(0xff, 0xff, 0xea);
const OUTLINE = { width: 2, color: new Color(0x29, 0x14, 0x05) };

/** There is no button while the heroes are at it. */
const BUTTONS: Partial<Record<E_TimeSpaceRelicsCellState, readonly [text: string, picture: string]>> = {
  [State.UnOpen]: ['未开启', 'gray'],
  [State.Fight]: ['挑 战', 'btn_yellow'],
  [State.GetReward]: ['领取奖励', 'btn_blue'],
  [State.AutoFight]: ['自动战斗', 'btn_orange'],
};

/**
 * Draws the whole cell from the present state and log. showRunning calls it again on the same cell
 * when the time is up, so the steps below must also undo what an earlier state has left behind.
 */
export function showRelic(cell: SceneNode, row: CDTimeSpaceBasic): void {
  const state = TimeSpaceRelicsUtils.getState(row);
  const log = TimeSpaceRelicsUtils.record.getChannelLog(row.level);
  // Both halves of done_num are the same count, since the layout shows when the rounds are over:
  // an afkCount of 10 reads (10/10), and a level without a log would read (0/0).
  fill(cell, {
    chapter_text: row.level,
    res_icon: resIcon(row.expendItem),
    need_num: costText(row),
    consume_layout: state === State.Fight,
    doing_layout: [state === State.WaitAutoFight, () => WndTimeSpaceRelicsStopAuto.open(row)],
    done_layout: state === State.GetReward,
    done_num: `(${log?.afkCount ?? 0}/${log?.afkCount ?? 0})`,
  });
  showDrops(NodeUtils.need(cell, 'reward_list'), row);
  showButton(cell, row, state);
  if (log && state === State.WaitAutoFight) showRunning(cell, row, log);
}

/**
 * Holding exactly the cost counts as enough: with a cost of 5, holding 5 is green and holding 4 is
 * red.
 */
function costText({ expendItem, expendNum }: CDTimeSpaceBasic): string {
  const held = SDRes.getResNum(MyServer.sdPlayer, expendItem);
  const big = StringUtils.getBigNumberShow;
  return `<color=${held >= expendNum ? '#309f28' : '#ec3b3b'}>${big(held)}</c><color=#512811>/${big(expendNum)}</color>`;
}

/** What the first win brings stands in front, as long as it is to be had. */
function showDrops(list: SceneNode, { level, firstRewardType, firstRewardItem, firstRewardNum, rewardGrop }: CDTimeSpaceBasic): void {
  // With a record level of 3, level 4 still shows its first rewards and level 3 does not. The
  // shorter of the two lists sets the count, so 3 types and 2 numbers give 2 rewards, and none
  // lacks its type or number.
  const count = level > TimeSpaceRelicsUtils.record.level ? Math.min(firstRewardType.length, firstRewardNum.length) : 0;
  const first = rewardsOf(firstRewardItem.slice(0, count), firstRewardNum, firstRewardType);
  const drops = CERewardWeightGroup.getGroupReward(rewardGrop).map(({ rewardType, item, num }): Reward => [rewardType, item, num]);
  // The drops fill the places left over: 3 first rewards leave 8 - 3 = 5. Math.max matters once
  // there are more than 8, because slice(0, -2) would keep all but the last two drops instead of
  // none.
  showRewards(list, [...first, ...drops.slice(0, Math.max(0, MOST_REWARDS - first.length))], {
    // The tag goes by position, so the first rewards have to stay in front of the drops.
    dress: (cell, _reward, index) => fill(cell, { first_tag: index < first.length }),
  });
}

function showButton(cell: SceneNode, row: CDTimeSpaceBasic, state: E_TimeSpaceRelicsCellState): void {
  const button = NodeUtils.need(cell, 'btn');
  const look = BUTTONS[state];
  // Stands before the early return, so it also runs for a cell that is about to lose its button,
  // and before the guide marks are set again for a fight.
  unname(cell);
  button.active = !!look;
  if (!look) return;
  // press works out the state again and may find Fight where the drawing did not; the empty
  // function gives it something to call in that case.
  const told = state === State.Fight ? guideNode('enter_time_space_relics_battle', button) : () => {};
  if (state === State.Fight) weakNode(button, [E_TaskType.TimeSpaceRelicsCount]);
  const isLocked = state === State.UnOpen;
  fill(button, { '': [`images/common/btn/${look[1]}`, () => press(row, told)], btn_text: look[0], icon_lock: isLocked });
  const text = NodeUtils.need(button, 'btn_text', TextLabel);
  text.node.color = isLocked ? BROWN : LIGHT;
  text.outline = isLocked ? null : OUTLINE;
  // The same cell is drawn again as its state changes, so a badge from a reward that has been
  // taken must be removed here.
  if (state === State.GetReward) {
    RedPointUtils.setRedPoint(button, [[E_RedPointType.TimeSpaceRelicsCanRecvReward]], E_GameFeature.TimeSpaceRelics);
  } else RedPointUtils.getBadge(button)?.destroy();
}

/**
 * Cells that already have their crossed swords. Without it, a redraw of a running cell would add
 * them again. The set is weak, so it does not keep discarded cells alive.
 */
const swinging = new WeakSet<SceneNode>();

function showRunning(cell: SceneNode, row: CDTimeSpaceBasic, log: TimeSpaceRelicsChangeLog): void {
  if (!swinging.has(cell)) {
    swinging.add(cell);
    crossSwords(cell);
  }
  const [time, progress] = ['left_time', 'doing_num'].map((name) => NodeUtils.need(cell, name));
  // While updateTimeAndProgress answers true, the texts are simply brought up to date. When it
  // answers false, the cell is drawn afresh, usually with the button for the reward.
  const tick = (): void => {
    if (TimeSpaceRelicsUtils.updateTimeAndProgress(log, time, progress, (rounds) => `自动战斗中(${rounds})`)) return;
    // The timer goes first, because showRelic may lead back to showRunning, which starts a new
    // one.
    ITimer.clear(cell, tick);
    showRelic(cell, row);
  };
  everySecond(cell, tick);
}

/**
 * The last two branches serve the automatic fight. One running fight blocks a new one at another
 * level, and a truthy answer from the subscription offer takes the place of the window for
 * choosing rounds.
 */
function press(row: CDTimeSpaceBasic, told: (isBegun: boolean) => void): void {
  GuideWeak.giveUp();
  // Worked out at the press and not taken from the drawing, since time may have run out or a log
  // may have changed in between.
  const state = TimeSpaceRelicsUtils.getState(row);
  if (state === State.UnOpen) SuspendTip.add('暂未开启');
  else if (state === State.GetReward) claim('battle/time_space_relics/TimeSpaceRelicsRecvAFKReward', { level: row.level });
  else if (state === State.Fight) fight(row, told);
  else if (TimeSpaceRelicsUtils.getDoingChangeLog()) SuspendTip.add('其他难度的挂机战斗正在进行中！');
  else if (!platformOffers.subscription(E_SubscribeId.EnergyFull)) WndTimeSpaceRelicsAutoFight.open(row);
}

/** The result pays for the battle. */
function fight(row: CDTimeSpaceBasic, told: (isBegun: boolean) => void): void {
  // A battle by hand is refused as long as an automatic one runs, and the guide is told that
  // nothing has begun.
  if (TimeSpaceRelicsUtils.getDoingChangeLog()) {
    SuspendTip.add('请等待战斗完成后再挑战新关卡！');
    told(false);
    return;
  }
  if (platformOffers.subscription(E_SubscribeId.EnergyFull)) return;
  const canPay = hasEnergy(row, 1);
  const { id, chapterId, level, mapId } = row;
  // The row's id is passed twice; WndTimeSpaceRelicsBattle finds its row again by battleConfigId.
  const place = {
    playType: E_BattleType.TimeSpaceRelics,
    configId: id,
    battleConfigId: id,
    chapterId,
    bossLevel: level,
    battleMapId: mapId,
  };
  // The parameters are built when the transition calls this, so the heroes are those of that
  // moment. lift is handed on to the battle window.
  const open = (lift: () => void): unknown =>
    WndTimeSpaceRelicsBattle.open(launchParam(TimeSpaceRelicsUtils.record.getHeroValues(), place), lift);
  if (canPay) WndTrans.open(open, '时空遗迹');
  told(canPay);
}
