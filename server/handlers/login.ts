// The login server: any name and password play.
import { E_MsgCode, E_ServerStatus } from '../../src/shared/enums';
import type { LocalServer } from '../LocalServer';
import { serveLogin } from '../serve';

export const SERVERS = [
  { id: 's1', name: '一区 初出茅庐', status: E_ServerStatus.Good },
  { id: 's2', name: '二区 华山论剑', status: E_ServerStatus.New },
  { id: 's3', name: '三区 闭关修炼', status: E_ServerStatus.Maintenance },
] as const;

const NOTICES = [
  { keyWord: '公告', title: '欢迎来到武馆', content: '招徕顾客，广收门徒，把小小的武馆开到星际去！' },
  { keyWord: '更新', title: '本周更新', isBold: true, content: '<b>新格斗家</b>正在赶来的路上，敬请期待。' },
];

/** Each token remembers its account. A channel that tells more of its players needs more room. */
const LONGEST_ACCOUNT = 2000;

function signIn(server: LocalServer, account: string, origin: string) {
  // Measured on the finished account, which for LoginBySdk includes the channel and the JSON text
  // of its data.
  if (account.length > LONGEST_ACCOUNT) return E_MsgCode.ParamError;
  const token = crypto.randomUUID();
  server.tokens.set(token, account);
  const roles = server.roles.all.filter((role) => role.account === account);
  // Sorted by rising login time, so the last is the role played most recently. Without a role it
  // is undefined, and the client gets the first server and hasPlayer false.
  const last = roles.toSorted((a, b) => a.player.playerInfo.loginTime - b.player.playerInfo.loginTime).at(-1);
  // Replaces just the first four letters, so http becomes ws and https becomes wss.
  const url = origin.replace(/^http/, 'ws');
  return { domainUrl: url, ipUrl: url, token, loginServerId: last?.serverId ?? SERVERS[0].id, hasPlayer: !!last };
}

serveLogin('Login', ({ account, password }, server, origin) =>
  account && password ? signIn(server, account, origin) : E_MsgCode.ParamError,
);
// The account is the text itself: a player finds his roles again only if the channel sends the
// same data in the same order.
serveLogin('LoginBySdk', ({ channelId, data }, server, origin) => signIn(server, `${channelId}:${JSON.stringify(data)}`, origin));

serveLogin('GetServerList', ({ token }, server) => {
  const account = server.tokens.get(token);
  if (!account) return E_MsgCode.TokenInvalid;
  return {
    serverList: SERVERS.map((one) => {
      // Without a role on this server playerInfo stays undefined, but the server is still listed.
      const info = server.roles.find(account, one.id)?.player.playerInfo;
      return { ...one, playerInfo: info && { nickName: info.nickname, level: info.level } };
    }),
  };
});
serveLogin('GetVersion', () => ({ currentVersion: '1.0.0', minVersion: '1.0.0', downloadUrl: '' }));
serveLogin('GetConfig', () => ({ config: {} }));
serveLogin('QueryNoticeForLogin', () => ({ notices: NOTICES }));
