import { E_WndPriority } from '../../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { fill } from '../../kit/fill';
import { ask } from '../../kit/requests';
import { ProjectStepWnd } from './ProjectStepWnd';
import { levelOf, type Need, needsToRise, rowAt, setDeviceProjectStar, showFee } from './projects';

/** What the next star of a service needs, and how much more customers pay for it then. */
export class WndDeviceProjectLevelUp extends ProjectStepWnd {
  protected readonly layout = 'wnd_device_project_levelup';

  protected get needs(): readonly Need[] {
    const { projectConfig: project } = this;
    const row = rowAt(project, levelOf(project));
    return row && rowAt(project, levelOf(project) + 1) ? needsToRise(project, row) : [];
  }

  protected override drawMore(): void {
    const { projectConfig: project } = this;
    const level = levelOf(project);
    const next = rowAt(project, level + 1);
    setDeviceProjectStar(this.need('current/arrange_star'), level);
    showFee(this.need('current'), rowAt(project, level));
    fill(this, { arrow: !!next, next: !!next, btn_step: !!next, top_tip: !next });
    if (!next) return;
    setDeviceProjectStar(this.need('next/arrange_star'), level + 1);
    showFee(this.need('next'), next);
  }

  protected async send(projectId: number): Promise<boolean> {
    return !!(await ask('business/device_project/ProjectLevelUp', { projectId }));
  }
}

WndMgr.register(WndDeviceProjectLevelUp, E_WndPriority.Normal);
