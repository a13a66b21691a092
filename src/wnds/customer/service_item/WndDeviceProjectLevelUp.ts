/*
 * Raises a researched service by one star, using the frame of `ProjectStepWnd` for the needs, the
 * button and what follows. It compares the row of the present level with that of the next; where
 * no next row exists, it shows that the top is reached.
 */
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { CustomerServiceItemUtils } from './CustomerServiceItemUtils';
import { ProjectStepWnd } from './ProjectStepWnd';
import { levelOf, type Need, needsToRise, rowAt, showFee } from './projects';

/** What the next star of a service needs, and how much more customers pay for it then. */
export class WndDeviceProjectLevelUp extends ProjectStepWnd {
  protected readonly layout = 'wnd_device_project_levelup';

  protected get needs(): readonly Need[] {
    const { projectConfig: project } = this;
    const row = rowAt(project, levelOf(project));
    // The current row says what the step asks for, the next one whether there is a step at all. At
    // level 3 the needs come from row 3, provided row 4 exists.
    return row && rowAt(project, levelOf(project) + 1) ? needsToRise(project, row) : [];
  }

  protected override drawMore(): void {
    const { projectConfig: project } = this;
    const level = levelOf(project);
    const next = rowAt(project, level + 1);
    CustomerServiceItemUtils.setDeviceProjectStar(this.need('current'), project.projectId);
    showFee(this.need('current'), rowAt(project, level));
    // At the top the arrow, the next level and the button give way to the tip.
    fill(this, { arrow: !!next, next: !!next, btn_step: !!next, top_tip: !next });
    if (!next) return;
    CustomerServiceItemUtils.setDeviceProjectStar(this.need('next'), project.projectId, 1);
    showFee(this.need('next'), next);
  }

  /**
   * A falsy answer counts as a refusal and keeps the window open.
   */
  protected async send(projectId: number): Promise<boolean> {
    return !!(await ask('business/device_project/ProjectLevelUp', { projectId }));
  }
}
