// A small set of things that the player's record has no place for, kept as a text on the device and on the server: neither a
// new device nor a cleared one loses it.
import { Loader } from '../../api/io/Loader';
import { isDev } from '../../api/net/settings';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { GameDescUtils } from './GameDescUtils';

interface Content {
  /** What the console calls it. */
  readonly name: string;
  /** Empty when there is nothing to keep. */
  write(): string;
  /** Adds what a stored text holds and the set does not. */
  merge(text: string): void;
  /** The server has told what it has, or that it can't. */
  answered?(): void;
}

const SEND_AFTER_MS = 618;
const FIRST_PAUSE_MS = 100;
const LONGEST_PAUSE_MS = 60_000;

export class MirroredText {
  /** What the server has is part of the set. */
  isRead = false;
  /** Reads in a row that have failed. */
  failures = 0;
  private key = '';
  private serverText = '';
  private isSending = false;

  constructor(
    private readonly prefix: string,
    private readonly content: Content,
  ) {}

  /** For the player who has just entered the game. */
  load(): void {
    this.key = GameDescUtils.getLocalStorageKey(this.prefix);
    this.isRead = this.isSending = false;
    this.failures = 0;
    this.serverText = '';
    const text = Loader.getLocalStorage(this.key);
    if (text) this.content.merge(text);
    if (!MyServer.UnUseServer) this.read();
  }

  private async read(): Promise<void> {
    const { key } = this;
    const reply = await MyServer.wsClient?.callApi('other/GetStorage', { key });
    // Meanwhile somebody else may play.
    if (key !== this.key) return;
    if (reply?.isSucc) {
      this.isRead = true;
      this.serverText = reply.res.value ?? '';
      if (this.serverText) this.content.merge(this.serverText);
      this.save();
    } else {
      this.failures++;
      ITimer.once(pause(this.failures), WndMgr.gameRunNode, () => this.read());
    }
    this.content.answered?.();
  }

  /** After every change. The server hears of it when the changes pause. */
  save(): void {
    const text = this.content.write();
    if (!text || text === this.serverText) return;
    if (text !== Loader.getLocalStorage(this.key)) Loader.setLocalStorage(this.key, text);
    ITimer.once(SEND_AFTER_MS, WndMgr.gameRunNode, this.send);
  }

  private readonly send = async (failures = 0): Promise<void> => {
    const { key } = this;
    const value = this.content.write();
    // What can't be sent yet goes along when the server's copy has been read.
    if (!this.isRead || this.isSending || value === this.serverText) return;
    this.isSending = true;
    const reply = MyServer.isOnLine ? await MyServer.deliver('other/SetStorage', { key, value }) : null;
    if (key !== this.key) return;
    this.isSending = false;
    if (reply?.isSucc) {
      this.serverText = value;
      if (isDev()) console.log(`${this.content.name}同步成功`);
    }
    if (value === this.content.write() && reply?.isSucc) return;
    const again = reply?.isSucc ? 0 : failures + 1;
    ITimer.once(again ? pause(again + 3) : SEND_AFTER_MS, WndMgr.gameRunNode, this.send, again);
  };
}

const pause = (failures: number): number => Math.min(FIRST_PAUSE_MS * 2 ** (failures - 1), LONGEST_PAUSE_MS);

/** The two lists of a stored set, empty where the text is damaged. */
export function readLists(text: string): [unknown[], unknown[]] {
  let json: Record<string, unknown> | null = null;
  try {
    json = JSON.parse(text);
  } catch (error) {
    console.warn('a stored text is damaged', error);
  }
  const list = (key: string): unknown[] => (Array.isArray(json?.[key]) ? (json[key] as unknown[]) : []);
  return [list('0'), list('1')];
}
