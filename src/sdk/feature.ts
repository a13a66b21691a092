import { enterSteps } from '../game/loginSteps';
import { E_BuryingType } from '../shared/enums';
import { SDK_UMeng } from './SDK_UMeng';

enterSteps.fill('SDK_UMeng.loadingEnd', () => SDK_UMeng.buryingPoint(E_BuryingType.LoadingEnd, 'loading', 'loading', 'End'));
