/*
 * Answers the engine's questions about its surroundings with the means of a web page. Device facts
 * are read once, while the platform is built, whereas storage, mini-game object and publisher
 * modules are looked up anew at each access. If the page has a `gameShell`, leaving the game and
 * opening addresses go through it; otherwise the window does both. Requests, sockets and drawing
 * are handed on to their own modules.
 */
import { BrowserSurface } from './BrowserSurface';
import { sendRequest, WebSocketLink } from './network';
import { ShellNative } from './ShellNative';
import type { AnswerKind, HttpAnswer, HttpRequest, KeyValueStorage, MiniGameObject, Page, Platform, Socket } from './types';

const agent = (): string => navigator.userAgent;
/** Tablets of this maker call themselves desktop computers. */
const isPad = (): boolean => /iPad/.test(agent()) || (/Macintosh/.test(agent()) && navigator.maxTouchPoints > 1);

function findOs(): Platform['os'] {
  if (/Android/.test(agent())) return 'android';
  // Must come before the Macintosh test, or a tablet that calls itself a desktop computer would
  // end as 'mac'.
  if (/iPhone|iPod/.test(agent()) || isPad()) return 'ios';
  if (/Macintosh/.test(agent())) return 'mac';
  return /Windows/.test(agent()) ? 'windows' : 'other';
}

/** A page in a browser, or in the app's shell. */
export class BrowserPlatform implements Platform {
  /**
   * Fields are set from top to bottom, so `native` has to precede `isApp`, and `os`, `isTablet`
   * and `isMobile` have to precede `isPhone`.
   */
  readonly os = findOs();
  readonly native = globalThis.gameShell ? new ShellNative(globalThis.gameShell) : null;
  readonly isApp = this.native !== null;
  /**
   * Browsers on Android phones put "Mobile" into their agent text; those on tablets leave it out.
   */
  readonly isTablet = isPad() || (this.os === 'android' && !/Mobile/.test(agent()));
  readonly isMobile = this.os === 'android' || this.os === 'ios';
  readonly isPhone = this.isMobile && !this.isTablet;
  readonly surface = new BrowserSurface();
  readonly page: Page = new BrowserPage();

  /** Forbidden storage throws at the first touch already. */
  get storage(): KeyValueStorage {
    // Being a getter, it throws at whoever reads it and not while the platform is built.
    return window.localStorage;
  }

  get miniGame(): MiniGameObject | null {
    return (globalThis as { wx?: MiniGameObject }).wx ?? null;
  }

  /** Publishers' scripts put their objects on the page. */
  get modules(): Readonly<Record<string, unknown>> {
    const { QuickSDK, channelSDK } = globalThis as { QuickSDK?: unknown; channelSDK?: unknown };
    return { QuickSDK, '3rd/channelSDK': channelSDK };
  }

  now(): number {
    return Date.now();
  }

  after(ms: number, run: () => void): () => void {
    const timer = setTimeout(run, ms);
    return () => clearTimeout(timer);
  }

  ticks(run: (ms: number) => void): () => void {
    let frame = 0;
    const tick = (ms: number): void => {
      // The next frame is booked before `run`, so an error in `run` doesn't end the loop, and a
      // cancel from inside `run` already hits the new booking.
      frame = requestAnimationFrame(tick);
      run(ms);
    };
    frame = requestAnimationFrame(tick);
    return () => cancelAnimationFrame(frame);
  }

  request<A extends AnswerKind>(request: HttpRequest<A>): Promise<HttpAnswer<A>> {
    return sendRequest(request);
  }

  connect(url: string, protocols: string[]): Socket {
    return new WebSocketLink(url, protocols);
  }

  /** Only a page that asked for the whole display has one. */
  topInset(): number {
    // Script can't read the inset directly, so an element takes it as padding, and it has to be in
    // the document for its style to be computed.
    const probe = document.body.appendChild(document.createElement('div'));
    probe.style.cssText = 'position:fixed;padding-top:env(safe-area-inset-top)';
    const inset = Number.parseFloat(getComputedStyle(probe).paddingTop) || 0;
    probe.remove();
    // From CSS pixels to canvas pixels: 47 at a ratio of 2 gives 94.
    return inset * this.surface.pixelRatio;
  }

  exit(): void {
    if (globalThis.gameShell) globalThis.gameShell.exit();
    else window.close();
  }

  restart(): void {
    location.reload();
  }
}

class BrowserPage implements Page {
  readonly query = location.search.slice(1);
  readonly fileList = document.documentElement.dataset['files'];

  onVisibility(fn: (state: 'visible' | 'hidden') => void): void {
    document.addEventListener('visibilitychange', () => fn(document.visibilityState));
  }

  openUrl(url: string): void {
    if (globalThis.gameShell) globalThis.gameShell.openUrl(url);
    else window.open(url, '_blank', 'noopener');
  }

  async copy(text: string): Promise<boolean> {
    // Pages outside a secure context have no clipboard object. A refused write, however, rejects
    // and reaches the caller.
    if (!navigator.clipboard) return false;
    await navigator.clipboard.writeText(text);
    return true;
  }

  /** Browsers whose store no page can reach watch the field itself. */
  keepPassword(id: string, password: string): void {
    const { PasswordCredential } = globalThis as { PasswordCredential?: new (data: { id: string; password: string }) => Credential };
    if (PasswordCredential) void navigator.credentials.store(new PasswordCredential({ id, password })).catch(() => {});
  }

  async paste(): Promise<string | null> {
    try {
      // A missing clipboard object throws inside the `try` as well, so it ends in null just like a
      // refusal.
      return await navigator.clipboard.readText();
    } catch {
      return null;
    }
  }
}
