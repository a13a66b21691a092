import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { platform } from '../../engine';
import { hearSDK, tellSDK } from '../../sdk/events';
import { E_SDKEvent } from '../../shared/enums';

/** Puts a text into the device's clipboard and tells the player how it went, as long as the owner lives. */
export async function copyText(owner: object, text: string): Promise<void> {
  const tell = (ok: boolean): unknown => SuspendTip.add(ok ? '已复制到剪贴板' : '无法复制');
  if (platform.isApp || platform.miniGame) {
    hearSDK(owner, {
      [E_SDKEvent.CopyTextCB]: (result) => {
        tell(result.startsWith('success'));
        return true;
      },
    });
    tellSDK(E_SDKEvent.CopyText, text);
  } else await platform.page.copy(text).then(tell, (error) => SuspendTip.add(`无法复制: ${error}`));
}
