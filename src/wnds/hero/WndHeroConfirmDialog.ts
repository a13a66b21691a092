/*
 * A team question with nothing to list: it reports 1 for yes and 0 for any other end.
 */
import { seenMarks } from '../utils/seenMarks';
import { type Answered, TeamQuestion } from './TeamQuestion';

export class WndHeroConfirmDialog extends TeamQuestion {
  protected override readonly no = 0;

  override init(callback: Answered = null): void {
    this.ask(callback);
    this.loadUIPrefab('ui/hero/hero_confirm', () => this.showButtons(seenMarks.replaceHero));
  }
}
