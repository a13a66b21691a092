/*
 * Registers the messages window as a page and a jump target and adds its login and logout steps;
 * importing the badges file registers their rules as a side effect.
 */
import './badges';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { MessageUtils } from './MessageUtils';
import { WndMessageMain } from './WndMessageMain';

pages.messages.bring(WndMessageMain);
pageJump(E_JumpType.Message, () => WndMessageMain.open(), E_GameFeature.Sms);
enterSteps.fill('MessageUtils.init', MessageUtils.init);
logoutSteps.fill('MessageUtils.destroy', MessageUtils.destroy);
