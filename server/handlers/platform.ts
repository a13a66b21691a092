// What the client tells of its platform, and of deeds that only it can see.
import { CDCustomer, CDHeroBase, CDPlayerWeapon } from '../../src/data/excel';
import { E_MsgCode, E_TaskCategory, E_TaskType, E_WeaponUnlockType } from '../../src/shared/enums';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { countDeed } from '../deeds';
import { serve } from '../serve';

/** Some weapons are won by watching ads. */
serve('ad/PlayAd', ({ weaponMgr }) => {
  for (const { id, activeCondition } of CDPlayerWeapon.dataMap.getValues())
    if (activeCondition === E_WeaponUnlockType.AdUnlock && !weaponMgr.getWeapon(id))
      weaponMgr.putAdUnlock(id, weaponMgr.getAdUnlock(id) + 1);
  return E_MsgCode.Success;
});
serve('wechat/WechatLoginByCode', (_player, { code }) => (code ? E_MsgCode.Success : E_MsgCode.ParamError));
serve('guide/BeginnerGuide', (_player, { guideId }) => (guideId ? E_MsgCode.Success : E_MsgCode.ParamError));

const SEEN_BY_CLIENT = [
  E_TaskType.FindSpecialCustomer,
  E_TaskType.CustomerChat,
  E_TaskType.HeroChat,
  E_TaskType.RecvHeroMsgReward,
  E_TaskType.RecvCustomerMsgReward,
  E_TaskType.RecvMsgRewardCount,
  E_TaskType.ShareCount,
  E_TaskType.AdCount,
];
const MOST_AT_ONCE = 100;
/** Kinds of sharing have numbers below it. */
const SHARES_END = 100;
/** Each subject is counted for ever. */
const isSubject = (id: number): boolean => id < SHARES_END || !!CDCustomer.getData(id) || !!CDHeroBase.getData(id);

serve('task/StatisticsTaskByClient', (player, { taskType, value, params = [] }) => {
  // The board counts by itself what it pays.
  if (taskType === E_TaskType.MWGetRes) return E_MsgCode.Success;
  if (!SEEN_BY_CLIENT.includes(taskType) || !Number.isInteger(value) || value < 1 || value > MOST_AT_ONCE) return E_MsgCode.ParamError;
  if (params.length > 1 || !params.every(isSubject)) return E_MsgCode.ParamError;
  // The talk of a plot was counted as it opened.
  const hasTalked = taskType === E_TaskType.CustomerChat && SDTask.getHistoryTaskProcess(player, taskType, params, E_TaskCategory.Main) > 0;
  if (!hasTalked) countDeed(player, taskType, value, params);
  return E_MsgCode.Success;
});
