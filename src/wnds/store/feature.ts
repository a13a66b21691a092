/*
 * Ties jump types to the store and pass windows, under the feature each belongs to. The bare
 * import of badges matters although nothing is taken from it: loading that module registers its
 * red point rules.
 */
import './badges';
import { E_GameFeature, E_JumpType, E_ShopId } from '../../shared/enums';
import { pageJump } from '../kit/pageJump';
import { WndPassportMain } from './WndPassportMain';
import { WndStoreMain } from './WndStoreMain';

const { Shop, Passport } = E_GameFeature;

pageJump(E_JumpType.Store, () => WndStoreMain.open(E_ShopId.CashShop), Shop);
pageJump(E_JumpType.StoreDiamond, () => WndStoreMain.open(E_ShopId.DiamondShop), Shop);
pageJump(E_JumpType.StoreDaily, () => WndStoreMain.open(E_ShopId.StoreDailyDiscount), Shop);
pageJump(E_JumpType.Passport, () => WndPassportMain.open(), Passport);
