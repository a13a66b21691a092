// A step of a service: to research it, or to give it another star.

import { ISync } from '../../../api/event/ISync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { CDDeviceProject } from '../../../data/excel';
import { Player } from '../../../data/struct';
import { E_AsyncEvent } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { NEW_GUIDE_CONTENT_EVENT } from '../../new_guide/guideEvents';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { isMet, type Need, PROJECT_QUESTS, showNeeds } from './projects';
import { WndDeviceProjectDoing } from './WndDeviceProjectDoing';

/**
 * The frame shared by the windows that take a project one step further. A subclass supplies the
 * layout, the needs and the request; this class draws them, checks them on the press and goes on
 * to `WndDeviceProjectDoing`.
 */
export abstract class ProjectStepWnd extends PrefabUIWnd {
  /**
   * Set by `init` before the prefab is asked for, so the getters and drawing hooks of subclasses
   * may rely on it.
   */
  protected projectConfig!: CDDeviceProject;
  /** How lessons call the button, and hear what has come of it. */
  protected readonly lesson: string = '';
  protected abstract readonly layout: string;
  /**
   * Read anew at each drawing and each press, so it has to be worked out from the player's current
   * data, not kept.
   */
  protected abstract get needs(): readonly Need[];
  /**
   * Resolves to whether the step was taken. False keeps the window open.
   */
  protected abstract send(projectId: number): Promise<boolean>;
  protected drawMore(): void {}

  override init(project: CDDeviceProject): void {
    this.projectConfig = project;
    this.loadUIPrefab(`ui/customer/service_item/${this.layout}`);
  }

  override initPrefabUI(): void {
    closable(this);
    const { projectConfig: project } = this;
    fill(this, { icon: GameIconUtils.getDeviceProjectIconUrl(project), project_name: project.name });
    if (this.lesson) guideNode(this.lesson, this.need('btn_step'));
    // The hint appears under the same condition that `step` checks, so the guide does not send the
    // player to a button that would refuse him.
    weakNode(this.need('btn_step'), PROJECT_QUESTS, { param: project.projectId, test: () => this.needs.every(isMet) });
    this.click('btn_step', () => this.step());
    const draw = (): void => {
      showNeeds(this.need('need_list'), this.need('need'), this.needs, () => this.close());
      this.drawMore();
    };
    // Redrawn on changes of the player and of his resources, as either may turn an unmet need into
    // a met one.
    follow(this.need('main_box'), draw, Player, E_AsyncEvent.PlayerResUpdate);
  }

  private async step(): Promise<void> {
    // Told before the needs are checked, so the hint hears of the press even if the step is
    // refused.
    GuideWeak.mayBeComplete(this.need('btn_step'));
    // An empty list passes this check. `WndDeviceProjectLevelUp` has one at the highest level, and
    // hides the button there.
    if (!this.needs.every(isMet)) {
      SuspendTip.add('条件未达成');
      return;
    }
    const isDone = await this.send(this.projectConfig.projectId);
    // The lesson hears of failure too, through the flag, and can react to it.
    if (this.lesson) ISync.dispatch(NEW_GUIDE_CONTENT_EVENT, this.lesson, isDone);
    if (!isDone) return;
    this.close();
    WndDeviceProjectDoing.open(this.projectConfig);
  }
}
