// The column at the left, and the group of welfare that unfolds from it.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { assign } from '../../../api/utils/assign';
import { MyServer } from '../../../data/MyServer';
import { ActivityMgr, E_ActivityMgr, WechatMgr } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import {
  E_AsyncEvent,
  E_CardPoolType,
  E_GameFeature,
  E_Guide_Battle,
  E_Guide_Main,
  E_PlayerPropertyId,
  E_RedPointType,
  E_ResId,
  E_TaskCategory,
  E_TaskType,
  E_VipType,
  E_WndGameStrategy,
} from '../../../shared/enums';
import { WndPrivilegeActivity } from '../../activity/privilege/WndPrivilegeActivity';
import { follow } from '../../kit/follow';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { WndPassportMain } from '../../store/WndPassportMain';
import { WndStoreMain } from '../../store/WndStoreMain';
import { WndWeeklyTask } from '../../task/WndWeeklyTask';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { isUnlocked } from '../../utils/FeatureUnLockUtils';
import { GameParamUtils } from '../../utils/GameParamUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import type { RedPointCondition } from '../../utils/red_point/rules';
import { SDGameZone } from '../../wechat/SDGameZone';
import { type Entry, quiet } from '../entry';
import { captionOf, showFlyButton } from '../flyIn';

const F = E_GameFeature;
const R = E_RedPointType;
const T = E_TaskType;

/** Ends the explanation of a quest that has led here. */
const andEndGuide = (open: () => unknown) => (): void => {
  // The page opens first; the guide is given up after it, and only if one is running then.
  open();
  if (GuideWeak.inGuide) GuideWeak.giveUp();
};

const MansionUIBtn_KuangHuan: Entry = {
  node: 'btn_kuanghuan',
  open: andEndGuide(() => WndWeeklyTask.open()),
  quests: [T.RecvSevenTaskReward],
  badge: [[R.WeeklyTaskCanReceiveReward], [R.WeeklyPointCanReceiveReward]],
  more(button) {
    // It writes both true and false, so the button can come back after it has gone.
    const show = (): void => void (button.active = ButtonActiveUtils.weeklyTaskState());
    ITimer.loop(E_Timer.Second, button, show);
    show();
  },
};

const MansionUIBtn_Store: Entry = {
  node: 'store',
  feature: F.Shop,
  arrival: quiet,
  isSale: true,
  open: () => WndStoreMain.open(),
  isBadgeGated: true,
  badge: [[R.WelfareCanReceiveFreeLimitGift], [R.WelfareCanReceiveFreeDailyGoodsGift]],
};

const MansionUIBtn_Vip: Entry = {
  node: 'vip',
  feature: F.VIPWelfare,
  arrival: quiet,
  isSale: true,
  open: () => WndPrivilegeActivity.open(),
  badge: [[R.PrivilegeCanReceiveDailyCard], [R.FundCanReceiveReward], [R.FreeVipCanShare, E_VipType.FreeVip]],
};

const MansionUIBtn_Passport: Entry = {
  node: 'btn_tongxing',
  feature: F.Passport,
  arrival: quiet,
  isSale: true,
  open: () => WndPassportMain.open(),
  badgeOn: 'icon',
  badge: [[R.PassportCanReceiveReward], [R.taskCanReceiveReward, { taskType: E_TaskCategory.Passport }]],
};

/**
 * `recruit` can be named here because function declarations are hoisted; as a `const` at its
 * present place it would throw while the module loads. Both coupon badges ask for ten.
 */
const MansionUIBtn_Draw: Entry = {
  node: 'zhaomu',
  feature: F.Recruitment,
  arrival: '招募',
  open: recruit,
  lesson: 'enter_recruit_hero',
  isBadgeGated: true,
  badge: [
    [R.reachedRes, { resId: E_ResId.DrawCoupon, needNum: 10 }],
    [R.DrawCardSubSelectReach],
    [R.reachedRes, { resId: E_ResId.DrawWeapon, needNum: 10 }, F.RecruitmentWeapon],
    [R.DrawPointStoreCanExchange, E_CardPoolType.Normal],
    [R.DrawCardFreeCount, E_CardPoolType.Normal],
    [R.DrawCardFreeCount, E_CardPoolType.NormalWeapon, F.RecruitmentWeapon],
  ],
  quests: [T.DrawCardCount, T.TenDrawCardCount, T.DrawWeapon, T.DrawWeaponByTen],
};

export const leftEntries: readonly Entry[] = [
  MansionUIBtn_KuangHuan,
  MansionUIBtn_Store,
  MansionUIBtn_Vip,
  MansionUIBtn_Passport,
  MansionUIBtn_Draw,
];

/** The lesson about it begins with the usual pool. */
function recruit(): void {
  // The state is read at the tap, since the same button serves the lesson and ordinary play. All
  // three parts must match, otherwise the page gets `undefined` instead of a pool.
  const { inGuide, main, sub } = GuideMain.guideState;
  const isTaught = inGuide && main === E_Guide_Main.Battle && sub === E_Guide_Battle.RecruitHero;
  pages.draw.open(isTaught ? E_CardPoolType.Normal : undefined);
}

// ---- welfare ----

const isWeChat = (): boolean => GameParamUtils.isWeChatPlatform;
/**
 * Used twice: as the badge of the game zone's button and, through `wechatBadges`, on the button of
 * the folded group. A kind added here reaches both.
 */
const zone = [[R.WeChatGameZoneNewGift], [R.WeChatGameZoneDaily], [R.WeChatGameZoneSignIn], [R.WeChatGameZoneEachDay]] as const;

/** Quests for income lead to the advice about it, by way of the folded group. */
const forIncome = ({ param }: { readonly param: readonly number[] }): boolean =>
  param[0] === E_PlayerPropertyId.BookPerMin || param[0] === E_PlayerPropertyId.BatteryPerMin;

/** Entries that only players of one platform find. */
const inWeChat = (entry: Entry): Entry => ({
  ...entry,
  // The wrapped entry's own `more` runs first, so timers it puts on the button are among those
  // that `clearAll` then removes on other platforms. The other way round they would go on for a
  // button that is switched off.
  more(button, hud) {
    entry.more?.(button, hud);
    if (isWeChat()) return;
    button.active = false;
    ITimer.clearAll(button);
  },
});

/**
 * This entry and the strategy button split the income quests at an opacity of 32: at 31 the hint
 * points here, at 32 to the button inside the group. Change both limits together, or a quest finds
 * two buttons or none. The platform is asked once, when the entry is built.
 */
const MansionUIBtn_FuLi = (group: SceneNode): Entry => ({
  node: 'btn_fu_li',
  hand: { angle: 90, outside: true },
  questsIf: [[T.Property, (quest) => forIncome(quest) && group.opacity < 32]],
  badge: [
    [R.StrategyShow, null, F.GameStrategy],
    [R.SevenDayLoginCanReceiveReward, null, F.SevenDaysLogin],
    ...(isWeChat() ? wechatBadges() : []),
  ],
});

const MansionUIBtn_SevenDayLogin = (unfold: () => void): Entry => ({
  node: 'btn_qiridenglu',
  feature: F.SevenDaysLogin,
  open: () => pages.sevenDayLogin.open(),
  badge: [[R.SevenDayLoginCanReceiveReward, null, F.SevenDaysLogin]],
  // Phase 1 of the flight unfolds the group and phase 2 opens the page. The state is asked at
  // phase 2 and not at the start, because it may have changed during the flight.
  arrival: (button) =>
    showFlyButton(button, captionOf(F.SevenDaysLogin, '七日登录'), (phase) => {
      if (phase === 1) unfold();
      if (phase === 2 && ButtonActiveUtils.sevenDayLoginState()) pages.sevenDayLogin.open();
    }),
  more(button) {
    // It only switches off: when the state is true, `||` stops and `active` stays as it was, so a
    // button hidden for another reason is not brought back.
    const hide = (): void => void (ButtonActiveUtils.sevenDayLoginState() || (button.active = false));
    follow(button, hide, [ActivityMgr, E_ActivityMgr.LOGIN_ACTIVITY]);
  },
});

const MansionUIBtn_GameZone: Entry = inWeChat({
  node: 'btn_game_zone',
  feature: F.WeChatGameZone,
  open: () => pages.gameZone.open(),
  badge: zone,
  isBadgeGated: true,
  arrival: SDGameZone.watchVisits,
});

const MansionUIBtn_Invite: Entry = inWeChat({
  node: 'btn_invite',
  feature: F.InviteFriend,
  open: () => pages.inviteFriends.open(),
  badge: [[R.FriendInvitingReward]],
  // Undoes the true that `more` sets while the feature is locked.
  arrival: () => void (RedPointUtils.isShowToday_FriendInviting = false),
  more() {
    // The mark becomes true while the feature is locked, or when the text stored for this player
    // equals the start of today. Once it is unlocked, a day stored yesterday or nothing stored
    // gives false.
    const visited = Loader.getLocalStorage(`today_open_WndFriendInvitingGift_${MyServer.sdPlayer.playerId}`);
    const today = TimerUtils.getDayZeroTime(ITimer.getFrameTime());
    RedPointUtils.isShowToday_FriendInviting = !isUnlocked(F.InviteFriend) || visited === `${today}`;
  },
});

const MansionUIBtn_Collect: Entry = inWeChat({
  node: 'btn_collect',
  feature: F.WeChatCollect,
  open: () => pages.collect.open(),
  badge: [[R.CollectReward]],
  isBadgeGated: true,
  arrival: () => assign(RedPointUtils, { isShowFirstOpen_CollectSaveToDesk: true, isShowFirstOpen_CollectAddToMyMiniGame: true }),
  more(button) {
    // Both actions need a log above 0; with only one of them done the button stays.
    const isDone = (): boolean => [1, 2].every((action) => MyServer.sdPlayer.wechatMgr.getActionRewardLog(action) > 0);
    follow(button, () => isDone() && (button.active = false), WechatMgr.TOTAL_EVENT_ID);
  },
});

const MansionUIBtn_GameStrategy = (group: SceneNode, unfold: () => void): Entry => ({
  node: 'btn_gs',
  feature: F.GameStrategy,
  arrival: unfold,
  open: openStrategy,
  badge: [[R.StrategyShow, null, F.GameStrategy]],
  hand: { angle: 270, outside: true },
  questsIf: [[T.Property, (quest) => forIncome(quest) && group.opacity >= 32]],
});

const MansionUIBtn_GroupShare: Entry = {
  node: 'btn_share',
  open: () => pages.groupShare.open(),
  more(button) {
    // Platform and feature are asked anew at each event, because this entry names no `feature`.
    const show = (): void => void (button.active = isWeChat() && isUnlocked(F.WeChatGroupShare));
    IAsync.on(E_AsyncEvent.UpdateGroupShareState, button, show);
    show();
  },
};

/** `unfold` shows the group, for what has just come into it. */
export const welfareEntries = (group: SceneNode, unfold: () => void): readonly Entry[] => [
  MansionUIBtn_FuLi(group),
  MansionUIBtn_SevenDayLogin(unfold),
  MansionUIBtn_GameZone,
  MansionUIBtn_Invite,
  MansionUIBtn_Collect,
  MansionUIBtn_GameStrategy(group, unfold),
  MansionUIBtn_GroupShare,
];

/**
 * `null` fills the place of the argument so that the feature comes third:
 * `[R.WeChatGameZoneDaily]` becomes `[R.WeChatGameZoneDaily, null, F.WeChatGameZone]`. It runs
 * only when the entries are built, so it may stand below its user.
 */
const wechatBadges = (): RedPointCondition[] => [
  [R.CollectReward, null, F.WeChatCollect],
  ...zone.map(([kind]) => [kind, null, F.WeChatGameZone] as const),
  [R.FriendInvitingReward, null, F.InviteFriend],
];

function openStrategy(): void {
  // The quest is read before the page opens and the guide is given up, so one answer decides both
  // steps. Only a hint about income ends here; a hint for another quest goes on.
  const { quest } = GuideWeak;
  const isAsked = quest?.questType === T.Property && forIncome(quest);
  pages.strategy.open(isAsked ? E_WndGameStrategy.improve_profit : undefined);
  if (isAsked) GuideWeak.giveUp();
}
