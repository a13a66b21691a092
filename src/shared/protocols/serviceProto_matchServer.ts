// Puts players together in the rooms of the room servers.
import { list, text, uint } from '../../api/net/kinds';
import { record } from '../../api/net/record';
import { api, services } from '../../api/net/services';
import { serverRequest } from './base';

/**
 * `serverUrl` and `roomId` are the same pair that `StartMatch` replies with.
 */
const Room = record({ name: text, userNum: uint, maxUserNum: uint, serverUrl: text, roomId: text });

/**
 * `ListRooms` takes a plain empty request; the two `server/` services wrap theirs in
 * `serverRequest`, which a caller has to satisfy as well.
 */
export const serviceProto = services(
  {
    ListRooms: api({}, { rooms: list(Room) }, 1),
    'server/RoomServerJoin': api(serverRequest({ serverId: [2, text], domainUrl: [3, text], ipUrl: [4, text], rpcUrl: [5, text] }), {}, 3),
    'server/StartMatch': api(serverRequest({ matchId: [1, text] }), { serverUrl: text, roomId: text }, 4),
  },
  8,
);
