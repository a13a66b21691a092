// Badges of talks with other players.
import { E_FriendListType, E_RedPointType as K } from '../../shared/enums';
import { FriendUIUtils } from '../friend/FriendUIUtils';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';
import { SDChat } from './SDChat';

addRedPointRules({
  // Having an entry in `unReadMsgNumMap` is what counts, whatever its number, so one set to 0
  // would still light the badge. One friend with an entry is enough.
  [K.FriendHaveChat]: () => FriendUIUtils.list(E_FriendListType.Friend).some(({ playerId }) => SDChat.unReadMsgNumMap.has(playerId)),
  [K.ChatUnReadPrivateMsg]: oneOrAny(
    () => SDChat.privateChatList.map(({ playerId }) => playerId),
    (_, partner) => SDChat.unReadMsgNumMap.has(partner),
  ),
});
