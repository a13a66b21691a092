// The way between the game and the native side of the Android app: for the device itself, and for all SDKs that live there.
import { platform } from '../engine';
import { E_SDKEvent } from '../shared/enums';
import { forwardRequests } from './channel';
import { hearSDK, tellSDK } from './events';
import { SDKMain } from './SDKMain';

const DEVICE = 'sdk/MyDeviceBridge';
const CHANNEL = 'sdk/MyChannelBridge';

/** Gives a command to a native class. Outside the app nobody hears it. */
export function callNative(bridge: string, command: string, parameter = ''): void {
  if (command) platform.native?.call(bridge, 'call', command, parameter);
}

export class SDK_Android {
  static init(): void {
    if (!platform.native) return;
    platform.native.onAnswer = (type, result, extra) => tellSDK(E_SDKEvent.AndroidCB, type, result, extra);
    hearSDK(SDK_Android, {
      [E_SDKEvent.GetGameVersion]: () => callNative(DEVICE, 'get_game_version'),
      [E_SDKEvent.Vibrate]: (kind) => callNative(DEVICE, 'vibrate', kind),
      [E_SDKEvent.CopyText]: (text) => callNative(DEVICE, 'copy_text', text),
      [E_SDKEvent.PasteText]: () => callNative(DEVICE, 'paste_text'),
      [E_SDKEvent.OpenWebview]: (url, [name, value]) =>
        callNative(DEVICE, 'open_webview', SDKMain.joinParam(['url', url, 'header_name', name, 'header_value', value])),
      [E_SDKEvent.AndroidCB]: SDK_Android.onDevice,
    });
  }

  private static onDevice(type: string, result: string, extra: string): void {
    const ok = result.startsWith('success');
    if (type === 'get_game_version') tellSDK(E_SDKEvent.LoadGameVersion, result);
    else if (type === 'copy_text') tellSDK(E_SDKEvent.CopyTextCB, ok ? 'success' : 'fail');
    else if (type === 'paste_text') tellSDK(E_SDKEvent.PasteTextCB, ok, ok ? extra : '');
  }

  /** The channel's SDK gets the requests that concern it. */
  static defCtrlListener(): void {
    forwardRequests(SDK_Android, (command, parameter) => callNative(CHANNEL, command, parameter));
  }
}
