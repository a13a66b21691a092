/*
 * Supplies the window for researching a service with its layout, its lesson, the list of
 * conditions from needsToUnlock, and a request whose answer becomes true or false for the shared
 * step window.
 */
import { ask } from '../../kit/requests';
import { ProjectStepWnd } from './ProjectStepWnd';
import { type Need, needsToUnlock } from './projects';

/** What the research of a service needs. */
export class WndDeviceProjectUnlock extends ProjectStepWnd {
  protected readonly layout = 'wnd_device_project_unlock';
  protected override readonly lesson = 'unlock_device_project';

  protected get needs(): readonly Need[] {
    return needsToUnlock(this.projectConfig);
  }

  protected async send(projectId: number): Promise<boolean> {
    return !!(await ask('business/device_project/ProjectUnlock', { projectId }));
  }
}
