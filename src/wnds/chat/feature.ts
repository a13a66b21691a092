import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { E_AsyncEvent } from '../../shared/enums';
import { chatSource } from '../business/hud/chat';
import { homeChecks } from '../business/mansion/homeChecks';
import { pages } from '../utils/pages';
import { badgeSources } from '../utils/red_point/sources';
import { channelName } from './messages';
import { SDChat } from './SDChat';
import { WndChatMain } from './WndChatMain';

pages.chat.bring(WndChatMain);
homeChecks.fill('SDChat.init', SDChat.init);
enterSteps.fill('WndChatMain.listen', () => {
  IAsync.on(E_AsyncEvent.GotoTalkToPlayer, WndMgr.gameRunNode, (player) => {
    if (!pages.chat.isOpen) WndChatMain.open('private', player);
  });
});
logoutSteps.fill('SDChat.destroy', () => {
  SDChat.destroy();
  WndChatMain.forget();
});
chatSource.getChannelName = channelName;
chatSource.getUnreadCount = () => [...SDChat.unReadMsgNumMap.values()].reduce((sum, count) => sum + count, 0);
badgeSources.isUnread = (playerId) => SDChat.unReadMsgNumMap.has(playerId);
