import { enterSteps } from '../../game/loginSteps';
import { E_JumpType } from '../../shared/enums';
import { offerSources } from '../business/hud/entries/offers';
import { homeChecks } from '../business/mansion/homeChecks';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { WndPiggyBank } from './recharge/WndPiggyBank';
import { WndDailySign } from './sign/WndDailySign';
import { WndSevenDayLogin } from './sign/WndSevenDayLogin';
import { ChallengeTopUtils } from './sprint/ChallengeTopUtils';
import { WndChallengeTop } from './sprint/WndChallengeTop';
import { WndActivityEntrance } from './WndActivityEntrance';
import { WndLimitTask } from './WndLimitTask';

pages.activities.bring(WndActivityEntrance);
pages.dailySign.bring(WndDailySign);
pages.sevenDayLogin.bring(WndSevenDayLogin);
pages.piggyBank.bring(WndPiggyBank);
pages.challengeTop.bring(WndChallengeTop);
pageJump(E_JumpType.LimitTimeTask, () => WndLimitTask.open());

enterSteps.fill('ChallengeTopUtils.init', ChallengeTopUtils.init);
offerSources.getSprintRank = ChallengeTopUtils.getRank;
homeChecks.fill('WndDailySign.startCheck', WndDailySign.startCheck);
