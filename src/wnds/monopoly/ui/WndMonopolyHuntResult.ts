/*
 * Tells the player what a treasure hunt has brought him and from whom. The amount is reported to
 * the server as task progress before the window is built. The button and the automatic mode share
 * one ending, which closes this window together with the hunt behind it.
 */
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { GameReward } from '../../../data/struct';
import { escapeText } from '../../../engine';
import { E_TaskType } from '../../../shared/enums';
import { fill } from '../../kit/fill';
import { nameOf } from '../../kit/person';
import { resIcon } from '../../utils/GameIconUtils';
import { closeInAutoMode } from './LandingWnd';
import { type HuntData, WndMonopolyHuntTreasure } from './WndMonopolyHuntTreasure';

export class WndMonopolyHuntResult extends PrefabUIWnd {
  override init({ player }: HuntData, reward: GameReward): void {
    // Just the first resource of the reward counts. An empty reward gives 0 for both values, so
    // nothing is reported and the icon is null.
    const [resId = 0] = reward.getResKeys();
    const [amount = 0] = reward.getResValues();
    // The report is not waited for, so a slow server does not hold up the window.
    if (amount) void MyServer.report('task/StatisticsTaskByClient', { taskType: E_TaskType.MWGetRes, value: amount, params: [resId] });
    AudioMgr.playEffect('reward');
    this.loadUIPrefab('ui/monopoly/monopoly_hunt_result', (root) => {
      fill(root, {
        icon: resId ? resIcon(resId) : null,
        num: StringUtils.getBigNumberCompleteShow(amount),
        text: `<color=#ffffea>成功盗取了<color=#fc7e4c>${escapeText(nameOf(player))}</c>的离线收益</color>`,
      });
      const end = (): void => {
        this.close();
        WndMgr.close(WndMonopolyHuntTreasure);
      };
      this.click('btn_receive', end);
      closeInAutoMode(this, end);
    });
  }
}
