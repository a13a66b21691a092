/*
 * Importing this module is what ties the meetings to login, logout, the server's command and page
 * jumps; the bare import adds the badge rules in the same way.
 */
import './badges';
import { commandHooks } from '../../data/CommandMsgHandle';
import { CDMeetingStar } from '../../data/excel';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { BigStarUtils } from './BigStarUtils';
import { WndBigStarMain } from './WndBigStarMain';

// Handed over unbound, so init can't count on `this` being BigStarUtils.
enterSteps.fill('BigStarUtils.init', BigStarUtils.init);
logoutSteps.fill('BigStarUtils.destroy', BigStarUtils.destroy);
commandHooks.meetBigStar = (id, configId, time) => {
  // A star of a later release.
  if (!CDMeetingStar.getData(configId)) return;
  BigStarUtils.saveMeetingBigStar(id, configId, time);
  BigStarUtils.setWaitOpenList(id, configId, time);
};
pageJump(E_JumpType.MeetingStar, WndBigStarMain.openFirst, E_GameFeature.MeetingStar);
