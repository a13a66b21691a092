// The last mini boss of a stage, what he brings, and how strong one should be for him.

import { IAsync } from '../../../api/event/IAsync';
import { Ani } from '../../../api/nodes/ani/Ani';
import { E_AniPlayType } from '../../../api/nodes/ani/E_AniPlayType';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDMonster, type CDSmallBossChapter } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { SBDActor, SBDMonster } from '../../../data/struct_battle';
import { animate, type SceneNode } from '../../../engine';
import { E_ActorMainType } from '../../../shared/enums';
import { CEChapterAuto } from '../../../shared/excel_extend/chapter';
import { ActorShowConfig } from '../../battle/data/ActorShowConfig';
import { fill } from '../../kit/fill';
import { type Reward, rewardsOf, showRewards } from '../../kit/rewards';
import { TO_FIGHT_QUICK_BOSS } from '../QuickForwardUICom';
import { leadOn } from './leadOn';

const SLIDE_S = 0.318;
const FURTHER_LEFT = 16.8;
const FIGURE_WIDTH = 200;

/**
 * Shows the boss, the rewards and the recommended power, then hands the decision back by an event:
 * the run's window listens for it and starts the fight. Closing by the other button sends nothing.
 */
export class WndQuickFightBossInfo extends PrefabUIWnd {
  /** With `autoFight` it is shown only in passing. */
  override init(bossConfig: CDSmallBossChapter, autoFight = false): void {
    this.loadUIPrefab('ui/battle/wnd_quick_boss', () => this.show(bossConfig, autoFight), false);
  }

  private show({ monsterType, passNeedPower, rewardItme, rewardNum }: CDSmallBossChapter, autoFight: boolean): void {
    // The figure is that of the first monster of the stop. Without a config the window still
    // opens, but with no name or figure.
    const boss = CDMonster.getData(monsterType[0]);
    const told = leadOn('quick_fight_boss', this.need('btn_fight'));
    // Shared by the tap and the automatic way, so that both report to the guide, close the window
    // and only then start the fight.
    const fight = (isAuto: boolean): void => {
      told();
      this.close();
      IAsync.dispatch(TO_FIGHT_QUICK_BOSS, isAuto);
    };
    fill(this, {
      btn_close: () => this.close(),
      btn_fight: () => fight(false),
      boss_name: boss?.name,
      recommend_fp: `推荐战力：${StringUtils.getBigNumberShow(passNeedPower)}`,
    });
    showRewards(this.need('reward_list'), withStage(rewardsOf(rewardItme, rewardNum)));
    if (boss) showBoss(this.need('boss_img'), boss);

    const panel = this.need('bg_qiangdi');
    // The place from the layout is kept before the shift, as it is the goal of the slide. A panel
    // 400 wide starts 200 + 16.8 = 216.8 to the left of it.
    const { x } = panel;
    panel.x -= panel.width / 2 + FURTHER_LEFT;
    animate(panel, [{ to: { x }, in: SLIDE_S }]);
    fadeIn(this.need('recommend_fp'));
    // The automatic fight hangs on the end of the button's fade, about 0.64 s after the start:
    // 0.318 of waiting and 0.318 of fading.
    fadeIn(this.need('btn_fight'), () => autoFight && fight(true));
  }
}

/** The win passes his stage, too, and pays for it. */
function withStage(own: readonly Reward[]): Reward[] {
  const { chapterId, bossLevel, autoFightId } = MyServer.sdPlayer.chapter;
  // Without a stage config the list holds the boss's own rewards alone.
  const stage = CEChapterAuto.getConfig(chapterId, bossLevel, autoFightId);
  // Keyed by kind and id, so that the same thing from both sources becomes one entry: 50 from the
  // boss and 200 from the stage show as 250. The map keeps the order of first sight, which puts
  // the boss's rewards in front.
  const sum = new Map<string, Reward>();
  for (const reward of [...own, ...rewardsOf(stage?.rewardItem ?? [], stage?.rewardNum ?? [], stage?.rewardType)]) {
    const [kind, id, count] = reward;
    sum.set(`${kind}_${id}`, [kind, id, count + (sum.get(`${kind}_${id}`)?.[2] ?? 0)]);
  }
  return [...sum.values()];
}

function fadeIn(node: SceneNode, then: () => unknown = () => {}): void {
  // Hidden at once, or the node would be seen during the wait before its fade.
  node.opacity = 0;
  animate(node, [SLIDE_S, { to: { opacity: 255 }, in: SLIDE_S }, then]);
}

/** He moves as he does in a battle, and stands on the slot's origin. */
function showBoss(slot: SceneNode, config: CDMonster): void {
  // The actor is made only to ask for the address and speed of the animation, and is destroyed
  // before the loading starts. The callback may use nothing of it.
  const monster = assign(SBDMonster.create(), { config });
  const actor = assign(SBDActor.create(), { actorMainType: E_ActorMainType.Monster, monster });
  const group = ActorShowConfig.getAniUrl(actor, actor.showConfig) ?? '';
  // A time scale of 2 halves the interval; 0 counts as 1, which avoids a division by zero.
  const interval = Ani.DEFAULT_INTERVAL / (actor.showConfig.timeScale || 1);
  actor.destroy();
  // The last part of the path names the action: "a/b/walk" gives "walk".
  const action = group.slice(group.lastIndexOf('/') + 1);
  const stand = (ani: Ani | null): void => {
    if (!ani) return;
    // Brings every figure to the same width: one 400 wide is scaled by 0.5. An unknown width
    // leaves the scale at 1.
    ani.scale = FIGURE_WIDTH / (Ani.getAniWidth(group, action) || FIGURE_WIDTH);
    // Raised by half the scaled height: 300 high at a scale of 0.5 gives 75.
    ani.y = (Ani.getAniHeight(group, action) * ani.scale) / 2;
    slot.addChild(ani);
  };
  Ani.createAsync(group, action, stand, slot, E_AniPlayType.Loop, interval);
}
