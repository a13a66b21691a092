// The last mini boss has fallen. From here the way leads back to the campaign's window, and the run ends.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { MathUtils } from '../../../api/math/MathUtils';
import { FlashLightUtils } from '../../../api/nodes/shader/FlashLightUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { CDSmallBossChapter } from '../../../data/excel';
import { CDChapterAuto } from '../../../data/excel';
import type { GameReward } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { animate } from '../../../engine';
import { battleWindows } from '../../battle/data/slots';
import { trackStage } from '../../battle/ui/stageName';
import type { Reward } from '../../kit/rewards';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { guideNode } from '../../new_guide/guideNodes';
import { WndGameMain } from '../WndGameMain';

const AUTO_LEAVE_MS = 618;
const SPARK_MS = 100;

/**
 * Reports the stage as won, shows what it brought, and takes the run's window along when it goes.
 * The player leaves by the button, or the timer does it for him.
 */
export class WndQuickFightWin extends PrefabUIWnd {
  /** With `autoForward` it is shown only in passing. */
  override init(stop: CDSmallBossChapter, reward: GameReward, autoForward = false): void {
    // Read out now and not when the layout has loaded: the run destroys the reward right after
    // opening this window.
    const rewards = rewardsOf(reward.getResKeys(), reward.getResValues());
    const stage = CDChapterAuto.getData(stop.autoChapterId);
    if (stage) trackStage(stop.id, stage.chapterId, stage.level, true);
    AudioMgr.playEffect('quick_fight_success');
    this.loadUIPrefab('ui/battle/wnd_quick_battle_win', () => this.show(rewards, autoForward));
  }

  private show(rewards: readonly Reward[], autoForward: boolean): void {
    const told = guideNode('quick_fight_have_result', this.need('btn_back'));
    // The same way out for the tap and the timer. Closing is handed to the transition as a
    // callback, and the guide is told without waiting for it.
    const leave = (): void => {
      WndGameMain.tranToOpen(() => this.close());
      told();
    };
    this.click('btn_back', leave);
    // The window owns the timer, which runs only from the moment the layout is there.
    if (autoForward) ITimer.once(AUTO_LEAVE_MS, this, leave);
    showRewards(this.need('reward_list'), rewards);
    const title = this.need('title_win_1');
    FlashLightUtils.show(title, null, 60, 0.2, 1000, 2, 200);
    // One spark each 100 ms, and each lives 0.618 s, so about six are seen at a time. The title
    // owns the loop.
    ITimer.loop(SPARK_MS, title, () => this.sparkle(title));
  }

  private sparkle(title: SceneNode): void {
    const { width, height } = title;
    // "title_win_2" serves as the pattern. The copy is switched on explicitly and starts at scale
    // 0, to grow from nothing.
    const spark = NodeUtils.instantiate(this.need('title_win_2'));
    assign(spark, {
      active: true,
      scale: 0,
      x: MathUtils.random(-width, width),
      y: MathUtils.random(-height / 2 - 34, height / 2 + 68),
    });
    title.addChild(spark, 2);
    // Each spark removes itself when grown; otherwise the loop would pile them up for as long as
    // the window is open.
    animate(spark, [{ to: { scale: 1 }, in: 0.618 }, () => spark.destroy()]);
  }

  /**
   * Closing the run belongs here and not in the button's handler, so that it happens however this
   * window goes.
   */
  override destroy(): boolean {
    // A second call must not close a run that was opened in the meantime.
    if (this.destroyed) return false;
    // Either run may have led here, so both are tried. A slot that is not filled, or a window that
    // is not open, is passed over.
    for (const run of [battleWindows.WndQuickFight, battleWindows.WndBattleUINew]) if (run) WndMgr.getWindowsByClass(run)?.close();
    return super.destroy();
  }
}
