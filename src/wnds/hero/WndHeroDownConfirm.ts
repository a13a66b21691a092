/*
 * Asks before a hero is taken down and lists the resources recorded for his level, leaving out
 * counts of 0. It reports 1 for yes and 2 otherwise; with nothing to list it says yes by itself
 * and loads no layout.
 */
import { MyServer } from '../../data/MyServer';
import { CEHeroLevel } from '../../shared/excel_extend/hero';
import { rewardsOf, showRewards } from '../kit/rewards';
import { seenMarks } from '../utils/seenMarks';
import { type Answered, TeamQuestion } from './TeamQuestion';

export class WndHeroDownConfirm extends TeamQuestion {
  protected override readonly no = 2;

  override init(heroId: number, callback: Answered = null): void {
    // Must precede the early answer below, which would otherwise find no callback.
    this.ask(callback);
    const spent = CEHeroLevel.heroLevelTotalRes.get(MyServer.sdPlayer.heroMgr.getHero(heroId)?.level);
    const back = rewardsOf(spent?.getKeys() ?? [], spent?.getValues() ?? []).filter(([, , count]) => count > 0);
    if (!back.length) {
      this.answer(1);
      return;
    }
    this.loadUIPrefab('ui/hero/hero_down_confirm', () => {
      showRewards(this.need('res_layout'), back, { scale: 0.9 });
      this.showButtons(seenMarks.takeDownHero);
    });
  }
}
