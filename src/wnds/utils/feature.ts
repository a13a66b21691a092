import { enterSteps } from '../../game/loginSteps';
import { GameParamUtils } from './GameParamUtils';
import { WndUtils } from './WndUtils';

enterSteps.fill('GameParamUtils.init', GameParamUtils.init);
enterSteps.fill('WndUtils.init', WndUtils.init);
enterSteps.fill('GameParamUtils.initData', GameParamUtils.initData);
