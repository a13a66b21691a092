import './badges';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { enterSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
import { onRenewal } from '../kit/follow';
import { pageJump } from '../kit/pageJump';
import { pages } from '../utils/pages';
import { FriendUIUtils } from './FriendUIUtils';
import { WndFriendAddPlayer } from './WndFriendAddPlayer';
import { WndFriendMain } from './WndFriendMain';
import { WndPlayerInfo } from './WndPlayerInfo';

pages.friends.bring(WndFriendMain);
pages.player.bring(WndPlayerInfo);
pageJump(E_JumpType.Friend, () => WndFriendMain.open(), E_GameFeature.Friend);

enterSteps.fill('FriendUIUtils.reset', () => {
  WndFriendAddPlayer.recommendResult = [];
  FriendUIUtils.reset();
});
// Gifts can be sent and taken again.
onRenewal(FriendUIUtils, FriendUIUtils.renew);
// Friends on bad lines come and go all the time. In the background, where there are no frames, nobody needs to know.
const renewLater = (): void => ITimer.callLater(FriendUIUtils, FriendUIUtils.renew);
MyServer.listeners.push((client) => client.listenMsg('FriendAction', renewLater));
