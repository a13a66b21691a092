/*
 * Registers a sample that opens the home window by itself.
 */
import { sample } from '../../samples';
import { WndHome } from './WndHome';

sample('game/home', () => WndHome.open());
