/*
 * Runs the sample check for share 0 of 4.
 */
import { checkSamples } from '../support/checkSamples';

checkSamples(0, 4);
