/*
 * Importing this hooks the chat into the login, the home checks, the logout and the events it must
 * hear while its window is closed. The badges are imported for their effect alone: it adds their
 * red point rules.
 */
import './badges';
import { IAsync } from '../../api/event/IAsync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { MyServer } from '../../data/MyServer';
import { E_GuildMgr, GuildMgr } from '../../data/struct/guild';
import { enterSteps, logoutSteps } from '../../game/loginSteps';
import { E_AsyncEvent } from '../../shared/enums';
import { onNewValue } from '../kit/follow';
import { homeChecks } from '../kit/homeChecks';
import { pages } from '../utils/pages';
import { SDChat } from './SDChat';
import { WndChatMain } from './WndChatMain';

pages.chat.bring(WndChatMain);
homeChecks.fill('SDChat.init', SDChat.init);
enterSteps.fill('WndChatMain.listen', () => {
  // An open window hears the same event through its own listener and goes to the player itself.
  IAsync.on(E_AsyncEvent.GotoTalkToPlayer, WndMgr.gameRunNode, (player) => {
    if (!pages.chat.isOpen) WndChatMain.open('private', player);
  });
});
logoutSteps.fill('SDChat.destroy', () => {
  SDChat.destroy();
  WndChatMain.forget();
});
IAsync.on(E_AsyncEvent.FriendListUpdate, SDChat, SDChat.dropBlocked);
IAsync.on(E_AsyncEvent.ChatSendSuccess, WndChatMain, WndChatMain.dropDraft);
onNewValue(SDChat, () => MyServer.sdPlayer.guildMgr.guildId, SDChat.changeGuild, [GuildMgr, E_GuildMgr.GUILD_ID]);
