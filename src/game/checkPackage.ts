// Whether the installed app is too old to play. Without an answer from both sides it counts as new enough.
import { Api } from '../api/system/Api';
import { ITimer } from '../api/timer/ITimer';
import { pause } from '../api/timer/until';
import { ApiUtils } from '../api/utils/ApiUtils';
import { httpClient } from '../proto/HttpClient';
import { hearSDK, tellSDK } from '../sdk/events';
import { SDKMain } from '../sdk/SDKMain';
import { E_ConfirmWndType, E_SDKEvent } from '../shared/enums';
import { WndConfirmDialog } from '../wnds/com/WndConfirmDialog';

const TRIES = 4;
const APP_RETRY_MS = 100;
const APP_PATIENCE_MS = 1000;
const SERVER_RETRY_MS = 200;
/** An app whose build did not fill in its version. */
const UNKNOWN = '{{GAME_VERSION}}';

/** `done` gets true when a new package is required: then a dialog leads to it, and nothing else. */
export async function checkPackage(done: (isRequired: boolean) => void): Promise<void> {
  let isRequired = false;
  try {
    const [version, { minVersion, downloadUrl }] = await Promise.all([askApp(), askServer()]);
    isRequired = ApiUtils.compareVersion(minVersion, version) > 0;
    if (isRequired) WndConfirmDialog.open('版本更新', '版本有更新，请下载新的安装包。', null, E_ConfirmWndType.PackageUpdate, downloadUrl);
  } catch (error) {
    console.warn((error as Error).message);
  }
  done(isRequired);
}

async function askApp(): Promise<string> {
  for (let tries = 1; tries <= TRIES; tries++) {
    if (tries > 1) await pause(checkPackage, APP_RETRY_MS);
    const version = await answerOfApp();
    if (!version) continue;
    console.log(`apk game version = ${version}`);
    return version === UNKNOWN ? '0.0.0.0' : version;
  }
  throw new Error('the app does not tell its version');
}

/** Nothing in time counts as an empty answer. */
function answerOfApp(): Promise<string> {
  return new Promise((resolve) => {
    const owner = {};
    const end = (version = ''): void => {
      Api.offAll(owner);
      resolve(version);
    };
    hearSDK(owner, { [E_SDKEvent.LoadGameVersion]: end });
    ITimer.once(APP_PATIENCE_MS, owner, () => end());
    tellSDK(E_SDKEvent.GetGameVersion);
  });
}

async function askServer(): Promise<{ minVersion: string; downloadUrl: string }> {
  for (let tries = 1; tries <= TRIES; tries++) {
    if (tries > 1) await pause(checkPackage, SERVER_RETRY_MS);
    const reply = await httpClient.callApi('GetVersion', { channel: SDKMain.channelName });
    if (!reply.isSucc) continue;
    console.log(`net new game version = ${reply.res.minVersion}`);
    return reply.res;
  }
  throw new Error('the login server does not tell the version');
}
