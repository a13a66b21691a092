import { WndPaper } from '../com/WndPaper';

/** What ages the game is made for. */
export class WndAgeTip extends WndPaper {
  protected override readonly layout = 'ui/business/age_tip';
}
