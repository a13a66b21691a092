// Which pieces of other heroes pay for a star.
import { MyServer } from '../../data/MyServer';
import { E_ResId } from '../../shared/enums';
import { CEHeroAdvance } from '../../shared/excel_extend/hero';
import { SDHero } from '../../shared/server_data/SDHero';

/** The ones that nobody needs go first: pieces of camps, then of heroes who have all their stars; those of the hero himself go last. */
function rank(pieceId: number, heroId: number): number {
  if (pieceId >= E_ResId.CampPiece1 && pieceId <= E_ResId.CampPiece3) return 0;
  const owner = SDHero.getHeroId(pieceId);
  const hero = MyServer.sdPlayer.heroMgr.getHero(owner);
  if (owner === heroId) return 3;
  return hero && !CEHeroAdvance.getNextLevelConfig(owner, hero.starLevel, hero.subStarLevel) ? 1 : 2;
}

/** The pieces at hand for a column of the step, in the order in which they are taken. */
export function usablePieces(heroId: number, column: number): number[] {
  const pieces = SDHero.getHeroStarPieceRes(MyServer.sdPlayer, heroId, column).getKeys();
  return [...pieces].sort((a, b) => rank(a, heroId) - rank(b, heroId) || a - b);
}

/** As many as are needed, or all there are. */
export function choosePieces(pieces: readonly number[], needed: number): Map<number, number> {
  const chosen = new Map<number, number>();
  let missing = needed;
  for (const id of pieces) {
    const count = Math.min(MyServer.sdPlayer.getRes(id), missing);
    if (count > 0) chosen.set(id, count);
    missing -= count;
  }
  return chosen;
}
