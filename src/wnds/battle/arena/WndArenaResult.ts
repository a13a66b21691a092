// After a duel: both players with their heroes, the points that have changed hands, and the reward.

import { AudioMgr } from '../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDHeroBase, CDPlayerWeapon } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_BattleType } from '../../../shared/enums';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { tapAnywhere } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { rewardsOf, showRewards } from '../../kit/rewards';
import { showLineup } from '../modes/ladderViews';
import { showEnd } from '../ui/showEnd';
import { type ArenaHero, ShowArenaUtils } from './ShowArenaUtils';

/**
 * Shows how a duel has ended, from the server's reply joined with what the battle knows: the
 * outcome, the opponent and his line-up. Opening it plays the sound and loads the page; show then
 * fills the title, the reward and one panel for each side. The battle window waits behind it and
 * is closed through the callback when this window is destroyed.
 */
export interface Duel extends GameReply<'pvp/PVPChallengeResult'> {
  readonly isWin: boolean;
  readonly opponent: Player;
  readonly lineup: readonly ArenaHero[];
}

/** The names of his weapon and his fighters whom the week favours. */
function favouredOf({ battleMgr, weaponMgr: { useWeaponId } }: Player): string[] {
  // In a week without favours this is empty, so neither weapon nor heroes pass and the tip stays
  // hidden.
  const favours = battleMgr.getBattleBuff(E_BattleType.Arena);
  const weapon = favours?.getWeaponAttrBuff(useWeaponId) ? [CDPlayerWeapon.getData(useWeaponId)?.name ?? ''] : [];
  const heroes = ShowArenaUtils.battleHeroList.filter((id) => favours?.getHeroBuff(id));
  return [...weapon, ...heroes.map((id) => CDHeroBase.getData(id)?.name ?? '')];
}

export class WndArenaResult extends PrefabUIWnd {
  override wndAutoMask = false;
  private closed: (() => unknown) | null = null;

  override init(duel: Duel, closed: () => unknown): void {
    // Kept before the page loads, so that the battle is closed even if this window goes away
    // earlier.
    this.closed = closed;
    // The battle's sounds are stopped first; in the other order the sound of the result would be
    // cut off, too.
    AudioMgr.stopAllEffects();
    AudioMgr.playEffect(duel.isWin ? 'manual_fight_success' : 'manual_fight_lost');
    this.loadUIPrefab('ui/arena/arena_vs_result', (page) => {
      showEnd(this, page);
      this.show(duel);
    });
  }

  private show({ isWin, opponent, lineup, scoreChange, opponentScoreChange, reward }: Duel): void {
    const { sdPlayer } = MyServer;
    // A duel may bring no reward; empty lists then hide the box.
    const rewards = rewardsOf(reward?.res?.idArr ?? [], reward?.res?.numArr ?? []);
    const favoured = favouredOf(sdPlayer);
    fill(this, {
      title_win: isWin,
      title_fail: !isWin,
      buff_tip: [favoured.length > 0, `增益生效：${favoured.join('、')}`],
      reward_box: rewards.length > 0,
    });
    tapAnywhere(this, this.need('main_bg'), () => this.close());
    showRewards(this.need('reward_list'), rewards);
    // The own side shows the stored defenders, since they have fought here as well; without a
    // stored line-up the row is empty.
    this.showSide(this.need('my_side'), sdPlayer, ShowArenaUtils.defenseHeroList ?? [], scoreChange);
    this.showSide(this.need('other_side'), opponent, lineup, opponentScoreChange);
  }

  private showSide(panel: SceneNode, player: Player, lineup: readonly ArenaHero[], change: number): void {
    ShowArenaUtils.showIconNameScore(panel, player);
    showLineup(NodeUtils.need(panel, 'hero_list'), this.need('hero_item_prefab'), lineup);
    // A change of 0 counts as a gain and reads +0. A loss such as -12 brings its own minus.
    fill(panel, { score_win: [change >= 0, `积分+${change}`], score_fail: [change < 0, `积分${change}`] });
  }

  override destroy(): boolean {
    if (this.destroyed) return false;
    // This window is gone before the callback closes the battle behind it. The check above lets
    // the callback run once, however often destroy is called.
    const done = super.destroy();
    this.closed?.();
    return done;
  }
}
