// The arena and what belongs to it.

import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { until } from '../../../api/timer/until';
import { assign } from '../../../api/utils/assign';
import { CDHeroBase } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { stopMotions } from '../../../engine';
import { sample } from '../../../samples';
import { sampleRanks } from '../../../samples/ranks';
import { answerWith } from '../../../samples/server';
import { E_ResId } from '../../../shared/enums';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { samplePeople } from '../../friend/samples';
import { nameOf } from '../../kit/person';
import { type ArenaFighter, ShowArenaUtils } from './ShowArenaUtils';
import { WndArenaBattle } from './WndArenaBattle';
import { WndArenaMain } from './WndArenaMain';
import { WndArenaRecord } from './WndArenaRecord';
import { WndArenaResult } from './WndArenaResult';
import { WndArenaRewardInfo } from './WndArenaRewardInfo';
import { WndArenaStore } from './WndArenaStore';
import { WndArenaVS } from './WndArenaVS';
import { WndPvpPlayInfo } from './WndPvpPlayInfo';
import { WndShowRankLevel } from './WndShowRankLevel';
import './feature';

/**
 * The first six heroes of the table. Their stars vary by place, so that one lineup shows several
 * looks: startLevel runs from 5 to 10 and subStartLevel goes 0, 1, 2, 0, 1, 2.
 */
const lineup = (): ArenaFighter['lineup'] =>
  CDHeroBase.dataMap
    .getKeys()
    .slice(0, 6)
    .map((heroId, i) => ({ heroId, level: 10, startLevel: 5 + i, subStartLevel: i % 3, equipPartArr: [], equipArr: [] }));

/** Without attributes and talents of his own. */
export const untrained = () => ({
  attrIdArr: [],
  attrValueArr: [],
  talentIdArr: [],
  talentLevelArr: [],
  talentSkillIdArr: [],
  talentSkillLevelArr: [],
});

/**
 * Made anew at each call, so no two samples share a fighter, and his weapon is the one the player
 * has in use at that moment.
 */
const fighter = (): ArenaFighter => ({
  playerId: 'other',
  info: { playerId: 'other', nickName: '铁拳阿武', avatar: 1 },
  playerSkin: 1,
  lineup: lineup(),
  weapon: { weaponId: MyServer.sdPlayer.weaponMgr.useWeaponId, level: 5, startLevel: 1, subStartLevel: 0 },
  ...untrained(),
});

/**
 * The data is built inside the callback, so it is made when the sample runs and not on import.
 */
function arena(name: string, open: () => unknown): void {
  sample(`arena/${name}`, () => {
    const people = samplePeople(12);
    // Falls by 35 from place to place: 1400, 1365, and 1015 for the twelfth.
    const scores = people.map((_, i) => 1400 - 35 * i);
    const { rankList, myRank } = sampleRanks(scores, 5);
    // Entries 1, 4, 7 and 10 are defeats at -9, the rest are wins at +24. Each is 61 minutes older
    // than the one before, so the ages reach from now to 671 minutes back, and the lineups shrink
    // from six heroes to five and four in turn.
    const logList = people.map((player, i) => ({
      isWin: i % 3 !== 1,
      createTime: ITimer.getServerTime() - i * 61 * E_Timer.Minute,
      scoreChange: i % 3 === 1 ? -9 : 24,
      opponent: { ...player, info: { nickName: nameOf(player), power: player.power ?? 0 }, lineup: lineup().slice(i % 3) },
    }));
    const own = MyServer.sdPlayer.heroMgr.getHeroKeys().slice(0, 4);
    // The sample's own values go in after init, so that they have the last word over whatever it
    // sets.
    ShowArenaUtils.init();
    assign(ShowArenaUtils, { myRank, battleHeroList: own, defenseHeroList: lineup().slice(2) });
    MyServer.sdPlayer.putRes(E_ResId.ArenaCoin, 260);
    // The replies must be in place before open() runs, because a window may ask for them as soon
    // as it opens. The opponents are the three entries at 5, 6 and 7 of the same rank list.
    answerWith({
      'pvp/PVPGetRank': { rankList, myRank },
      'pvp/PVPGetDefendLineup': { lineup: own.map((heroId) => ({ heroId })) },
      'pvp/PVPGetOpponents': { opponentArr: rankList.slice(5, 8) },
      'pvp/PVPGetLog': { logList },
    });
    open();
  });
}

/**
 * A win pays 20 arena coins and 1000 coins, while a defeat passes no reward at all. The two score
 * changes have opposite signs but different sizes: 24 against -12, or -8 against 16.
 */
function result(isWin: boolean): void {
  const opponent = SDPlayer.pvpPlayerToPlayer(fighter());
  const reward = isWin ? { res: { idArr: [E_ResId.ArenaCoin, E_ResId.Coin], numArr: [20, 1000] } } : undefined;
  const [scoreChange, opponentScoreChange] = isWin ? [24, -12] : [-8, 16];
  // The opponent is made here and so is destroyed here, but only in the callback, since the window
  // still needs him until then.
  WndArenaResult.open({ isWin, opponent, lineup: lineup(), scoreChange, opponentScoreChange, reward }, () => opponent.destroy());
}

arena('ranks', () => WndArenaMain.open());
arena('opponents', () => WndArenaVS.open());
arena('duel', () => WndArenaBattle.open(fighter()));
arena('won', () => result(true));
arena('lost', () => result(false));
arena('record', () => WndArenaRecord.open());
arena('rewards', () => WndArenaRewardInfo.open());
arena('rules', () => WndPvpPlayInfo.open());
// It would fade away before anybody has had a look.
arena('division', async () => {
  const wnd = WndShowRankLevel.open();
  // Stopping is left until the prefab is loaded and has reached its full scale; done sooner, it
  // would freeze the window half grown.
  await until(wnd, () => wnd.prefabUINodeLoaded && wnd.prefabUINode?.scale === 1);
  if (wnd.prefabUINode) stopMotions(wnd.prefabUINode);
});
arena('store', () => WndArenaStore.open());
