import { E_FundType, E_GameFeature, E_JumpType, E_ShopId } from '../../shared/enums';
import { FUNDS_PAGE, WndPrivilegeActivity } from '../activity/privilege/WndPrivilegeActivity';
import { pageJump } from '../kit/pageJump';
import { WndVipMain } from '../vip/WndVipMain';
import { WndPassportMain } from './WndPassportMain';
import { WndStoreMain } from './WndStoreMain';

const { Shop, Passport, VIP, VIPWelfare } = E_GameFeature;

pageJump(E_JumpType.Store, () => WndStoreMain.open(E_ShopId.CashShop), Shop);
pageJump(E_JumpType.StoreDiamond, () => WndStoreMain.open(E_ShopId.DiamondShop), Shop);
pageJump(E_JumpType.StoreDaily, () => WndStoreMain.open(E_ShopId.StoreDailyDiscount), Shop);
pageJump(E_JumpType.Passport, () => WndPassportMain.open(), Passport);
pageJump(E_JumpType.VIP, (level) => WndVipMain.open(level), VIP);
pageJump(E_JumpType.WelfarePrivilege, (card) => WndPrivilegeActivity.open(E_ShopId.PrivilegeShop, card), VIPWelfare);
pageJump(E_JumpType.WelfareLimit, () => WndPrivilegeActivity.open(E_ShopId.GiftLimitShop), VIPWelfare);
pageJump(E_JumpType.WelfareExerciseFund, () => WndPrivilegeActivity.open(FUNDS_PAGE, E_FundType.Exercise), VIPWelfare);
