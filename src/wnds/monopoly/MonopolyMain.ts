// The board of a hall; the street's while the player is there.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { Wnd } from '../../api/nodes/wnd/Wnd';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { showBoard } from './boardWnd';
import { MGWorld } from './data/MGWorld';
import { travelTo } from './openBoard';
import { E_Rain } from './ui/WndMonopolyTrans';

const MUSIC = 'monopoly_main';
const GUIDE_AFTER_MS = 1000;

export class MonopolyMain extends Wnd {
  /** Frame time from which the tutorial may begin here. */
  static nextCheckGuideTime = 0;

  override fullScreen = true;
  layers: readonly SceneNode[] = [];

  /** Behind a curtain, or through the street with `isJourney`. */
  static tranToOpen(opened: (() => unknown) | null = null, isJourney = false): Wnd {
    return travelTo((lift) => MonopolyMain.open(lift), isJourney ? E_Rain.None : '场馆棋盘', opened);
  }

  override init(lift: (() => void) | null = null): void {
    // The world is created before the board is looked up in it. A hall's board goes by the worldId
    // of the world the player is in, the street's or the normal one.
    MGWorld.create();
    const { isInStreet, streetWorld, normalWorld } = MyServer.sdPlayer.miniWorldMgr;
    const board = MGWorld.world?.getChessboard((isInStreet ? streetWorld : normalWorld).worldId);
    // The tutorial may begin one second after the window opens; closing it sets the time back to
    // 0.
    MonopolyMain.nextCheckGuideTime = ITimer.getFrameTime() + GUIDE_AFTER_MS;
    // showBoard takes charge of lift from here. Without a board nobody else would call it, so the
    // curtain is opened at once.
    if (board) this.layers = showBoard(this, board, MUSIC, lift);
    else lift?.();
  }

  override destroy(): boolean {
    const done = super.destroy();
    // When the base class answers false, the music and the shared flags stay as they are.
    if (!done) return false;
    AudioMgr.popMusic(MUSIC);
    MonopolyMain.nextCheckGuideTime = 0;
    // These flags are static and outlive the window, so they have to be reset here.
    MonopolyCommonParam.isInMonopoly = MonopolyCommonParam.canInit = MonopolyCommonParam.inAutoMode = false;
    MonopolyCommonParam.endFirstEnter();
    return true;
  }
}
