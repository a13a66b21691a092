/*
 * Registers samples that open the plot windows with fixed plot ids. Their callbacks do nothing, so
 * closing a window leads no further.
 */
import { sample } from '../../samples';
import { WndPlotDialogue } from './WndPlotDialogue';
import { WndWishComplete } from './WndWishComplete';
import { WndWishTask } from './WndWishTask';

const nothing = (): void => {};

sample('plot/dialogue', () => WndPlotDialogue.open(10, true, nothing));
sample('plot/hero speaks', () => WndPlotDialogue.open(30, true, nothing));
// Opened without first, so the close tip shows at once.
sample('plot/wish', () => WndWishTask.open(5));
sample('plot/wish for a service', () => WndWishTask.open(20));
sample('plot/wish come true', () => WndWishComplete.open(10, nothing));
