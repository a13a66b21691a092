/*
 * Runs the sample check for share 1 of 4.
 */
import { checkSamples } from '../support/checkSamples';

checkSamples(1, 4);
