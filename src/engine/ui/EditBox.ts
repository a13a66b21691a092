import { Color } from '../core/Color';
import { type EventLink, runLinks } from '../core/links';
import type { NodeTouch } from '../core/NodeTouch';
import { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { platform } from '../platform/platform';
import type { TextField, TextInputOptions } from '../platform/types';
import { Align } from './Align';
import { PageElement } from './PageElement';
import { TextLabel } from './TextLabel';
import { characters } from './textFlow';
import { watched } from './watched';

const PLACEHOLDER_COLOR = new Color(127, 100, 64);

/** A text that the player can change. While the keyboard is open, an input element of the page lies over the box. */
export class EditBox extends PageElement<TextField> {
  static override settings: Readonly<Record<string, SettingKind>> = {
    maxLength: 'number',
    text: 'text',
    placeholder: 'text',
    label: 'node',
    placeholderLabel: 'node',
    password: 'flag',
    sensitive: 'flag',
    kept: ['', 'username', 'current-password'],
    capitals: ['none', 'words', 'sentences', 'characters'],
    multiLine: 'flag',
    inputMode: 'text',
    tabIndex: 'number',
    events: 'links',
  };

  /** The box with the keyboard. */
  private static focused: EditBox | null = null;

  /** Shown while the text is empty. */
  declare placeholder: string;
  /** The nodes whose labels show text and placeholder. */
  declare label: SceneNode | null;
  declare placeholderLabel: SceneNode | null;
  declare password: boolean;
  /** Of the text; 0 for no limit. */
  maxLength = 0;
  /** The device neither remembers nor corrects the text. */
  sensitive = false;
  /** What the device's store of accounts fills in here. */
  kept: TextInputOptions['kept'] = '';
  /** What the keyboard begins with a capital. */
  capitals: TextInputOptions['capitals'] = 'none';
  multiLine = false;
  /** The kind of keyboard, as pages name it: 'text', 'numeric', 'decimal', 'tel', 'email', 'url'. */
  inputMode = 'text';
  tabIndex = 0;
  /** Called with 'begin', 'change' or 'end' and the box, for what the player does; after an 'end' by Enter or Tab with that key, too. */
  events: EventLink[] = [];
  /** Asked when the keyboard opens: whether the player is done with the text, so that his first letter takes its place. */
  isDone = (): boolean => false;
  private content = '';

  get text(): string {
    return this.content;
  }

  set text(text: string) {
    // A character is not cut in half.
    this.content = this.maxLength > 0 ? text.slice(0, this.maxLength).replace(/[\ud800-\udbff]$/, '') : text;
    if (this.element && this.element.text !== this.content) this.element.text = this.content;
    this.showText();
  }

  override onLoad(): void {
    this.node.on('touch-end', this.tap, this);
  }

  override onHide(): void {
    this.finish();
  }

  /** Letters of a word that is still being composed stand in the element alone. */
  override update(): void {
    super.update();
    if (this.element && this.placeholderLabel) this.placeholderLabel.active = !this.element.text;
  }

  /** Opens the keyboard. Devices allow it only while they handle a touch. */
  focus(): void {
    if (!this.isShown || this.element) return;
    EditBox.focused?.finish();
    EditBox.focused = this;
    const label = this.label?.get(TextLabel);
    const { text, maxLength, multiLine, password, sensitive, kept, capitals, inputMode, tabIndex, node } = this;
    this.open(
      platform.surface.textInput({
        text,
        selected: this.isDone(),
        maxLength,
        multiLine,
        password,
        sensitive,
        kept,
        capitals,
        inputMode,
        tabIndex,
        fontSize: (label?.size ?? 26) / node.height,
        font: label?.style({}).face.css(label.size) ?? '',
        lineHeight: label ? label.ownLineHeight / label.size : 1,
        color: String(label?.node.color ?? Color.BLACK),
        align: label?.alignX ?? 'left',
        onChange: (typed) => this.type(typed),
        onEnd: (key) => {
          this.finish();
          if (key && this.isShown) this.tell(key);
        },
      }),
    );
    this.showText();
    this.tell('begin');
  }

  /** The player typed: this is the whole text now. */
  type(text: string): void {
    this.focus();
    const before = this.content;
    this.text = text;
    if (this.content !== before) this.tell('change');
  }

  /** Enter does what the button beside the box does. */
  onEnter(act: () => void): void {
    this.events.push((event: string) => event === 'Enter' && act());
  }

  /** Closes the keyboard. */
  finish(): void {
    if (!this.element) return;
    EditBox.focused = null;
    this.close();
    this.showText();
    // A box that ends with its window has nobody left to tell.
    if (this.node.isValid) this.tell('end');
  }

  showText(): void {
    const { content, label, placeholderLabel } = this;
    const shown = this.password ? '●'.repeat(characters(content).length) : content;
    // An input element over the box shows the text while the player types.
    show(label, shown, content !== '' && !this.element?.isOverBox);
    show(placeholderLabel, this.placeholder, content === '');
  }

  private tap(touch: NodeTouch): void {
    if (touch.isClick) this.focus();
  }

  private tell(event: string): void {
    runLinks(this.events, event, this);
  }
}

function show(node: SceneNode | null, text: string, isSeen: boolean): void {
  const label = node?.get(TextLabel);
  if (!node || !label) return;
  label.text = text;
  node.active = isSeen;
}

/** The label that a prefab gives to the box under this name; else a new one that fills it. */
function labelOf({ node, multiLine }: EditBox, name: string, color: Color): SceneNode {
  const known = node.child(name);
  if (known) return known;
  const made = new SceneNode(name);
  made.color = color;
  node.addChild(made);
  made.add(Align, { left: 0, right: 0, top: 0, bottom: 0 });
  made.add(TextLabel, { alignX: 'left', alignY: multiLine ? 'top' : 'center', overflow: 'clamp' });
  return made;
}

watched(EditBox, { placeholder: '', label: null, placeholderLabel: null, password: false }, (box) => box.showText());
registerComponent('EditBox', EditBox, {
  word: 'edit',
  main: 'placeholder',
  built: (box: EditBox) => {
    const placeholder = labelOf(box, 'placeholder', PLACEHOLDER_COLOR);
    box.placeholder ||= placeholder.get(TextLabel)?.text ?? '';
    box.placeholderLabel = placeholder;
    box.label = labelOf(box, 'text', box.node.color);
  },
});
