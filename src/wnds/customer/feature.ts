/*
 * Ties the customer windows into the rest of the game at the moment it is imported: it hands
 * window classes to the slots in `pages`, registers two jump targets and adds a step to the login
 * sequence. The two bare imports are there for what their modules do when they run. Code such as
 * the lessons can then ask about a window through `pages` without importing its class.
 */
import './badges';
import './lessons';
import { CDDeviceProject } from '../../data/excel';
import { enterSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { WndNpcAdDialog } from './npc/WndNpcAdDialog';
import { WndNpcAml } from './npc/WndNpcAml';
import { WndNpcAmlGift } from './npc/WndNpcAmlGift';
import { WndDeviceProject } from './service_item/WndDeviceProject';
import { WndServiceItemArrange } from './service_item/WndServiceItemArrange';
import { WndCleanTrash } from './WndCleanTrash';
import { WndCustomerCollection } from './WndCustomerCollection';
import { WndCustomerInformation } from './WndCustomerInformation';
import { WndCustomerUnlockTips } from './WndCustomerUnlockTips';

pages.customerBook.bring(WndCustomerCollection);
pages.customerInfo.bring(WndCustomerInformation);
pages.serviceArrange.bring(WndServiceItemArrange);
pages.customer.bring(WndCustomerUnlockTips);
pages.cleanTrash.bring(WndCleanTrash);
pages.npcOffer.bring(WndNpcAdDialog);
pages.npcAml.bring(WndNpcAml);
pages.npcAmlGift.bring(WndNpcAmlGift);
pageJump(E_JumpType.CustomerCollection, () => WndCustomerCollection.open(), E_GameFeature.CustomerCollection);
JumpPageUtils.addTarget(
  E_JumpType.DeviceProject,
  (projectId, done) => {
    const project = CDDeviceProject.getData(projectId);
    // An id without a project row reports false and opens nothing. Otherwise the jump goes to the
    // project's hall, and the window opens from the callback with the project's device type asked
    // for.
    done(!!project && JumpPageUtils.jumpToVenue(project.venueId, () => WndDeviceProject.open(project.venueId, project.deviceType)));
  },
  E_GameFeature.DeviceProject,
);
enterSteps.fill('WndCustomerUnlockTips.startCheck', WndCustomerUnlockTips.startCheck);
