// Hears what the player does in a text field: filters the words as they are typed, and announces the finished text.
import { Component, type EditBox } from '../../engine';
import { E_AsyncEvent } from '../../shared/enums';
import { IAsync } from '../event/IAsync';
import { ApiUtils } from '../utils/ApiUtils';
import { SensitiveWord } from '../utils/SensitiveWord';
import type { TextInput } from './TextInput';

export class TextInputListener extends Component {
  declare readonly node: TextInput;

  override onLoad(): void {
    this.node.sysInput.events.push((event: string, { text }: EditBox) => {
      if (event === 'change') this.onTextChanged(text);
      else if (event === 'end') IAsync.dispatch(E_AsyncEvent.EditBoxTextChange, this.node, text);
    });
  }

  private onTextChanged(text: string): void {
    if (ApiUtils.CheckSensitiveWord && this.node.checkSensitiveWord) this.node.setText(SensitiveWord.filterText(text));
  }
}
