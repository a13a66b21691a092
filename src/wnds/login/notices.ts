import { httpClient } from '../../proto/HttpClient';
import { WndNoticeBox } from './WndNoticeBox';

/** Opens the login server's news; when they come by themselves, once in a run of the program. */
export async function showNotice(byThemselves = false): Promise<void> {
  if (byThemselves && WndNoticeBox.isNoticeTip) return;
  const reply = await httpClient.callApi('QueryNoticeForLogin', {});
  if (reply.isSucc) WndNoticeBox.open(reply.res.notices);
}
