// Whether the automatic fight is really to stop. The question goes with the window from which it came.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import type { CDTimeSpaceBasic } from '../../data/excel';
import { claim } from '../kit/requests';
import { WndTimeSpaceRelicsStopAuto } from './WndTimeSpaceRelicsStopAuto';

export class WndStopAutoFightConfirm extends PrefabUIWnd {
  private config!: CDTimeSpaceBasic;

  override init(config: CDTimeSpaceBasic): void {
    // Kept before the prefab loads, since stop needs the level later.
    this.config = config;
    this.loadUIPrefab('ui/time_space_relics/wnd_stop_auto_fight_confirm');
  }

  override initPrefabUI(): void {
    this.click('btn_cancel', () => this.close());
    this.click('btn_confirm', () => this.stop());
    // Looked at on each frame, so the question also goes when the other window closes for its own
    // reasons, such as the end of the run.
    ITimer.frameLoop(1, this, () => {
      if (!WndMgr.isWindowsInStack(WndTimeSpaceRelicsStopAuto)) this.close();
    });
  }

  private async stop(): Promise<void> {
    // If the request doesn't succeed both windows stay, and the player can confirm again or
    // cancel.
    if (!(await claim('battle/time_space_relics/TimeSpaceRelicsStopAFK', { level: this.config.level }))) return;
    this.close();
    WndMgr.close(WndTimeSpaceRelicsStopAuto);
  }
}
