// Fills the rows of a marked-up text, from the top down. Texts that are too long for their row are cut.
import { characters, type SceneNode } from '../../../engine';
import { E_AsyncEvent } from '../../../shared/enums';
import { IAsync } from '../../event/IAsync';
import { Loader } from '../../io/Loader';
import { ApiUtils } from '../../utils/ApiUtils';
import { assign } from '../../utils/assign';
import { Ani } from '../ani/Ani';
import { E_AniPlayType } from '../ani/E_AniPlayType';
import { Skeleton } from '../ani/Skeleton';
import type { Button } from '../button/Button';
import { ScaleButton } from '../button/ScaleButton';
import { SpriteButton } from '../button/SpriteButton';
import { Label } from '../label/Label';
import { LabelUtils } from '../label/LabelUtils';
import { MyImage } from '../MyImage';
import type { Html } from './Html';
import { type MarkupTag, readAttributes, readMarkup } from './markup';

/** What the open tags say. */
interface Style {
  color: number;
  fontSize: number;
  stroke: readonly [width: number, color: number];
  bold: boolean;
  italic: boolean;
  underline: boolean;
  /**
   * Only pictures and animations without a click of their own take this; labels ignore it.
   */
  click: string;
  /**
   * Read when a row ends, so one value holds for the whole row, whatever was in force when its
   * elements were added.
   */
  align: string;
  /**
   * Noted for each element as it is made, so one row can mix different values.
   */
  valign: string;
}

/** A text in one style. */
interface Run extends Pick<Style, 'color' | 'fontSize' | 'stroke' | 'bold' | 'italic' | 'underline'> {
  readonly text: string;
}

interface Item {
  readonly node: SceneNode;
  readonly valign: string;
  /** Of a label: what it shows. */
  readonly run?: Run;
}

/** At the start of the text: decimal, or hexadecimal after "0x". */
const integer = (text: string): number => Number.parseInt(text, /^\s*0x/i.test(text) ? 16 : 10);
/**
 * Only the exact text "false" switches a style off; an empty or unknown parameter switches it on.
 * An inner tag can thus undo an outer one until it ends.
 */
const isOn = (parameter: string): boolean => parameter !== 'false';

/** Values from the parameters of the tags; null for one that changes nothing. */
const read: { readonly [T in keyof Style]: (parameter: string, html: Html) => Style[T] | null } = {
  // An empty parameter falls back to the block's colour, while "0" is kept as a colour in its own
  // right.
  color: (parameter, html) => (parameter ? integer(parameter) : html.htmlColor),
  // Both 0 and unreadable text fall back to the block's size.
  fontSize: (parameter, html) => integer(parameter) || html.htmlFontSize,
  stroke: (parameter) => {
    const [width, color] = parameter.split(',');
    // Both parts are needed: without a comma the tag is passed over, and the stroke in force
    // stays.
    return color === undefined ? null : [integer(width), integer(color)];
  },
  bold: isOn,
  italic: isOn,
  underline: isOn,
  click: (parameter) => parameter || 'undefined click',
  align: (parameter) => parameter || 'left',
  valign: (parameter) => parameter || 'center',
};

/** These never begin a row. */
const CLOSING = '.,:!%)?，。！？';
/**
 * The known keys serve only the check in `attributes`; a key that the parser newly reads must be
 * added here too, or it is logged as unknown.
 */
const IMAGE_KEYS = ['src', 'w', 'h', 'name', 'click', 'sel'];
const ANIMATION_KEYS = ['skeleton', 'group', 'action', 'w', 'h', 'name', 'click', 'interval'];

/**
 * Serves for one run: the nodes, the height and the tag lists are not reset at its end, and `run`
 * turns the y of all collected nodes around.
 */
export class HtmlLayout {
  /** The values of the open tags, the one in force last. */
  private readonly open: { readonly [T in keyof Style]: Style[T][] };
  /**
   * All placed elements in order. They join the html node only at the end, because their final y
   * depends on the total height.
   */
  private readonly nodes: SceneNode[] = [];
  private readonly images: { image: SceneNode; name: string }[] = [];
  /**
   * Elements whose x and y are still open, since alignment needs the width and height of the
   * finished row.
   */
  private row: Item[] = [];
  /** Width of the running row. */
  private used = 0;
  /**
   * The widest row so far, which becomes the width of the html node.
   */
  private htmlNodeMaxWidth = 0;
  /** The top of the next row, counted downwards. */
  private y = 0;
  /** The last row ended with a break, so that another break leaves a blank one. */
  private isBroken = false;

  constructor(private readonly html: Html) {
    const { htmlColor, htmlFontSize, htmlAlign, htmlValign } = html;
    // These styles have no default entry; `top` gives undefined for them until a tag opens, and
    // the callers fill in the plain value.
    const none = { stroke: [], bold: [], italic: [], underline: [], click: [] };
    this.open = { ...none, color: [htmlColor], fontSize: [htmlFontSize], align: [htmlAlign], valign: [htmlValign] };
  }

  run(markup: string): void {
    const { html, nodes, images } = this;
    for (const piece of readMarkup(markup)) {
      if (piece.kind === 'text') this.parseLabel(piece.text);
      else if (piece.kind === 'row') this.toNextRow();
      else if (piece.kind === 'end') this.end(piece.tag);
      else this.start(piece.tag, piece.parameter);
    }
    // The last row has no break after it, so it must be closed here, or its elements would be
    // neither positioned nor counted in the height.
    this.toNextRow();
    html.width = this.htmlNodeMaxWidth;
    html.height = this.y;
    for (const node of nodes) {
      // Until now y ran downwards from the top edge; this turns it upwards from the middle. In a
      // block 100 high, an element at 20 goes to 30 and one at 80 to -30.
      node.y = this.y / 2 - node.y;
      html.addChildAtOrder(node, 1);
    }
    // Listeners may give the node another text.
    for (const { image, name } of images) if (image.isValid) IAsync.dispatch(E_AsyncEvent.HtmlItemCreate, html, name, image);
  }

  // ---- tags ----

  private top<T extends keyof Style>(tag: T): Style[T] | undefined {
    // Undefined when the list is empty, which surplus end tags can bring about even for the styles
    // that start with a default.
    return this.open[tag].at(-1) as Style[T] | undefined;
  }

  private start(tag: MarkupTag, parameter: string): void {
    if (tag === 'image') this.parseImage(parameter);
    else if (tag === 'animation') this.parseAnimation(parameter);
    else if (tag !== 'font') {
      const value = read[tag](parameter, this.html);
      // A value of null is not pushed, so the one before it stays in force.
      if (value !== null) (this.open[tag] as unknown[]).push(value);
    }
  }

  private end(tag: MarkupTag): void {
    // Pictures, animations and fonts keep no list here, so their end tags are ignored. Popping an
    // empty list does no harm.
    if (tag in this.open) this.open[tag as keyof Style].pop();
  }

  // ---- elements ----

  private parseLabel(text: string): void {
    const { htmlColor, htmlFontSize } = this.html;
    this.addShowHtml(
      this.label({
        text,
        color: this.top('color') ?? htmlColor,
        fontSize: this.top('fontSize') ?? htmlFontSize,
        stroke: this.top('stroke') ?? [0, 0],
        bold: this.top('bold') ?? false,
        italic: this.top('italic') ?? false,
        underline: this.top('underline') ?? false,
      }),
    );
  }

  private label(run: Run): Item {
    const { text, color, fontSize, stroke, bold, italic, underline } = run;
    const [width, strokeColor] = stroke;
    // A stroke needs a positive width and a colour other than 0; otherwise the label gets the
    // width 0.
    const node = new Label(text, color, fontSize, width > 0 && strokeColor ? width : 0, strokeColor);
    assign(node, { bold, italic, underline });
    // The row arithmetic reads the width right after this, so the label must be laid out now, and
    // only once the styles that affect its size are set.
    LabelUtils.sysForceUpdateRenderData(node.sysLabel);
    return this.item(node, run);
  }

  private item(node: SceneNode, run?: Run): Item {
    return { node, run, valign: this.top('valign') ?? 'center' };
  }

  private parseImage(parameter: string): void {
    const values = this.attributes('image', parameter, IMAGE_KEYS);
    const src = values.get('src');
    // A picture without a source, or one that is not loaded, is logged and left out; the rest of
    // the text is laid out as usual.
    if (!src) ApiUtils.logError(`unknown image url:  ${parameter}`);
    else if (!Loader.getTextureAsset(src)) ApiUtils.logError(`unknown image res: ${parameter}`);
    else {
      const sel = values.get('sel');
      // The picture's own click goes before that of the surrounding click tag. With neither it is
      // a plain picture instead of a button.
      const click = values.get('click') || this.top('click');
      const name = values.get('name') ?? '';
      const make = (): Button => (sel && Loader.getTextureAsset(sel) ? new SpriteButton(src, sel) : new ScaleButton(src));
      const image = click ? this.clickable(make(), click, name, (button) => button) : new MyImage(src);
      // Announced only at the end of `run`, when the picture has its place in the html node.
      this.images.push({ image, name });
      const { width, height } = MyImage.getSpriteSize(src);
      this.addBox(image, values, width, height);
    }
  }

  /** Places a box at once, and the animation in it when that has loaded. */
  private parseAnimation(parameter: string): void {
    const values = this.attributes('animation', parameter, ANIMATION_KEYS);
    const group = values.get('group') ?? '';
    const action = values.get('action') ?? '';
    const name = values.get('name') || group;
    const click = values.get('click') || this.top('click');
    const interval = numberOf(values, 'interval');
    const isSkeleton = values.get('skeleton') === 'true';
    // Both sides must be given. A skeleton has no other source for its size here, whereas a loaded
    // frame animation can supply its natural size, from which `addBox` also works out a single
    // missing side.
    const isSized = numberOf(values, 'w') && numberOf(values, 'h');
    if (!isSized && (isSkeleton || !Ani.isLoaded(group))) {
      const problem = isSkeleton ? 'unknown skeleton size in html param' : 'animation must be loaded before create html';
      ApiUtils.logError(`${problem}: ${parameter}`);
      return;
    }
    // The animation is looked up at the time of the click, as the box may still be empty then; the
    // event carries null in that case.
    const box = click ? this.clickable(new ScaleButton(''), click, name, ({ children }) => children[0] ?? null) : new MyImage();
    if (isSized) this.addBox(box, values);
    else this.addBox(box, values, Ani.getAniWidth(group, action), Ani.getAniHeight(group, action));
    // Runs once the animation is there, so its creation event may come long after those of the
    // pictures.
    const show = (animation: SceneNode): void => {
      box.addChildAtOrder(animation, 1);
      IAsync.dispatch(E_AsyncEvent.HtmlItemCreate, this.html, name, animation);
    };
    const takeSkeleton = (skeleton: Skeleton | null): void => {
      if (!skeleton) return;
      skeleton.y = -box.height / 2;
      skeleton.play(action, true, interval || 1);
      show(skeleton);
    };
    const takeAni = (ani: Ani | null): void => {
      if (!ani) return;
      // The smaller ratio keeps the proportions and fits both sides: an animation of 200 by 200 in
      // a box of 100 by 50 gets the scale 0.25.
      ani.scale = Math.min(box.width / ani.width, box.height / ani.height);
      show(ani);
    };
    if (isSkeleton) Skeleton.createAsync(group, takeSkeleton, box);
    else Ani.createAsync(group, action, takeAni, box, E_AniPlayType.Loop, interval);
  }

  private attributes(tag: string, parameter: string, keys: readonly string[]): Map<string, string> {
    const values = readAttributes(parameter);
    // An unknown key is only logged; the element is still made from the others.
    for (const key of values.keys()) if (!keys.includes(key)) ApiUtils.logError(`unknown ${tag} html param: ${key}`);
    return values;
  }

  private clickable(button: Button, click: string, name: string, element: (button: Button) => SceneNode | null): Button {
    const { html } = this;
    button.addClickEvent(html, () => IAsync.dispatch(E_AsyncEvent.HtmlItemClick, html, click, name, element(button)));
    return button;
  }

  /** Gives the element its size: a side that is not given follows from the other one and the natural size. */
  private addBox(node: SceneNode, values: Map<string, string>, naturalWidth = 0, naturalHeight = 0): void {
    const [width, height] = [numberOf(values, 'w'), numberOf(values, 'h')];
    // The given width decides, then the height, then the natural size. For a picture of 200 by
    // 100, w=50 gives the scale 0.25 and so a height of 25. When both sides are given they are
    // taken as they are, even if that distorts the picture.
    const scale = width && naturalWidth ? width / naturalWidth : height && naturalHeight ? height / naturalHeight : 1;
    node.width = width || naturalWidth * scale;
    node.height = height || naturalHeight * scale;
    this.addShowHtml(this.item(node));
  }

  // ---- rows ----

  private addShowHtml(item: Item): void {
    let next: Item | null = item;
    // A long text may take several rounds, one row for each. The loop ends because an empty row
    // takes at least one character of a text, or the whole of any other element, however wide.
    while (next && this.used + Math.ceil(next.node.width) > this.html.htmlLimitWidth) next = this.toNextRow(next);
    if (next) this.join(next);
  }

  private join(item: Item): void {
    this.row.push(item);
    this.nodes.push(item.node);
    // Widths are rounded up here, in the loop of `addShowHtml` and in `setNodesPosition`; the
    // three must agree, or rows would overrun the limit or be misaligned.
    this.used += Math.ceil(item.node.width);
  }

  /** Ends the running row, because of a break or because the next element is too long for it. Gives what is left of that one. */
  private toNextRow(next: Item | null = null): Item | null {
    const { html, row } = this;
    // The space goes above a row, so the first one has none.
    if (this.y > 0) this.y += html.htmlRowSpace;
    if (!next && !row.length) {
      // A break right after a break leaves a blank row as high as the block's font size, whatever
      // size tag is open. Breaks at the very start of the text add nothing.
      if (this.isBroken) this.y += html.htmlFontSize;
      return null;
    }
    let left = next;
    // A text is cut only if at least half a character's height of room is left; otherwise it moves
    // to the next row whole.
    if (next?.run && html.htmlLimitWidth - this.used >= next.run.fontSize / 2) left = this.cutLabel(next.node as Label, next.run);
    else if (next && !row.length) {
      // Nothing would be gained by another row, so the element stays in this empty one although it
      // is wider than the limit.
      this.join(next);
      left = null;
    }
    // Must come before the row is emptied. The row has at least one element here, without which
    // the greatest height would be -Infinity.
    this.setNodesPosition();
    this.isBroken = !next;
    this.row = [];
    this.used = 0;
    return left;
  }

  private setNodesPosition(): void {
    const { row, used, y } = this;
    const { htmlLimitWidth: limit } = this.html;
    const align = this.top('align') ?? 'left';
    // Without a limit there is nothing to align against, so such rows begin at x = 0. Otherwise a
    // centred or right-aligned row counts as wide as the limit: with a limit of 200 and 121 used,
    // a centred row begins at 39.
    const width = align === 'left' || limit === Infinity ? used : limit;
    const height = Math.max(...row.map(({ node }) => node.height));
    let x = align === 'right' ? width - used : align === 'center' ? Math.floor((width - used) / 2) : 0;
    for (const { node, valign } of row) {
      const half = Math.floor(node.height / 2);
      // Both coordinates are those of the element's middle.
      node.x = x + Math.floor(node.width / 2);
      node.y = y + (valign === 'top' ? half : valign === 'bottom' ? height - half : Math.floor(height / 2));
      x += Math.ceil(node.width);
    }
    this.htmlNodeMaxWidth = Math.max(this.htmlNodeMaxWidth, width);
    this.y += height;
  }

  /** As much of the text as there is room for joins the row. Gives the rest. */
  private cutLabel(label: Label, run: Run): Item | null {
    const letters = characters(run.text);
    const room = this.html.htmlLimitWidth - this.used;
    let count = this.countFitting(label, letters, room);
    if (count === 0) {
      // The search has left a shorter trial text in the label, so the full one is put back before
      // it moves to the next row.
      measure(label, letters);
      return this.item(label, run);
    }
    // One closing mark is drawn into this row even if it no longer fits; the label is then
    // squeezed.
    if (count < letters.length && CLOSING.includes(letters[count])) count++;
    const width = measure(label, letters.slice(0, count));
    // Passed on without its run, as this part is placed for good. A squeezed part counts with the
    // width of the room, so the row ends exactly at the limit.
    this.join(this.item(width > room ? squeezed(label, room) : label));
    return count < letters.length ? this.label({ ...run, text: letters.slice(count).join('') }) : null;
  }

  /** The most characters that are narrower than the room, or just a little too wide; in an empty row at least one. */
  private countFitting(label: Label, letters: readonly string[], room: number): number {
    // An eighth of the block's font size, rounded down: 2 for a size of 20.
    const tolerance = this.html.htmlFontSize >> 3;
    let low = 1;
    let high = letters.length;
    // Halves the range at each step. With 8 letters of 10 units each, a room of 49 and a tolerance
    // of 2, it tries 4 (too few), 6 (11 over) and 5 (1 over), and gives 5.
    while (low <= high) {
      const middle = (low + high) >> 1;
      const over = measure(label, letters.slice(0, middle)) - room;
      if (over > 0 && over <= tolerance) return middle;
      if (over < 0) low = middle + 1;
      else high = middle - 1;
    }
    // Here `low - 1` is the greatest count found to be narrower than the room.
    return low - 1 || (this.row.length ? 0 : 1);
  }
}

/**
 * A missing key, unreadable text and 0 all give 0, which the callers take as "not given".
 */
const numberOf = (values: Map<string, string>, key: string): number => Number.parseFloat(values.get(key) ?? '') || 0;

/** Shows these characters. Gives their width in whole units. */
function measure(label: Label, letters: readonly string[]): number {
  label.text = letters.join('');
  LabelUtils.sysForceUpdateRenderData(label.sysLabel);
  return Math.ceil(label.width);
}

function squeezed(label: Label, width: number): SceneNode {
  const box = new MyImage();
  box.width = width;
  box.height = label.height;
  // Narrows the letters sideways only: a label 50 wide in a room of 49 gets the scale 0.98 and
  // keeps its height.
  label.scaleX = width / Math.ceil(label.width);
  return box.addChildAtOrder(label, 1);
}
