// The services of a hall.
import { CDDeviceProject } from '../../../data/excel';
import { sample } from '../../../samples';
import { E_BIZVenueType } from '../../../shared/enums';
import { WndDeviceProjectLevelupSuccess, WndDeviceProjectUnlockSuccess } from './projectResults';
import { WndDeviceProject } from './WndDeviceProject';
import { WndDeviceProjectLevelUp } from './WndDeviceProjectLevelUp';
import { WndDeviceProjectUnlock } from './WndDeviceProjectUnlock';

const project = (id: number): CDDeviceProject => CDDeviceProject.getData(id) as CDDeviceProject;

sample('service/of a hall', () => WndDeviceProject.open(E_BIZVenueType.FightHall));
sample('service/research', () => WndDeviceProjectUnlock.open(project(1002)));
sample('service/next star', () => WndDeviceProjectLevelUp.open(project(1000)));
sample('service/researched', () => WndDeviceProjectUnlockSuccess.open(project(1001)));
sample('service/has another star', () => WndDeviceProjectLevelupSuccess.open(project(1000)));
