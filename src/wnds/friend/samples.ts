/*
 * Shows the friend windows with invented people and prepared server answers. `samplePeople` makes
 * the people, `meet` puts them into the answers and has FriendUIUtils load its lists afresh, and
 * each sample then opens one window. The answers must be in place before the reset, because the
 * reset asks for the lists at once. Samples of empty windows prepare no answers and reset in the
 * same way.
 */
import { Button } from '../../api/nodes/button/Button';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDHeroBase } from '../../data/excel';
import { sample } from '../../samples';
import { answerWith } from '../../samples/server';
import { E_PlayerPropertyId } from '../../shared/enums';
import type { OtherPlayer } from '../utils/pages';
import { FriendUIUtils } from './FriendUIUtils';
import { WndFriendAddPlayer } from './WndFriendAddPlayer';
import { WndFriendBlack } from './WndFriendBlack';
import { WndFriendMain } from './WndFriendMain';
import { WndPlayerInfo } from './WndPlayerInfo';

/**
 * Names repeat after the eighth, so the ninth person is called like the first.
 */
const NAMES = ['铁拳阿武', '星际第一武馆的糖醋排骨哥', '云中鹤', '夜猫子教练', '', '老陈拳馆', '橘子汽水', '胖虎'];
const { CoinPerMin, BookPerMin, BatteryPerMin, Popularity, Prosperous } = E_PlayerPropertyId;

/** People to fill lists with: the second has the longest name that fits, one has none yet. */
export function samplePeople(count: number): OtherPlayer[] {
  // One moment serves for all. Every third person is online, from the first on; the second was
  // last seen 7 hours ago and the fifth 28, so that both hours and days appear in the rows.
  const now = ITimer.getServerTime();
  const heroes = CDHeroBase.dataMap.getKeys();
  return Array.from({ length: count }, (_, i) => ({
    playerId: `s1-${i + 1}`,
    nickname: NAMES[i % NAMES.length],
    level: 5 + 3 * i,
    power: 1234 * (i + 1) ** 3,
    serverName: '一区 初出茅庐',
    avatar: heroes[i % heroes.length],
    avatarFrame: 1 + (i % 4),
    title: 1 + (i % 3),
    playerSkin: 1 + (i % 4),
    isOnline: i % 3 === 0,
    logoutTime: now - i * 7 * E_Timer.Hour,
    heroArr: heroes.slice(i, i + 8).map((heroId) => ({ heroId, level: 20 + i, startLevel: 6, subStartLevel: 0 })),
    attrArr: [CoinPerMin, BookPerMin, BatteryPerMin, Popularity, Prosperous].map((type) => ({ type, value: 321 * (i + 1) })),
    ...(i === 1 ? { getGiftTime: now } : i === 2 ? { sendGiftTime: now } : {}),
  }));
}

function meet(): void {
  // Nine people, cut by index: the fifth and sixth have applied, and the third is blocked. All of
  // them are among the friends as well. The second has a gift waiting, and the third has been sent
  // one.
  const people = samplePeople(9);
  answerWith({
    'friend/GetFriendList': { friendList: people, inviteList: people.slice(4, 6), blockList: people.slice(2, 3), sendGiftCount: 1 },
    'friend/GetFriendRecommend': { playerList: people },
    'player/GetPlayerInfo': { player: people[3] },
  });
  FriendUIUtils.reset();
}

sample('friend/list', () => {
  meet();
  WndFriendMain.open();
});
sample('friend/applications', () => {
  meet();
  const wnd = WndFriendMain.open();
  // The window's prefab is loaded after `open` has returned, so the tab is looked up and tapped
  // only after a delay.
  ITimer.once(500, wnd, () => Button.click(wnd.need('tab_apply')));
});
sample('friend/nobody', () => {
  answerWith({});
  FriendUIUtils.reset();
  WndFriendMain.open();
});
sample('friend/no applications', () => {
  answerWith({});
  FriendUIUtils.reset();
  const wnd = WndFriendMain.open();
  ITimer.once(500, wnd, () => Button.click(wnd.need('tab_apply')));
});
sample('friend/add', () => {
  meet();
  WndFriendAddPlayer.open();
});
sample('friend/blocked', () => {
  meet();
  WndFriendBlack.open();
});
sample('friend/player', () => {
  meet();
  // The id is that of `people[3]`, the one person whom the prepared answer describes.
  WndPlayerInfo.open('s1-4');
});
