/** Levels of the campaign: their keys in the player's logs, and what the idle battle brings. */
import { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { Player } from '../../data/struct';
import { E_VipPrivilegeType } from '../enums';
import { CEExerciseBasic } from '../excel_extend/battleMode';
import { CEChapterAuto } from '../excel_extend/chapter';
import type { Amounts } from './amounts';
import { SDHero } from './SDHero';
import { SDManagePrivilege } from './SDManagePrivilege';

export interface BossLevelPosition {
  chapterId: number;
  bossLevel: number;
}
export interface LevelPosition extends BossLevelPosition {
  /** The small level. */
  autoFightId: number;
}

/** Amounts come close to a whole number from below: from here on they count as it. */
const ALMOST_WHOLE = 0.9;
/** What doubles lose: 12.9 - 12 is above 0.9. */
const INACCURACY = 1e-6;

export class SDBattleLevel {
  static levelToStr({ chapterId, bossLevel, autoFightId }: LevelPosition): string {
    return `${chapterId}-${bossLevel}-${autoFightId}`;
  }

  static strToLevel(text: string): LevelPosition | null {
    const numbers = numbersIn(text, 3);
    return numbers && { chapterId: numbers[0], bossLevel: numbers[1], autoFightId: numbers[2] };
  }

  static bossLevelToStr({ chapterId, bossLevel }: BossLevelPosition): string {
    return `${chapterId}-${bossLevel}`;
  }

  static strToBossLevel(text: string): BossLevelPosition | null {
    const numbers = numbersIn(text, 2);
    return numbers && { chapterId: numbers[0], bossLevel: numbers[1] };
  }

  /** The player stays on the last stage when he has won it. */
  static hasWonAll({ chapter }: Player): boolean {
    return chapter.getPassLog(SDBattleLevel.levelToStr(chapter)) > 0;
  }

  /** Finds the place of the player's small level among those of its boss level. */
  static resetChapterFightIndex({ chapter }: Player): void {
    if (!chapter) return;
    const levels = CEChapterAuto.chapters.get(chapter.chapterId)?.get(chapter.bossLevel)?.getValues() ?? [];
    chapter.autoFightIndex = Math.max(
      levels.findIndex(({ smallLevel }) => smallLevel === chapter.autoFightId),
      0,
    );
  }

  /** Not rounded. */
  static calcAfkRewardForLevel({ chapterId, bossLevel, autoFightId }: LevelPosition, elapsedMs: number): Amounts {
    const reward: Amounts = new HashMap();
    const row = CEChapterAuto.chapters.get(chapterId)?.get(bossLevel)?.get(autoFightId);
    if (elapsedMs <= 0 || !row) return reward;
    const { dropItem, dropNum, dropHourItem, dropHourNum } = row;
    if (dropItem.length !== dropNum.length || dropHourItem.length !== dropHourNum.length) return reward;
    for (const [i, id] of dropItem.entries()) reward.put(id, dropNum[i] * (elapsedMs / E_Timer.Minute));
    for (const [i, id] of dropHourItem.entries()) HashMap.addV(reward, id, dropHourNum[i] * (elapsedMs / E_Timer.Hour));
    return reward;
  }

  static calcAfkReward(player: Player, elapsedMs: number): Amounts {
    const reward = SDBattleLevel.calcExactAfkReward(player, elapsedMs);
    const amounts = reward.getValues();
    for (let i = 0; i < amounts.length; i++) amounts[i] = Math.floor(amounts[i] + 1 - ALMOST_WHOLE - INACCURACY);
    return reward;
  }

  /** Not rounded. */
  static calcExactAfkReward(player: Player, elapsedMs: number): Amounts {
    if (elapsedMs < E_Timer.Minute) return new HashMap();
    const reward = SDBattleLevel.calcAfkRewardForLevel(player.chapter, elapsedMs);
    HashMap.mergeMap(reward, SDHero.getJobSkillForAFKAddRes(player));
    if (SDManagePrivilege.hasPrivilege(player, E_VipPrivilegeType.AFKIncome))
      HashMap.mergeMap(reward, SDManagePrivilege.addAfkIncome(player, reward));
    return reward;
  }

  /** The client's clock may run behind that of the server, which noted the last collection. */
  static getAllowRecvAfkTime(player: Player): number {
    return Math.max(Math.min(ITimer.getServerTime() - player.chapter.lastAfkRecvRewardTime, SDManagePrivilege.getMaxAfkTime(player)), 0);
  }

  /** When no more can be stored; 0 once that is so. */
  static getAfkNextFullTime(player: Player): number {
    const fullTime = player.chapter.lastAfkRecvRewardTime + SDManagePrivilege.getMaxAfkTime(player);
    return ITimer.getServerTime() > fullTime ? 0 : fullTime;
  }

  /** The first levels after the very first are fought by hand, unless the player may pass small bosses at once. */
  static tryBattleState(player: Player, { chapterId, level }: { readonly chapterId: number; readonly level: number }): boolean {
    return chapterId === 1 && level >= 2 && level <= 4 && !SDManagePrivilege.isFastPassMiniBoss(player);
  }

  /** Whether a floor of the tower is cleared. */
  static isPassChallengeLevel({ battleMgr: { challengeMgr } }: Player, level: number): boolean {
    if (challengeMgr.level > level) return true;
    const exercises = CEExerciseBasic.exerciseMap.get(level)?.getKeys() ?? [];
    return exercises.every((id) => (challengeMgr.getChallengePassLog(id)?.recvTime ?? 0) > 0);
  }
}

function numbersIn(text: string, count: number): number[] | null {
  const numbers = text.split('-').map((part) => Number.parseInt(part, 10));
  return numbers.length === count && numbers.every((one) => one > 0) ? numbers : null;
}
