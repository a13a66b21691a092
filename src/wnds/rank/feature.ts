/*
 * Importing the badges registers their rule as a side effect; the ranking window then joins pages
 * and the Rank jump.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndRankMain } from './WndRankMain';

pages.ranking.bring(WndRankMain);
pageJump(E_JumpType.Rank, () => WndRankMain.open(), E_GameFeature.Rank);
