/*
 * Shows the privacy policy by giving WndPaper the layout to load.
 */
import { WndPaper } from './WndPaper';

/** The privacy policy. */
export class WndPrivacy extends WndPaper {
  protected override readonly layout = 'ui/com/privacy';
}
