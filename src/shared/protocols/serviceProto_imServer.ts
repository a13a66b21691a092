// The chat server, apart from the game server, which tells where it is and gives the token.
import { list, secret, text, uint } from '../../api/net/kinds';
import { record } from '../../api/net/record';
import { api, type MessageOf, msg, services } from '../../api/net/services';
import { PlayerSummary } from './gameServer/common';

const message = {
  /** Of the channel; of a private talk both players' ids, joined by "_". */
  chatId: text,
  chatType: uint,
  contentType: uint,
  content: text,
  createTime: uint,
  sender: PlayerSummary,
};
/** A group's id, or the other player's. */
const to = { chatType: uint, toId: text };

export const serviceProto = services(
  {
    ImLogin: api({ token: secret(text) }, {}),
    ImSendMsg: api({ ...to, content: text }, {}),
    /** Newest first. */
    ImFindChatLog: api(to, { chatLog: list(record(message)) }),
    ImMsg: msg(message),
  },
  1,
);

export type ImServices = (typeof serviceProto)['declared'];
export type ImMsg = MessageOf<ImServices['ImMsg']>;
