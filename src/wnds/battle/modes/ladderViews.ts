// What the windows of the arena and of the royales show alike.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import { E_Timer } from '../../../api/timer/E_Timer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { animate, type SceneNode } from '../../../engine';
import { copies } from '../../kit/copies';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';

interface RankedHero {
  readonly heroId: number;
  readonly startLevel?: number;
  readonly subStartLevel?: number;
}

/** With its days as long as there are any. */
export const timeLeftText = (ms: number): string => TimerUtils.getTimeDesc(ms, ms >= E_Timer.Day ? 0 : 1);

/** The list arranges copies of the template. */
export function showLineup(list: SceneNode, template: SceneNode, lineup: readonly RankedHero[]): void {
  copies(list, template, lineup, (item, { heroId, startLevel = 0, subStartLevel = 0 }) => {
    GameIconUtils.initHeroIconAndStarShow(item, heroId, startLevel, subStartLevel);
    GameItemUtils.showScoreSpr(NodeUtils.need(item, 'score'), heroId);
  });
}

/** The news of a promotion drops onto the screen, stays so long and fades; then its window closes. */
export function proclaim(wnd: Wnd, news: SceneNode, seconds: number): void {
  news.scale = 3;
  animate(news, [{ to: { scale: 1 }, in: 0.5, ease: 'expoOut' }, seconds, { to: { opacity: 0 }, in: 1 }, () => wnd.close()]);
}
