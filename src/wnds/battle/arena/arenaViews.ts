// What several windows of the arena show.

import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDShopGoods } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { E_ResId, E_SpecialGoodsId } from '../../../shared/enums';
import { copies } from '../../kit/copies';
import { countDown } from '../../kit/countDown';
import { fill, orHide } from '../../kit/fill';
import { countRes } from '../../kit/resCounter';
import { WndDiamondBuy } from '../../store/WndDiamondBuy';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { ArenaHero } from './ShowArenaUtils';

/** Counts down to a moment that comes again and again. */
export function countToNext(label: SceneNode, next: (now: number) => number): void {
  const text = (ms: number): string => TimerUtils.getTimeDesc(ms, ms >= E_Timer.Day ? 0 : 1);
  countDown(label, next(ITimer.getServerTime()), { text, done: () => countToNext(label, next) });
}

export const seasonEnd = (now: number): number => TimerUtils.getNextWeekTime(now, 1);

/** The list arranges copies of the template. */
export function showLineup(list: SceneNode, template: SceneNode, lineup: readonly ArenaHero[]): void {
  copies(list, template, lineup, (item, { heroId, startLevel = 0, subStartLevel = 0 }) => {
    GameIconUtils.initHeroIconAndStarShow(item, heroId, startLevel, subStartLevel);
    fill(item, { score: orHide(GameIconUtils.getHeroScoreSpr(heroId)) });
  });
}

export const showTickets = (label: SceneNode): void =>
  countRes(label, E_ResId.PVPChallenge, { text: StringUtils.getBigNumberShow, gainSize: 0, shake: 'never' });

export function buyTickets(): void {
  const goods = CDShopGoods.getData(E_SpecialGoodsId.ArenaTicket);
  if (goods) WndDiamondBuy.open(goods);
}
