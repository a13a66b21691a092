import { type EventLink, runLinks } from '../core/links';
import type { SceneNode } from '../core/SceneNode';
import { registerComponent, type SettingKind } from '../core/settings';
import { PressButton } from './PressButton';
import { watched } from './watched';

/** A button that each click switches on or off. */
export class CheckBox extends PressButton {
  static override settings: Readonly<Record<string, SettingKind>> = { checked: 'flag', mark: 'node', changes: 'links' };

  declare checked: boolean;
  /** Shown while the box is checked. */
  declare mark: SceneNode | null;
  /** Called with the new state when the player changes it. */
  changes: EventLink[] = [];

  showMark(): void {
    if (this.mark) this.mark.active = this.checked;
  }

  protected override get isUsed(): boolean {
    return true;
  }

  protected override act(): void {
    this.checked = !this.checked;
    runLinks(this.changes, this.checked);
  }
}

watched(CheckBox, { checked: false, mark: null }, (box) => box.showMark());
registerComponent('CheckBox', CheckBox, { word: 'check' });
