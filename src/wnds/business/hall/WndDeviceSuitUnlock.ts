// A theme of a hall is complete.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import type { CDDeviceSuit } from '../../../data/excel';
import { CommonConstant } from '../../../shared/server_data/SDConstant';
import { fill } from '../../kit/fill';
import { claim } from '../../kit/requests';
import { GameIconUtils } from '../../utils/GameIconUtils';

/**
 * Plays the sound of completion and shows the picture, name and reward of the finished theme once
 * the prefab has loaded. Its button claims the reward for that hall and level.
 */
export class WndDeviceSuitUnlock extends PrefabUIWnd {
  override init({ venueId, deviceLevel: level, name }: CDDeviceSuit): void {
    this.loadUIPrefab('ui/business/device_suit_unlock', () => {
      AudioMgr.playEffect('hope_complete');
      const receive = async (): Promise<void> => {
        // The window closes after a successful claim only; after a failed one it stays, and the
        // button can be pressed again.
        if (await claim('business/device/RecvDeviceSuitReward', { venueId, level })) this.close();
      };
      fill(this, {
        'frame_box/pic': GameIconUtils.getDeviceSuitSpr(venueId, level),
        'frame_box/title': name,
        'reward_box/num': CommonConstant.deviceSuitReward,
        btn_receive: () => void receive(),
      });
    });
  }
}
