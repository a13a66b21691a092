import { MyServer } from '../../../data/MyServer';
import { enterSteps } from '../../../game/loginSteps';
import { E_BattleFormations, E_GameFeature, E_JumpType } from '../../../shared/enums';
import { pageJump } from '../../kit/pageJump';
import { pages } from '../../utils/pages';
import { badgeSources } from '../../utils/red_point/sources';
import { seenMarks } from '../../utils/seenMarks';
import { battleWindows } from '../data/slots';
import { modes } from '../formation/BattleFormationsUtils';
import { isSeatReached } from '../formation/seats';
import { ShowArenaUtils } from './ShowArenaUtils';
import { WndArenaBattle } from './WndArenaBattle';
import { WndArenaMain } from './WndArenaMain';

enterSteps.fill('ShowArenaUtils.init', ShowArenaUtils.init);
battleWindows.WndArenaBattle = WndArenaBattle;
pages.arena.bring(WndArenaMain);
pageJump(E_JumpType.Arena, () => WndArenaMain.open(), E_GameFeature.PVP);

badgeSources.hasNewArenaLog = () => MyServer.sdPlayer.pvpMgr.challengeTime > seenMarks.arenaLog.value;
badgeSources.arenaDefence = () => {
  const { defensePlayerId, battleHeroList } = ShowArenaUtils;
  const seats = [...Array(modes[E_BattleFormations.Arena]?.seats).keys()].filter(isSeatReached);
  return defensePlayerId ? seats.map((seat) => battleHeroList[seat] ?? 0) : null;
};
