import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import { HotUpdate } from '../../game/HotUpdate';
import { httpClient } from '../../proto/HttpClient';
import { sample } from '../../samples';
import { E_HotUpdateStatus } from '../../shared/enums';
import { WndHotUpdate } from './WndHotUpdate';
import { WndLogin } from './WndLogin';
import { WndLoginBg } from './WndLoginBg';
import { WndLoginLoading } from './WndLoginLoading';
import { WndRegisterCreateName } from './WndRegisterCreateName';
import { type ServerInfo, WndServerSelect } from './WndServerSelect';

sample('login/account', () => {
  WndLoginBg.open();
  WndLogin.open();
});

/**
 * The first two servers have status 1, the next twenty alternate between 3 and 4, and the last
 * three have 2. Roles fall on servers 4, 11, 18 and 25, with levels 13, 20, 27 and 34.
 */
const SERVERS: readonly ServerInfo[] = Array.from({ length: 25 }, (_, i) => ({
  id: `${i + 1}`,
  name: `${i + 1}区 ${'风林火山雷'[i % 5]}字营`,
  status: i < 2 ? 1 : i < 22 ? 3 + (i % 2) : 2,
  playerInfo: i % 7 === 3 ? { nickName: '铁拳馆长', level: 10 + i } : undefined,
}));
const ANSWERS: Readonly<Record<string, object>> = { GetServerList: { serverList: SERVERS }, QueryNoticeForLogin: { notices: [] } };

sample('login/server', () => {
  // In the place of a login server.
  let isAnswering = true;
  // While isAnswering holds, a call gets its result from ANSWERS by name; the callback given to
  // loginGame ends that, and later calls pass through unchanged.
  httpClient.flows.preCallApiFlow.push((call) => (isAnswering ? { ...call, result: { isSucc: true, res: ANSWERS[call.name] } } : call));
  WndLoginBg.open();
  const login = WndLogin.open();
  // Server 18 is one of those with a role.
  MyServer.serverId = '18';
  ITimer.once(200, login, () =>
    login.loginGame(true, () => {
      isAnswering = false;
    }),
  );
});

sample('login/server list', () => {
  WndLoginBg.open();
  WndServerSelect.open(SERVERS, () => {});
});

sample('login/name', () => WndRegisterCreateName.open(''));

sample('login/loading', () => {
  // It does not go on from here.
  WndLoginLoading.open().enterComplete = true;
});

sample('login/hot update', () => {
  const { init } = HotUpdate;
  // The replacement serves one call: it puts the real init back first, then reports a download at
  // 62 of 100 bytes.
  HotUpdate.init = (tell) => {
    HotUpdate.init = init;
    assign(HotUpdate, { downloadedBytes: 62, totalBytes: 100 });
    tell(E_HotUpdateStatus.Doing, '12.4M/20M');
  };
  WndLoginBg.open();
  WndHotUpdate.open();
});
