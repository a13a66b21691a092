// Looks after the sheet from which all texts take their characters: these are drawn before they are needed, and all anew
// before the sheet is full of those that nobody shows any more.
import { app, type FontAsset, glyphs, hooks, RichText, type SceneNode, TextLabel } from '../../../engine';
import { ITimer } from '../../timer/ITimer';
import { ApiUtils } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';
import { componentsBelow } from '../utils/componentsBelow';

type Text = TextLabel | RichText;

/** Frames after a clear in which the texts on the screen enter their characters again. */
const REFILL_FRAMES = 2;

export class LabelUtils {
  /** The game's own font, when it brings one. */
  static DEFAULT_FONT: FontAsset | null = null;

  /** Texts that came into the scene and may still be invisible. */
  private static readonly fresh = new Set<Text>();
  private static readonly stops = new Map<string, () => boolean>();
  /** The frame of the clear from which the sheet is being refilled; 0 at other times. */
  private static clearCacheCharFrame = 0;
  /** The texts that are marked as uncached until then. */
  private static uncached: Text[] = [];
  /** The share of the sheet that the screen itself took after the last clear. */
  private static needed = 0;

  static init(): void {
    const font = LabelUtils.DEFAULT_FONT;
    // Texts that code measures are numbers and names in great variety: one weight and one font keep the sheet small.
    hooks.textLayout.add((text) => {
      if (text instanceof TextLabel) assign(text, { cache: 'char', bold: false, font: font ?? text.font });
    });
    hooks.textShow.add((text) => {
      if (text instanceof TextLabel || text instanceof RichText) LabelUtils.fresh.add(text);
    });
    hooks.textHide.add((text) => LabelUtils.fresh.delete(text as TextLabel));
  }

  /** Each frame: draws the characters of texts that are about to fade in, unless somebody needs the time. */
  static checkLabelOutlineReset(): void {
    const { fresh, stops } = LabelUtils;
    if (fresh.size === 0) return;
    // What can be seen has the sheet for itself while it is refilled.
    if (LabelUtils.clearCacheCharFrame) fresh.clear();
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

  static clearH5WxGameLabelByPreGenerateStop(): void {
    LabelUtils.stops.clear();
  }

  /** How much of the room for characters is in use; above 1 when the screen needs more. */
  static getCharCacheImageUseRatio(): number {
    return glyphs.nextRow / glyphs.height;
  }

  /** Each frame: clears the sheet when it is nearly full, but not for a screen that fills it alone. */
  static checkCacheImageFullAndReset(ratio = 0.9): void {
    if (LabelUtils.getCharCacheImageUseRatio() > Math.max(ratio, LabelUtils.needed * 2)) LabelUtils.clearCharCache();
  }

  /** Empties the sheet, unless it is still being refilled after the last time. */
  static clearCharCache(): void {
    if (ApiUtils.USE_BATCHING_KIT || LabelUtils.clearCacheCharFrame) return;
    glyphs.clear();
    console.log(`${ITimer.getClientTime()}, clear char cache.`);
    LabelUtils.clearCacheCharFrame = ITimer.getFrame();
    LabelUtils.uncached = textsBelow(app.scene?.root).filter(({ cache }) => cache !== 'none');
    for (const text of LabelUtils.uncached) text.cache = 'none';
    ITimer.frameLoop(1, LabelUtils, LabelUtils.resetLabelCacheMode);
  }

  /** Each frame after a clear: ends it, once the screen has entered its characters again. */
  static resetLabelCacheMode(): void {
    if (!LabelUtils.clearCacheCharFrame || ITimer.getFrame() - LabelUtils.clearCacheCharFrame < REFILL_FRAMES) return;
    ITimer.clear(LabelUtils, LabelUtils.resetLabelCacheMode);
    LabelUtils.clearCacheCharFrame = 0;
    LabelUtils.needed = LabelUtils.getCharCacheImageUseRatio();
    for (const text of LabelUtils.uncached.splice(0)) text.cache = 'char';
  }

  /** Measures the text now, so that its node has its size. It is in the game's font and not bold afterwards. */
  static sysForceUpdateRenderData(label: TextLabel | null | undefined): void {
    if (label?.isValid) label.layout();
  }

  /** The same for all labels from the node down. */
  static updateAllLabelRenderData(node: SceneNode): void {
    for (const label of componentsBelow(node, TextLabel)) LabelUtils.sysForceUpdateRenderData(label);
  }

  /** Gives all texts from the node down this mode, and the game's font to those without one. */
  static updateCacheMode(node: SceneNode, mode: Text['cache'] = 'char'): void {
    for (const text of textsBelow(node)) {
      text.font ??= LabelUtils.DEFAULT_FONT;
      text.cache = mode;
    }
  }

  /** Lets a text be as wide as its longest line, up to a limit: the width that it had, if none is given. */
  static resetRichTextWidth(text: RichText, maxWidth = text.maxWidth): void {
    text.maxWidth = maxWidth;
    text.hugs = true;
  }
}

const textsBelow = (node: SceneNode | undefined): Text[] => [...componentsBelow(node, TextLabel), ...componentsBelow(node, RichText)];
