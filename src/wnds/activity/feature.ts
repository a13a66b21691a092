/*
 * Connects the activity windows to the rest of the client at load time and exports nothing. The
 * bare imports are there for their side effects, such as the red point rules that the first
 * purchases register. The statements after them hand window classes to the shared page entries,
 * give jump types their openers, and fill login steps, home checks and hooks with functions. Other
 * code can then open a page through its entry without importing the window, as the cheap store
 * does with pages.firstCharge. The callbacks wait until those registries call them.
 */
import './badges';
import './bingo/badges';
import './first_charge/badges';
import './gifts/badges';
import './lottery/badges';
import './privilege/badges';
import './recharge/badges';
import './relic/badges';
import './sign/badges';
import './sprint/badges';
import './treasure/badges';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { enterSteps } from '../../game/loginSteps';
import { E_FundType, E_GameFeature, E_JumpType, E_ShopId } from '../../shared/enums';
import { comHooks } from '../com/comHooks';
import { homeChecks } from '../kit/homeChecks';
import { oncePerLogin } from '../kit/oncePerLogin';
import { pageJump } from '../kit/pageJump';
import { ButtonActiveUtils } from '../utils/ButtonActiveUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { offerSources } from '../utils/offerSources';
import { pages } from '../utils/pages';
import { WndFirstCharge } from './first_charge/WndFirstCharge';
import { LimitGiftNodeUtils } from './gifts/LimitGiftNodeUtils';
import { WndLimitGiftPermanent } from './gifts/WndLimitGiftPermanent';
import { FUNDS_PAGE, WndPrivilegeActivity } from './privilege/WndPrivilegeActivity';
import { WndPiggyBank } from './recharge/WndPiggyBank';
import { WndRelicGoodsPost } from './relic/WndRelicGoodsPost';
import { WndDailySign } from './sign/WndDailySign';
import { WndSevenDayLogin } from './sign/WndSevenDayLogin';
import { ChallengeTopUtils } from './sprint/ChallengeTopUtils';
import { WndChallengeTop } from './sprint/WndChallengeTop';
import { WndTimeTreasureMain } from './treasure/WndTimeTreasureMain';
import { WndTimeTreasurePost } from './treasure/WndTimeTreasurePost';
import { WndActivityEntrance } from './WndActivityEntrance';
import { WndLimitTask } from './WndLimitTask';
import { WndWeaponActivity } from './WndWeaponActivity';

pages.activities.bring(WndActivityEntrance);
pages.dailySign.bring(WndDailySign);
pages.sevenDayLogin.bring(WndSevenDayLogin);
pages.firstCharge.bring(WndFirstCharge);
pages.limitGift.bring(WndLimitGiftPermanent);
pages.piggyBank.bring(WndPiggyBank);
pages.challengeTop.bring(WndChallengeTop);
pageJump(E_JumpType.SevenDay, () => WndSevenDayLogin.open());
pageJump(E_JumpType.LimitTimeTask, () => WndLimitTask.open());
// The jump's parameter is passed on as the second argument of open, so a jump can name a card in
// the privilege shop. The two jumps below ignore their parameter and fix the page themselves.
pageJump(E_JumpType.WelfarePrivilege, (card) => WndPrivilegeActivity.open(E_ShopId.PrivilegeShop, card), E_GameFeature.VIPWelfare);
pageJump(E_JumpType.WelfareLimit, () => WndPrivilegeActivity.open(E_ShopId.GiftLimitShop), E_GameFeature.VIPWelfare);
pageJump(E_JumpType.WelfareExerciseFund, () => WndPrivilegeActivity.open(FUNDS_PAGE, E_FundType.Exercise), E_GameFeature.VIPWelfare);
pages.privileges.bring(WndPrivilegeActivity);
pages.weaponActivity.bring(WndWeaponActivity);
// This jump can fail, because the event may be over by the time the player follows it. done gets
// the same flag that chose between window and tip, so the caller learns whether the page opened.
JumpPageUtils.addTarget(
  E_JumpType.TimeTreasure,
  (_param, done) => {
    const isOn = ButtonActiveUtils.TimeTreasureState();
    if (isOn) WndTimeTreasureMain.open();
    else SuspendTip.add('活动已结束');
    done(isOn);
  },
  E_GameFeature.TimeTreasure,
);

// Functions are handed over without their class here and below, so they must not rely on `this`.
// WndFirstCharge.startCheck, for one, names its class instead.
enterSteps.fill('WndFirstCharge.startCheck', WndFirstCharge.startCheck);
enterSteps.fill('LimitGiftNodeUtils.init', LimitGiftNodeUtils.init);
comHooks.levelSeen = LimitGiftNodeUtils.offerLevelGifts;
enterSteps.fill('ChallengeTopUtils.init', ChallengeTopUtils.init);
offerSources.getSprintRank = ChallengeTopUtils.getRank;
homeChecks.fill('WndDailySign.startCheck', oncePerLogin(WndDailySign.startCheck));
// Not wrapped in oncePerLogin like its neighbours: it only raises a request, which has to be
// raised anew whenever the home checks run. Whether the window opens is decided later by
// WndFirstCharge.isDue.
homeChecks.fill('WndFirstCharge.firstToOpen', WndFirstCharge.firstToOpen);
homeChecks.fill('WndLimitGiftPermanent.startCheck', oncePerLogin(WndLimitGiftPermanent.startCheck));
homeChecks.fill('WndTimeTreasurePost.startCheck', oncePerLogin(WndTimeTreasurePost.startCheck));
homeChecks.fill('WndRelicGoodsPost.startCheck', oncePerLogin(WndRelicGoodsPost.startCheck));
