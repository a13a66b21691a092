// The room server of the online royale. The game server tells where it is and gives the token.
import { flag, list, optional, secret, text, uint, type ValueOf } from '../../api/net/kinds';
import { record } from '../../api/net/record';
import { api, type MessageOf, msg, services } from '../../api/net/services';
import { PlayerSummary } from './gameServer/common';
import { outcome } from './gameServer/royale';

/** `levelId`: the big level that is played. */
const Room = record({ players: list(PlayerSummary), startMatchTime: optional(uint), levelId: optional(uint) });
const life = { maxHp: uint, hp: uint, isDie: flag };

export const serviceProto_roomServer = services(
  {
    JoinRoom: api({ token: secret(text), roomId: text }, { roomData: Room, logId: text }),
    GameReady: api({}, {}),
    /** The newest first. */
    AsyncHero: api({ heroIdArr: list(uint) }, {}),
    AsyncPlayerStates: api(life, {}),
    PlayerUseItem: api({ itemId: uint }, {}),
    /** The player's own battle has ended: he gets his result at once. */
    ExitRoom: api({}, {}),
    StartGameByDev: api({}, {}),

    MsgPlayerJoin: msg({ player: PlayerSummary }),
    MsgPlayerLeave: msg({ playerId: text }),
    MsgUpdateRoomState: msg({ roomData: Room }),
    /** The room is complete: everybody loads the battle. */
    MsgGameReady: msg({}),
    /** All have done so. */
    MsgGameStart: msg({}),
    MsgPlayerStates: msg({ playerId: text, ...life }),
    MsgPlayerDie: msg({ playerId: text }),
    MsgPlayerUseItem: msg({ itemId: uint, playerId: text, targetIdArr: list(text) }),
    MsgGameOver: msg(outcome),
  },
  1,
);

export type RoomServices = (typeof serviceProto_roomServer)['declared'];
export type RoomData = ValueOf<typeof Room>;
export type Life = Omit<MessageOf<RoomServices['MsgPlayerStates']>, 'playerId'>;
export type Outcome = MessageOf<RoomServices['MsgGameOver']>;
