/*
 * Hands four windows to the shared pages, through which other code can open them without importing
 * them, and registers the jump to the backpack under its game feature.
 */
import './badges';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndBackPack } from './WndBackPack';
import { WndGiftSelectBox } from './WndGiftSelectBox';
import { WndItemRandomInfo } from './WndItemRandomInfo';
import { WndItemShowInfo } from './WndItemShowInfo';

pages.backpack.bring(WndBackPack);
pages.choicePack.bring(WndItemShowInfo);
pages.randomPack.bring(WndItemRandomInfo);
pages.giftSelect.bring(WndGiftSelectBox);
pageJump(E_JumpType.BackPack, () => WndBackPack.open(), E_GameFeature.BackPack);
