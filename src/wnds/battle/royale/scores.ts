// How the windows of the royales write scores and times.
import type { SceneNode } from '../../../engine';
import { countDown } from '../../kit/countDown';
import { timeLeftText } from '../modes/ladderViews';

export const signed = (change: number): string => (change < 0 ? `${change}` : `+${change}`);

export function countToSettlement(label: SceneNode, time: number): void {
  countDown(label, time, { text: timeLeftText });
}
