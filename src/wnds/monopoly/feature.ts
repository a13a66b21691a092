import { MyServer } from '../../data/MyServer';
import { enterSteps, homeSteps, logoutSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { battleWindows } from '../battle/data/slots';
import { FeatureUnLockUtils } from '../utils/FeatureUnLockUtils';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { MGCustomer } from './data/MGCustomer';
import { MGWorld } from './data/MGWorld';
import { MonopolyCommonParam } from './MonopolyCommonParam';
import { MonopolyMain } from './MonopolyMain';
import { openBoard } from './openBoard';
import { WndMonopolyBattle } from './ui/WndMonopolyBattle';

homeSteps.fill('MGWorld.create', MGWorld.create);
enterSteps.fill('MonopolyCommonParam.init', MonopolyCommonParam.init);
enterSteps.fill('MGCustomer.init', MGCustomer.init);
logoutSteps.fill('MGWorld.destroy', MGWorld.destroy);
battleWindows.WndMonopolyBattle = WndMonopolyBattle;
pages.board.bring(MonopolyMain);
JumpPageUtils.addTarget(E_JumpType.Monopoly, (_param, done) => {
  const isOpen = FeatureUnLockUtils.isFeatureUnlock(MyServer.sdPlayer, E_GameFeature.MiniWorld);
  if (isOpen) openBoard(() => done(true));
  else done(false);
});
