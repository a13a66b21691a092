// How much of the dominator's health is gone, and which of the rewards on the way there that earns.

import { AudioMgr } from '../../api/audio/AudioMgr';
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../api/timer/ITimer';
import { StringUtils } from '../../api/utils/StringUtils';
import { CDEnergyBoss } from '../../data/excel';
import type { SBDWorld } from '../../data/struct_battle';
import type { SceneNode } from '../../engine';
import { SDDominator } from '../../shared/server_data/SDDominator';
import { showMonster } from '../battle/modes/boxes';
import { HeldWorld } from '../battle/ui/HeldWorld';
import { HoldingWindow } from '../battle/ui/HoldingWindow';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill } from '../kit/fill';
import { GameItemUtils } from '../utils/GameItemUtils';

const BOSS_HEIGHT = 200;
const HEIGHT_WITHOUT_REWARD = 700;
/** A tap that comes sooner was meant for the battle. */
const CLOSABLE_MS = 350;

export class WndDominatorResult extends HoldingWindow {
  private closeWndCallback: (() => unknown) | null = null;

  override init(world: SBDWorld, closed: () => unknown): void {
    // Must be set before the prefab loads, because initPrefabUI() takes the world from it.
    this.held = new HeldWorld(world, 'battle_result_dominator');
    this.closeWndCallback = closed;
    this.loadUIPrefab('ui/dominator/dominator_result');
  }

  override initPrefabUI(root: SceneNode): void {
    ITimer.once(CLOSABLE_MS, this, () => closable(this));
    const { bossBattle, monsterMgr } = this.held.world;
    // Without a boss battle, or with an id of 0, the first row is used, so the window still has
    // something to show.
    const boss = CDEnergyBoss.getData(bossBattle?.param.battleConfigId || 1);
    if (!boss) return;
    const living = monsterMgr.bossMonster?.living;
    // The living boss gives the real maximum; the table's health is the substitute when it is
    // absent. The final 1 keeps the divisions below from dividing by zero.
    const most = (living ? living.maxHpV : boss.hp1) || 1;
    // Kept between 0 and the maximum: with 1000 health, a boss at -50 has lost 1000, not 1050.
    // Without a living boss object the damage counts as 0.
    const damage = living ? MathUtils.clamp(most - living.hp, 0, most) : 0;
    // Rounded down for the text only; the reward and the bar use the exact share.
    const [done, all] = [damage, most].map((amount) => StringUtils.getBigNumberShow(Math.floor(amount)));
    const count = SDDominator.getReward(boss, damage / most);
    fill(root, {
      level: `难度${boss.level}`,
      damage_text: `<color=#e9653c>${done}</c><color=#5a2f2f>/${all}</c>`,
      reward_layout: count > 0,
    });
    AudioMgr.playEffect(count > 0 ? 'manual_fight_success' : 'manual_fight_lost');
    showMonster(this.need('monster_spr'), boss.monster1, BOSS_HEIGHT);
    this.showBar(boss, damage / most);
    if (count > 0) GameItemUtils.showRes(this.need('reward_item'), boss.rewardItem[0], count);
    else {
      this.need('main_box').height = HEIGHT_WITHOUT_REWARD;
      // Comes after the height has changed, so that the nodes are aligned to the smaller box.
      NodeUtils.updateAlignment(root);
    }
  }

  /**
   * The share lies between 0 and 1, and so do the marks for the rewards. Lines and boxes use the
   * same placing, so they stay in step.
   */
  private showBar(boss: CDEnergyBoss, share: number): void {
    const bar = this.need('progress');
    const marks = SDDominator.getMarks(boss);
    const place = (node: SceneNode, mark: number): void => {
      // For a bar at x 100 with a width of 400, the mark 0.25 lands at 200. The width is the
      // unscaled one, so the marks do not move with the share set below.
      node.x = bar.x + mark * bar.width;
    };
    bar.scaleX = share;
    // The last one is the end of the bar itself.
    const lines = marks.filter((mark) => mark < 1);
    copies(this.need('lines'), this.need('block_line'), lines, place);
    // Unlike the lines, the boxes include the mark at the end. A mark that is met exactly counts
    // as reached.
    copies(this.need('boxes'), this.need('box'), marks, (box, mark) => {
      place(box, mark);
      fill(box, { reached: mark <= share });
    });
  }

  override destroy(): boolean {
    // A second call must not report the closing again.
    if (this.destroyed) return false;
    const { closeWndCallback } = this;
    // Cleared before the call, so that the callback cannot run twice even if it leads back here.
    this.closeWndCallback = null;
    closeWndCallback?.();
    return super.destroy();
  }
}
