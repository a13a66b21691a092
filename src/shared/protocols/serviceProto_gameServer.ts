// The game server: everything that players do once they are signed in. Clients of older releases go on playing: services may
// come and go, their new fields stand last and are optional. The server lets requests in by the names of their fields: lists `…IdArr`
// and `…NumArr` or `…CountArr` of one record have one length, and fields `test…` are for developers.
import { json, optional, uint } from '../../api/net/kinds';
import { type ApiName, type MessageOf, msg, type ReplyOf, type RequestOf, services } from '../../api/net/services';
import { activity } from './gameServer/activity';
import { battle } from './gameServer/battle';
import { board } from './gameServer/board';
import { business } from './gameServer/business';
import { PlayerSummary } from './gameServer/common';
import { guild } from './gameServer/guild';
import { hero } from './gameServer/hero';
import { modes } from './gameServer/modes';
import { other } from './gameServer/other';
import { player } from './gameServer/player';
import { royale } from './gameServer/royale';
import { social } from './gameServer/social';

export const serviceProto = services(
  {
    Command: msg({ command: uint, params: optional(json) }), // E_Command, what it is about
    FriendAction: msg({ action: uint, player: PlayerSummary }), // E_FriendAction of another player
    ...player,
    ...battle,
    ...hero,
    ...modes,
    ...business,
    ...activity,
    ...board,
    ...royale,
    ...social,
    ...other,
    ...guild,
  },
  1,
);

export type GameServices = (typeof serviceProto)['declared'];
export type GameApi = ApiName<GameServices>;
export type GameRequest<K extends GameApi> = RequestOf<GameServices[K]>;
export type GameReply<K extends GameApi> = ReplyOf<GameServices[K]>;
export type MsgCommand = MessageOf<GameServices['Command']>;
