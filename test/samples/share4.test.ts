/*
 * Runs the sample check for share 3 of 4.
 */
import { checkSamples } from '../support/checkSamples';

checkSamples(3, 4);
