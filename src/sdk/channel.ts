// What the adapters of the channel SDK have in common: it takes commands with a text, and answers by their names.
import { Loader } from '../api/io/Loader';
import { ITimer } from '../api/timer/ITimer';
import { until } from '../api/timer/until';
import { platform } from '../engine';
import { gameHooks } from '../game/gameHooks';
import { E_SDKEvent } from '../shared/enums';
import { exitNextFrame, showAgreement } from './common';
import { hearSDK, tellSDK } from './events';
import { SDKMain } from './SDKMain';

type Answer = (result: string, extra: string) => unknown;

export const isOk = (result: string): boolean => result.startsWith('success');

export function forwardRequests(owner: object, call: (command: string, parameter?: string) => void): void {
  hearSDK(owner, {
    [E_SDKEvent.SDK_Init]: () => call('sdk_init'),
    [E_SDKEvent.SDK_SetRoleInfo]: (isNew) => SDKMain.getRoleInfo((info) => call('sdk_set_role_info', info), isNew),
    [E_SDKEvent.SDK_Login]: () => call('sdk_login'),
    [E_SDKEvent.SDK_SlienceLogin]: () => call('sdk_slience_login'),
    [E_SDKEvent.SDK_SetLogoutCB]: () => call('sdk_set_logout_callback'),
    [E_SDKEvent.SDK_Logout]: () => call('sdk_logout'),
    [E_SDKEvent.SDK_Pay]: (params) => call('sdk_pay', SDKMain.getPayInfo(params)),
    [E_SDKEvent.SDK_PreventingAddiction]: () => call('sdk_preventing_addiction'),
    [E_SDKEvent.SDK_ShowPrivacy]: (which) => (which ? showAgreement(which) : call('sdk_show_privacy', 'false')),
    [E_SDKEvent.SDK_Exit]: () => call('sdk_exit'),
    [E_SDKEvent.SDK_ShowFloat]: (show, left = false) => call('sdk_show_float', `${show ? 'show' : 'hide'}-${left ? 'left' : 'right'}`),
    [E_SDKEvent.TestApi]: () => call('test_api'),
  });
}

const nothing = (): void => {};

const ANSWERS: Readonly<Record<string, Answer>> = {
  sdk_show_privacy: (result) => {
    if (result === 'success') {
      tellSDK(E_SDKEvent.SDK_AgreePrivacy);
      return;
    }
    // Asked again at the next start.
    Loader.clearLocalStorage('agree_privacy');
    platform.exit();
  },
  sdk_init: (result) => {
    SDKMain.sdkInitStatus = result === 'success' ? 1 : -1;
    tellSDK(E_SDKEvent.SDK_InitComplete);
  },
  sdk_logout: (result) => isOk(result) && gameHooks.reLogin(),
  switch_account: (result) => isOk(result) && switchAccount(result),
  sdk_set_logout_callback: nothing,
  sdk_exit: (result) => isOk(result) && exitNextFrame(),
  sdk_preventing_addiction: nothing,
  sdk_pay: (result, order) => tellSDK(E_SDKEvent.SDK_PayResult, isOk(result), order),
};

/** A login's answer; after some failures the login is offered again. */
export const loginAnswer =
  (isOffered: (result: string) => boolean): Answer =>
  (result) => {
    tellSDK(E_SDKEvent.SDK_LoginResult, isOk(result), result);
    if (!isOk(result) && isOffered(result)) ITimer.frameOnce(1, SDKMain, loginAgain);
  };
const loginAgain = (): void => tellSDK(E_SDKEvent.SDK_Login);

/** `own` says what this adapter does in its own way. */
export function hearAnswers(
  owner: object,
  event: E_SDKEvent.H5CB | E_SDKEvent.AndroidCB,
  login: Answer,
  own: Readonly<Record<string, Answer>> = {},
): void {
  const answers = { ...ANSWERS, sdk_login: login, sdk_slience_login: login, ...own };
  hearSDK(owner, {
    [event]: (type: string, result: string, extra: string) => {
      if (type in answers) answers[type as keyof typeof answers](result, extra);
      else if (type.startsWith('sdk_')) console.log(`未处理的SDK回调类型：${type}`);
    },
  });
}

const switching = {};

/** The player has changed his account inside the SDK: he goes back to the login screen, and from there on with the new one. */
async function switchAccount(result: string): Promise<void> {
  SDKMain.inSwitchAccount = true;
  gameHooks.reLogin();
  ITimer.clearAll(switching);
  await until(switching, () => gameHooks.isAtLogin() && !SDKMain.inSwitchAccount);
  tellSDK(E_SDKEvent.SDK_LoginResult, true, result);
}
