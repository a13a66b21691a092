// Badges of the guild.
import { ITimer } from '../../api/timer/ITimer';
import { CDGuildProcessReward, CDGuildQuest, CDGuildRedPacket } from '../../data/excel';
import { E_GuildJob, E_ResId, E_RedPointType as K } from '../../shared/enums';
import { GuildConstant } from '../../shared/server_data/SDConstant';
import { SDTask } from '../../shared/server_data/SDTask';
import { RedPointUtils } from '../utils/RedPointUtils';
import { addRedPointRules } from '../utils/red_point/rules';
import { GuildBase } from './GuildBase';

// The rules decide from what is already known of the player and the guild and send no requests, so
// a badge is only as fresh as GuildBase and the player's data.
addRedPointRules({
  // Whoever has handed over his job has nothing more to decide.
  [K.GuildNeedCheckApply]: () =>
    GuildBase.curGuildBaseInfo?.myJob !== E_GuildJob.Member && RedPointUtils.guildRedMap.get(K.GuildNeedCheckApply) !== null,
  [K.GuildRedPacketCanReceive]: () => RedPointUtils.guildRedMap.get(K.GuildRedPacketCanReceive) !== null,
  // The player's wish is out and has all its helpers. If it is missing from the list, it counts as
  // having none.
  [K.GuildCanReceiveWish]({ playerId, guildMgr }) {
    const own = GuildBase.curHelpInfoList.find((wish) => wish.playerId === playerId);
    return !!GuildBase.curGuildBaseInfo && guildMgr.pushHelpTime > 0 && (own?.helperList.length ?? 0) >= GuildConstant.MaxHelperCount;
  },
  [K.GuildCanCooperate](player) {
    // A wish can be helped if it is someone else's, still has room and has not been helped by this
    // player before. One such wish is enough, provided he has a stamp to give.
    const canHelp = ({ playerId, helperList }: { playerId: string; helperList: readonly string[] }): boolean =>
      playerId !== player.playerId && helperList.length < GuildConstant.MaxHelperCount && !helperList.includes(player.playerId);
    return !!GuildBase.curGuildBaseInfo && player.getRes(E_ResId.GuildHelpStamp) > 0 && GuildBase.curHelpInfoList.some(canHelp);
  },
  // The counterpart of GuildCanReceiveWish: a pushHelpTime of 0 means that no wish is out, and the
  // number of wishes is limited besides.
  [K.GuildCanPublishWish]: ({ guildMgr }) =>
    !!GuildBase.curGuildBaseInfo && guildMgr.pushHelpTime <= 0 && guildMgr.pushHelpCount < GuildConstant.MaxPushHelpCount,
  [K.GuildRedPacketCanSend](player) {
    const { guildMgr } = player;
    // Ready means not yet used, not in checkRedList and with its task fulfilled. includes()
    // compares the objects themselves, so that list has to hold the very rows of this table.
    const isReady = (row: CDGuildRedPacket): boolean =>
      (guildMgr.getRedPacket(row.id)?.recvTime ?? 0) <= 0 &&
      !RedPointUtils.checkRedList.includes(row) &&
      SDTask.getGuildRedPacketTaskProcess(player, row.id) >= row.target;
    // Once the limit of sent packets is reached, no finished task lights the badge any more.
    return guildMgr.sendRedPacketCount < GuildConstant.SendPacketMaxNum && CDGuildRedPacket.dataMap.getValues().some(isReady);
  },
  [K.GuildStoreOpen]() {
    const { goodsUpdateTime = 0 } = GuildBase.curGuildBaseInfo ?? {};
    const now = ITimer.getServerTime();
    // The start belongs to the visit and the end does not: arriving at 1000 for 500, he is there
    // at 1000 and at 1499 but not at 1500. A time of 0 stands for no visit.
    return goodsUpdateTime > 0 && goodsUpdateTime <= now && now < goodsUpdateTime + GuildConstant.GoodsDuration;
  },
  [K.GuildTaskProgressReward]({ guildMgr }) {
    // With -1, a guild that is not known yet reaches no prize, not even one that needs 0 points.
    const points = GuildBase.curGuildBaseInfo?.taskIntegral ?? -1;
    return CDGuildProcessReward.dataMap
      .getValues()
      .some(({ id, needPoint }) => needPoint <= points && !guildMgr.getRecvprocessRewardLog(id));
  },
  [K.GuildTaskRewardCanReceive](player) {
    const guild = GuildBase.curGuildBaseInfo;
    if (!guild) return false;
    const { guildMgr } = player;
    // A quest without a row gets a target that no progress can reach, so it never lights the
    // badge.
    const target = (id: number): number => CDGuildQuest.getData(id)?.target ?? Infinity;
    if (!guildMgr.isRecvWeeklyTaskReward && guild.weeklyTaskValue >= target(guild.weeklyTask)) return true;
    return guild.dailyTaskArr.some(
      (id) => (guildMgr.getDailyTask(id)?.recvTime ?? 0) <= 0 && SDTask.getGuildDailyTaskProcess(player, id) >= target(id),
    );
  },
});
