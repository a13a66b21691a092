// Looks after the sheet from which all texts take their characters: these are drawn before they are needed, and all anew
// before the sheet is full of those that nobody shows any more.
import { type FontAsset, glyphs, hooks, RichText, TextLabel } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils } from '../../utils/ApiUtils';

/** Frames after a clear in which the texts on the screen enter their characters again. */
const REFILL_FRAMES = 2;

export class LabelUtils {
  /** The game's own font, when it brings one. */
  static DEFAULT_FONT: FontAsset | null = null;

  /** Texts that came into the scene and may still be invisible. */
  private static readonly fresh = new Set<TextLabel | RichText>();
  private static readonly stops = new Map<string, () => boolean>();
  private static clearFrame = 0;
  /** The share of the sheet that the screen itself took after the last clear. */
  private static needed = 0;

  static init(): void {
    const font = LabelUtils.DEFAULT_FONT;
    const { fresh } = LabelUtils;
    // Texts that code measures are numbers and names in great variety: one weight and one font keep the sheet small.
    hooks.textLayout.add((text) => {
      if (text instanceof TextLabel) Object.assign(text, { cache: 'char', bold: false, font: font ?? text.font });
    });
    hooks.textShow.add((text) => {
      if (text instanceof TextLabel || text instanceof RichText) fresh.add(text);
    });
    hooks.textHide.add((text) => fresh.delete(text as TextLabel));
  }

  /** Each frame: draws the characters of texts that are about to fade in, unless somebody needs the time. */
  static checkLabelOutlineReset(): void {
    const { fresh, stops } = LabelUtils;
    if (fresh.size === 0) return;
    for (const isBusy of stops.values()) if (isBusy()) return;
    for (const text of fresh) {
      if (text.waiting) continue;
      fresh.delete(text);
      text.prepare();
    }
  }

  /** While the function says yes, no characters are drawn ahead. Without one, what was set under the key goes. */
  static updateH5WxGameLabelByPreGenerateStop(key: string, isBusy: (() => boolean) | null = null): void {
    if (isBusy) LabelUtils.stops.set(key, isBusy);
    else LabelUtils.stops.delete(key);
  }

  /** How much of the sheet is in use; above 1 when there is a second one. */
  static getCharCacheImageUseRatio(): number {
    return glyphs.nextRow / glyphs.height;
  }

  /** Each frame: clears the sheet when it is nearly full, but not for a screen that fills it alone. */
  static checkCacheImageFullAndReset(ratio = 0.9): void {
    if (ApiUtils.USE_BATCHING_KIT) return;
    const used = LabelUtils.getCharCacheImageUseRatio();
    if (ITimer.getFrame() - LabelUtils.clearFrame <= REFILL_FRAMES) LabelUtils.needed = used;
    else if (used > Math.max(ratio, LabelUtils.needed * 2)) LabelUtils.clearCharCache();
  }

  static clearCharCache(): void {
    glyphs.clear();
    LabelUtils.clearFrame = ITimer.getFrame();
    console.log(`${ITimer.getClientTime()}, clear char cache.`);
  }

  /** Lets a text be as wide as its longest line, up to a limit: the width that it had, if none is given. */
  static resetRichTextWidth(text: RichText, maxWidth = text.maxWidth): void {
    text.maxWidth = maxWidth;
    text.hugs = true;
  }
}
