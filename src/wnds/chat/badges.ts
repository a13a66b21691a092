// Badges of talks with other players.
import { E_FriendListType, E_RedPointType as K } from '../../shared/enums';
import { FriendUIUtils } from '../friend/FriendUIUtils';
import { addRedPointRules } from '../utils/red_point/rules';
import { SDChat } from './SDChat';

addRedPointRules({
  [K.FriendHaveChat]: () => FriendUIUtils.list(E_FriendListType.Friend).some(({ playerId }) => SDChat.unReadMsgNumMap.has(playerId)),
  /** From one partner, or from any. */
  [K.ChatUnReadPrivateMsg]: (_, partner) =>
    partner ? SDChat.unReadMsgNumMap.has(partner) : SDChat.privateChatList.some(({ playerId }) => SDChat.unReadMsgNumMap.has(playerId)),
});
