// A service was researched, or has got another star.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDDeviceProject } from '../../../data/excel';
import { fill } from '../../kit/fill';
import { turn } from '../../kit/motions';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { CustomerServiceItemUtils } from './CustomerServiceItemUtils';

const TIP_MS = 200;
const SPARKLE_MS = 100;

class ResultWnd extends PrefabUIWnd {
  /**
   * Replaced by both windows below. init() builds the prefab's path from it, so init() must run
   * after construction, when the subclass has set its own value.
   */
  protected readonly layout: string = '';

  override init(project: CDDeviceProject): void {
    this.loadUIPrefab(`ui/customer/service_item/${this.layout}`, () => {
      AudioMgr.playEffect('develop_complete');
      const tip = this.need('close_tip');
      // The tip doubles as the permission to close: until the timer shows it 200 ms later, the
      // touch handler below does nothing. A hurried tap therefore cannot dismiss the result before
      // the player has seen it.
      tip.active = false;
      ITimer.once(TIP_MS, tip, () => (tip.active = true));
      // Touches inside the info box are left out; one elsewhere closes the window once the tip is
      // visible.
      NodeUtils.touchNodesOutside([this.need('info')], this, () => tip.active && this.close());
      turn(this.need('light_show'));
      fill(this, { icon: GameIconUtils.getDeviceProjectIconUrl(project), name_word: project.name });
      CustomerServiceItemUtils.setDeviceProjectStar(this, project.projectId);
      GameItemUtils.showBlinkStar(this.need('sparkle'), this.need('star_bg'), SPARKLE_MS);
    });
  }
}

export class WndDeviceProjectUnlockSuccess extends ResultWnd {
  protected override readonly layout = 'wnd_device_project_unlock_success';
}

export class WndDeviceProjectLevelupSuccess extends ResultWnd {
  protected override readonly layout = 'wnd_device_project_levelup_success';
}
