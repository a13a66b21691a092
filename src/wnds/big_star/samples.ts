// Meetings with stars.
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { MeetingStarJoin } from '../../data/struct';
import { sample } from '../../samples';
import { E_HeroConfigId } from '../../shared/enums';
import { BigStarUtils } from './BigStarUtils';
import type { Meeting } from './meetings';
import { WndBigStarInfo } from './WndBigStarInfo';
import { WndBigStarMain } from './WndBigStarMain';
import { WndBigStarPost } from './WndBigStarPost';
import { WndBigStarSelectHero } from './WndBigStarSelectHero';

/**
 * Registers samples of the star windows, filled with made-up meetings. Most go through `open`,
 * which first puts its entries into the player's joins and the shared meeting map, then opens the
 * main window on meeting m1. The others open one window directly with the same conditions or fans.
 * Times are taken from the server's clock when a sample is opened, so the countdowns start afresh.
 */
const { SunWuKong, YaDianNa, ChangE } = E_HeroConfigId;
/**
 * As `meets` reads them, two seats ask for camps 1 and 3, and the last for 6 stars or more.
 */
const conditionArr = [
  { type: 1, value: 1 },
  { type: 1, value: 3 },
  { type: 2, value: 6 },
];
/**
 * The index varies the looks: fan(5) is player "5" with the second name, avatar 1006 and frame 3.
 */
const fan = (i: number) => ({
  playerId: `${i}`,
  nickname: ['铁拳阿武', '星际第一武馆的糖醋排骨哥', '云中鹤', '晚风'][i % 4],
  avatar: 1001 + i,
  avatarFrame: 1 + (i % 3),
});
const meeting = (createTime: number): Meeting => ({
  configId: 1,
  createTime,
  discoverer: fan(0),
  joinPlayerArr: [1, 2, 3, 4, 5].map(fan),
  conditionArr,
});

/**
 * Below 0 means not joined, since 0 is already a join at this very moment.
 */
function open(joinedMinutesAgo = -1, recvTime = 0): void {
  const now = ITimer.getServerTime();
  const startTime = now - 45 * E_Timer.Minute;
  const join = { id: 'm1', configId: 1, startTime, joinTime: now - joinedMinutesAgo * E_Timer.Minute, recvTime };
  if (joinedMinutesAgo >= 0)
    MyServer.sdPlayer.meetingStarMgr.putJoinInfo('m1', MeetingStarJoin.create({ ...join, hero: { 0: SunWuKong, 1: ChangE, 2: YaDianNa } }));
  BigStarUtils.meetingMap.put('m2', { id: 'm2', configId: 2, createTime: now });
  WndBigStarMain.open('m1', 1, meeting(startTime));
}
sample('big_star/open', () => open());
sample('big_star/running', () => open(2));
sample('big_star/reward waits', () => open(31));
// For the badge rule, a recvTime above 0 marks the reward as received, so 1 is enough.
sample('big_star/received', () => open(40, 1));
sample('big_star/info', () => WndBigStarInfo.open('m1', meeting(ITimer.getServerTime())));
sample('big_star/announcement', () => WndBigStarPost.open('m1', 3));
sample('big_star/choice of heroes', () => WndBigStarSelectHero.open([SunWuKong], conditionArr, () => {}));
