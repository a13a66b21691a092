// The services of the halls' devices are researched, and get their stars.
import { CDDeviceProject } from '../../src/data/excel';
import { E_MsgCode, E_TaskType } from '../../src/shared/enums';
import { CEDeviceProjectLevel } from '../../src/shared/excel_extend/device';
import { SDDevice } from '../../src/shared/server_data/SDDevice';
import { countDeed } from '../deeds';
import { spend } from '../goods';
import { serve } from '../serve';

const { Success, ConditionNotMet } = E_MsgCode;

// Unlocking takes no price: the project is stored at level 1, the level from which ProjectLevelUp
// goes on.
serve('business/device_project/ProjectUnlock', (player, { projectId }) => {
  if (!CDDeviceProject.getData(projectId) || !SDDevice.isDeviceProjectCanUnlock(player, projectId)) return ConditionNotMet;
  player.business.putDeviceProject(projectId, 1);
  countDeed(player, E_TaskType.UnlockDeviceProject, 1, [projectId]);
  return Success;
});

serve('business/device_project/ProjectLevelUp', (player, { projectId }) => {
  const { business } = player;
  if (!SDDevice.isDeviceProjectCanLevelup(player, projectId)) return ConditionNotMet;
  const level = business.getDeviceProject(projectId);
  // The price stands in the row of the level that is being left, so going from 2 to 3 costs what
  // row 2 lists. A missing row leaves two empty lists.
  const { expendItem = [], expendNum = [] } = CEDeviceProjectLevel.levelMap.get(projectId)?.get(level) ?? {};
  const code = spend(player, expendItem, expendNum);
  // A falsy code from spend means that the price is paid. The level rises only then, so a refused
  // payment leaves it as it was.
  if (!code) business.putDeviceProject(projectId, level + 1);
  return code;
});
