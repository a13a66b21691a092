/*
 * Stands in for the mini-game platform's object, driven by a test's clock instead of a device. The
 * function-valued fields are built by three helpers: one kind notes the call and answers later
 * through the caller's callbacks, one only notes it, and one subscribes the caller to a named
 * event. A test reads `calls`, sets `answers` before the clock moves, and plays the platform's
 * side with `tell`. Calls are noted at once, but answers wait on the clock, so nothing comes back
 * until it is advanced. Rewarded videos are objects of their own on the same clock, kept in `ads`
 * for the test to script.
 */
import { Emitter, type Listener } from '../core/Emitter';
import { HeadlessAd } from './HeadlessAd';
import type { ManualClock } from './ManualClock';
import type { Answers, GameClubButton, GameClubReport, MiniGameObject, MiniGameOptions, ShareMessage } from './types';

/** The mini-game platform as a script: it notes what the game asks for and answers on the clock's next move. */
export class HeadlessMiniGame implements MiniGameObject {
  /** Every call with what it was given. */
  readonly calls: { name: string; options: object }[] = [];
  /** What a call gives, by its name; an `Error` makes it fail. */
  readonly answers: Record<string, unknown> = {
    login: { code: 'code' },
    getClipboardData: { data: '' },
    showModal: { confirm: true },
    checkIsAddedToMyMiniProgram: { added: false },
  };
  enterOptions: MiniGameOptions = {};
  system = { platform: 'android', SDKVersion: '3.0.0', windowWidth: 375, windowHeight: 667, pixelRatio: 2 };
  /** What the share menu would send. */
  shareMenu: (() => ShareMessage) | null = null;
  /**
   * In the order of creation. Asking twice for the same `adUnitId` gives two separate ads, so a
   * script set on the first does not touch the second.
   */
  readonly ads: HeadlessAd[] = [];
  private readonly events = new Emitter();

  /**
   * These fields are set up before the constructor's body has run, which works because the helpers
   * only build closures: `clock`, `calls` and `events` are looked up when the game makes the call.
   */
  readonly showShareMenu = this.answering('showShareMenu');
  readonly login = this.answering<{ code: string }>('login');
  readonly checkSession = this.answering('checkSession');
  readonly openCustomerServiceConversation = this.answering('openCustomerServiceConversation');
  readonly setClipboardData = this.answering('setClipboardData');
  readonly getClipboardData = this.answering<{ data: string }>('getClipboardData');
  readonly showModal = this.answering<{ confirm: boolean }>('showModal');
  readonly showLoading = this.answering('showLoading');
  readonly checkIsAddedToMyMiniProgram = this.answering<{ added: boolean }>('checkIsAddedToMyMiniProgram');
  readonly clearStorage = this.answering('clearStorage');
  readonly vibrateShort = this.answering('vibrateShort');
  readonly vibrateLong = this.answering('vibrateLong');
  readonly getGameClubData = this.answering<GameClubReport>('getGameClubData');
  readonly getSetting = this.answering<object>('getSetting');
  readonly requestSubscribeMessage = this.answering<Readonly<Record<string, string>>>('requestSubscribeMessage');
  readonly hideLoading = this.noting('hideLoading');
  readonly triggerGC = this.noting('triggerGC');
  readonly clearStorageSync = this.noting('clearStorageSync');

  readonly onShow = this.hearing('show');
  readonly onHide = this.hearing('hide');
  readonly onTouchEnd = this.hearing('touchEnd');
  readonly onMemoryWarning = this.hearing('memoryWarning');

  constructor(protected readonly clock: Pick<ManualClock, 'after'>) {}

  /** What happens on the platform's side: 'show', 'hide', 'touchEnd', 'checkForUpdate', 'updateReady', 'updateFailed', 'memoryWarning'. */
  tell(event: string, ...args: unknown[]): void {
    this.events.emit(event, args);
  }

  offTouchEnd(fn: Listener): void {
    this.events.off('touchEnd', fn);
  }

  getEnterOptionsSync(): MiniGameOptions {
    return this.enterOptions;
  }

  getSystemInfoSync(): ReturnType<MiniGameObject['getSystemInfoSync']> {
    return this.system;
  }

  onShareAppMessage(fn: () => ShareMessage): void {
    // The last function given replaces the one before. It is not run here: whoever plays the
    // player calls `shareMenu` to get the message.
    this.shareMenu = fn;
  }

  shareAppMessage(message: ShareMessage): void {
    this.calls.push({ name: 'shareAppMessage', options: message });
  }

  getUpdateManager(): ReturnType<NonNullable<MiniGameObject['getUpdateManager']>> {
    return {
      onCheckForUpdate: this.hearing('checkForUpdate'),
      onUpdateReady: this.hearing('updateReady'),
      onUpdateFailed: this.hearing('updateFailed'),
      applyUpdate: this.noting('applyUpdate'),
    };
  }

  /** Its tap is told as 'clubTap'. */
  createGameClubButton(options: object): GameClubButton {
    this.calls.push({ name: 'createGameClubButton', options });
    // All buttons share the one event and the same call names, so a single 'clubTap' reaches the
    // listeners of each button that was created.
    return {
      onTap: this.hearing('clubTap'),
      offTap: (fn) => this.events.off('clubTap', fn as Listener),
      show: this.noting('showClubButton'),
      hide: this.noting('hideClubButton'),
      destroy: this.noting('destroyClubButton'),
    };
  }

  createRewardedVideoAd({ adUnitId }: { adUnitId: string }): HeadlessAd {
    const ad = new HeadlessAd(this.clock, adUnitId);
    this.ads.push(ad);
    return ad;
  }

  private noting(name: string): () => void {
    // `void` drops the new length that `push` returns, so the caller gets nothing back, as the
    // type says.
    return () => void this.calls.push({ name, options: {} });
  }

  private hearing(event: string): (fn: Listener) => void {
    return (fn) => this.events.on(event, fn);
  }

  protected answering<T>(name: string): (options?: Answers<T>) => void {
    return (options = {}) => {
      this.calls.push({ name, options });
      // Even a wait of 0 needs a move of the clock, so callbacks never run inside the call itself.
      // The answer is looked up only then: a test may still change it after the game has asked.
      this.clock.after(0, () => {
        // A name without an entry succeeds with an empty object. For `login`, the game gets `{
        // code: 'code' }` in `success` and then `complete`.
        const answer = this.answers[name] ?? {};
        if (answer instanceof Error) options.fail?.(answer);
        else options.success?.(answer as T);
        options.complete?.();
      });
    };
  }
}
