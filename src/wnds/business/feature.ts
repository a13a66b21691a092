/*
 * Hooks the business code into places that other modules own: downloaded device and path files go
 * to its stores, and the world is made in the home steps and destroyed in the logout steps.
 * Importing the module does all this, so it must load before those hooks are used.
 */
import { commandHooks } from '../../data/CommandMsgHandle';
import { gameHooks } from '../../game/gameHooks';
import { homeSteps, logoutSteps } from '../../game/loginSteps';
import { plotPeople } from '../utils/PlotActivateUtils';
import { BIZDeviceNodeData, type DeviceFile } from './data/BIZDeviceNodeData';
import type { WalkFile } from './data/BIZPathFind';
import { BIZWorld } from './data/BIZWorld';
import { BIZCustomer } from './data/customer/BIZCustomer';
import { storyPeople } from './data/customer/storyPeople';
import { BIZVenue } from './data/venue/BIZVenue';

commandHooks.addShowNewCustomer = BIZCustomer.addShowNewCustomer;
gameHooks.takeDevices = (venue, json) => BIZDeviceNodeData.setAllDeviceNodeData(venue, json as DeviceFile);
// BIZVenue.create reads this map once per venue, so the file must be stored before the venue is
// made. BIZVenue.destroyWorld leaves it in place.
gameHooks.takePathGrid = (venue, json) => BIZVenue.venuePathGridData.put(venue, json as WalkFile);
homeSteps.fill('BIZWorld.create', BIZWorld.create);
logoutSteps.fill('BIZWorld.destroy', BIZWorld.destroy);
Object.assign(plotPeople, storyPeople);
