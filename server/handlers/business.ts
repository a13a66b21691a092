// The running business reports what it has earned and who has come, and asks for what the player does there.
import { MathUtils } from '../../src/api/math/MathUtils';
import { ITimer } from '../../src/api/timer/ITimer';
import { CDBlockBuildingLevel, CDCustomer, CDInteractEvent, CDJobSkill, CDNeedEvent, CDNpc, CDPlayerExp } from '../../src/data/excel';
import { CustomerType, NpcInfo, type Player } from '../../src/data/struct';
import {
  E_BIZCustomerEventType,
  E_BIZCustomerSkillType,
  E_BIZJobSkillType,
  E_BIZNpcType,
  E_BuyItemType,
  E_MessageSenderType,
  E_MessageType,
  E_MsgCode,
  E_ResBuyMethod,
  E_ResId,
  E_RewardType,
  E_TaskType,
  E_UnRecruitCustomerType,
} from '../../src/shared/enums';
import { CEDeviceProjectLevel } from '../../src/shared/excel_extend/device';
import { SDCustomer } from '../../src/shared/server_data/SDCustomer';
import { SDGeneralCount } from '../../src/shared/server_data/SDGeneralCount';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { SDStreet } from '../../src/shared/server_data/SDStreet';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant, grantItems, spend } from '../goods';
import { wholePart } from '../kept';
import { serve } from '../serve';
import { useExpendItem } from './counters';
import { raiseFavor } from './customers';
import { sendMessage } from './messages';
import { countWork } from './shops';

/**
 * Books what the client reports from the running business: income, tips, arrivals, events and the
 * figures of the street. Reported resources are matched against the set that the tables allow to
 * be paid, and kinds outside it are skipped without failing the request. Arrivals lower the lists
 * of people still owed and feed the task counters, while tips and promoted arrivals count towards
 * daily totals that are reset each day. The street handlers only keep statistics and lists of each
 * building; the goods themselves are granted elsewhere in these handlers.
 */
const { Auto, Handle, XLZ } = E_UnRecruitCustomerType;
/** Closeness that a word or a wish brings where its row names none, and coins for driving the thug away. */
const USUAL_EXP = 5;
/**
 * A fixed sum, independent of the player's income.
 */
const THUG_COINS = 200;
/** So many tips are worth a minute of the income; a newcomer's are a coin each. */
const TIPS_A_MINUTE = 60;

/** What devices, shops, and the skills of customers and heroes pay. */
function payable(): Set<number> {
  // Built from the tables at each call, so a new row that pays another resource is accepted
  // without a change here.
  const jobSkills = CDJobSkill.dataMap.getValues();
  // Kinds of skill keep the paid resource at different places of param, hence the index. A place
  // that doesn't exist gives undefined, which the filter at the end removes.
  const paidBy = (kind: E_BIZJobSkillType, at: number): number[] =>
    jobSkills.filter(({ effectType }) => effectType === kind).map(({ param }) => param[at]);
  // Each customer has three skill slots; they are flattened into pairs of kind and parameters.
  // With parameters [11, 12, 0, 20, 1, 7] the 0 is at index 2, so the resource is read at index 5,
  // which is 7.
  const customerSkills = CDCustomer.dataMap
    .getValues()
    .flatMap(({ s1, p1, s2, p2, s3, p3 }) => [[s1, p1] as const, [s2, p2] as const, [s3, p3] as const]);
  const ids = [
    E_ResId.Coin,
    E_ResId.Book,
    E_ResId.EnergyShards,
    E_ResId.StarSoul,
    ...CDBlockBuildingLevel.dataMap.getValues().map(({ dropItem }) => dropItem),
    ...CDPlayerExp.dataMap.getValues().map(({ addGainsType }) => addGainsType),
    ...paidBy(E_BIZJobSkillType.VenueHeroPay, 1),
    ...paidBy(E_BIZJobSkillType.UseDevicePay, 3),
    // Behind the list of devices, which ends with a 0: chance, number, resource.
    ...customerSkills.filter(([kind]) => kind === E_BIZCustomerSkillType.VenueUseDeviceDropNumRes).map(([, p]) => p[p.indexOf(0) + 3]),
  ];
  // Rows that pay nothing name a 0.
  return new Set(ids.filter((id) => id > 0));
}

/** What else it names is passed over: one thing that is not known any more must not hold up the rest. */
serve('business/UpdateIncome', (player, { res, tips }) => {
  // The list alternates resource and amount, so its length must be even, and only the odd places
  // are checked for negative amounts. Both checks precede any booking, so a malformed report
  // changes nothing.
  const isIncome = res.length % 2 === 0 && res.every((value, i) => i % 2 === 0 || value >= 0);
  if (!isIncome || tips < 0) return E_MsgCode.ParamError;
  // Fetched once for the whole report. Amounts are rounded down pair by pair, so 12.7 is booked as
  // 12.
  const known = payable();
  for (let i = 0; i + 1 < res.length; i += 2)
    if (known.has(res[i])) SDRes.addComRes(player, E_RewardType.Res, res[i], Math.floor(res[i + 1]));
  // Customers tip up to so many times a day.
  const paid = Math.max(0, Math.min(tips, SDManagePrivilege.getMaxTips(player) - player.business.tips));
  // With a limit of 100 and 95 already counted, a report of 10 pays 5. The outer maximum keeps
  // this from going negative if the limit has dropped below the count.
  player.business.tips += paid;
  // An income of 600 a minute makes a tip worth 10 coins; at 30 a minute the half coin is raised
  // to 1.
  const worth = Math.max(1, player.business.getEarnSpeed(E_ResId.Coin) / TIPS_A_MINUTE);
  // The product can be a fraction, such as 3 tips at 1.5 coins, so it goes through wholePart
  // before it is added.
  SDRes.addComRes(player, E_RewardType.Res, E_ResId.Coin, wholePart(player, 'tips', paid * worth));
  // Each accepted report counts as work for the opened buildings, even if it brought no income.
  for (const shop of SDStreet.getOpenedBuildingList(player)) countWork(player, shop);
  return E_MsgCode.Success;
});

// Both counters are limits or totals for one day. Without the reset, tips would stop for good once
// the limit was reached.
eachDay(({ business }) => {
  business.tips = business.customerMgr.todayAutoRecruitCount = 0;
});

// ---- customers ----

/** Takes a number off a list of people who are still to come. */
function takeOff(
  list: { get(id: number): number | null; put(id: number, count: number): unknown } | undefined,
  id: number,
  count: number,
): void {
  // An id that is absent or at 0 is left alone, so no new entry arises. If 3 are owed and 5 come,
  // the entry ends at 0 and the other 2 are taken from nowhere else.
  if (list?.get(id)) list.put(id, Math.max(0, (list.get(id) ?? 0) - count));
}

/** Customers who have come for the first time are known from now on. Of an unknown kind nobody counts, but the others do. */
serve('business/customer/RecruitCustomer', (player, { customerDataArr, promoted }) => {
  const { customerMgr } = player.business;
  for (const { type, idArr, numArr } of customerDataArr) {
    for (const [i, id] of idArr.entries()) {
      // Skips this id only; the rest of the report is still booked.
      if (!CDCustomer.getData(id)) continue;
      // Later handlers, such as the one for customer events, refuse a customer without this entry.
      if (!customerMgr.getTypeInfo(id)) customerMgr.putTypeInfo(id, CustomerType.create({ id }));
      // The owed lists are kept by the way of recruiting. Where there is none for this type,
      // takeOff does nothing.
      const owed = customerMgr.getUnRecruitCustomer(type)?.unRecruitCustomer;
      // Whoever was owed without a kind has come as one of the usual.
      takeOff(owed, owed?.get(id) ? id : 0, numArr[i]);
      countDeed(player, E_TaskType.RecruitCustomer, numArr[i], [id]);
      // Counted on top of the general deed above, so one customer called by hand advances both
      // tasks.
      if (type === Handle) countDeed(player, E_TaskType.ClickRecruitCustomer, numArr[i], [id]);
      // A client that doesn't tell them apart uses up the promotion with all who come by themselves.
      if (type === Auto && promoted === undefined) customerMgr.todayAutoRecruitCount += numArr[i];
    }
  }
  // If 6 came by themselves and promoted is 2, the total grows by 2; if promoted is left out, the
  // loop has already added all 6.
  customerMgr.todayAutoRecruitCount += promoted ?? 0;
  return E_MsgCode.Success;
});

serve('business/customer/CompleteCustomerEvent', (player, { customerId, eventType, eventId }) => {
  const known = player.business.customerMgr.getTypeInfo(customerId);
  // Any event type other than InteractEvent is looked up among the needs.
  const row = eventType === E_BIZCustomerEventType.InteractEvent ? CDInteractEvent.getData(eventId) : CDNeedEvent.getData(eventId);
  if (!known || !row) return E_MsgCode.DataNotFound;
  // The fallback covers a missing first value as well as a 0. The same number goes into the
  // closeness and into the reply, so the client shows what was asked for here.
  const addFavorability = row.rewardExp[0] || USUAL_EXP;
  raiseFavor(player, known, addFavorability);
  sendMessage(player, E_MessageSenderType.Customer, customerId, E_MessageType.CompleteCustomerEvent);
  return { addFavorability };
});

serve('business/customer/FirstCompleteTraining', (player, { customerId }) => {
  const known = player.business.customerMgr.getTypeInfo(customerId);
  if (!known) return E_MsgCode.DataNotFound;
  // Setting it again changes nothing, so a repeated request does no harm to the state.
  known.isNotFirstTraining = true;
  return E_MsgCode.Success;
});

serve('business/device_project/RecvProjectFee', (player, { customerId, projectIdArr }) => {
  // The fee depends on the player's own level of the project, not on anything the client sends
  // about it.
  const rows = projectIdArr.map((id) => CEDeviceProjectLevel.levelMap.get(id)?.get(player.business.getDeviceProject(id)));
  const fees = rows.flatMap((row) => row ?? []);
  // Projects without a row for their level are dropped by flatMap, which makes the list shorter.
  // One such project refuses the whole request, before anything is counted or granted.
  if (fees.length < projectIdArr.length || !CDCustomer.getData(customerId)) return E_MsgCode.ParamError;
  countDeed(player, E_TaskType.ServiceXCustomerCount, 1, [customerId]);
  return grant(
    player,
    fees.flatMap(({ rewardType }) => rewardType),
    fees.flatMap(({ rewardItem }) => rewardItem),
    fees.flatMap(({ rewardNum }) => rewardNum),
  );
});

// ---- vitality and the special guests ----

serve('business/customer/UseVitality', (player, { count }) => {
  const code = spend(player, [E_ResId.Vitality], [count]);
  // Only vitality that was really spent counts for the task; on failure the code is passed on.
  if (!code) countDeed(player, E_TaskType.RecruitVisitor, count);
  return code;
});

serve('business/customer/RecoverVitalityByCustomer', (player, { vitalityNum }) => {
  const held = SDRes.getResNum(player, E_ResId.Vitality);
  // Without a configuration the limit equals what is held, so nothing is added.
  const most = SDGeneralCount.getCountRecoverConfig(player, E_ResId.Vitality)?.maxValue ?? held;
  // With 95 held, a limit of 100 and 8.6 asked for, 5 are added. Whoever holds more than the limit
  // keeps it and gets 0.
  const addV = Math.max(0, Math.min(Math.floor(vitalityNum), most - held));
  player.putRes(E_ResId.Vitality, held + addV);
  return { addV };
});

serve('business/AutoConsumeVitality', (player, { num }) => {
  // A store apart from the vitality resource that UseVitality spends.
  const { autoConsumeVitality: left } = player.business;
  if (left.vitality < num) return E_MsgCode.ResNotEnough;
  left.vitality -= num;
  // The time is noted only when the store has been emptied, not at each use.
  if (!left.vitality) left.completeTime = ITimer.getServerTime();
  countDeed(player, E_TaskType.RecruitVisitor, num);
  return E_MsgCode.Success;
});

serve('business/customer/CreateNpc', (player, { npcId }) => {
  if (!CDNpc.getData(npcId)) return E_MsgCode.ParamError;
  // Creating the same one again replaces the entry and renews the time in param.
  player.business.npcMgr.putNpcInfo(npcId, NpcInfo.create({ id: npcId, param: ITimer.getServerTime() }));
  return E_MsgCode.Success;
});

serve('business/customer/CompleteNpcEvent', (player, { npcId }) => {
  if (npcId === E_BIZNpcType.DiPiXiaoHei) return grantItems(player, [E_ResId.Coin], [THUG_COINS]);
  // All others end successfully without any effect, as only two of them have something to settle
  // here.
  if (npcId !== E_BIZNpcType.JianMeiXiaoLiZi) return E_MsgCode.Success;
  const code = useExpendItem(player, E_BuyItemType.NpcXLZ, E_ResBuyMethod.OtherRes);
  // The fans come only after the item has been paid for.
  if (!code) bringFans(player);
  return code;
});

function bringFans(player: Player): void {
  // Without a row both bounds are 0 and nobody comes.
  const [least = 0, most = 0] = CDNpc.getData(E_BIZNpcType.JianMeiXiaoLiZi)?.effectArg ?? [];
  for (let i = MathUtils.random(least, most); i > 0; i--) {
    const id = SDCustomer.randomCustomer(player);
    // A draw may yield no customer. With bounds of 2 and 4 and a draw of 3, fewer than three can
    // come if one draw is empty; it is not repeated.
    if (id) SDCustomer.addComing(player, XLZ, id, 1);
  }
}

// ---- the street ----

serve('business/street_manager/AsyncStreetIncome', (player, { buildingId, resIdArr, resNumArr }) => {
  const building = player.business.streetMgr.getBuilding(buildingId);
  if (!building) return E_MsgCode.ParamError;
  // Only the day's statistics of the building are raised; the player's own resources stay as they
  // are.
  const known = payable();
  for (const [i, id] of resIdArr.entries())
    if (known.has(id)) building.putDailyResGetted(id, building.getDailyResGetted(id) + Math.floor(resNumArr[i]));
  return E_MsgCode.Success;
});

serve('business/street_manager/AsyncStreetVisitorCount', (player, { buildingIdArr, customerCountArr }) => {
  // All buildings are looked up before any is changed, so an unknown id refuses the request
  // without leaving half of it counted. The check on length also keeps buildings and counts at
  // matching indexes.
  const buildings = buildingIdArr.flatMap((id) => player.business.streetMgr.getBuilding(id) ?? []);
  if (buildings.length < buildingIdArr.length) return E_MsgCode.ParamError;
  for (const [i, building] of buildings.entries()) {
    building.visitorCount += customerCountArr[i];
    building.todayVisitorCount += customerCountArr[i];
  }
  return E_MsgCode.Success;
});

serve('business/street_manager/ConfirmStreetOfflineReward', (player) => {
  for (const building of player.business.streetMgr.getBuildingValues()) {
    // The waiting amounts are added to what the building has yielded that day, not written over
    // it: 30 on record and 20 waiting make 50.
    for (const id of building.getRewardKeys()) building.putDailyResGetted(id, building.getDailyResGetted(id) + building.getReward(id));
    // Clearing after the copy makes a second confirmation add nothing.
    building.clearRewardMap();
  }
  return E_MsgCode.Success;
});

serve('business/street_manager/SubUnRecruitCustomer', (player, { buildingId, customerIdArr, customerNumArr }) => {
  const building = player.business.streetMgr.getBuilding(buildingId);
  if (!building) return E_MsgCode.ParamError;
  // This is the building's own list, not the player's lists that RecruitCustomer lowers. Customers
  // it doesn't hold are passed over.
  for (const [i, id] of customerIdArr.entries()) takeOff(building.unRecruitCustomer, id, customerNumArr[i]);
  return E_MsgCode.Success;
});
