// Asks the player a question. Several questions lie above each other; the same one is asked once.

import { IAsync } from '../../api/event/IAsync';
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { Wnd, WndClass } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { StringUtils } from '../../api/utils/StringUtils';
import { MyServer } from '../../data/MyServer';
import { platform, RichText, TextLabel } from '../../engine';
import { gameHooks } from '../../game/gameHooks';
import { E_ConfirmWndType, E_ResId } from '../../shared/enums';
import { SDRes } from '../../shared/server_data/SDRes';
import { tickBox } from '../kit/tickBox';
import { GameDescUtils } from '../utils/GameDescUtils';

/**
 * Puts a question to the player with the buttons that its kind calls for, and hands the choice to
 * a callback or to an action of its own. `open` first looks through the present windows for one
 * that asks the same, and pushes a new one when there is none. `init` keeps the question for that
 * comparison and has the prefab loaded, after which `show` fills in the texts, wires the buttons
 * and switches the extra parts on or off. For one kind `showReminder` adds a tick box whose state
 * lives in local storage.
 */
const { ConfirmCancel, Notify, PurchasePassLevel, ReLoginGame, PackageUpdate, UsingBelongPiece } = E_ConfirmWndType;
const CHOICE = ['btn_confirm', 'btn_cancel'];
/**
 * Names the button nodes that stay active for each kind; `show` turns off the others. As a full
 * Record it makes a new kind without an entry fail to compile.
 */
const BUTTONS: Record<E_ConfirmWndType, readonly string[]> = {
  [ConfirmCancel]: CHOICE,
  [Notify]: ['btn_ok'],
  [PurchasePassLevel]: CHOICE,
  [ReLoginGame]: ['btn_reconnect'],
  [PackageUpdate]: ['btn_download'],
  [UsingBelongPiece]: CHOICE,
};

/** 1 for yes; 0 for no, and for a mere "OK". */
type Answer = (answer: 0 | 1) => unknown;

export class WndConfirmDialog extends PrefabUIWnd {
  /**
   * Empty until `init` has run. An empty list matches no question, because the callback part of a
   * compared question is null or a function, never undefined.
   */
  private question: readonly unknown[] = [];

  /** A question that is being asked already stays as it is. */
  static override open<W extends Wnd>(this: WndClass<W>, ...args: Parameters<W['init']>): W {
    const [title, message, callback, kind] = args as unknown[];
    // Applies the defaults of `init`, so that a call with just a title and a message matches a
    // window that holds [title, message, null, ConfirmCancel]. Callbacks are compared by identity:
    // a newly made arrow function makes a different question. The download address takes no part.
    const question = [title, message, callback ?? null, kind ?? ConfirmCancel];
    let asked: Wnd | undefined;
    WndMgr.foreachWindows((wnd) => {
      if (wnd instanceof WndConfirmDialog && question.every((part, i) => part === wnd.question[i])) asked = wnd;
    });
    return (asked as W | undefined) ?? WndMgr.push(this, ...args);
  }

  override init(
    title: string,
    message: string,
    callback: Answer | null = null,
    kind: E_ConfirmWndType = ConfirmCancel,
    downloadUrl = '',
  ): void {
    // Stored before the prefab is loaded, so that the same question asked in the meantime already
    // finds this window.
    this.question = [title, message, callback, kind];
    // They would lie above and take the taps.
    IAsync.dispatch('EVENT_Close_After_Long_Press');
    this.loadUIPrefab('ui/com/confirm', () => this.show(title, message, callback, kind, downloadUrl));
  }

  override isSingle(): boolean {
    return false;
  }

  private show(title: string, message: string, callback: Answer | null, kind: E_ConfirmWndType, downloadUrl: string): void {
    this.need('title', TextLabel).text = title;
    this.need('content', RichText).text = message;
    // The Set drops the names that several kinds share. For Notify the loop leaves btn_ok active
    // and turns the four others off.
    for (const name of new Set(Object.values(BUTTONS).flat())) this.need(name).active = BUTTONS[kind].includes(name);
    const button = (name: string, answer: () => unknown): unknown =>
      this.click(name, () => {
        // A tap that comes while the window is unseen neither closes it nor gives an answer.
        if (this.isUnseen) return;
        // Closing comes first, so that whatever the answer opens appears after this window was
        // told to go.
        this.close();
        answer();
      });
    button('btn_confirm', () => callback?.(1));
    button('btn_cancel', () => callback?.(0));
    button('btn_ok', () => callback?.(0));
    button('btn_reconnect', () => gameHooks.reLogin());
    button('btn_download', () => {
      // The address comes from a server.
      if (/^https?:\/\//i.test(downloadUrl)) platform.page.openUrl(downloadUrl);
      platform.exit();
    });
    this.need('info_tip').active = false;
    this.need('diamond').active = kind === PurchasePassLevel;
    if (kind === PurchasePassLevel)
      this.need('diamond_value', TextLabel).text = StringUtils.getBigNumberShow(SDRes.getResNum(MyServer.sdPlayer, E_ResId.Diamond));
    this.need('check_layout').active = kind === UsingBelongPiece;
    if (kind === UsingBelongPiece) this.showReminder();
  }

  /** The player may want to hear no more of it until midnight. */
  private showReminder(): void {
    const box = this.need('main_box');
    // Makes room for the row with the tick box. The alignment has to be worked out again after the
    // change of height.
    box.height += 40;
    NodeUtils.updateAlignment(box);
    const key = GameDescUtils.getLocalStorageKey('using_belong_piece_tip_');
    const tick = this.need('check');
    // What is stored is the time at which the silence ends, so the tick shows as long as the clock
    // is before it. With nothing stored the end counts as 0 and the tick is off.
    tick.active = ITimer.getClientTime() < Number(Loader.getLocalStorage(key) ?? 0);
    // Ticked at 15:00, this stores the start of today plus one day, which is the coming midnight;
    // unticked, it stores null. The callback relies on `tick.active` having been switched before
    // it runs.
    tickBox(this.need('check_box'), tick, () =>
      Loader.setLocalStorage(key, tick.active ? `${TimerUtils.getDayZeroTime(ITimer.getClientTime()) + E_Timer.Day}` : null),
    );
    // The next question that is not asked would be answered with a yes.
    this.click('btn_cancel', () => this.isUnseen || Loader.setLocalStorage(key, null));
  }
}

WndMgr.register(WndConfirmDialog, E_WndPriority.ImportantTip);
