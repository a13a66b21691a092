// A text field for code that builds its nodes by hand. While the player types, sensitive words are replaced.
import { EditBox, type TextLabel } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import { ITimer } from '../timer/ITimer';
import { assign } from '../utils/assign';
import { Image9 } from './Image9';
import { Label } from './label/Label';
import { MyNode } from './MyNode';
import { TextInputListener } from './TextInputListener';

const MAX_LENGTH = 68;
const TEXT_COLOR = 0xffffff;
const PLACEHOLDER_COLOR = 0xcccccc;

/** What the device may do with the typed text: show it, remember it, begin its words or sentences with capitals. */
export type InputFlag = 'default' | 'password' | 'sensitive' | 'words' | 'sentences' | 'characters';
/** 'any' allows line breaks; the others choose the keyboard for a single line. */
export type InputMode = 'any' | 'text' | 'numeric' | 'decimal' | 'tel' | 'email' | 'url';

/**
 * The edit box sits on a child node of its own; its two labels are children of this node, above
 * the background. A change of size or input mode ends in layOut, which fits all four children to
 * this node, so sizes set on them from outside last only until then.
 */
export class TextInput extends MyNode {
  readonly sysInputNode = new MyNode();
  readonly sysInput = this.sysInputNode.add(EditBox, { maxLength: MAX_LENGTH });
  private readonly background: Image9;
  private readonly textLabel = fieldLabel(TEXT_COLOR);
  private readonly placeHolderLabel = fieldLabel(PLACEHOLDER_COLOR);

  constructor(
    backgroundPath: string,
    width: number,
    height: number,
    private readonly paddingX = 8,
    private readonly paddingY = 3,
    multiLine = false,
    public noCheckSensitiveWord = false,
  ) {
    super();
    this.width = width;
    this.height = height;
    this.background = new Image9(backgroundPath, width, height);
    this.addChildAtOrder(this.sysInputNode, 1).addChildAtOrder(this.background, 1);
    this.addChildAtOrder(this.textLabel, 2).addChildAtOrder(this.placeHolderLabel, 3);
    this.sysInput.label = this.textLabel;
    this.sysInput.placeholderLabel = this.placeHolderLabel;
    // This lays the field out for the first time, so the size, the background and the labels must
    // be set before it.
    this.setInputMode(multiLine ? 'any' : 'text');
    this.add(TextInputListener);
    // Waits for the end of the frame, when width and height have both been set.
    this.on('resize', () => ITimer.callLater(this, this.layOut));
  }

  get checkSensitiveWord(): boolean {
    return !this.noCheckSensitiveWord;
  }

  getText(): string {
    return this.sysInput.text;
  }

  /** Another text is announced, as at the end of typing. */
  setText(text: string): this {
    // The same text again is not announced, so a listener that sets the text it was given starts
    // no endless round.
    if (text === this.sysInput.text) return this;
    this.sysInput.text = text;
    IAsync.dispatch(E_AsyncEvent.EditBoxTextChange, this, this.sysInput.text);
    return this;
  }

  setPlaceHolderText(text: string): this {
    this.sysInput.placeholder = text;
    return this;
  }

  getTextLabel(asComponent?: true): TextLabel;
  getTextLabel(asComponent: false): Label;
  getTextLabel(asComponent = true): TextLabel | Label {
    return asComponent ? this.textLabel.sysLabel : this.textLabel;
  }

  getPlaceHolderLabel(asComponent?: true): TextLabel;
  getPlaceHolderLabel(asComponent: false): Label;
  getPlaceHolderLabel(asComponent = true): TextLabel | Label {
    return asComponent ? this.placeHolderLabel.sysLabel : this.placeHolderLabel;
  }

  /**
   * Each call sets all three properties, so a flag replaces the one before it and 'default' clears
   * them all.
   */
  setInputFlag(flag: InputFlag): this {
    const { sysInput } = this;
    sysInput.password = flag === 'password';
    sysInput.sensitive = flag === 'sensitive';
    sysInput.capitals = flag === 'words' || flag === 'sentences' || flag === 'characters' ? flag : 'none';
    return this;
  }

  setInputMode(mode: InputMode): this {
    this.sysInput.multiLine = mode === 'any';
    // 'any' names no keyboard of its own: it becomes 'text' with line breaks allowed.
    this.sysInput.inputMode = mode === 'any' ? 'text' : mode;
    // Line height and vertical alignment depend on `multiLine`, so the labels must be laid out
    // again.
    this.layOut();
    return this;
  }

  private layOut(): void {
    const { width, height, paddingX, paddingY, sysInput } = this;
    // The padding counts on both sides: a field of 200 by 40 with paddings 8 and 3 leaves 184 by
    // 34, and the labels are then placed at -92, 17.
    const inner = { width: width - 2 * paddingX, height: height - 2 * paddingY };
    assign(this.background, { width, height });
    Object.assign(this.sysInputNode, inner);
    for (const label of [this.textLabel, this.placeHolderLabel]) {
      Object.assign(label, inner).pos(-inner.width / 2, inner.height / 2);
      // A line as high as the field leaves no room for a second one.
      label.sysLabel.lineHeight = sysInput.multiLine ? 0 : inner.height;
      label.sysLabel.alignY = sysInput.multiLine ? 'top' : 'center';
    }
  }
}

/**
 * Sets only what both labels share for good; their size, line height and vertical alignment come
 * from layOut.
 */
function fieldLabel(color: number): Label {
  const label = new Label('', color, Label.DEFAULT_SIZE, 0, 0, 0, 1);
  label.sysLabel.alignX = 'left';
  label.sysLabel.overflow = 'clamp';
  return label;
}
