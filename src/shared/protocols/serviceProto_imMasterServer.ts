// The chat servers' master: knows where each of them is, and passes on what the system has to say.
import { real, text } from '../../api/net/kinds';
import { api, services } from '../../api/net/services';
import { serverRequest } from './base';

export const serviceProto = services(
  {
    'rpc/ImMasterAddLockPlayer': api(serverRequest({ playerId: text }), {}, 6),
    'rpc/ImSendMsgBySystem': api(
      serverRequest({
        serverId: [5, text],
        chatType: [0, real],
        fromId: [1, text],
        toId: [2, text],
        contentType: [4, real],
        content: [3, text],
      }),
      {},
      3,
    ),
    'rpc/ImServerJoin': api(serverRequest({ serverId: text, domainUrl: text, ipUrl: text, rpcUrl: text }), {}, 4),
    'rpc/SearchImServerByMaster': api(serverRequest({}), { domainUrl: text, ipUrl: text }, 5),
  },
  6,
);
