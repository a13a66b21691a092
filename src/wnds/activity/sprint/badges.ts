// Badges of ranking sprints.
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import type { Player } from '../../../data/struct';
import { E_RedPointType as K } from '../../../shared/enums';
import { CELimitRankBasic, CELimitRankGift, CELimitRankTarget } from '../../../shared/excel_extend/activity';
import { SDTask } from '../../../shared/server_data/SDTask';
import { addRedPointRules, isFreeThere, isUntaken, oneOrAny } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';
import { chooseSprint } from './sprints';

/**
 * Works out the badges of ranking sprints from the activity data, the gift and target tables and
 * the seen marks. The gift and reward checks go by server rank type, while callers give a rank
 * type, which is converted on the way in. Two conditions are registered as rules; the reward check
 * is exported as a plain function for use as a condition.
 */
const HALF_HOUR = 30 * E_Timer.Minute;

const shownUntil = ({ activityMgr }: Player, serverType: number): number => activityMgr.getActivityInfo(serverType)?.showTime ?? 0;
const isSeasonThere = (player: Player, serverType: number): boolean => {
  const { endTime = 0 } = player.activityMgr.getLimitRankActivity(serverType) ?? {};
  // The later of end and display time counts: a season that ended at 100 and shows its result
  // until 150 is still there at 120. Without a season both sides are 0, so the display time alone
  // cannot keep it alive.
  return Math.max(endTime, endTime && shownUntil(player, serverType)) > ITimer.getServerTime();
};
const seasons = ({ activityMgr }: Player): readonly number[] => activityMgr.getLimitRankActivityKeys();

const hasSprintGift = oneOrAny(
  seasons,
  (player, serverType) =>
    isSeasonThere(player, serverType) &&
    !!CELimitRankGift.typeMap
      .get(player.activityMgr.getLimitRankActivity(serverType)?.id)
      ?.some(({ goodsId }) => isFreeThere(player, goodsId)),
);

function isSprintEnding({ activityMgr }: Player): boolean {
  const sprint = chooseSprint();
  const season = sprint && activityMgr.getLimitRankActivity(sprint.serverRankType);
  // Opening the window for this sprint in its last half hour rests the mark, which turns the badge
  // off.
  return !!season && season.endTime - ITimer.getServerTime() <= HALF_HOUR && !seenMarks.challengeTopLastHalfHour.isResting;
}

/**
 * A target counts once its progress reaches it, 5 of 5 for example, and its reward is untaken.
 */
const hasSprintReward = oneOrAny(seasons, (player, serverType) => {
  const season = player.activityMgr.getLimitRankActivity(serverType);
  const targets = CELimitRankTarget.typeMap.get(season?.id) ?? [];
  return (
    !!season &&
    isSeasonThere(player, serverType) &&
    targets.some(({ id, target }) => isUntaken(season.getTask(id)) && SDTask.getLimitRankTaskProcess(player, id) >= target)
  );
});

addRedPointRules({
  // A missing or zero rank type is passed on unconverted, so that it does not turn into a lookup
  // of one sprint.
  [K.ChallengeTopFreeGift]: (player, rankType) => hasSprintGift(player, rankType && CELimitRankBasic.getServerRankTypeByRankType(rankType)),
  [K.ChallengeTopLastHalfHour]: isSprintEnding,
});

/** A ranking sprint has a reward to give; without a type also when nobody has looked at the sprints today. */
export const isChallengeTopReward = (player: Player, rankType = 0): boolean =>
  rankType
    ? hasSprintReward(player, CELimitRankBasic.getServerRankTypeByRankType(rankType) || -1)
    : !seenMarks.challengeTop.isVisitedToday || hasSprintReward(player, null);
