/*
 * Runs the double tap check for share 3 of 4.
 */
import { checkDoubleTaps } from '../support/checkDoubleTaps';

await checkDoubleTaps(3, 4);
