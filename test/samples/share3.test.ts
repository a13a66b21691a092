/*
 * Runs the sample check for share 2 of 4.
 */
import { checkSamples } from '../support/checkSamples';

checkSamples(2, 4);
