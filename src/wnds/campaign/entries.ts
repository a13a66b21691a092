// The buttons around the idle battle.
import { ITimer } from '../../api/timer/ITimer';
import { TimerUtils } from '../../api/timer/TimerUtils';
import { CDChapterPassReward } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_GameFeature, E_RedPointType, E_ResId, E_TaskType } from '../../shared/enums';
import { SDManagePrivilege } from '../../shared/server_data/SDManagePrivilege';
import { BigStarUtils } from '../big_star/BigStarUtils';
import { WndBigStarMain } from '../big_star/WndBigStarMain';
import { offerEntries } from '../hud/entries/offers';
import { type Entry, quiet } from '../hud/entry';
import { everySecond } from '../kit/countDown';
import { fill } from '../kit/fill';
import { onChange } from '../kit/follow';
import { GuideWeak } from '../new_guide/GuideWeak';
import { WndTreasureBoxMain } from '../treasure_box/WndTreasureBoxMain';
import { showAfkReward } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';
import { RedPointUtils } from '../utils/RedPointUtils';
import { WndBattleFormationsNew } from './WndBattleFormationsNew';
import { WndChapterReward } from './WndChapterReward';
import { WndChapterRewardPrevious } from './WndChapterRewardPrevious';

/**
 * Describes the buttons as data: a node, what a tap opens and, where needed, badges, quests, a
 * lesson or a feature. Entries whose look changes with time also have a `more` hook, which gets
 * the button and the hud and keeps its updates running on the hud. The functions below serve these
 * entries, and the idle reward's two are exported for use elsewhere.
 */
const R = E_RedPointType;
const T = E_TaskType;
/** So many rewards are shown as cards of their own, until the next one is won. */
const CARDS = 3;

/**
 * Of the offers only "btn_limit_gift_b" is taken in. `questsIf` narrows a quest type by its
 * parameters: using up a resource counts for the treasure button only if the id lies from Chest1
 * to Chest5, both ends included.
 */
export const campaignEntries: readonly Entry[] = [
  {
    node: 'chapter_reward',
    open: openChapterReward,
    lesson: 'enter_chapter_reward_previous',
    badge: [[R.chapterRewardCanReceive]],
    quests: [T.RecvPassBossReward],
    hand: { angle: 90 },
  },
  {
    node: 'hangup_reward',
    open: openIdleReward,
    badge: [[R.hangOutRewardIsFull], [R.QuickHangupCanShare], [R.QuickHangupCanWatchAd]],
    quests: [T.AfkRewardCount, T.FastAutoBattle],
    hand: { angle: 180, outside: true },
    // The wrapper leaves out `shown`, since the button needs just the time label.
    more: (_button, hud) => showIdleTime(hud),
  },
  { node: 'btn_dungeon', feature: E_GameFeature.TowerBattle, arrival: quiet, open: () => pages.tower.open() },
  {
    node: 'btn_treasure',
    feature: E_GameFeature.TreasureChest,
    arrival: quiet,
    open: () => WndTreasureBoxMain.open(),
    badge: [[R.chestCanOpen], [R.chestCanReceivePointReward]],
    isBadgeGated: true,
    questsIf: [[T.UseResCount, ({ param: [id] }) => id >= E_ResId.Chest1 && id <= E_ResId.Chest5]],
  },
  ...offerEntries.filter(({ node }) => node === 'btn_limit_gift_b'),
  { node: 'btn_big_star', open: () => WndBigStarMain.openFirst(), more: showStars },
  {
    node: 'btn_formation',
    open: () => WndBattleFormationsNew.open(),
    lesson: 'put_hero_enter_team',
    badge: [[R.BattleFormationCanAccreditHero], [R.BattleFormationCanUnlock]],
    quests: [T.OnBattleTeamHeroCount],
  },
  { node: 'btn_liupai', open: () => pages.heroAdvice.open() },
];

function openChapterReward(): void {
  // Index 3 is the fourth reward, the first without a card of its own. Once its level is passed,
  // the other window opens. A table of three rows or fewer gives undefined here and stays with the
  // cards.
  const next = CDChapterPassReward.dataMap.getValues()[CARDS];
  if (next && MyServer.sdPlayer.chapter.getPassLog(next.passKey) > 0) WndChapterReward.open();
  else WndChapterRewardPrevious.open();
}

export async function openIdleReward(): Promise<void> {
  // The weak guide is given up only if no reward came up and its current quest is the one about
  // idle rewards; other quests stay untouched.
  const isShown = await showAfkReward();
  if (!isShown && GuideWeak.quest?.questType === T.AfkRewardCount) GuideWeak.giveUp();
}

/** `shown` learns each second how long the player has been away, beyond what is paid, too. */
export function showIdleTime(hud: SceneNode, shown?: (idleMs: number) => unknown): void {
  // Read once per call, so the limit stays the same for as long as this hud is updated.
  const longest = SDManagePrivilege.getMaxAfkTime(MyServer.sdPlayer);
  everySecond(hud, () => {
    // A last claim later than the server time would give a negative span; it counts as zero.
    const idle = Math.max(0, ITimer.getServerTime() - MyServer.sdPlayer.chapter.lastAfkRecvRewardTime);
    // With a limit of 100 and 130 gone by, the label stays at 100 while `shown` gets 130.
    fill(hud, { hangup_reward_time: TimerUtils.getTimeDesc(Math.min(idle, longest), 1) });
    shown?.(idle);
  });
}

/** There is a star to meet, or one who was met. */
function showStars(button: SceneNode, hud: SceneNode): void {
  const show = (): void => {
    button.active = BigStarUtils.getInTimeList(MyServer.sdPlayer).length > 0 || BigStarUtils.getInTimeShowList().length > 0;
  };
  // Time alone can change the lists, so they are asked each second, and at once when a star is
  // activated.
  everySecond(hud, show);
  onChange(hud, show, E_AsyncEvent.ActivateMeetingStar);
  // The entry itself names no feature, so the one for its badge is handed over here.
  RedPointUtils.setRedPoint(button, [[R.MeetingStarCanSend], [R.MeetingStarCanReceive]], E_GameFeature.MeetingStar);
}
