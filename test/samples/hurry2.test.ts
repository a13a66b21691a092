/*
 * Runs the double tap check for share 1 of 4.
 */
import { checkDoubleTaps } from '../support/checkDoubleTaps';

await checkDoubleTaps(1, 4);
