// Rewards for what players do for the game on its platform.
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDWechatActionReward, CDWechatGameCircleTask, CDWechatGameSign } from '../../src/data/excel';
import { E_MsgCode, E_RecvWechatActionRewardType, E_ResId } from '../../src/shared/enums';
import { INVITE_REWARDS } from '../../src/shared/server_data/SDInvite';
import { claimLeft, eachDay } from '../days';
import { grant, grantItems } from '../goods';
import type { LocalServer } from '../LocalServer';
import { serve } from '../serve';

const { Success, DataNotFound, AlreadyReceived, ConditionNotMet, ParamError } = E_MsgCode;
const SUBSCRIBED = 'subscribed';
/** What the platform would report: everybody has joined the circle and done everything there so often. */
const DONE = 2;
/**
 * One fixed answer for all players; its value is the same DONE that the task rewards below are
 * measured against.
 */
const REPORT = { dataList: [1, 4, 5, 6, 7, 8, 9].map((type) => ({ dataType: { type }, value: DONE })) };

eachDay((player, now, since) => {
  const { wechatMgr } = player;
  wechatMgr.gameCircle.clearDailyTaskRewardLogMap();
  // The daily log is cleared on every call, but the invitations only when `since` and `now` lie in
  // different weeks.
  if (TimerUtils.getWeekZeroTime(since) === TimerUtils.getWeekZeroTime(now)) return;
  // Must run before the logs are cleared, since open rewards are found through them. A rewardId of
  // 0 claims all that wait.
  claimLeft(player, 'wechat/RecvInviteReward', [{ rewardId: 0 }]);
  wechatMgr.clearInviteLogMap();
  wechatMgr.clearInviteRewardLogMap();
});

// The data is not read: whatever is not empty is answered with REPORT.
serve('wechat/WechatDecodeEncryptedData', (_player, { encryptedData }) => (encryptedData ? { data: REPORT } : ParamError));

serve('wechat/WechatGameCircleSign', ({ wechatMgr: { gameCircle } }) => {
  if (TimerUtils.isSameDay(gameCircle.lastSignTime)) return E_MsgCode.AlreadyDone;
  gameCircle.lastSignTime = ITimer.getServerTime();
  // Counts days signed in total; nothing here sets it back after a missed day.
  gameCircle.signDay++;
  return Success;
});

serve('wechat/RecvGameCircleSignReward', (player, { taskId }) => {
  const { gameCircle } = player.wechatMgr;
  const row = CDWechatGameSign.getData(taskId);
  if (!row) return DataNotFound;
  if (gameCircle.getSignRewardLog(taskId)) return AlreadyReceived;
  if (gameCircle.signDay < row.signNum) return ConditionNotMet;
  // The time serves as the mark that the reward was taken, and it is set before the granting.
  gameCircle.putSignRewardLog(taskId, ITimer.getServerTime());
  return grantItems(player, row.rewardItem, row.rewardNum);
});

serve('wechat/RecvGameCircleTaskReward', (player, { taskId }) => {
  const { gameCircle } = player.wechatMgr;
  const row = CDWechatGameCircleTask.getData(taskId);
  if (!row) return DataNotFound;
  if (gameCircle.getDailyTaskRewardLog(taskId)) return AlreadyReceived;
  // A task that asks for 2 passes and one that asks for 3 is refused, in step with what REPORT
  // tells the client.
  if (row.params[0] > DONE) return ConditionNotMet;
  gameCircle.putDailyTaskRewardLog(taskId, ITimer.getServerTime());
  return grantItems(player, row.rewardItem, row.rewardNum);
});

serve('wechat/RecvWechatActionReward', (player, { rewardId }) => {
  const row = CDWechatActionReward.getData(rewardId);
  // None is refused even if the table should have a row for it.
  if (!row || rewardId === E_RecvWechatActionRewardType.None) return DataNotFound;
  if (player.wechatMgr.getActionRewardLog(rewardId)) return AlreadyReceived;
  player.wechatMgr.putActionRewardLog(rewardId, ITimer.getServerTime());
  return grant(player, row.rewardType, row.rewardItem, row.rewardNum);
});

/** Somebody has followed an invitation. */
export function countInvitation(server: LocalServer, inviterId: string | undefined, nickname: string): void {
  const inviter = server.roles.all.find(({ player }) => player.playerId === inviterId)?.player;
  // Invitations are numbered from 1 without gaps: after two entries the next is number 3. Once
  // there are as many as INVITE_REWARDS has entries, further ones are ignored.
  const count = inviter?.wechatMgr.getInviteLogKeys().length ?? 0;
  if (!inviter || count >= INVITE_REWARDS.length) return;
  // The name must not be empty, because the reward handler takes an empty entry for no invitation.
  inviter.wechatMgr.putInviteLog(count + 1, nickname || '馆长');
  server.sessionOf(inviter.playerId)?.pushPlayer();
}

/** Without a number: all that wait. */
serve('wechat/RecvInviteReward', (player, { rewardId }) => {
  const { wechatMgr } = player;
  // Open means that the invitation was logged and its reward was not. This also filters a number
  // the client names itself.
  const isOpen = (id: number): boolean => !!wechatMgr.getInviteLog(id) && !wechatMgr.getInviteRewardLog(id);
  const ids = (rewardId ? [rewardId] : [...wechatMgr.getInviteLogKeys()]).filter(isOpen);
  if (!ids.length) return ConditionNotMet;
  for (const id of ids) wechatMgr.putInviteRewardLog(id, ITimer.getServerTime());
  // Invitations count from 1 and the array from 0, so invitation 3 earns INVITE_REWARDS[2].
  const rewards = ids.map((id) => INVITE_REWARDS[id - 1]);
  return grantItems(
    player,
    rewards.map(([id]) => id),
    rewards.map(([, count]) => count),
  );
});

serve('WechatSubscribeMessage', (_player, { templateIdArr }, { role }) => {
  if (!role || !templateIdArr.length) return ParamError;
  // Only its presence matters to RecvSubscribeReward; the cut keeps the storage entry at 100
  // characters or fewer.
  role.storage[SUBSCRIBED] = templateIdArr.join().slice(0, 100);
  return Success;
});

serve('wechat/RecvSubscribeReward', (player, _request, { role }) => {
  if (player.wechatMgr.isRecvSubscribeReward) return AlreadyReceived;
  if (!role?.storage[SUBSCRIBED]) return ConditionNotMet;
  player.wechatMgr.isRecvSubscribeReward = true;
  return grantItems(player, [E_ResId.Diamond], [100]);
});
