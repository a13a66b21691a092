/*
 * Shows how a raid ended and what it brought, and ends the whole raid when it is closed. The
 * window pauses the battle behind it, reads the amount won from the server's reward, and fills its
 * texts according to victory or defeat. Closing it, by the button or by itself in auto mode, also
 * closes the battle and the raid's main window, and the latter tells the board to go on.
 */
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import { GameReward, type Player } from '../../../data/struct';
import type { SBDWorld } from '../../../data/struct_battle';
import { E_ResId } from '../../../shared/enums';
import { type NetReward, SDReward } from '../../../shared/server_data/SDReward';
import { fill } from '../../kit/fill';
import { showPerson } from '../../kit/person';
import { resIcon } from '../../utils/GameIconUtils';
import { closeInAutoMode } from './LandingWnd';
import { WndMonopolyBattle } from './WndMonopolyBattle';
import { WndMonopolyBattleMain } from './WndMonopolyBattleMain';

const PAUSE = 'monopoly_battle_result';

export class WndMonopolyBattleResult extends PrefabUIWnd {
  override init(world: SBDWorld | null, { playerId, playerInfo }: Player, isWin: boolean, reward: NetReward | null | undefined): void {
    // Keeps the fight frozen at its current time while the result is shown; without a world there
    // is nothing to pause.
    world?.putPauseGame(PAUSE, world.gameTime);
    const bag = GameReward.create();
    SDReward.loadFromNet(bag, { reward });
    // Only the first resource is shown, and 0 when the reward is empty. The bag serves just to
    // decode the reply, so it is released right after.
    const [amount = 0] = bag.getResValues();
    bag.destroy();
    AudioMgr.playEffect(isWin ? 'manual_fight_success' : 'manual_fight_lost');
    this.loadUIPrefab('ui/monopoly/monopoly_battle_result', (root) => {
      fill(root, {
        win_title: isWin,
        lose_title: !isWin,
        num_text: `${MyServer.sdPlayer.miniWorldMgr.normalWorld.multiple}倍`,
        result: isWin ? '踢馆成功' : '踢馆失败',
        taken: isWin ? '被你夺走了' : '依旧被你夺走了',
        icon: resIcon(E_ResId.Coin),
        num: StringUtils.getBigNumberCompleteShow(amount),
      });
      showPerson(this.need('loser'), { playerId, nickname: playerInfo.nickname, avatar: playerInfo.headIcon || 1 }, undefined, false);
      this.click('btn_receive', () => this.close());
      // Called after the prefab has loaded, so the two seconds do not run during loading.
      closeInAutoMode(this);
    });
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (!done) return false;
    WndMgr.close(WndMonopolyBattle);
    // The main window's destroy sends the event that the piece is waiting for.
    WndMgr.close(WndMonopolyBattleMain);
    return true;
  }
}
