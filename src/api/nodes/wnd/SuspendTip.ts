// Toasts: short lines that float in front of all windows and go by themselves. Newer ones push older ones up.

import { Prefab, RichText, type SceneNode } from '../../../engine';
import { Loader } from '../../io/Loader';
import { MathUtils } from '../../math/MathUtils';
import { ITimer } from '../../timer/ITimer';
import { Tween } from '../../tween/Tween';
import { ApiUtils } from '../../utils/ApiUtils';
import type { Handler } from '../../utils/Handler';
import { MyNode } from '../MyNode';
import { NodeUtils } from '../utils/NodeUtils';
import { E_WndPriority } from './E_WndPriority';
import { WndMgr } from './WndMgr';

const DEFAULT_SHOW_MS = 700;
/** Each letter beyond so many takes so much longer. */
const SHORT = 12;
const LETTER_MS = 80;
const LONGEST_MS = 3000;
const DEFAULT_COLOR = 0xffffea;
const DEFAULT_SIZE = 28;
const FADE_MS = 300;
/** Where the newest of several toasts settles, and the room between two. */
const NEWEST_Y = 128;
const GAP = 6;
/** Above and below the text. */
const MARGINS = 30;

const readingTime = (html: string): number =>
  MathUtils.clamp(DEFAULT_SHOW_MS + (html.replace(/<[^>]*>/g, '').length - SHORT) * LETTER_MS, DEFAULT_SHOW_MS, LONGEST_MS);

export class SuspendTip extends MyNode {
  static readonly DEFAULT_ALPHA = 1;
  /** The live toasts, newest last. */
  static readonly allTips: SuspendTip[] = [];

  private content: SceneNode | null = null;

  private constructor(
    readonly html: string,
    color: number,
    size: number,
  ) {
    super();
    this.width = WndMgr.getScreenWidth();
    this.height = WndMgr.getScreenHeight();
    WndMgr.baseLayer.addChildAtOrder(this, WndMgr.getZOrderIndex(E_WndPriority.ImportantTip, 10));
    this.alpha = SuspendTip.DEFAULT_ALPHA;
    this.pos(0, 0.118 * this.height);
    Loader.loadRes('prefabs/ui/com/suspend_tip', 'prefab', (_error, prefab) => {
      if (this.destroyed) return;
      if (prefab instanceof Prefab) this.show(NodeUtils.instantiate(prefab), color, size);
      else console.log(html);
    });
  }

  /** Shows the text for so long, by default as long as it takes to read it. The same text again only lengthens the toast that is there. */
  static add(text: unknown, showMs = 0, done: Handler | null = null, color = DEFAULT_COLOR, size = DEFAULT_SIZE): void {
    if (!text) return;
    const { allTips } = SuspendTip;
    const html = String(text);
    let tip = allTips.findLast((one) => one.html === html);
    if (tip) {
      allTips.splice(allTips.indexOf(tip), 1);
      Tween.clearAll(tip);
      ITimer.clearAll(tip);
      tip.alpha = SuspendTip.DEFAULT_ALPHA;
    } else tip = new SuspendTip(html, color, size || DEFAULT_SIZE);
    allTips.push(tip);
    ITimer.once(showMs || readingTime(html), tip, tip.fade, [done]);
    if (allTips.length === 2) ITimer.frameLoop(1, SuspendTip, SuspendTip.resetPosition);
  }

  static clearAll(): void {
    while (SuspendTip.allTips.length) SuspendTip.allTips.at(-1)?.destroy();
    ITimer.clearAll(SuspendTip);
  }

  /** One frame's way to where each toast belongs. */
  static resetPosition(): void {
    let y = 0;
    for (let i = SuspendTip.allTips.length - 1; i >= 0; i--) {
      const tip = SuspendTip.allTips[i];
      if (!tip.content) continue;
      const half = tip.content.height / 2;
      const target = y ? y + half + GAP : NEWEST_Y;
      y = target + half;
      tip.y += 0.2 * (target - tip.y);
    }
  }

  private show(content: SceneNode, color: number, size: number): void {
    this.content = content;
    this.addChildAtOrder(content, 1);
    const text = NodeUtils.getChildByName(content, 'tip_content');
    const rich = text?.get(RichText);
    if (!text || !rich) return;
    text.color = ApiUtils.rgba(color);
    rich.size = size;
    rich.lineHeight = size + MathUtils.clamp(Math.floor(size / 10), 3, 6);
    rich.maxWidth = content.width - 50;
    rich.text = `<outline color=#291405 width=2>${this.html}</outline>`;
    content.height = Math.max(content.height, text.height + MARGINS);
  }

  private fade(done: Handler | null): void {
    Tween.to<SuspendTip>(this, { alpha: 0 }, FADE_MS);
    ITimer.once(FADE_MS, this, this.end, [done]);
  }

  private end(done: Handler | null): void {
    this.destroy();
    if (SuspendTip.allTips.length <= 1) ITimer.clearAll(SuspendTip);
    done?.runWith();
  }

  override destroy(): boolean {
    const at = SuspendTip.allTips.indexOf(this);
    if (at >= 0) SuspendTip.allTips.splice(at, 1);
    return super.destroy();
  }
}
