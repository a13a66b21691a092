import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import { commandHooks } from '../../../data/CommandMsgHandle';
import { enterSteps, logoutSteps } from '../../../game/loginSteps';
import { E_AsyncEvent } from '../../../shared/enums';
import { ButtonActiveUtils } from '../ButtonActiveUtils';
import { FeatureUnLockUtils } from '../FeatureUnLockUtils';
import { RedPointUtils } from '../RedPointUtils';

enterSteps.fill('RedPointUtils.init', RedPointUtils.init);
enterSteps.fill('RedPointUtils.rankRewardRedPointCheck', RedPointUtils.rankRewardRedPointCheck);
enterSteps.fill('FeatureUnLockUtils.init', FeatureUnLockUtils.init);
logoutSteps.fill('FeatureUnLockUtils.destroy', FeatureUnLockUtils.destroy);
logoutSteps.fill('ButtonActiveUtils.destroy', ButtonActiveUtils.destroy);
IAsync.on(E_AsyncEvent.Logout, RedPointUtils, RedPointUtils.clear);

commandHooks.isFeatureUnlock = FeatureUnLockUtils.isFeatureUnlock;
commandHooks.checkRankBadges = RedPointUtils.rankRewardRedPointCheck;
commandHooks.lightGuildBadge = (kind) => void RedPointUtils.guildRedMap.put(kind, ITimer.getServerTime());
