// What the client tells of its platform, and of deeds that only it can see.
import { E_MsgCode, E_TaskType } from '../../src/shared/enums';
import { countDeed } from '../deeds';
import { serve } from '../serve';

serve('ad/PlayAd', () => E_MsgCode.Success);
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

serve('task/StatisticsTaskByClient', (player, { taskType, value, params = [] }) => {
  // The board counts by itself what it pays.
  if (taskType === E_TaskType.MWGetRes) return E_MsgCode.Success;
  if (!SEEN_BY_CLIENT.includes(taskType) || !Number.isInteger(value) || value < 1 || value > MOST_AT_ONCE) return E_MsgCode.ParamError;
  countDeed(player, taskType, value, params);
  return E_MsgCode.Success;
});
