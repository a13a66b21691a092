// A text field for code that builds its nodes by hand. While the player types, sensitive words are replaced.
import { Align, EditBox, type SceneNode } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import { ApiUtils } from '../utils/ApiUtils';
import { SensitiveWord } from '../utils/SensitiveWord';
import { Image9 } from './Image9';
import { Label } from './label/Label';
import { MyNode } from './MyNode';

const MAX_LENGTH = 68;
const TEXT_COLOR = 0xffffff;
const PLACEHOLDER_COLOR = 0xcccccc;

export class TextInput extends MyNode {
  /** For the kind of keyboard, passwords and the like. */
  readonly sysInput: EditBox;

  constructor(
    backgroundPath: string,
    width: number,
    height: number,
    paddingX = 8,
    paddingY = 3,
    multiLine = false,
    public noCheckSensitiveWord = false,
  ) {
    super();
    this.width = width;
    this.height = height;
    const box = new MyNode();
    this.sysInput = box.add(EditBox, { maxLength: MAX_LENGTH, multiLine, events: [this.hear] });
    const labels = [TEXT_COLOR, PLACEHOLDER_COLOR].map((color) => {
      const label = new Label('', color);
      Object.assign(label.sysLabel, { alignX: 'left', alignY: multiLine ? 'top' : 'center', overflow: 'clamp' });
      return label;
    });
    [this.sysInput.label, this.sysInput.placeholderLabel] = labels;
    fill(this, new Image9(backgroundPath, width, height));
    fill(this, box, paddingX, paddingY);
    for (const label of labels) fill(box, label);
  }

  getText(): string {
    return this.sysInput.text;
  }

  /** Another text is announced, as at the end of typing. */
  setText(text: string): this {
    if (text === this.sysInput.text) return this;
    this.sysInput.text = text;
    IAsync.dispatch(E_AsyncEvent.EditBoxTextChange, this, text);
    return this;
  }

  setPlaceHolderText(text: string): this {
    this.sysInput.placeholder = text;
    return this;
  }

  private readonly hear = (event: string, { text }: EditBox): void => {
    if (event === 'end') IAsync.dispatch(E_AsyncEvent.EditBoxTextChange, this, text);
    if (event === 'change' && ApiUtils.CheckSensitiveWord && !this.noCheckSensitiveWord) this.setText(SensitiveWord.filterText(text));
  };
}

function fill(parent: SceneNode, child: SceneNode, x = 0, y = 0): void {
  parent.addChild(child);
  child.add(Align, { left: x, right: x, top: y, bottom: y }).apply();
}
