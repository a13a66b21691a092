/** Who may fight a stage of the tower, and how far a player has come in it. */
import type { CDExerciseBasic } from '../../data/excel';
import type { Hero, Player } from '../../data/struct';
import { CEExerciseBasic } from '../excel_extend/battleMode';

/** More than a floor has stages. */
const FLOOR = 100;

export class SDTower {
  /** 0 for no condition. With both lists given the stars count only where the camp is below 0. */
  static getSeatNeed({ needCamp, needStar }: CDExerciseBasic, seat: number): { camp: number; star: number } {
    const [camp = 0, star = 0] = [needCamp[seat], needStar[seat]];
    if (!needCamp.length || !needStar.length) return { camp, star };
    return camp < 0 ? { camp: 0, star } : { camp, star: 0 };
  }

  static getUnmetNeed(stage: CDExerciseBasic, seat: number, { basicConfig, starLevel }: Hero): 'camp' | 'star' | null {
    const { camp, star } = SDTower.getSeatNeed(stage, seat);
    if (camp && basicConfig && basicConfig.camp !== camp) return 'camp';
    return starLevel < star ? 'star' : null;
  }

  /** The first one on his floor that he has not won; none when he has won them all. */
  static getNextStage({ battleMgr: { challengeMgr } }: Player): CDExerciseBasic | undefined {
    const stages = CEExerciseBasic.exerciseMap.get(challengeMgr.level || 1)?.getValues() ?? [];
    return stages.find(({ id }) => !challengeMgr.getChallengePassLog(id)?.passTime);
  }

  /** For the ranking: the highest floor with a won stage, and how many are won there; 0 before the first. */
  static getScore({ battleMgr: { challengeMgr } }: Player): number {
    const stagesOf = (floor: number): readonly number[] => CEExerciseBasic.exerciseMap.get(floor)?.getKeys() ?? [];
    const floor = challengeMgr.level || 1;
    const won = stagesOf(floor).filter((id) => challengeMgr.getChallengePassLog(id)?.passTime).length;
    return won ? floor * FLOOR + won : (floor - 1) * FLOOR + stagesOf(floor - 1).length;
  }

  static scoreToProgress(score: number): { floor: number; stages: number } {
    return { floor: Math.floor(score / FLOOR), stages: score % FLOOR };
  }
}
