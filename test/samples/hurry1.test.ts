/*
 * Runs the double tap check for share 0 of 4.
 */
import { checkDoubleTaps } from '../support/checkDoubleTaps';

await checkDoubleTaps(0, 4);
