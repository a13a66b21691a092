// The tower and the invasion.
import { CDExerciseBasic } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { sample } from '../../samples';
import { answerWith } from '../../samples/server';
import { E_HeroConfigId, E_ResId } from '../../shared/enums';
import { samplePeople } from '../friend/samples';
import { WndBattleInvasion } from './WndBattleInvasion';
import { WndDungeonInvasion } from './WndDungeonInvasion';
import { WndDungeonPlayInfo } from './WndDungeonPlayInfo';
import { WndDungeonSelectHero } from './WndDungeonSelectHero';
import { WndDungeonUniverse } from './WndDungeonUniverse';
import { WndDungeonUniverseRank } from './WndDungeonUniverseRank';
import { WndDungeonUniverseReward } from './WndDungeonUniverseReward';
import './feature';

/**
 * These heroes fill both the tower's pass log and the invasion's line-up, so the two groups of
 * samples show the same faces.
 */
const { SunWuKong, CaoCao, YaDianNa } = E_HeroConfigId;

/** On the second floor, with a stage done and another one won. */
function tower(name: string, open: () => unknown): void {
  // The progress is parsed before `open` runs, so each tower window finds floor 2 and the log in
  // place.
  sample(`dungeon/${name}`, () => {
    // Both entries have a passTime, but only 4 has a recvTime as well; that is what tells the
    // finished stage from the one merely won.
    const challengePassLog = {
      4: { id: 4, passTime: 1, recvTime: 1, hero: { 0: CaoCao } },
      5: { id: 5, passTime: 1, hero: { 0: YaDianNa } },
    };
    MyServer.sdPlayer.battleMgr.challengeMgr.parse({ level: 2, challengePassLog });
    open();
  });
}

tower('tower', () => WndDungeonUniverse.open());
// The index counts rows of the table, not stage ids: [5] is the sixth row.
tower('heroes', () => WndDungeonSelectHero.open(CDExerciseBasic.dataMap.getValues()[5]));
tower('three seats', () => WndDungeonSelectHero.open(CDExerciseBasic.dataMap.getValues()[31]));
tower('rewards', () => WndDungeonUniverseReward.open());
tower('rules', () => WndDungeonPlayInfo.open());
tower('ranks', () => {
  // Scores fall with the rank, as steps of 100 outweigh the 1 to 3 added: 2003, 1902, 1801, then
  // 1703.
  const rankList = samplePeople(9).map((player, i) => ({ rank: i + 1, score: (20 - i) * 100 + 3 - (i % 3), player }));
  // The player's own rank is the fifth entry of the same list, so both places agree.
  answerWith({ 'rank/GetRankList': { rankList, myRank: rankList[4] } });
  WndDungeonUniverseRank.open();
});

function invaded(): void {
  MyServer.sdPlayer.battleMgr.monsterInvade.parse({ level: 1, hero: { 0: SunWuKong, 1: CaoCao, 2: YaDianNa } });
  MyServer.sdPlayer.putRes(E_ResId.MonsterInvade, 4);
}

sample('dungeon/invasion', () => {
  invaded();
  WndDungeonInvasion.open();
});
sample('dungeon/invaders', () => {
  invaded();
  WndBattleInvasion.open(2);
});
