// What the client tells of its platform, and of deeds that only it can see.
import { TaskHistoryStatistics } from '../../src/data/struct';
import { E_MsgCode, E_TaskType } from '../../src/shared/enums';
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
  E_TaskType.MWGetRes,
];
const MOST_AT_ONCE = 100;

serve('task/StatisticsTaskByClient', ({ taskMgr }, { taskType, value, params = [] }) => {
  if (!SEEN_BY_CLIENT.includes(taskType) || !Number.isInteger(value) || value < 1 || value > MOST_AT_ONCE) return E_MsgCode.ParamError;
  const counts = taskMgr.getTaskHistoryStatistics(0) ?? TaskHistoryStatistics.create();
  counts.putCount(taskType, (counts.getCount(taskType) ?? 0) + value);
  for (const param of params) {
    const key = `${taskType}_${param}`;
    counts.putParamCount(key, (counts.getParamCount(key) ?? 0) + value);
  }
  taskMgr.putTaskHistoryStatistics(0, counts);
  return E_MsgCode.Success;
});
