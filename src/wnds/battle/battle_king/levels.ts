import type { CDBattleKingLevel } from '../../../data/excel';

/** Levels beyond the last picture share it. */
export const levelBadge = ({ level }: CDBattleKingLevel): string => `images/uis/battle_king/level_${Math.min(level, 3)}`;
