/** Views of the card pools' tables. */
import { CDDrawBasic, CDDrawRank, CDDrawTask, CDLuckyDraw } from '../../data/excel';
import { atOrAbove, extension, rowBy, rowsBy } from './grouping';

export class CEDrawBasic extends extension({
  typeMap: rowsBy(CDDrawBasic, ['type']),
}) {}

/** The entries of each pool. */
export class CELuckDraw extends extension({
  cardPool: rowsBy(CDLuckyDraw, ['raffleGrop']),
  upCardPool: rowsBy(CDLuckyDraw, ['raffleGrop'], { where: (row) => row.isUp > 0 }),
  guaranteedCardPool: rowsBy(CDLuckyDraw, ['raffleGrop'], { where: (row) => row.pityType > 0 }),
}) {}

export class CEDrawRank extends extension({
  /** Pool → last place of the band. */
  rankReward: rowBy(CDDrawRank, ['cardPool', 'rank']),
}) {
  static getReward(cardPool: number, rank: number): CDDrawRank | null {
    const bands = CEDrawRank.rankReward.get(cardPool);
    return bands && atOrAbove(bands, rank);
  }
}

/** Tasks that are set once for the whole activity; the others are the day's. */
const ACTIVITY_CATALOGUE = 99;

export class CEDrawTask extends extension({
  /** Pool → quest. */
  activeTask: rowBy(CDDrawTask, ['cardPool', 'questId'], { where: (row) => row.catalogue !== ACTIVITY_CATALOGUE }),
  activityTask: rowBy(CDDrawTask, ['cardPool', 'questId'], { where: (row) => row.catalogue === ACTIVITY_CATALOGUE }),
}) {}
