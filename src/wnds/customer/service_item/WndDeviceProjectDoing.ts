// The research takes a moment; then its result shows.
import { Button } from '../../../api/nodes/button/Button';
import { blockFirstTaps } from '../../../api/nodes/utils/blockTaps';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDDeviceProject } from '../../../data/excel';
import { animate } from '../../../engine';
import { fill } from '../../kit/fill';
import { GuideMain } from '../../new_guide/GuideMain';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { WndDeviceProjectLevelupSuccess, WndDeviceProjectUnlockSuccess } from './projectResults';
import { levelOf } from './projects';

/**
 * The upper limit, counted from `init` and so including the loading. The normal course ends well
 * before it.
 */
const LONGEST_MS = 5500;
const PAUSE_MS = 168;
const SWINGS = 4;

export class WndDeviceProjectDoing extends PrefabUIWnd {
  private projectConfig: CDDeviceProject | null = null;

  override init(project: CDDeviceProject): void {
    this.projectConfig = project;
    // Started before the prefab is asked for, so the window goes away even if the load never calls
    // back.
    ITimer.once(LONGEST_MS, this, () => this.close());
    this.loadUIPrefab('ui/customer/service_item/wnd_device_project_doing', () => {
      fill(this, { icon: GameIconUtils.getDeviceProjectIconUrl(project) });
      const swing = [
        { to: { angle: 12 }, in: 0.25 },
        { to: { angle: -12 }, in: 0.25 },
      ] as const;
      const end = (): void => void ITimer.once(PAUSE_MS, this, () => this.close());
      // Four swings of two quarter-second turns make 8 steps, or 2 seconds. The pause of 168 ms
      // follows, and then the window closes.
      animate(this.need('research'), [...Array.from({ length: SWINGS }, () => swing).flat(), end]);
      blockFirstTaps(this);
      // Outside the guide a tap on the background skips the wait. During it the button is not set
      // up, so the lesson's course is not cut short.
      if (!GuideMain.isInGuideOrWaitToGuide()) Button.addDefaultListener(this.need('bg'), () => this.close(), 'none');
    });
  }

  /**
   * The result opens from here so that the timer, the end of the swinging and the tap all lead to
   * it. The field is cleared first, so a second call opens nothing.
   */
  override destroy(): boolean {
    const { projectConfig: project } = this;
    this.projectConfig = null;
    const done = super.destroy();
    // The step has been confirmed before this window opens, so the level is the new one: 1 means
    // just researched, anything else a further star.
    if (project && levelOf(project) === 1) WndDeviceProjectUnlockSuccess.open(project);
    else if (project) WndDeviceProjectLevelupSuccess.open(project);
    return done;
  }
}
