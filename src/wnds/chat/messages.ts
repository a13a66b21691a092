// What is said in the chat, and by whom.
import { md5 } from '../../api/utils/md5';
import { MyServer } from '../../data/MyServer';
import type { ImMsg } from '../../shared/protocols/serviceProto_imServer';

/** An invitation to the fans of a star. */
export const STAR = '发现了超级强者，快来加入我们，一起为爱豆打CALL吧！';

export const isMine = ({ sender }: ImMsg): boolean => sender.playerId === MyServer.sdPlayer.playerId;

/** Nothing is sent with a number of its own. */
export const isSame = (a: ImMsg, b: ImMsg): boolean =>
  a.createTime === b.createTime && a.content === b.content && a.sender.playerId === b.sender.playerId;

/** Short for what `isSame` compares. */
export const markOf = ({ createTime, content, sender }: ImMsg): string =>
  md5(new TextEncoder().encode(`${createTime} ${sender.playerId} ${content}`));

/** Cards and invitations hold an object as JSON. They come from outside: null for anything else. */
export function readCard(content: string): Readonly<Record<string, unknown>> | null {
  try {
    const card: unknown = JSON.parse(content);
    return card && typeof card === 'object' ? (card as Record<string, unknown>) : null;
  } catch {
    return null;
  }
}
