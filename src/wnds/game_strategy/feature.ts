import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { WndFunctionPreview } from '../function/WndFunctionPreview';
import { WndProfitMain } from '../function/WndProfitMain';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndGameStrategy } from './WndGameStrategy';

pages.strategy.bring(WndGameStrategy);
pages.functionPreview.bring(WndFunctionPreview);
pages.profit.bring(WndProfitMain);
pageJump(E_JumpType.GameStrategy, (tab) => WndGameStrategy.open(tab), E_GameFeature.GameStrategy);
