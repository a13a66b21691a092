/*
 * Works by being imported and exports nothing: it fills a step of entering the game and replaces
 * the `isAtHome` of WeChatOnShowAction, which answers false until then.
 */
import { IAsync } from '../api/event/IAsync';
import { enterSteps } from '../game/loginSteps';
import { E_AsyncEvent, E_BuryingType } from '../shared/enums';
import { pages } from '../wnds/utils/pages';
import { SDK_UMeng } from './SDK_UMeng';
import { WeChatOnShowAction } from './wechat/WeChatOnShowAction';

enterSteps.fill('SDK_UMeng.loadingEnd', () => SDK_UMeng.buryingPoint(E_BuryingType.LoadingEnd, 'loading', 'loading', 'End'));
// The listener has to exist as well, or the dispatched reward event would reach nobody.
WeChatOnShowAction.isAtHome = () => pages.mansion.isOpen && IAsync.hasListener(E_AsyncEvent.GetGroupShareReward);
