// Gifts for customers, their thanks, the beauty's help, trash and photos.
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDConstant, CDCustomer, CDCustomerHandbook, CDDevice, CDDeviceTrashArea, CDItemType } from '../../src/data/excel';
import { CustomerType, type Player } from '../../src/data/struct';
import {
  E_BIZCustomerUnlockCondition,
  E_BuyItemType,
  E_ConstantParam,
  E_MessageSenderType,
  E_MessageType,
  E_MsgCode,
  E_PlayerPropertyId,
  E_ResBuyMethod,
  E_ResId,
  E_TaskType,
} from '../../src/shared/enums';
import { CECustomerHandbook, CECustomerLevel } from '../../src/shared/excel_extend/customer';
import { SDDevice } from '../../src/shared/server_data/SDDevice';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { SDTask } from '../../src/shared/server_data/SDTask';
import { countDeed } from '../deeds';
import { grantItems, spend } from '../goods';
import { serve } from '../serve';
import { useExpendItem } from './counters';
import { sendMessage } from './messages';

const { Success, ParamError, DataNotFound, ConditionNotMet, TimeNotReached } = E_MsgCode;

const condition = E_BIZCustomerUnlockCondition;
/** What a customer waits for before he comes. Plots and activities bring theirs themselves. */
const REACHED: Partial<Record<number, (player: Player, what: number, level: number) => boolean>> = {
  // A device the player doesn't have counts as level 0.
  [condition.DeviceLevel]: (player, id, level) => (SDDevice.getCurrentDeviceLevel(player, id)?.level ?? 0) >= level,
  [condition.BuildingLevel]: (player, id, level) =>
    SDStreet.isBuildingOpen(player, id) && (player.business.streetMgr.getBuilding(id)?.level ?? 0) >= level,
  [condition.Favorability]: (player, id, level) => levelOf(player, id) >= level,
  [condition.Popularity]: (player, popularity) => player.getProperty(E_PlayerPropertyId.Popularity) >= popularity,
  [condition.BattleLevel]: (player, stage) => SDTask.passLevel(player, false, stage) > 0,
  [condition.ChapterLevel]: (player, stage) => SDTask.passLevel(player, false, stage) > 0,
  [condition.VipCard]: (player, card) => SDManagePrivilege.vipIsValid(player, card),
};

/** Whose condition holds, he is a customer from now on. */
export function welcomeCustomers(player: Player): void {
  const { customerMgr } = player.business;
  // Kinds without an entry in REACHED are passed over. Whoever has been added stays, even if his
  // condition, such as a valid card, no longer holds later.
  for (const { id, condition: kind, conditionArg } of CDCustomer.dataMap.getValues())
    if (!customerMgr.getTypeInfo(id) && REACHED[kind]?.(player, conditionArg[0], conditionArg[1]))
      customerMgr.putTypeInfo(id, CustomerType.create({ id }));
}

/** With a new level of closeness the customer writes. */
export function raiseFavor(player: Player, known: CustomerType, points: number): void {
  // The level must be read before the points are added, because only the difference shows a rise.
  // The known entry has to be the one held in customerMgr: levelOf looks it up again by id and
  // wouldn't see points added to a copy.
  const before = levelOf(player, known.id);
  known.favorability += points;
  countDeed(player, E_TaskType.AnyCustomerFavorAdd, points);
  const risen = levelOf(player, known.id) - before;
  if (risen <= 0) return;
  // A gift can lift him several levels at once. From level 2 to 4 the deed counts 2, but just one
  // message is sent.
  countDeed(player, E_TaskType.CustomerLevelUpCount, risen);
  sendMessage(player, E_MessageSenderType.Customer, known.id, E_MessageType.CompleteAddFavorability);
}

/**
 * Gives 0 for someone who isn't a customer yet, and also where no level fits his favorability.
 */
function levelOf({ business }: Player, customerId: number): number {
  const known = business.customerMgr.getTypeInfo(customerId);
  return (known && CECustomerLevel.getCustomerLevel(customerId, known.favorability)?.level) ?? 0;
}

serve('business/customer/SendGiftToCustomer', (player, { customerId, resId, resNum }) => {
  const known = player.business.customerMgr.getTypeInfo(customerId);
  if (!known || !CDCustomer.getData(customerId)?.giftItem.includes(resId) || !resNum) return ParamError;
  const code = spend(player, [resId], [resNum]);
  if (code) return code;
  // The item's first parameter is the favorability of one piece: at 5 each, three pieces bring 15.
  // An item without a row brings 0.
  const addFavorability = (CDItemType.getData(resId)?.param[0] ?? 0) * resNum;
  countDeed(player, E_TaskType.SendCustomerGiftCount, resNum, [customerId]);
  raiseFavor(player, known, addFavorability);
  return { addFavorability };
});

serve('business/customer/RecvCustomerLevelReward', (player, { customerId, recvLevel }) => {
  const known = player.business.customerMgr.getTypeInfo(customerId);
  // Reward rows hang on the customer's starLevel, not on his id, so customers with equal stars
  // share them.
  const row = CECustomerLevel.rewardLevelMap.get(CDCustomer.getData(customerId)?.starLevel ?? 0)?.get(recvLevel);
  if (!known || !row || known.getReceivedLevelMap(recvLevel) > 0) return DataNotFound;
  // Measured by the points themselves, so levels can be claimed in any order once their exp is
  // reached.
  if (known.favorability < row.exp) return ConditionNotMet;
  known.putReceivedLevelMap(recvLevel, 1);
  return grantItems(player, row.rewardItem, row.rewardNum);
});

serve('business/customer/RecvCustomerHandbookReward', (player) => {
  const { customerMgr } = player.business;
  // One level is claimed per request, in order. Having taken 3 and reached 6, the player gets 4
  // now and must ask twice more for 5 and 6. After the last row there is no next one, and the
  // claim is refused.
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
  // A useTime of 0 means she hasn't helped yet, so nothing has to be waited for. Otherwise her
  // vitality must be used up and the pause since completeTime over. The pause is set in seconds
  // and the clock runs in milliseconds: with 60 set and 45000 gone by, it is still too early.
  if (help.useTime > 0 && (help.vitality > 0 || now - help.completeTime < seconds * 1000)) return TimeNotReached;
  // Asked before the daily use is counted, so a lack of vitality doesn't cost the player his free
  // turn. The resource id is added to the code, which tells the client what is missing.
  if (SDRes.getResNum(player, E_ResId.Vitality) < need) return E_MsgCode.ResNotEnough + E_ResId.Vitality;
  // Whoever lacks the privilege has her help once a day.
  const code = SDManagePrivilege.isAutoRecruitCustomer(player) ? Success : useExpendItem(player, E_BuyItemType.NpcAML, E_ResBuyMethod.Free);
  if (code) return code;
  spend(player, [E_ResId.Vitality], [need]);
  assign(help, { useTime: now, vitality: need });
  return Success;
});

serve('business/device/DeviceCleanTrash', (player, { trashId }) => {
  const row = CDDeviceTrashArea.getData(trashId);
  if (!row || player.business.getTrashCleanLog(trashId)) return DataNotFound;
  if (player.getProperty(E_PlayerPropertyId.Popularity) < row.needPop) return ConditionNotMet;
  const code = spend(player, [E_ResId.Coin], [row.expendCoin]);
  // Logged only once the coins are paid; from then on the same trash is refused.
  if (!code) player.business.putTrashCleanLog(trashId, true);
  return code;
});

serve('task/PhotoTaskByClient', (player, { photos }) => {
  // Unknown devices are skipped without failing the request. The deed is counted under the id
  // without its last two digits, so 12345 counts for 123, and several photos of one device count
  // separately.
  for (const { deviceId } of photos)
    if (CDDevice.getData(deviceId)) countDeed(player, E_TaskType.PhotoDevice, 1, [Math.floor(deviceId / 100)]);
  return Success;
});
