/*
 * Passes an effect name on to AudioMgr unless one of four mini-game windows is in WndMgr's stack.
 */
import { AudioMgr } from '../../../api/audio/AudioMgr';
import type { EffectName } from '../../../api/audio/sounds';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { Game2048 } from '../../street/small_game/gravity_chamber/Game2048';
import { WndMining } from '../../street/small_game/mining/WndMining';
import { WndSheep } from '../../street/small_game/sheep/WndSheep';
import { LinkGame } from '../../street/small_game/therapy_room/LinkGame';

/** Devices keep quiet while the hall's game is played. */
export function playSound(name: EffectName): void {
  // The stack is asked anew at each call, so nothing has to be switched back when such a window
  // goes.
  if (![Game2048, LinkGame, WndMining, WndSheep].some((game) => WndMgr.isWindowsInStack(game))) AudioMgr.playEffect(name);
}
