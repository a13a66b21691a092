/*
 * Samples of the ranking windows, fed with made-up answers. Each one first calls lead to set what
 * the server replies, then opens a window, since the windows ask as they open. To show another
 * ranking, openAt taps its tab a moment later.
 */
import { Button } from '../../api/nodes/button/Button';
import { ITimer } from '../../api/timer/ITimer';
import { CDChapterAuto } from '../../data/excel';
import { sample } from '../../samples';
import { answerWith } from '../../samples/server';
import { E_ServerActivityType } from '../../shared/enums';
import { samplePeople } from '../friend/samples';
import { rankings } from './rankings';
import { WndRankMain } from './WndRankMain';
import { WndRankReward } from './WndRankReward';
import { WndRankRewardInfo } from './WndRankRewardInfo';

function lead(places: number): void {
  // Reversed, so the last chapter key goes to the leader.
  const levels = [...CDChapterAuto.dataMap.getKeys()].reverse();
  // Scores fall with the square of the place: 8765432 for the first, a quarter of it, 2191358, for
  // the second.
  const entry = (i: number) => ({ rank: i + 1, score: 8_765_432 / (i + 1) ** 2, player: samplePeople(i + 1)[i] });
  const list = Array.from({ length: places }, (_, i) => entry(i));
  // The first ranking is left out of the second answer, so its box in the rewards window shows no
  // leader.
  answerWith({
    'rank/GetRankList': ({ type }: { type: E_ServerActivityType }) => {
      // Chapter scores have to be keys of the chapter table, so the made-up numbers are replaced.
      const rankList = type === E_ServerActivityType.Chapter ? list.map((one, i) => ({ ...one, score: levels[i] })) : list;
      // The player is fifth; with fewer than five places he gets rank 0 and reads as not ranked.
      return { rankList, myRank: rankList[4] ?? { rank: 0, score: levels[5], player: samplePeople(1)[0] } };
    },
    'rank/GetRankFirst': { rankFirstArr: rankings.slice(1).map(({ kind }, i) => ({ ...entry(i), type: kind })) },
  });
}

function openAt(tab: string): void {
  const wnd = WndRankMain.open();
  // The delay gives the prefab time to load, as the tab must exist before it can be tapped.
  ITimer.once(300, wnd, () => Button.click(wnd.need(tab)));
}

sample('rank/power', () => {
  lead(12);
  WndRankMain.open();
});
sample('rank/speed', () => {
  lead(12);
  openAt('tab_103');
});
// Two places leave the third podium box free and the list below empty, with its hint.
sample('rank/chapter', () => {
  lead(2);
  openAt('tab_106');
});
sample('rank/rewards', () => {
  lead(12);
  WndRankReward.open();
});
sample('rank/steps', () => {
  lead(12);
  WndRankRewardInfo.open(E_ServerActivityType.CoinEarnSpeed);
});
