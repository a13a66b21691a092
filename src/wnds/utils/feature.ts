/*
 * Importing this module hooks the utilities into login and logout: each call files a function
 * under a step name and leaves running it to the step lists. The functions are handed over without
 * their class, so they must not rely on `this`.
 */
import './jumpTargets';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { FrameTitleUtils } from './FrameTitleUtils';
import { GameBuryingUtils } from './GameBuryingUtils';
import { GameParamUtils } from './GameParamUtils';
import { PlotActivateUtils } from './PlotActivateUtils';
import { QuestFinishUtils } from './QuestFinishUtils';
import { WndUtils } from './WndUtils';

enterSteps.fill('GameParamUtils.init', GameParamUtils.init);
enterSteps.fill('WndUtils.init', WndUtils.init);
enterSteps.fill('GameParamUtils.initData', GameParamUtils.initData);
enterSteps.fill('FrameTitleUtils.init', FrameTitleUtils.init);
logoutSteps.fill('FrameTitleUtils.destroy', FrameTitleUtils.destroy);
// Its init runs its own destroy first, so entering twice without a logout leaves no old state.
enterSteps.fill('QuestFinishUtils.init', QuestFinishUtils.init);
logoutSteps.fill('QuestFinishUtils.destroy', QuestFinishUtils.destroy);
enterSteps.fill('GameBuryingUtils.init', GameBuryingUtils.init);
enterSteps.fill('PlotActivateUtils.init', PlotActivateUtils.init);
logoutSteps.fill('PlotActivateUtils.destroy', PlotActivateUtils.destroy);
