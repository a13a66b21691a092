// Badges of the battle modes, the campaign and the board.
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import {
  CDBattleKingCupReward,
  CDChapterPassReward,
  CDChestBasic,
  CDExerciseReward,
  CDMeetingStar,
  CDMiniWorldBasic,
  CDMiniWorldLimitActBasic,
  CDMiniWorldQuest,
  CDMiniWorldQuestReward,
} from '../../../data/excel';
import type { Player } from '../../../data/struct';
import {
  E_BattleType,
  E_BuyItemType,
  E_MsgCode,
  E_ResBuyMethod,
  E_ResId,
  E_ServerActivityType,
  E_ShopId,
  E_RedPointType as K,
} from '../../../shared/enums';
import { CEExerciseBasic } from '../../../shared/excel_extend/battleMode';
import { CEMiniWorldLimitAct } from '../../../shared/excel_extend/board';
import { CEChestPoint, CEShopGoods } from '../../../shared/excel_extend/shop';
import { SDActivity } from '../../../shared/server_data/SDActivity';
import { SDBattleLevel } from '../../../shared/server_data/SDBattleLevel';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { SDExpendItem } from '../../../shared/server_data/SDExpendItem';
import { SDManagePrivilege } from '../../../shared/server_data/SDManagePrivilege';
import { SDShop } from '../../../shared/server_data/SDShop';
import { SDTask } from '../../../shared/server_data/SDTask';
import { SDTimeSpaceRelics } from '../../../shared/server_data/SDTimeSpaceRelics';
import { ButtonActiveUtils } from '../ButtonActiveUtils';
import { seenMarks } from '../seenMarks';
import { addRedPointRules, affordable, oneOrAny } from './rules';
import { badgeSources } from './sources';
import { canPay } from './task';

const CHESTS = [E_ResId.Chest1, E_ResId.Chest2, E_ResId.Chest3, E_ResId.Chest4, E_ResId.Chest5];

function canTakeBoardPass(player: Player, tier: number): boolean {
  const { limitActivity } = player.miniWorldMgr;
  const row = CEMiniWorldLimitAct.cycleMap.get(limitActivity.activityId)?.get(tier);
  const isBought = SDShop.hasBuyGoods(player, CDMiniWorldLimitActBasic.getData(limitActivity.activityId)?.goodsId ?? 0);
  if (!row || limitActivity.activityIntegral < row.point) return false;
  return !limitActivity.getPassportFreeRewardLog(tier) || (isBought && !limitActivity.getPassportAdvanceRewardLog(tier));
}

addRedPointRules({
  // ---- any entry ----
  [K.reachedRes]: (player, { resId, needNum }) => player.getRes(resId) >= (typeof needNum === 'function' ? needNum() : needNum),

  // ---- meetings with stars ----
  [K.MeetingStarCanSend]: oneOrAny(
    () => badgeSources.meetings()?.getKeys() ?? [],
    ({ meetingStarMgr }, id) => {
      const meeting = badgeSources.meetings()?.get(id);
      const lasts = CDMeetingStar.getData(meeting?.configId)?.durationTime ?? 0;
      if (!meeting || meetingStarMgr.joinCount >= CommonConstant.MeetingStarJoinLimit) return false;
      return ITimer.getServerTime() < meeting.createTime + lasts * E_Timer.Minute && !meetingStarMgr.getJoinInfo(id);
    },
  ),
  [K.MeetingStarCanReceive]: oneOrAny(
    ({ meetingStarMgr }) => meetingStarMgr.getJoinInfoKeys(),
    ({ meetingStarMgr }, id) => {
      const joined = meetingStarMgr.getJoinInfo(id);
      const takes = CDMeetingStar.getData(joined?.configId)?.handleTime;
      if (!joined || takes === undefined || joined.recvTime > 0) return false;
      return ITimer.getServerTime() >= joined.joinTime + takes * E_Timer.Minute;
    },
  ),

  // ---- battle modes ----
  [K.BattleKingCanRecvReward]({ pvpMgr }) {
    const score = badgeSources.battleKingScore();
    const rows = CDBattleKingCupReward.dataMap.getValues();
    const end = rows.findIndex((row) => row.score > score);
    return rows.slice(0, end < 0 ? rows.length : end).some(({ id }) => !pvpMgr.getPvpBattleKingScoreReward(id));
  },
  [K.BattleKingCanFight]: (player) =>
    SDActivity.isValid(player, E_ServerActivityType.BattleKing) && player.getRes(E_ResId.BattleKingMatch) > 0,
  [K.TimeExtremeCanBattle]: (player) =>
    SDActivity.isValid(player, E_ServerActivityType.PVPChicken) &&
    player.getRes(E_ResId.ChickenPVPMatch) > 0 &&
    ButtonActiveUtils.getPVPChickenActiveTime().textType === 2,
  [K.BattleEntranceDailyShow]: () => !seenMarks.battleEntrance.isResting,

  [K.DungeonUniverseCanReceiveReward]: oneOrAny(
    ({ battleMgr }) => CEExerciseBasic.exerciseMap.get(battleMgr.challengeMgr.level)?.getKeys() ?? [],
    ({ battleMgr }, floor) => {
      const log = battleMgr.challengeMgr.getChallengePassLog(floor);
      return !!log && log.passTime > 0 && log.recvTime <= 0;
    },
  ),
  [K.DungeonUniverseAchieveReward]: (player) =>
    CDExerciseReward.dataMap
      .getValues()
      .some(
        ({ id, chapterId }) =>
          player.battleMgr.challengeMgr.getAchieveRewardLog(id) <= 0 && SDBattleLevel.isPassChallengeLevel(player, chapterId),
      ),
  [K.DungeonUniverseDailyShow]: () => !seenMarks.dungeonUniverse.isResting,
  [K.TimeSpaceRelicsCanRecvReward]: (player) =>
    player.battleMgr.timeSpaceRelics
      .getChannelLogValues()
      .some(
        ({ level, afkStartTime, recvRewardTime }) =>
          afkStartTime > 0 && recvRewardTime <= 0 && SDTimeSpaceRelics.getAFKLeftTime(player, level) <= 0,
      ),

  [K.ArenaCanPutOnHero]({ heroMgr }) {
    const seats = badgeSources.arenaDefence();
    return !!seats?.some((heroId) => heroId <= 0) && heroMgr.getHeroKeys().some((heroId) => !seats.includes(heroId));
  },
  [K.ArenaStoreCanExchange](player) {
    const goods = CEShopGoods.shopGoods.get(E_ShopId.ArenaStore)?.getValues() ?? [];
    const canBuy = ({ id, currencyType, buyPrice }: (typeof goods)[number]): boolean =>
      SDShop.getGoodsStock(player, id) > 0 && affordable(player, currencyType.slice(0, 1), buyPrice);
    return !seenMarks.arenaStore.isResting && goods.some(canBuy);
  },
  [K.ArenaWeeklyBuff]: ({ battleMgr }) =>
    !!battleMgr.getBattleBuff(E_BattleType.Arena) && seenMarks.arenaBuff.value < TimerUtils.getWeekZeroTime(ITimer.getServerTime()),
  [K.PVPHasNewLog]: () => badgeSources.hasNewArenaLog(),

  // ---- campaign ----
  [K.chapterRewardCanReceive]: ({ chapter }) =>
    CDChapterPassReward.dataMap
      .getValues()
      .some(({ passKey, getRewardKey }) => chapter.getPassLog(passKey) > 0 && chapter.getRecvProcessRewardLog(getRewardKey) <= 0),
  [K.hangOutRewardIsFull]: (player) =>
    ITimer.getServerTime() - player.chapter.lastAfkRecvRewardTime >= SDManagePrivilege.getMaxAfkTime(player),
  [K.QuickHangupCanShare]: (player) => canPay(player, E_BuyItemType.SpeedUpAfk, E_ResBuyMethod.Share),
  [K.QuickHangupCanWatchAd]: (player) => canPay(player, E_BuyItemType.SpeedUpAfk, E_ResBuyMethod.AD),

  [K.chestCanOpen]: oneOrAny(
    () => CHESTS,
    (player, chest) => player.getRes(chest) > 0 && player.getRes(chest) >= (CDChestBasic.getData(chest)?.showRedNum ?? Infinity),
  ),
  [K.chestCanReceivePointReward]({ luckDrawMgr: { chestIntegral, usedChestIntegral } }) {
    const next = CEChestPoint.getConfigByPoint(usedChestIntegral);
    return !!next && chestIntegral >= next.expendPoint;
  },

  // ---- board ----
  [K.MonopolyDailyTaskReward]: oneOrAny(
    ({ miniWorldMgr }) => miniWorldMgr.dailyTask.getDailyTaskKeys(),
    (player, slot) => {
      const task = player.miniWorldMgr.dailyTask.getDailyTask(slot);
      const quest = CDMiniWorldQuest.getData(task?.taskId);
      return !!task && !!quest && task.recvTime <= 0 && SDTask.getMiniWorldDailyTaskProcess(player, quest.questId) >= quest.target;
    },
  ),
  [K.MonopolyDailyProgressReward]({ miniWorldMgr: { dailyTask } }) {
    const rows = CDMiniWorldQuestReward.dataMap.getValues();
    return rows.some(({ id, point }) => point <= dailyTask.taskIntegral && dailyTask.getRecvIntegralLog(id) <= 0);
  },
  [K.MonopolyPassportReward]: oneOrAny(
    ({ miniWorldMgr }) => CEMiniWorldLimitAct.cycleMap.get(miniWorldMgr.limitActivity.activityId)?.getKeys() ?? [],
    canTakeBoardPass,
  ),
  [K.MonopolyWorldLevelReward]: ({ miniWorldMgr }) =>
    CDMiniWorldBasic.dataMap.getKeys().some((_, i) => i < miniWorldMgr.level && miniWorldMgr.getRecvLevelRewardLog(i + 1) <= 0),
  [K.MonopolyHappyFundHaveFreeTimes]: (player) =>
    SDExpendItem.check(player, E_BuyItemType.MiniWorldMiniGame, E_ResBuyMethod.Free).code === E_MsgCode.Success,
});
