// How the windows of the royales write scores and times.
import { E_Timer } from '../../../api/timer/E_Timer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import type { SceneNode } from '../../../engine';
import { countDown } from '../../kit/countDown';

export const signed = (change: number): string => (change < 0 ? `${change}` : `+${change}`);

export function countToSettlement(label: SceneNode, time: number): void {
  countDown(label, time, { text: (ms) => TimerUtils.getTimeDesc(ms, ms >= E_Timer.Day ? 0 : 1) });
}
