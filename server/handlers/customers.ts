// Gifts for customers, their thanks, the beauty's help, trash and photos.
import { ITimer } from '../../src/api/timer/ITimer';
import { CDConstant, CDCustomer, CDCustomerHandbook, CDDeviceTrashArea, CDItemType } from '../../src/data/excel';
import { E_BuyItemType, E_ConstantParam, E_MsgCode, E_PlayerPropertyId, E_ResBuyMethod, E_ResId, E_TaskType } from '../../src/shared/enums';
import { CECustomerHandbook, CECustomerLevel } from '../../src/shared/excel_extend/customer';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { countDeed } from '../deeds';
import { grantItems, spend } from '../goods';
import { serve } from '../serve';
import { useExpendItem } from './counters';

const { Success, ParamError, DataNotFound, ConditionNotMet, TimeNotReached } = E_MsgCode;

serve('business/customer/SendGiftToCustomer', (player, { customerId, resId, resNum }) => {
  const known = player.business.customerMgr.getTypeInfo(customerId);
  if (!known || !CDCustomer.getData(customerId)?.giftItem.includes(resId) || !resNum) return ParamError;
  const code = spend(player, [resId], [resNum]);
  if (code) return code;
  const addFavorability = (CDItemType.getData(resId)?.param[0] ?? 0) * resNum;
  const level = (): number => CECustomerLevel.getCustomerLevel(customerId, known.favorability)?.level ?? 0;
  const before = level();
  known.favorability += addFavorability;
  countDeed(player, E_TaskType.SendCustomerGiftCount, resNum, [customerId]);
  countDeed(player, E_TaskType.AnyCustomerFavorAdd, addFavorability);
  if (level() > before) countDeed(player, E_TaskType.CustomerLevelUpCount, level() - before);
  return { addFavorability };
});

serve('business/customer/RecvCustomerLevelReward', (player, { customerId, recvLevel }) => {
  const known = player.business.customerMgr.getTypeInfo(customerId);
  const row = CECustomerLevel.rewardLevelMap.get(CDCustomer.getData(customerId)?.starLevel ?? 0)?.get(recvLevel);
  if (!known || !row || known.getReceivedLevelMap(recvLevel) > 0) return DataNotFound;
  if (known.favorability < row.exp) return ConditionNotMet;
  known.putReceivedLevelMap(recvLevel, 1);
  return grantItems(player, row.rewardItem, row.rewardNum);
});

serve('business/customer/RecvCustomerHandbookReward', (player) => {
  const { customerMgr } = player.business;
  const next = CDCustomerHandbook.getData(customerMgr.recvHandbookLevel + 1);
  const reached = CECustomerHandbook.getLevelConfig(SDRes.getResNum(player, E_ResId.CustomerHandbookExp))?.level ?? 0;
  if (!next || reached < next.level) return ConditionNotMet;
  customerMgr.recvHandbookLevel++;
  return grantItems(player, [next.rewardItem], [next.rewardNum]);
});

serve('business/UseAutoConsumeVitality', (player) => {
  const { autoConsumeVitality: help } = player.business;
  const now = ITimer.getServerTime();
  const [need, seconds] = [E_ConstantParam.AutoExpendNeed, E_ConstantParam.AutoExpendCd].map((id) => CDConstant.getData(id)?.param ?? 0);
  if (help.useTime > 0 && (help.vitality > 0 || now - help.completeTime < seconds * 1000)) return TimeNotReached;
  if (SDRes.getResNum(player, E_ResId.Vitality) < need) return E_MsgCode.ResNotEnough + E_ResId.Vitality;
  // Whoever lacks the privilege has her help once a day.
  const code = SDManagePrivilege.isAutoRecruitCustomer(player) ? Success : useExpendItem(player, E_BuyItemType.NpcAML, E_ResBuyMethod.Free);
  if (code) return code;
  spend(player, [E_ResId.Vitality], [need]);
  Object.assign(help, { useTime: now, vitality: need });
  return Success;
});

serve('business/device/DeviceCleanTrash', (player, { trashId }) => {
  const row = CDDeviceTrashArea.getData(trashId);
  if (!row || player.business.getTrashCleanLog(trashId)) return DataNotFound;
  if (player.getProperty(E_PlayerPropertyId.Popularity) < row.needPop) return ConditionNotMet;
  const code = spend(player, [E_ResId.Coin], [row.expendCoin]);
  if (!code) player.business.putTrashCleanLog(trashId, true);
  return code;
});

serve('task/PhotoTaskByClient', (player, { photos }) => {
  for (const { deviceId } of photos) countDeed(player, E_TaskType.PhotoDevice, 1, [Math.floor(deviceId / 100)]);
  return Success;
});
