// The login server: accounts, game servers, package versions and the notices before login.
import { flag, json, list, objectId, optional, real, secret, text } from '../../api/net/kinds';
import { record } from '../../api/net/record';
import { api, services } from '../../api/net/services';

/**
 * Without a `playerInfo` there is no role to show for the account, so a reader must check before
 * using its name or level.
 */
const ServerInfo = record({
  id: text,
  name: text,
  status: optional(real), // E_ServerStatus
  playerInfo: optional(record({ nickName: text, level: real })), // the account's role there
});

/**
 * Title, label and content are the required fields; code that sorts by `order` or compares times
 * needs a fallback for notices without them.
 */
const NoticeDAO = record({
  _id: optional(objectId),
  title: text,
  keyWord: text, // label of its tab
  isBold: optional(flag),
  titleColor: optional(text),
  showTime: optional(real),
  order: optional(real),
  content: text,
  createTime: optional(real),
  updateTime: optional(real),
});

/**
 * `GetServerList` needs a token, and `Login` and `LoginBySdk` are the services here that return
 * one, so a login comes first. Their replies have the same field names under different numbers,
 * such as `token` with 0 and 1, so they cannot share one declaration.
 */
export const serviceProto = services(
  {
    GetConfig: api({ platform: real }, { config: json }, 6),
    GetServerList: api({ token: secret(text) }, { serverList: list(ServerInfo) }, 4),
    GetVersion: api(
      { channel: [1, text], subChannel: [2, optional(text)] },
      { currentVersion: text, minVersion: text, downloadUrl: text },
      5,
    ),
    Login: api(
      { account: text, password: secret(text) },
      { domainUrl: [4, text], ipUrl: [5, text], token: [0, secret(text)], loginServerId: [7, text], hasPlayer: [6, optional(flag)] },
      0,
    ),
    LoginBySdk: api(
      { channelId: [3, text], data: [2, secret(json)] },
      { domainUrl: [2, text], ipUrl: [3, text], token: [1, secret(text)], loginServerId: [5, text], hasPlayer: [4, optional(flag)] },
      2,
    ),
    QueryNoticeForLogin: api({}, { notices: list(NoticeDAO) }, 3),
  },
  26,
);
