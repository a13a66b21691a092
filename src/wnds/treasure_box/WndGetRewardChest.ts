// Chests spring open, and what was in them lies there.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Button } from '../../api/nodes/button/Button';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { animate, type SceneNode } from '../../engine';
import type { GameReply } from '../../shared/protocols/serviceProto_gameServer';
import { WndGetReward } from '../com/WndGetReward';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * Five turns of a tenth of a second each. The last goes back to 0, so the chest stands straight
 * before it fades.
 */
const SHAKE = [-12, 12, -12, 12, 0].map((angle) => ({ to: { angle }, in: 0.1 }));

export class WndGetRewardChest extends PrefabUIWnd {
  /**
   * Kept from init until showRewards, which passes it on when the show ends or is skipped.
   */
  private reply: GameReply<'luck_draw/LuckDrawChest'> = {};

  override init(reply: GameReply<'luck_draw/LuckDrawChest'>, chestId: number): void {
    this.reply = reply;
    this.loadUIPrefab('ui/treasure_box/get_reward_chest', (root) => this.play(root, chestId), false);
  }

  /** A tap skips the show. */
  private play(root: SceneNode, chestId: number): void {
    const chest = this.need('chest');
    fill(this, { chest: GameIconUtils.getChestSpr(chestId) });
    Button.addDefaultListener(root, () => this.showRewards(), 'none');
    // One full turn every 12 seconds, without end, so it plays no part in when the rewards come.
    animate(this.need('light'), [{ by: { angle: -360 }, in: 12 }], { times: Infinity });
    // The steps run one after the other: 0.3 seconds to spring up, 0.2 of rest, 0.5 of shaking,
    // then the sound, and 0.25 to grow and fade. The rewards follow after about 1.25 seconds
    // unless a tap brings them sooner.
    animate(chest, [
      { set: { scale: 0 } },
      { to: { scale: 1.6 }, in: 0.3, ease: 'backOut' },
      0.2,
      ...SHAKE,
      () => AudioMgr.playEffect('reward'),
      { to: { scale: 2, opacity: 0 }, in: 0.25 },
      () => this.showRewards(),
    ]);
  }

  private showRewards(): void {
    // Both a tap and the end of the animation lead here. The check keeps a late call, on a window
    // already destroyed, from showing the same rewards again.
    if (this.destroyed) return;
    this.close();
    // The bare reply is wrapped as a successful answer, the form in which WndGetReward is given it
    // here.
    WndGetReward.openIfNetRewardNotEmpty({ isSucc: true, res: this.reply });
  }
}

WndMgr.register(WndGetRewardChest, E_WndPriority.ImportantTip);
