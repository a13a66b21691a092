// The tower: stages, floors and what they bring. It begins anew each week.

import { E_Timer } from '../../src/api/timer/E_Timer';
import { ITimer } from '../../src/api/timer/ITimer';
import { TimerUtils } from '../../src/api/timer/TimerUtils';
import { CDExerciseBasic, CDExerciseReward, CDRankReward } from '../../src/data/excel';
import { ChallengeLog, type Player } from '../../src/data/struct';
import { E_MsgCode, E_ServerActivityType, E_TaskType } from '../../src/shared/enums';
import { CEExerciseBasic } from '../../src/shared/excel_extend/battleMode';
import { SDBattleLevel } from '../../src/shared/server_data/SDBattleLevel';
import { SDHero } from '../../src/shared/server_data/SDHero';
import { SDTower } from '../../src/shared/server_data/SDTower';
import { claimLeft, each, eachDay } from '../days';
import { countDeed, noteHighest } from '../deeds';
import { attachmentsOf, emptyParcel, grant, grantPrize, pack } from '../goods';
import { Kept } from '../kept';
import type { LocalServer } from '../LocalServer';
import { sendMail } from '../mails';
import { isOfWeek } from '../others';
import type { Session } from '../Session';
import { answer, serve } from '../serve';
import { keepPlaces, placeIn } from './rankLists';
import { rankValues } from './ranks';

const { Success, DataNotFound, ParamError, ConditionNotMet, AlreadyDone, AlreadyReceived } = E_MsgCode;
const { Challenge } = E_ServerActivityType;

// A score from another week than the viewer's counts as 0. Without a viewer the player is compared
// with himself.
rankValues[Challenge] = (player, viewer = player) => (isOfWeek(player, viewer) ? SDTower.getScore(player) : 0);
keepPlaces(Challenge);

function pass(player: Player, levelId: number, heroIdArr: readonly number[]): E_MsgCode {
  const { challengeMgr } = player.battleMgr;
  const stage = CDExerciseBasic.getData(levelId);
  if (!stage) return DataNotFound;
  // Just the current floor can be fought. This code is also the one that makes the handler below
  // try last week's tower.
  if (stage.chapterId !== challengeMgr.level) return ConditionNotMet;
  if (challengeMgr.getChallengePassLog(levelId)?.passTime) return AlreadyDone;
  const used = SDHero.getDungeonSendHero(player, stage.chapterId);
  // A hero must be owned, not yet used on this floor, and fit the needs of his seat. Comparing
  // indexOf with the seat refuses duplicates: in [7, 9, 7] the last 7 sits at 2 but is first found
  // at 0.
  const mayFight = (id: number, seat: number): boolean => {
    const hero = player.heroMgr.getHero(id);
    return !!hero && !used.includes(id) && heroIdArr.indexOf(id) === seat && !SDTower.getUnmetNeed(stage, seat, hero);
  };
  if (heroIdArr.length !== stage.heroNum || !heroIdArr.every(mayFight)) return ParamError;
  // Spreading the array gives a record by seat, so [7, 9] is stored as { 0: 7, 1: 9 }.
  challengeMgr.putChallengePassLog(levelId, ChallengeLog.create({ id: levelId, passTime: ITimer.getServerTime(), hero: { ...heroIdArr } }));
  countDeed(player, E_TaskType.ChallengeLevelCount);
  return Success;
}

/** The tower as he left it last week. A fight that had begun then may end so much later. */
const lastWeek = new Kept<string>('lastTower');
const LATE_MS = 15 * E_Timer.Minute;
/**
 * True for the first fifteen minutes of a week.
 */
const mayBeLate = (now: number): boolean => now < TimerUtils.getWeekZeroTime(now) + LATE_MS;

/** What it brings comes by mail: this week's tower knows nothing of it. */
function passLate(player: Player, levelId: number, heroIdArr: readonly number[], session: Session): E_MsgCode {
  const { challengeMgr } = player.battleMgr;
  const old = lastWeek.get(player);
  if (!old || !session.role || !mayBeLate(ITimer.getServerTime())) return ConditionNotMet;
  // pass and the reward handlers read the tower from the player himself. So last week's state is
  // loaded into the live manager for the moment, while this clone keeps the present one.
  const present = challengeMgr.clone();
  challengeMgr.parse(old);
  const code = pass(player, levelId, heroIdArr);
  const parcel = emptyParcel();
  if (!code) {
    pack(parcel, () => {
      answer('battle/challenge/RecvChallengeReward', player, { levelId }, session);
      // Every achievement is tried; the handler refuses those that are not due or were already
      // received.
      for (const achieveId of CDExerciseReward.dataMap.getKeys())
        answer('battle/challenge/RecvChallengeAchieveReward', player, { achieveId }, session);
    });
    noteHighest(player);
    // With the kept state gone, one late victory at most is accepted for each saved week.
    lastWeek.delete(player);
    sendMail(session.role, '宇宙试炼场奖励', '你在上周结束时打赢的关卡仍然有效，奖励现在补发给你。', attachmentsOf(parcel));
  }
  // Achievement rewards are not cleared with the week. What was received during the swap must be
  // carried into the present state, or it could be claimed a second time.
  for (const id of challengeMgr.getAchieveRewardLogKeys()) present.putAchieveRewardLog(id, challengeMgr.getAchieveRewardLog(id));
  // This runs after a failed pass too, since the player would otherwise be left with last week's
  // tower.
  challengeMgr.parse(present.stringify(false));
  present.destroy();
  return code;
}

serve('battle/challenge/PassChallengeLevel', (player, { levelId, heroIdArr }, session) => {
  const code = pass(player, levelId, heroIdArr);
  // Other refusals, such as AlreadyDone or ParamError, are final and do not look at last week.
  return code === ConditionNotMet ? passLate(player, levelId, heroIdArr, session) : code;
});

/** The last reward of a floor opens the next one, if there is any. */
serve('battle/challenge/RecvChallengeReward', (player, { levelId }) => {
  const { challengeMgr } = player.battleMgr;
  const stage = CDExerciseBasic.getData(levelId);
  const log = challengeMgr.getChallengePassLog(levelId);
  if (!stage || !log?.passTime) return ConditionNotMet;
  if (log.recvTime) return AlreadyReceived;
  // The reward is stamped before the floor is checked, so that the check can take this stage into
  // account.
  log.recvTime = ITimer.getServerTime();
  const { level } = challengeMgr;
  // On the highest floor there is no entry for level + 1, and the level stays where it is.
  if (SDBattleLevel.isPassChallengeLevel(player, level) && CEExerciseBasic.exerciseMap.get(level + 1)) challengeMgr.level++;
  return grantPrize(player, stage);
});

serve('battle/challenge/RecvChallengeAchieveReward', (player, { achieveId }) => {
  const { challengeMgr } = player.battleMgr;
  const row = CDExerciseReward.getData(achieveId);
  if (!row || !SDBattleLevel.isPassChallengeLevel(player, row.chapterId)) return ConditionNotMet;
  if (challengeMgr.getAchieveRewardLog(achieveId)) return AlreadyReceived;
  challengeMgr.putAchieveRewardLog(achieveId, ITimer.getServerTime());
  return grant(player, row.itemType, row.rewardItem, row.rewardNum);
});

function payPlace(player: Player, since: number, server: LocalServer): void {
  const place = placeIn(Challenge, player, server, since);
  // The rank has to match a row exactly. A player without a place has an undefined rank and gets
  // nothing.
  const row = CDRankReward.dataMap.getValues().find(({ rankType, rank }) => rankType === Challenge && rank === place?.rank);
  if (row) grantPrize(player, row);
}

eachDay((player, now, since, _role, { server }) => {
  const { challengeMgr } = player.battleMgr;
  // This stands before the weekly check because places are paid at every turn of the day.
  payPlace(player, since, server);
  // Last week's tower is dropped on the next day's turn at the latest, even if no late fight used
  // it.
  lastWeek.delete(player);
  if (challengeMgr.nextUpdateTime > now) return;
  // A tower that has a level but no update time yet keeps its progress and merely receives a time
  // below. One whose week has run out, or that was never begun, starts at floor 1.
  if (challengeMgr.nextUpdateTime || !challengeMgr.level) {
    // The last stage of a floor makes its achievement due.
    claimLeft(player, 'battle/challenge/RecvChallengeReward', each('levelId', challengeMgr.getChallengePassLogKeys()));
    claimLeft(player, 'battle/challenge/RecvChallengeAchieveReward', each('achieveId', CDExerciseReward.dataMap.getKeys()));
    noteHighest(player);
    // Saved after the claims above, so the kept state already shows those rewards as received and
    // a late victory does not pay them again.
    if (mayBeLate(now)) lastWeek.set(player, challengeMgr.stringify(true));
    challengeMgr.level = 1;
    challengeMgr.clearChallengePassLogMap();
  }
  challengeMgr.nextUpdateTime = TimerUtils.getNextWeekTime(now, 1);
});
