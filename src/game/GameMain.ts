// Starts the program, and drives each of its frames.

import { AudioMgr } from '../api/audio/AudioMgr';
import { NodeUtils } from '../api/nodes/utils/NodeUtils';
import { WndMgr } from '../api/nodes/wnd/WndMgr';
import { Api } from '../api/system/Api';
import { CallLater } from '../api/timer/CallLater';
import { ITimer } from '../api/timer/ITimer';
import { Timer } from '../api/timer/Timer';
import type { SceneNode } from '../engine';
import { display } from '../engine';
import { NodePrevProcess } from './NodePrevProcess';

export class GameMain {
  static onLoad(): void {
    WndMgr.designWidth = display.design.width;
    WndMgr.designHeight = display.design.height;
  }

  static start(stage: SceneNode): void {
    Api.init(stage);
    NodePrevProcess.init();
    ITimer.frameLoop(1, GameMain, GameMain.playFrameEffect);
  }

  /** The first half of a frame: everything that is due. */
  static update(dt: number): void {
    ITimer.markFrameUpdate(dt * 1000);
    Timer.sysTimer.update(ITimer.getFrameTime());
  }

  /** The second half: what was put off to the end of the frame. */
  static lateUpdate(): void {
    CallLater.sysCallLater.update();
    NodeUtils.update();
  }

  /** A button's click sounds one frame later, unless its handler had a sound of its own. */
  static playFrameEffect(): void {
    const { playDefClickTime, notPlayDefClickTime } = AudioMgr;
    if (playDefClickTime > notPlayDefClickTime && playDefClickTime === ITimer.getFrame() - 1) AudioMgr.playEffect('click');
  }
}
