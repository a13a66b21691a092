// Badges of what the mini-game platform offers.
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDWechatActionReward, CDWechatGameCircleTask, CDWechatGameSign } from '../../data/excel';
import type { Player } from '../../data/struct';
import { WeChatUtils } from '../../sdk/wechat/WeChatUtils';
import { E_RecvWechatActionRewardType, E_RedPointType as K } from '../../shared/enums';
import { GameParamUtils } from '../utils/GameParamUtils';
import { RedPointUtils } from '../utils/RedPointUtils';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';
import { E_ZoneData, SDGameZone } from './SDGameZone';

/** The tab was not opened today, since `watchVisits` has been called for the player. */
function isVisitDue(tab: K): boolean {
  // Null means that nobody watches, so no call is due; 0 means watched but not yet seen, so one
  // is. Stamps are starts of days, which makes yesterday's differ from today's and the call
  // return.
  const visit = SDGameZone.visitOf(tab);
  return visit !== null && visit !== TimerUtils.getDayZeroTime(ITimer.getFrameTime());
}

const { AddMiniGame, AddToDesk, GameZoneFirstJoin } = E_RecvWechatActionRewardType;
const isNotTaken = ({ wechatMgr }: Player, action: E_RecvWechatActionRewardType): boolean => wechatMgr.getActionRewardLog(action) <= 0;

/**
 * The flag for a first look lights the badge even with nothing to claim, until `WndCollect` shows
 * that tab. After that the reward must be untaken and the place done. Any other page gives false.
 */
function canCollect(player: Player, page: number): boolean {
  if (page === AddMiniGame)
    return RedPointUtils.isShowFirstOpen_CollectAddToMyMiniGame || (isNotTaken(player, AddMiniGame) && WeChatUtils.haveAddToMiniGame);
  return (
    page === AddToDesk && (RedPointUtils.isShowFirstOpen_CollectSaveToDesk || (isNotTaken(player, AddToDesk) && WeChatUtils.haveSaveToDesk))
  );
}

addRedPointRules({
  [K.WeChatGameZoneNewGift](player) {
    const likes = CDWechatActionReward.getData(GameZoneFirstJoin)?.params[0] ?? 0;
    // The same two conditions that the window checks before it claims: membership and enough
    // likes.
    const isEarned = SDGameZone.getData(E_ZoneData.Joined) > 0 && SDGameZone.getData(E_ZoneData.Like) >= likes;
    const isDue = isVisitDue(K.WeChatGameZoneNewGift) || isEarned;
    // `isNotTaken` covers both causes, so once the reward is taken even a due visit no longer
    // lights this badge.
    return GameParamUtils.isWeChatPlatform && isNotTaken(player, GameZoneFirstJoin) && isDue;
  },
  [K.WeChatGameZoneDaily]({ wechatMgr: { gameCircle } }) {
    const isDone = ({ id, action, params }: CDWechatGameCircleTask): boolean =>
      gameCircle.getDailyTaskRewardLog(id) <= 0 && SDGameZone.getData(action) >= params[0];
    // One finished task with an untaken reward is enough, even if the tab was seen today. For
    // example, 2 reported comments light it for a task that asks for 2.
    const isDue = isVisitDue(K.WeChatGameZoneDaily) || CDWechatGameCircleTask.dataMap.getValues().some(isDone);
    return GameParamUtils.isWeChatPlatform && isDue;
  },
  [K.WeChatGameZoneSignIn]({ wechatMgr: { gameCircle } }) {
    // On sign-in day 3 an untaken row for 3 days counts, and a row for 7 does not.
    const isOpen = ({ id, signNum }: CDWechatGameSign): boolean => signNum <= gameCircle.signDay && gameCircle.getSignRewardLog(id) <= 0;
    return GameParamUtils.isWeChatPlatform && (isVisitDue(K.WeChatGameZoneSignIn) || CDWechatGameSign.dataMap.getValues().some(isOpen));
  },
  // `startFetching` restores this mark from local storage, so a new start on the same day does not
  // light the badge again.
  [K.WeChatGameZoneEachDay]: () => GameParamUtils.isWeChatPlatform && !SDGameZone.enterZoneDone,
  [K.CollectReward]: (player, page) =>
    GameParamUtils.isWeChatPlatform && oneOrAny(() => [AddMiniGame, AddToDesk], canCollect)(player, page),
  // Lit until the invitation window's `init` sets the flag. Rewards that wait for a claim play no
  // part.
  [K.FriendInvitingReward]: () => !RedPointUtils.isShowToday_FriendInviting,
});
