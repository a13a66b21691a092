// Keeps what players may know of each other, whatever server they are on.
import { flag, list, optional, real, text } from '../../api/net/kinds';
import { partial, record } from '../../api/net/record';
import { api, services } from '../../api/net/services';
import { serverRequest } from './base';

/**
 * Numbers here are `real`, where the game server's records use `uint` for the same names.
 */
const BaseHero = record({ heroId: real, level: real, startLevel: real, subStartLevel: real });
const BaseAttr = record({ mainType: optional(real), type: optional(real), value: real });

/**
 * The number beside a field is independent of its place in the list: `playerSkin` has 13 but
 * stands before `isOnline` with 6. The numbers 0 to 14 are used once apiece, so a line that moves
 * must take its number along.
 */
const BasePlayerInfo = partial(
  record({
    playerId: [0, text],
    serverName: [1, text],
    nickname: [2, text],
    avatar: [3, real],
    avatarFrame: [4, real],
    title: [5, real],
    playerSkin: [13, real],
    mansionSkin: [14, real],
    isOnline: [6, flag],
    logoutTime: [7, real],
    power: [8, real],
    level: [9, real],
    isNPC: [12, flag],
    heroArr: [10, list(BaseHero)],
    attrArr: [11, list(BaseAttr)],
  }),
);

/**
 * Nothing in the reply's declaration ties its order or length to `playerIdArr`, so match entries
 * by their `playerId`.
 */
export const serviceProto = services(
  {
    'rpc/GetBasePlayerInfo': api(serverRequest({ playerIdArr: list(text) }), { playerInfoArr: list(BasePlayerInfo) }, 9),
    'rpc/SaveBasePlayerInfo': api(serverRequest({ basePlayerInfo: BasePlayerInfo }), {}, 10),
  },
  17,
);
