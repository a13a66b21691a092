/*
 * Keeps a label counting down to the end of the pass, and starts the countdown anew when the
 * finish time changes.
 */
import { E_Timer } from '../../api/timer/E_Timer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { MyServer } from '../../data/MyServer';
import { E_PassportMgr, PassportMgr } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { countDown } from '../kit/countDown';
import { follow } from '../kit/follow';

/**
 * Both parts are rounded down: 3 days and 5.5 hours give 3 and 5.
 */
const daysAndHours = (ms: number): string =>
  `${Math.floor(ms / E_Timer.Day)}天${TimerUtils.pad(Math.floor((ms % E_Timer.Day) / E_Timer.Hour))}时`;

/** What is left of the present pass. */
export function showPassTime(label: SceneNode): void {
  const show = (): void => countDown(label, MyServer.sdPlayer.passportMgr.finishTime, { text: daysAndHours, over: '通行证已到期' });
  follow(label, show, [PassportMgr, E_PassportMgr.FINISH_TIME]);
}
