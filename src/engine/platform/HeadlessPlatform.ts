import { HeadlessSurface } from './HeadlessSurface';
import { ManualClock } from './ManualClock';
import { MemorySocket } from './MemorySocket';
import { MemoryStorage } from './MemoryStorage';
import type { AnswerKind, HttpAnswer, HttpRequest, MiniGameObject, Native, Platform, Socket } from './types';

/** A device without screen, sound or network. A test moves its clock, changes what it is and plays the other side. */
export class HeadlessPlatform implements Platform {
  os: Platform['os'] = 'other';
  isApp = false;
  isMobile = false;
  isPhone = false;
  isTablet = false;
  readonly clock = new ManualClock();
  readonly storage = new MemoryStorage();
  readonly surface = new HeadlessSurface(this.clock);
  modules: Record<string, unknown> = {};
  miniGame: MiniGameObject | null = null;
  native: Native | null = null;

  /** Time that data takes to the other side. */
  latencyMs = 1;
  /** The other side of HTTP; without it requests fail. */
  onRequest: ((request: HttpRequest) => HttpAnswer | Promise<HttpAnswer>) | null = null;
  /** The other side of sockets gets its end of the connection; without it connecting fails. */
  onConnect: ((socket: Socket, url: string, protocols: string[]) => void) | null = null;

  /** What the game asked the device for. */
  readonly opened: string[] = [];
  exits = 0;
  restarts = 0;
  inset = 0;
  clipboard: string | null = null;
  private readonly visibility: ((state: 'visible' | 'hidden') => void)[] = [];

  readonly page = {
    query: '',
    onVisibility: (fn: (state: 'visible' | 'hidden') => void): void => {
      this.visibility.push(fn);
    },
    openUrl: (url: string): void => {
      this.opened.push(url);
    },
    copy: async (text: string): Promise<boolean> => {
      this.clipboard = text;
      return true;
    },
    paste: async (): Promise<string | null> => this.clipboard,
  };

  now(): number {
    return Math.round(this.clock.now);
  }

  after(ms: number, run: () => void): () => void {
    return this.clock.after(ms, run);
  }

  /** Tests run the frames themselves. */
  ticks(_run: (ms: number) => void): () => void {
    return () => {};
  }

  /** The player leaves the page or comes back. */
  show(on: boolean): void {
    for (const tell of this.visibility) tell(on ? 'visible' : 'hidden');
  }

  request<A extends AnswerKind>(request: HttpRequest<A>): Promise<HttpAnswer<A>> {
    return new Promise((resolve, reject) => {
      if (request.timeoutMs) this.clock.after(request.timeoutMs, () => reject(new Error(`no answer in time: ${request.url}`)));
      this.clock.after(this.latencyMs, async () => {
        try {
          if (!this.onRequest) throw new Error(`no network: ${request.url}`);
          const answer = await this.onRequest(request);
          this.clock.after(this.latencyMs, () => resolve(answer as HttpAnswer<A>));
        } catch (error) {
          reject(error);
        }
      });
    });
  }

  connect(url: string, protocols: string[]): Socket {
    const [client, server] = MemorySocket.pair(this.clock, this.latencyMs);
    if (this.onConnect) this.onConnect(server, url, protocols);
    else client.fail();
    return client;
  }

  topInset(): number {
    return this.inset;
  }

  exit(): void {
    this.exits++;
  }

  restart(): void {
    this.restarts++;
  }
}
