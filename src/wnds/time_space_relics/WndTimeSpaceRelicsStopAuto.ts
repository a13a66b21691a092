// The automatic fight that is running. The window lasts no longer than it does.

import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import type { CDTimeSpaceBasic } from '../../data/excel';
import { closable } from '../kit/closable';
import { TimeSpaceRelicsUtils } from './TimeSpaceRelicsUtils';
import { WndStopAutoFightConfirm } from './WndStopAutoFightConfirm';
import { WndTimeSpaceRelicsAutoFight } from './WndTimeSpaceRelicsAutoFight';

export class WndTimeSpaceRelicsStopAuto extends PrefabUIWnd {
  private config!: CDTimeSpaceBasic;

  override init(config: CDTimeSpaceBasic): void {
    this.config = config;
    this.loadUIPrefab('ui/time_space_relics/time_space_relics_stop_auto');
  }

  override initPrefabUI(): void {
    // For its first second the window has not yet been handed to closable.
    ITimer.once(E_Timer.Second, this, () => closable(this));
    WndTimeSpaceRelicsAutoFight.initVipSkipTip(this.need('main_box'));
    this.click('btn_start', () => WndStopAutoFightConfirm.open(this.config));
    ITimer.loop(E_Timer.Second, this, this.tick);
    // This draws the time and the progress at once, where the loop alone would leave them blank
    // until a second had passed.
    ITimer.callLater(this, this.tick);
  }

  private tick(): void {
    // The log is asked for anew on each tick, so a fight that has been stopped elsewhere closes
    // the window too. The other way out is updateTimeAndProgress answering false for a log that is
    // still there.
    const log = TimeSpaceRelicsUtils.getDoingChangeLog();
    if (!log || !TimeSpaceRelicsUtils.updateTimeAndProgress(log, this.need('cost_time'), this.need('progress'))) this.close();
  }
}
