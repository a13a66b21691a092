// Badges of the guild, of friends and messages, of rankings, and of what the mini-game platform offers.
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import {
  CDConstant,
  CDGuildProcessReward,
  CDGuildQuest,
  CDGuildRedPacket,
  CDWechatActionReward,
  CDWechatGameCircleTask,
  CDWechatGameSign,
} from '../../../data/excel';
import type { Mail, Message, Player } from '../../../data/struct';
import { WeChatUtils } from '../../../sdk/wechat/WeChatUtils';
import {
  E_ConstantParam,
  E_FriendListType,
  E_MessageSenderType,
  E_RecvWechatActionRewardType,
  E_ResId,
  E_RedPointType as K,
} from '../../../shared/enums';
import { CERankSuccessReward } from '../../../shared/excel_extend/arena';
import { GuildConstant } from '../../../shared/server_data/SDConstant';
import { SDTask } from '../../../shared/server_data/SDTask';
import { GameParamUtils } from '../GameParamUtils';
import { RedPointUtils } from '../RedPointUtils';
import { seenMarks } from '../seenMarks';
import { addRedPointRules, oneOrAny } from './rules';
import { badgeSources } from './sources';

/** Gifts of friends that can be taken in a day, where the tables don't say. */
const GIFT_LIMIT = 20;
/** The platform's numbers. */
const JOINED = 1;
/**
 * Compared with the first parameter of the GameZoneFirstJoin row, while the value for JOINED only
 * has to be above 0.
 */
const LIKES = 4;

const friends = () => badgeSources.friends(E_FriendListType.Friend);
const friendIds = (): string[] => friends().map(({ playerId }) => playerId);
const friendOf = (playerId: string) => friends().find((friend) => friend.playerId === playerId);
/**
 * A missing time and 0 both mean "not today", so a friend who was never sent a gift still counts
 * as one to send to.
 */
const isToday = (time: number | undefined): boolean => !!time && TimerUtils.isSameDay(time);

/**
 * More friends than the limit are needed before it can be reached. With a limit of 20 and 20
 * friends this stays false even after all 20 gifts were taken; with 21 friends, 20 gifts taken
 * today make it true and the last one has to wait. A limit of 0 in the table falls back to
 * GIFT_LIMIT too, because of ||.
 */
function isGiftLimitReached(): boolean {
  const limit = CDConstant.getData(E_ConstantParam.FriendGiftMan)?.param || GIFT_LIMIT;
  return friends().length > limit && friends().filter(({ recvGiftTime }) => isToday(recvGiftTime)).length >= limit;
}

/**
 * One message without a reward time is enough. A missing thread counts as having none.
 */
const hasUnpaid = (thread: Message | null): boolean => !!thread?.getMessageListValues().some(({ recvRewardTime }) => recvRewardTime <= 0);
/**
 * An expireTime of 0 or none means that the mail does not expire. One that equals the server time
 * is already too late.
 */
const hasAttachment = (mail: Mail | null): boolean =>
  !!mail && mail.reward.size() > 0 && mail.recvTime <= 0 && (!mail.expireTime || mail.expireTime > ITimer.getServerTime());

/** The tab was not opened today. Who has never opened it is not called back to it. */
function isVisitDue(tab: K): boolean {
  const visit = badgeSources.gameZoneVisit(tab);
  // This is an exact comparison, so the source has to give the beginning of a day as
  // getDayZeroTime calculates it. The moment of the visit itself would never match, and the tab
  // would look unopened all day.
  return visit !== null && visit !== TimerUtils.getDayZeroTime(ITimer.getFrameTime());
}

const { AddMiniGame, AddToDesk, GameZoneFirstJoin } = E_RecvWechatActionRewardType;
const isNotTaken = ({ wechatMgr }: Player, action: E_RecvWechatActionRewardType): boolean => wechatMgr.getActionRewardLog(action) <= 0;

/**
 * Pages share their numbers with the reward actions, and a page that is neither of the two gives
 * false. The first-open flag lights the badge by itself, even when the reward was taken; without
 * it, the reward must be open and the platform must report the action as done.
 */
function canCollect(player: Player, page: number): boolean {
  if (page === AddMiniGame)
    return RedPointUtils.isShowFirstOpen_CollectAddToMyMiniGame || (isNotTaken(player, AddMiniGame) && WeChatUtils.haveAddToMiniGame);
  return (
    page === AddToDesk && (RedPointUtils.isShowFirstOpen_CollectSaveToDesk || (isNotTaken(player, AddToDesk) && WeChatUtils.haveSaveToDesk))
  );
}

// Runs once while the module loads and throws if a kind here already has a rule. The rules read
// badgeSources only when they are asked, so features may fill their parts before or after this.
addRedPointRules({
  // ---- guild ----
  [K.GuildNeedCheckApply]: () => RedPointUtils.guildRedMap.get(K.GuildNeedCheckApply) !== null,
  // Null alone means off. An entry of 0 or false would still light the badge.
  [K.GuildRedPacketCanReceive]: () => RedPointUtils.guildRedMap.get(K.GuildRedPacketCanReceive) !== null,
  // Lights when the player's own wish has all its helpers. Without a wish of his in the list the
  // count is 0. pushHelpTime must be above 0, whereas GuildCanPublishWish needs it at 0 or below,
  // so the two are never lit together.
  [K.GuildCanReceiveWish]({ playerId, guildMgr }) {
    const own = badgeSources.wishes().find((wish) => wish.playerId === playerId);
    return !!badgeSources.guild() && guildMgr.pushHelpTime > 0 && (own?.helperList.length ?? 0) >= GuildConstant.MaxHelperCount;
  },
  // A wish counts when it is somebody else's, still has room, and the player is not among its
  // helpers yet. He also needs at least one stamp to give.
  [K.GuildCanCooperate](player) {
    const canHelp = ({ playerId, helperList }: { playerId: string; helperList: readonly string[] }): boolean =>
      playerId !== player.playerId && helperList.length < GuildConstant.MaxHelperCount && !helperList.includes(player.playerId);
    return !!badgeSources.guild() && player.getRes(E_ResId.GuildHelpStamp) > 0 && badgeSources.wishes().some(canHelp);
  },
  [K.GuildCanPublishWish]: ({ guildMgr }) =>
    !!badgeSources.guild() && guildMgr.pushHelpTime <= 0 && guildMgr.pushHelpCount < GuildConstant.MaxPushHelpCount,
  // Rows in checkRedList are skipped by identity, so that list must hold the very row objects of
  // the table, not copies. Once the sending limit is reached, no row is looked at.
  [K.GuildRedPacketCanSend](player) {
    const { guildMgr } = player;
    const isReady = (row: CDGuildRedPacket): boolean =>
      (guildMgr.getRedPacket(row.id)?.recvTime ?? 0) <= 0 &&
      !RedPointUtils.checkRedList.includes(row) &&
      SDTask.getGuildRedPacketTaskProcess(player, row.id) >= row.target;
    return guildMgr.sendRedPacketCount < GuildConstant.SendPacketMaxNum && CDGuildRedPacket.dataMap.getValues().some(isReady);
  },
  [K.GuildStoreOpen]() {
    const { goodsUpdateTime = 0 } = badgeSources.guild() ?? {};
    const now = ITimer.getServerTime();
    // The beginning is included and the end is not: with an arrival at 1000 and a duration of 600,
    // the store is open from 1000 to 1599. Without a guild the arrival is 0, which the first test
    // turns away.
    return goodsUpdateTime > 0 && goodsUpdateTime <= now && now < goodsUpdateTime + GuildConstant.GoodsDuration;
  },
  [K.GuildTaskProgressReward]({ guildMgr }) {
    // Without a guild the points are -1, so that not even a row that needs 0 points is reached.
    const points = badgeSources.guild()?.taskIntegral ?? -1;
    return CDGuildProcessReward.dataMap
      .getValues()
      .some(({ id, needPoint }) => needPoint <= points && !guildMgr.getRecvprocessRewardLog(id));
  },
  [K.GuildTaskRewardCanReceive](player) {
    const guild = badgeSources.guild();
    if (!guild) return false;
    const { guildMgr } = player;
    // A quest that is not in the table gets a target that no progress can reach.
    const target = (id: number): number => CDGuildQuest.getData(id)?.target ?? Infinity;
    // Progress of the weekly quest is kept by the guild, but whether it was rewarded is kept by
    // the player. The daily quests below are measured for the player himself.
    if (!guildMgr.isRecvWeeklyTaskReward && guild.weeklyTaskValue >= target(guild.weeklyTask)) return true;
    return guild.dailyTaskArr.some(
      (id) => (guildMgr.getDailyTask(id)?.recvTime ?? 0) <= 0 && SDTask.getGuildDailyTaskProcess(player, id) >= target(id),
    );
  },

  // ---- friends ----
  [K.FriendCanSendGift]: (player, playerId) =>
    badgeSources.giftsLeft() > 0 && oneOrAny(friendIds, (_, id) => !isToday(friendOf(id)?.sendGiftTime))(player, playerId),
  // The day's limit goes first and holds for a named friend as well. A gift counts when it came
  // today and has no time of receipt.
  [K.FriendCanRecvGift]: (player, playerId) =>
    !isGiftLimitReached() &&
    oneOrAny(friendIds, (_, id) => isToday(friendOf(id)?.getGiftTime) && !friendOf(id)?.recvGiftTime)(player, playerId),
  [K.FriendHaveChat]: () => friendIds().some((id) => badgeSources.isUnread(id)),
  [K.FriendInvite]: () => badgeSources.friends(E_FriendListType.Invite).length > 0,
  [K.FriendInvitingReward]: () => !RedPointUtils.isShowToday_FriendInviting,
  [K.ChatUnReadPrivateMsg]: (_, playerId) => badgeSources.isUnread(playerId),

  // ---- messages ----
  [K.messageNotRead]({ messageMgr }, sender) {
    // A named sender is checked even while the message mark is resting; the mark silences only the
    // question about any sender. Every type other than Hero is looked up among the customers.
    if (sender) {
      const [id, type] = sender;
      return hasUnpaid(type === E_MessageSenderType.Hero ? messageMgr.getHeroMessage(id) : messageMgr.getCustomerMessage(id));
    }
    const threads = [...messageMgr.getHeroMessageValues(), ...messageMgr.getCustomerMessageValues()];
    return !seenMarks.message.isResting && threads.some(hasUnpaid);
  },
  [K.mailCanReceiveReward]: oneOrAny(
    ({ mailMgr }) => mailMgr.getMailKeys(),
    ({ mailMgr }, id) => hasAttachment(mailMgr.getMail(id)),
  ),

  [K.RankRewardCanReceive]({ rankMgr }, ranking) {
    const rewards = ranking ? CERankSuccessReward.rankSuccessMap.get(ranking) : null;
    // Without a ranking, and also for 0, any id in unAchieveRankIdArr whose reward was not taken
    // will do. With one, the id must also have a reward in that ranking; a ranking without rewards
    // matches nothing.
    const isOpen = (id: number): boolean => (!ranking || !!rewards?.get(id)) && rankMgr.getRecvAchieveLog(id) <= 0;
    return RedPointUtils.unAchieveRankIdArr.some(isOpen);
  },

  // ---- platform ----
  [K.WeChatGameZoneNewGift](player) {
    const likes = CDWechatActionReward.getData(GameZoneFirstJoin)?.params[0] ?? 0;
    const isEarned = badgeSources.gameZoneValue(JOINED) > 0 && badgeSources.gameZoneValue(LIKES) >= likes;
    // The tab calls once a day until the reward is taken, and after today's visit only if the
    // reward is earned.
    const isDue = isVisitDue(K.WeChatGameZoneNewGift) || isEarned;
    return GameParamUtils.isWeChatPlatform && isNotTaken(player, GameZoneFirstJoin) && isDue;
  },
  [K.WeChatGameZoneDaily]({ wechatMgr: { gameCircle } }) {
    // Progress is looked up by the task's action, but the reward by its id, so tasks with the same
    // action share their progress.
    const isDone = ({ id, action, params }: CDWechatGameCircleTask): boolean =>
      gameCircle.getDailyTaskRewardLog(id) <= 0 && badgeSources.gameZoneValue(action) >= params[0];
    const isDue = isVisitDue(K.WeChatGameZoneDaily) || CDWechatGameCircleTask.dataMap.getValues().some(isDone);
    return GameParamUtils.isWeChatPlatform && isDue;
  },
  [K.WeChatGameZoneSignIn]({ wechatMgr: { gameCircle } }) {
    // Days that were missed stay open: with signDay 3, the rows for 1, 2 and 3 light the badge
    // until each has its log.
    const isOpen = ({ id, signNum }: CDWechatGameSign): boolean => signNum <= gameCircle.signDay && gameCircle.getSignRewardLog(id) <= 0;
    return GameParamUtils.isWeChatPlatform && (isVisitDue(K.WeChatGameZoneSignIn) || CDWechatGameSign.dataMap.getValues().some(isOpen));
  },
  // The source answers true until its feature fills it, which keeps this badge off.
  [K.WeChatGameZoneEachDay]: () => GameParamUtils.isWeChatPlatform && !badgeSources.isGameZoneVisitedToday(),
  // Without a page both are tried. The platform is asked first, so elsewhere neither page is
  // looked at.
  [K.CollectReward]: (player, page) =>
    GameParamUtils.isWeChatPlatform && oneOrAny(() => [AddMiniGame, AddToDesk], canCollect)(player, page),
});
