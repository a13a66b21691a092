// Seats of formations: the player's level opens them one after the other.
import { CDConstant } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_ConstantParam } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { fill } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

/**
 * The seat is used directly as an index into the list of levels. A missing constant or entry gives
 * 1.
 */
export const seatLevel = (seat: number): number => CDConstant.getData(E_ConstantParam.BattleSeatNeedLevel)?.paramArr[seat] ?? 1;
export const isSeatReached = (seat: number): boolean => SDPlayer.getPlayerLevel(MyServer.sdPlayer) >= seatLevel(seat);

/** `lock`: what a closed seat says. */
export function showSeat(node: SceneNode, heroId: number, lock: string | null): void {
  // A seat shows one of three states. With a hero id above 0 the hero wins and `lock` is ignored;
  // with id 0, a null `lock` shows the plus, and a text shows the lock with that text.
  const { sdPlayer } = MyServer;
  const isTaken = heroId > 0;
  fill(node, {
    quality: isTaken && [true, GameIconUtils.getHeroQuality(sdPlayer, heroId, 1)],
    hero: isTaken && [true, GameIconUtils.getHeroIcon(heroId)],
    level: isTaken && [true, `Lv.${sdPlayer.heroMgr.getHero(heroId)?.level ?? 1}`],
    plus: !isTaken && lock === null,
    lock: !isTaken && lock !== null,
    lock_text: !isTaken && lock !== null && [true, lock],
  });
}
