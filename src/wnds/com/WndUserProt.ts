/*
 * Shows the user agreement by giving WndPaper the layout to load.
 */
import { WndPaper } from './WndPaper';

/** The user agreement. */
export class WndUserProt extends WndPaper {
  protected override readonly layout = 'ui/com/user_prot';
}
