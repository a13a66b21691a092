/*
 * Runs the double tap check for share 2 of 4.
 */
import { checkDoubleTaps } from '../support/checkDoubleTaps';

await checkDoubleTaps(2, 4);
