import { Loader } from '../../api/io/Loader';
import { httpClient } from '../../proto/HttpClient';
import { WndNoticeBox } from './WndNoticeBox';

const READ = 'notices_read';

/** Opens the login server's news; when they come by themselves, once in a run of the program, and only what the player has not read. */
export async function showNotice(byThemselves = false): Promise<void> {
  if (byThemselves && WndNoticeBox.isNoticeTip) return;
  const reply = await httpClient.callApi('QueryNoticeForLogin', {});
  if (!reply.isSucc) return;
  const { notices } = reply.res;
  const text = JSON.stringify(notices);
  if (byThemselves && Loader.getLocalStorage(READ) === text) return;
  Loader.setLocalStorage(READ, text);
  WndNoticeBox.open(notices);
}
