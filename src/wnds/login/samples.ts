import { ITimer } from '../../api/timer/ITimer';
import { HotUpdate } from '../../game/HotUpdate';
import { sample } from '../../samples';
import { E_HotUpdateStatus } from '../../shared/enums';
import { WndHotUpdate } from './WndHotUpdate';
import { WndLogin } from './WndLogin';
import { WndLoginBg } from './WndLoginBg';
import { WndLoginLoading } from './WndLoginLoading';
import { WndRegisterCreateName } from './WndRegisterCreateName';
import { WndServerSelect } from './WndServerSelect';

sample('login/account', () => {
  WndLoginBg.open();
  WndLogin.open();
});

sample('login/server', () => {
  WndLoginBg.open();
  const login = WndLogin.open();
  ITimer.once(200, login, () => login.loginGame(true, () => {}));
});

sample('login/server list', () => {
  const servers = Array.from({ length: 25 }, (_, i) => ({
    id: `${i + 1}`,
    name: `${i + 1}区 ${'风林火山雷'[i % 5]}字营`,
    status: i < 2 ? 1 : i < 22 ? 3 + (i % 2) : 2,
    playerInfo: i % 7 === 3 ? { nickName: '铁拳馆长', level: 10 + i } : undefined,
  }));
  WndLoginBg.open();
  WndServerSelect.open(servers, () => {});
});

sample('login/name', () => WndRegisterCreateName.open(''));

sample('login/loading', () => {
  // It does not go on from here.
  WndLoginLoading.open().enterComplete = true;
});

sample('login/hot update', () => {
  const { init } = HotUpdate;
  HotUpdate.init = (tell) => {
    HotUpdate.init = init;
    Object.assign(HotUpdate, { downloadedBytes: 62, totalBytes: 100 });
    tell(E_HotUpdateStatus.Doing, '12.4M/20M');
  };
  WndLoginBg.open();
  WndHotUpdate.open();
});
