// Dominators, the invasion and the relics. The result of a battle pays for it.

import { ITimer } from '../../src/api/timer/ITimer';
import { assign } from '../../src/api/utils/assign';
import { CDEnergyBoss, CDEnergyExpend, CDGeneralCount, CDMonsterInvade, type CDTimeSpaceBasic } from '../../src/data/excel';
import { EnergyChallengeLog, type Player, TimeSpaceRelicsChangeLog } from '../../src/data/struct';
import {
  E_BattleConfig,
  E_BuyItemType,
  E_LevelType,
  E_MsgCode,
  E_ResBuyMethod,
  E_ResId,
  E_RewardType,
  E_TaskType,
} from '../../src/shared/enums';
import { CETimeSpaceBasic } from '../../src/shared/excel_extend/battleMode';
import { CERewardWeightGroup } from '../../src/shared/excel_extend/economy';
import { SDDominator } from '../../src/shared/server_data/SDDominator';
import { SDExpendItem } from '../../src/shared/server_data/SDExpendItem';
import { SDTimeSpaceRelics } from '../../src/shared/server_data/SDTimeSpaceRelics';
import { eachDay } from '../days';
import { countDeed } from '../deeds';
import { grant, grantItems, spend, spendings } from '../goods';
import { Kept } from '../kept';
import { serve } from '../serve';
import { useExpendItem } from './counters';

/**
 * Takes the results of three battle modes, charges for each fight and grants the rewards. payFight
 * is the common path: it spends, counts the deed and returns a code that stops the caller when it
 * is set, so a lost fight costs its ticket too. A win raises the stored level, which opens sweeps
 * and automatic fights. Automatic fights are paid in advance and settled by endAutoFight, and
 * tickets spent are noted for the refill on the next day.
 */
const { Success, DataNotFound, ParamError, ConditionNotMet, TimeNotReached } = E_MsgCode;

/** How many tickets he has used since the morning, by kind. They don't recover by themselves. */
const used = new Kept<Record<number, number>>('usedTickets');
spendings.push((player, resId, count) => {
  // Resources without a row give undefined and are skipped as well; only kinds with a recover of
  // exactly 0 are noted.
  if (CDGeneralCount.getData(resId)?.recover !== 0) return;
  const today = used.get(player) ?? {};
  used.set(player, { ...today, [resId]: (today[resId] ?? 0) + count });
});

/** Each day brings new ones. Its own are used first and end with it; those that he has bought or earned beside them stay. */
eachDay((player) => {
  const today = used.get(player) ?? {};
  // The record is taken and removed in one go, so the new day counts from zero.
  used.delete(player);
  for (const { id, recover, maxLimit } of CDGeneralCount.dataMap.getValues()) {
    if (recover) continue;
    const unused = Math.max(maxLimit - (today[id] ?? 0), 0);
    // With a limit of 5, a player who had 6 and used 2 holds 4. Of these, 5 - 2 = 3 are unused
    // daily ones that lapse, 1 is his own, and he starts the day with 5 + 1 = 6.
    player.putRes(id, maxLimit + Math.max(player.getRes(id) - unused, 0));
  }
});

function payFight(player: Player, resId: E_ResId, cost: number, deed: E_TaskType): E_MsgCode {
  const code = spend(player, [resId], [cost]);
  // The deed counts only when the price was paid.
  if (!code) countDeed(player, deed);
  return code;
}

// ---- dominators ----

/** Free as long as it can be. */
serve('expend_item/UseExpendItem', (player, { expendItemId }) => {
  if (expendItemId !== E_BuyItemType.EnergyChallengeSkillRefresh) return ParamError;
  // The check only picks the method; useExpendItem still decides whether the refresh goes through.
  const isFree = !SDExpendItem.check(player, expendItemId, E_ResBuyMethod.Free).code;
  return useExpendItem(player, expendItemId, isFree ? E_ResBuyMethod.Free : E_ResBuyMethod.OtherRes);
});

const payDominator = (player: Player): E_MsgCode => payFight(player, E_ResId.DominatorTest, 1, E_TaskType.EnergyChallengeCount);

serve('battle/energy_challenge/EnergyPassChallengeLevel', (player, { levelId, isPass, damage, damagePercent }) => {
  const { energyChallenge } = player.battleMgr;
  const boss = CDEnergyBoss.getData(levelId);
  // A player without a level yet stands at 1, so the first boss is open to him.
  const level = energyChallenge.level || 1;
  if (!boss) return DataNotFound;
  // The level is tested before payment, so a boss that is still closed costs no ticket.
  const code = boss.level > level ? ConditionNotMet : payDominator(player);
  if (code) return code;
  const log = energyChallenge.getChallengePassLog(levelId) ?? EnergyChallengeLog.create({ level: boss.level });
  // Keeps the best result, at most hp1. With hp1 1000, a loss at 640.7 is noted as 640, a later
  // 300 changes nothing, and a win counts as the full 1000.
  log.damage = Math.max(log.damage, isPass ? boss.hp1 : Math.min(Math.floor(damage), boss.hp1));
  // The time of the first win stays.
  if (isPass) log.passTime ||= ITimer.getServerTime();
  energyChallenge.putChallengePassLog(levelId, log);
  // Beating an old boss doesn't lower the level: at level 5, a win over a boss of level 2 gives
  // max(5, 3) = 5. After the last boss the level stays, as there is no next row.
  energyChallenge.level = isPass && CDEnergyBoss.getData(levelId + 1) ? Math.max(level, boss.level + 1) : level;
  const count = SDDominator.getReward(boss, damagePercent / E_BattleConfig.PERCENT_BASE);
  // A battle that earns nothing still succeeds, and its ticket is gone.
  return count ? grantItems(player, [boss.rewardItem[0]], [count]) : Success;
});

/** As much as the best battle has earned. */
serve('battle/energy_challenge/EnergySweep', (player, { levelId }) => {
  const boss = CDEnergyBoss.getData(levelId);
  const log = player.battleMgr.energyChallenge.getChallengePassLog(levelId);
  // Without a boss, a log or a reward the count is falsy, and the sweep is refused before a ticket
  // is spent.
  const count = boss && log && SDDominator.getReward(boss, log.damage / boss.hp1);
  if (!count) return ConditionNotMet;
  return payDominator(player) || grantItems(player, [boss.rewardItem[0]], [count]);
});

// ---- the invasion ----

const payInvasion = (player: Player): E_MsgCode => payFight(player, E_ResId.MonsterInvade, 1, E_TaskType.MonsterInvadeCount);

serve('battle/MonsterInvadePassLevel', (player, { levelId, isPass }) => {
  const { monsterInvade } = player.battleMgr;
  const row = CDMonsterInvade.getData(levelId);
  // Only the next level can be fought: at level 4 that is 5.
  if (!row || levelId !== monsterInvade.level + 1) return ConditionNotMet;
  const code = payInvasion(player);
  // After a defeat the code is Success: the ticket is spent and the level stays.
  if (code || !isPass) return code;
  monsterInvade.level = levelId;
  return grantItems(player, row.rewardItem, row.rewardNum);
});

serve('battle/MonsterInvadeSweep', (player, { levelId }) => {
  const row = CDMonsterInvade.getData(levelId);
  if (!row || levelId > player.battleMgr.monsterInvade.level) return ConditionNotMet;
  return payInvasion(player) || grantItems(player, row.rewardItem, row.rewardNum);
});

// ---- the relics ----

/** What so many won fights drop, and energy that comes back with it. */
function grantDrops(player: Player, row: CDTimeSpaceBasic, fights: number, refund = 0): ReturnType<typeof grant> {
  // Lists each group once per draw: 3 fights with a dropNum of 2 make 6 draws, and a missing
  // dropNum counts as 1. With 0 fights nothing is drawn, so only the refund is left.
  const groups = row.rewardGrop.flatMap((group, i) => Array<number>(fights * (row.dropNum[i] ?? 1)).fill(group));
  const drops = groups.flatMap((group) => CERewardWeightGroup.getRandomReward(group) ?? []);
  const all = [...drops, ...(refund ? [{ rewardType: E_RewardType.Res, item: row.expendItem, num: refund }] : [])];
  const column = (name: keyof (typeof all)[number]): number[] => all.map((one) => one[name]);
  return grant(player, column('rewardType'), column('item'), column('num'));
}

serve('battle/time_space_relics/TimeSpaceRelicsPassChallengeLevel', (player, { level, isPass }) => {
  const { timeSpaceRelics } = player.battleMgr;
  const row = CETimeSpaceBasic.levelConfig.get(level);
  if (!row || level !== timeSpaceRelics.level + 1) return ConditionNotMet;
  const code = payFight(player, row.expendItem, row.expendNum, E_TaskType.TimeSpaceRelicsCount);
  if (code) return code;
  // The full price was paid above; a defeat gives back failReturn of it and no drops.
  if (!isPass) return grantDrops(player, row, 0, CDEnergyExpend.getData(E_LevelType.TimeSpaceRelics)?.failReturn);
  timeSpaceRelics.level = level;
  // The first reward can't come twice, because the raised level no longer passes the check above.
  return { ...grantDrops(player, row, 1), firstPassReward: grant(player, row.firstRewardType, row.firstRewardItem, row.firstRewardNum) };
});

/** The automatic fight of a difficulty, as long as its rewards are not taken. */
function openLog({ battleMgr }: Player, level: number): TimeSpaceRelicsChangeLog | null {
  const log = battleMgr.timeSpaceRelics.getChannelLog(level);
  return log?.afkStartTime && !log.recvRewardTime ? log : null;
}

serve('battle/time_space_relics/TimeSpaceRelicsStartAFK', (player, { level, count }) => {
  const { timeSpaceRelics } = player.battleMgr;
  const row = CETimeSpaceBasic.levelConfig.get(level);
  if (!row || count < 1) return ParamError;
  // Only one automatic fight runs at a time, whatever its level.
  const isBusy = timeSpaceRelics.getChannelLogKeys().some((one) => SDTimeSpaceRelics.getAFKLeftTime(player, one) > 0);
  // A fight that has ended but is not yet claimed blocks its own level too, since the new log
  // would replace it and its rewards would be lost.
  if (isBusy || level > timeSpaceRelics.level || openLog(player, level)) return ConditionNotMet;
  // All rounds are paid for at the start.
  const code = spend(player, [row.expendItem], [row.expendNum * count]);
  if (code) return code;
  timeSpaceRelics.putChannelLog(level, TimeSpaceRelicsChangeLog.create({ level, afkStartTime: ITimer.getServerTime(), afkCount: count }));
  return Success;
});

/** Rounds that were not fought are paid back, and count for nothing. */
function endAutoFight(player: Player, level: number, mayStop: boolean): E_MsgCode | ReturnType<typeof grant> {
  const row = CETimeSpaceBasic.levelConfig.get(level);
  const log = openLog(player, level);
  if (!row || !log) return ConditionNotMet;
  const done = SDTimeSpaceRelics.getAFKDoneCount(player, log);
  if (done < log.afkCount && !mayStop) return TimeNotReached;
  // Closes the log before the grant, so that a second call finds no open one. The finished rounds
  // were counted above, while the start time was still there.
  assign(log, { afkStartTime: 0, recvRewardTime: ITimer.getServerTime() });
  if (done) countDeed(player, E_TaskType.TimeSpaceRelicsCount, done);
  // With 10 rounds paid at 6 each and 4 fought, the player gets the drops of 4 and (10 - 4) * 6 =
  // 36 back.
  return grantDrops(player, row, done, (log.afkCount - done) * row.expendNum);
}

serve('battle/time_space_relics/TimeSpaceRelicsRecvAFKReward', (player, { level }) => endAutoFight(player, level, false));
// Stopping a fight that is already finished works like claiming it, with a refund of 0.
serve('battle/time_space_relics/TimeSpaceRelicsStopAFK', (player, { level }) => endAutoFight(player, level, true));
