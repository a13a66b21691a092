// Shall somebody take the place of a chief fighter?
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { seenMarks } from '../utils/seenMarks';
import { type Answered, TeamQuestion } from './TeamQuestion';

export class WndHeroConfirmDialog extends TeamQuestion {
  protected override readonly no = 0;

  override init(callback: Answered = null): void {
    this.ask(callback);
    this.loadUIPrefab('ui/hero/hero_confirm', () => this.showButtons(seenMarks.replaceHero));
  }
}

WndMgr.register(WndHeroConfirmDialog, E_WndPriority.Normal);
