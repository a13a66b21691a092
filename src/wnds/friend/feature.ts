import './badges';
import { IAsync } from '../../api/event/IAsync';
import { MyServer } from '../../data/MyServer';
import { E_PlayerInfo, PlayerInfo } from '../../data/struct';
import { enterSteps } from '../../game/loginSteps';
import { E_GameFeature, E_JumpType } from '../../shared/enums';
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
IAsync.on(PlayerInfo.EVENT_ID, FriendUIUtils, (_id: unknown, field: number) => {
  if (field === E_PlayerInfo.LOGIN_TIME) FriendUIUtils.load();
});
MyServer.listeners.push((client) => client.listenMsg('FriendAction', FriendUIUtils.load));
