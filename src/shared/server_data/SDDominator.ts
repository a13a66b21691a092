/** What the harm done to a dominator earns. */
import type { CDEnergyBoss } from '../../data/excel';
import { E_BattleConfig } from '../enums';

export class SDDominator {
  /** Where the rewards lie, as shares of his health. */
  static getMarks({ attHp }: CDEnergyBoss): number[] {
    return attHp.map((mark) => mark / E_BattleConfig.PERCENT_BASE);
  }

  /** Only the last mark that was reached pays. */
  static getReward(boss: CDEnergyBoss, share: number): number {
    return boss.rewardNum[SDDominator.getMarks(boss).findLastIndex((mark) => mark <= share)] ?? 0;
  }
}
