// The campaign: energy, stages won by the idle battle and by hand, and what stages bring afterwards.
import { HashMap } from '../../src/api/struct/HashMap';
import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import type { CDSmallBossChapter } from '../../src/data/excel';
import { type CDChapterAuto, CDConstant, CDEnergyExpend } from '../../src/data/excel';
import type { Player } from '../../src/data/struct';
import {
  E_BIZConfig,
  E_BuyItemType,
  E_ConstantParam,
  E_LevelType,
  E_MsgCode,
  E_ResBuyMethod,
  E_ResId,
  E_RewardType,
  E_TaskType,
  E_VipPrivilegeType,
} from '../../src/shared/enums';
import { CEBossReward, CEChapterAuto, CEChapterPassReward, CESmallBossChapter } from '../../src/shared/excel_extend/chapter';
import type { Amounts } from '../../src/shared/server_data/amounts';
import { SDBattleLevel } from '../../src/shared/server_data/SDBattleLevel';
import { SDManagePrivilege } from '../../src/shared/server_data/SDManagePrivilege';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant, grantItems, spend } from '../goods';
import { cutOff, Kept, wholePart } from '../kept';
import { serve } from '../serve';
import { useExpendItem } from './counters';

const { Success, ParamError, DataNotFound, ConditionNotMet } = E_MsgCode;
const BOSS = 2;

// ---- energy ----

/** The small bosses on the way to the next stage. Where the boss himself comes next there are none. */
function stopsOf({ chapter }: Player): readonly CDSmallBossChapter[] {
  const stage = CEChapterAuto.getConfig(chapter.chapterId, chapter.bossLevel, chapter.autoFightId);
  return (stage && stage.gotoBossType !== BOSS && CESmallBossChapter.chapter.get(stage.id)?.getValues()) || [];
}

/** A boss fight that is paid and has not ended; false when a new login has cut it off, and its energy came back. */
const fights = new Kept<boolean>('bossFight');
const returned = (): number => CDEnergyExpend.getData(E_LevelType.NormalLevel)?.failReturn ?? 0;

/** Of a fight that is lost or cut off most of the price comes back. */
function returnEnergy(player: Player): ReturnType<typeof grantItems> | E_MsgCode {
  const back = fights.get(player) ? returned() : 0;
  fights.delete(player);
  return back ? grantItems(player, [E_ResId.Energy], [back]) : Success;
}
cutOff.push(({ player }) => {
  if (!fights.get(player)) return;
  returnEnergy(player);
  fights.set(player, false);
});

/** False for a fight that was never paid. The victory of one that was cut off may still arrive, and costs what came back. */
function endPaidFight(player: Player): boolean {
  const isPaid = fights.get(player);
  fights.delete(player);
  if (isPaid === false) spend(player, [E_ResId.Energy], [Math.min(returned(), player.getRes(E_ResId.Energy))]);
  return isPaid !== undefined;
}

/** A step towards a small boss is paid here, and won with it. What he himself brings comes with his stage. */
serve('battle/energy/UseEnergy', (player, { levelType }) => {
  const row = CDEnergyExpend.getData(levelType);
  if (!row) return ParamError;
  // After the last stage there is nobody left to fight.
  if ((levelType === E_LevelType.NormalLevel || levelType === E_LevelType.MiniBoss) && SDBattleLevel.hasWonAll(player))
    return ConditionNotMet;
  const { chapter } = player;
  const steps = stopsOf(player);
  const step = steps.find(({ goIndex }) => goIndex > chapter.miniBossFightIndex);
  const isStep = levelType === E_LevelType.MiniBoss;
  if (isStep && !step) return ConditionNotMet;
  const code = spend(player, [E_ResId.Energy], [row.expend]);
  if (!code && levelType === E_LevelType.NormalLevel) fights.set(player, true);
  if (code || !isStep || !step) return code;
  chapter.miniBossFightIndex = step.goIndex;
  if (step !== steps.at(-1)) grantItems(player, step.rewardItme, step.rewardNum);
  return Success;
});

// ---- stages ----

/** The stage counts as passed, and the next one begins. After the last there is none. */
function moveOn({ chapter }: Player, next: CDChapterAuto | null): void {
  chapter.putPassLog(SDBattleLevel.levelToStr(chapter), ITimer.getServerTime());
  if (!next) return;
  assign(chapter, { chapterId: next.chapterId, bossLevel: next.level, autoFightId: next.smallLevel, miniBossFightIndex: 0 });
  chapter.autoFightPass = next.gotoBossType === BOSS;
}

/** Bosses are left to the player himself. */
serve('battle/PassAutoLevel', (player) => {
  const { chapterId, bossLevel, autoFightId } = player.chapter;
  const stage = CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
  if (!stage) return DataNotFound;
  if (stage.gotoBossType === BOSS || SDBattleLevel.hasWonAll(player)) return ConditionNotMet;
  const last = stopsOf(player).at(-1);
  const { rewardItme = [], rewardNum = [] } = last && player.chapter.miniBossFightIndex >= last.goIndex ? last : {};
  moveOn(player, CEChapterAuto.getNextAutoLevel(chapterId, bossLevel, autoFightId));
  const kinds = [...stage.rewardType, ...rewardItme.map(() => E_RewardType.Res)];
  return grant(player, kinds, [...stage.rewardItem, ...rewardItme], [...stage.rewardNum, ...rewardNum]);
});

serve('battle/PassBossLevel', (player, { chapterId, bossLevel, isPass }) => {
  const { chapter } = player;
  const row = CEBossReward.chapters.get(chapterId)?.get(bossLevel);
  if (!row) return DataNotFound;
  if (chapter.chapterId !== chapterId || chapter.bossLevel !== bossLevel || SDBattleLevel.hasWonAll(player)) return ConditionNotMet;
  if (!isPass) return returnEnergy(player);
  if (!endPaidFight(player)) return ConditionNotMet;
  chapter.autoFightId = CEChapterAuto.getBossLevelLastSmallLevel(chapterId, bossLevel)?.smallLevel ?? chapter.autoFightId;
  moveOn(player, CEChapterAuto.getNextBossLevelConfig(chapterId, bossLevel));
  return grantItems(player, row.reward, row.rewardNum);
});

/** With one click for all levels that are due, whatever level it names. */
serve('battle/RecvBattleProcessReward', (player, { isOneClickClaim, chapterId, bossLevel }) => {
  const { chapter } = player;
  const asked = CEChapterPassReward.chapters.get(chapterId)?.get(bossLevel);
  const rows = isOneClickClaim ? CEChapterPassReward.passMap.getValues() : asked ? [asked] : [];
  const due = rows.filter((row) => chapter.getPassLog(row.passKey) > 0 && chapter.getRecvProcessRewardLog(row.getRewardKey) <= 0);
  if (!due.length) return ConditionNotMet;
  for (const { getRewardKey } of due) chapter.putRecvProcessRewardLog(getRewardKey, ITimer.getServerTime());
  const all = (column: 'rewardType' | 'reward' | 'rewardNum'): number[] => due.flatMap((row) => row[column]);
  return grant(player, all('rewardType'), all('reward'), all('rewardNum'));
});

/** Once more into the same battle: for an item, or for a video. */
serve('battle/Resurrection', (player, { buyMethod }) => {
  const { battleMgr } = player;
  if (battleMgr.resurrectionCount >= SDManagePrivilege.getAdResurrectionCount(player)) return E_MsgCode.ExpendItemLimit;
  const isPaid = buyMethod === E_ResBuyMethod.OtherRes;
  if (!isPaid && buyMethod !== E_ResBuyMethod.AD) return ParamError;
  const code = spend(player, isPaid ? [E_ResId.BattleReborn] : [], [1]);
  if (!code) battleMgr.resurrectionCount++;
  return code;
});
eachDay(({ battleMgr }) => {
  battleMgr.resurrectionCount = 0;
});

// ---- what the idle battle brings ----

const earned = (player: Player): Amounts => SDBattleLevel.calcAfkReward(player, SDBattleLevel.getAllowRecvAfkTime(player));

serve('battle/SearchBattleAfkReward', (player) => {
  const reward = earned(player);
  return { reward: { res: { idArr: [...reward.getKeys()], numArr: [...reward.getValues()] } } };
});

/** Whoever has no card yet finds with it what it would have added until then. */
function keepBonus(player: Player, reward: Amounts): void {
  const { vipMgr } = player;
  if (SDManagePrivilege.hasPrivilege(player, E_VipPrivilegeType.AFKIncome)) return;
  const passed = SDBattleLevel.getAllowRecvAfkTime(player);
  const limit = (CDConstant.getData(E_ConstantParam.VipAfkTimeLimit)?.param ?? 0) * E_Timer.Minute;
  const counted = Math.max(0, Math.min(passed, limit - vipMgr.afkTime));
  const rate = (SDManagePrivilege.getAddAfkIncomeRate() / E_BIZConfig.PERCENT_BASE) * (counted / passed);
  for (const id of reward.getKeys()) {
    const added = wholePart(player, `idle battle with a card ${id}`, (reward.get(id) ?? 0) * rate);
    vipMgr.putAfkIncome(id, vipMgr.getAfkIncome(id) + added);
  }
  vipMgr.afkTime += counted;
}

serve('battle/RecvBattleAfkReward', (player) => {
  const { chapter } = player;
  const reward = earned(player);
  if (!reward.size()) return ConditionNotMet;
  keepBonus(player, reward);
  // Whoever collects every few minutes gets the rare things, too.
  const exact = SDBattleLevel.calcExactAfkReward(player, SDBattleLevel.getAllowRecvAfkTime(player));
  for (const id of exact.getKeys()) {
    const rest = (exact.get(id) ?? 0) - (reward.get(id) ?? 0);
    HashMap.addV(reward, id, wholePart(player, `idle battle ${id}`, Math.max(rest, 0)));
  }
  chapter.lastAfkRecvRewardTime = ITimer.getServerTime();
  chapter.lastAfkRecvRewardLevel = SDBattleLevel.levelToStr(chapter);
  countDeed(player, E_TaskType.AfkRewardCount);
  return grantItems(player, reward.getKeys(), reward.getValues());
});

serve('battle/RecvQuickAfkReward', (player, { buyMethod }) => {
  const code = useExpendItem(player, E_BuyItemType.SpeedUpAfk, buyMethod);
  if (code) return code;
  const minutes = CDConstant.getData(E_ConstantParam.QuickAfkTime)?.param ?? 0;
  const reward = SDBattleLevel.calcAfkReward(player, minutes * E_Timer.Minute);
  countDeed(player, E_TaskType.FastAutoBattle);
  return grantItems(player, reward.getKeys(), reward.getValues());
});

/** What the cards have added to it. */
serve('vip/RecvVipAfkIncome', (player) => {
  const { vipMgr } = player;
  if (!SDManagePrivilege.hasPrivilege(player, E_VipPrivilegeType.AFKIncome)) return ConditionNotMet;
  const [ids, counts] = [[...vipMgr.getAfkIncomeKeys()], [...vipMgr.getAfkIncomeValues()]];
  if (!counts.some((count) => count > 0)) return ConditionNotMet;
  for (const id of ids) vipMgr.putAfkIncome(id, 0);
  vipMgr.afkTime = 0;
  return grantItems(player, ids, counts);
});
