// Along the lower edge, and what stands beside the way into the battles.
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { CDVenue } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Business, E_Business } from '../../../data/struct';
import { Align, animate, SceneNode, Sprite } from '../../../engine';
import {
  E_AsyncEvent,
  E_BIZVenueType,
  E_CardPoolType,
  E_ClientWeakGuide,
  E_GameFeature,
  E_RedPointType,
  E_ResId,
  E_ServerActivityType,
  E_SyncEvent,
  E_TaskCategory,
  E_TaskType,
} from '../../../shared/enums';
import { canDraw } from '../../activity/entries';
import { WndTrans } from '../../com/WndTrans';
import { HeroEquipUtils } from '../../hero/equipment/HeroEquipUtils';
import { WndHeroShareMain } from '../../hero/WndHeroShareMain';
import { follow } from '../../kit/follow';
import { GuideLight } from '../../new_guide/GuideLight';
import { WndMixTask } from '../../task/WndMixTask';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { pages } from '../../utils/pages';
import { RedPointUtils } from '../../utils/RedPointUtils';
import type { RedPointCondition } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';
import type { Entry } from '../entry';
import { showFlyButton } from '../flyIn';

const F = E_GameFeature;
const R = E_RedPointType;
const S = E_ServerActivityType;
const T = E_TaskType;
const { Street } = E_BIZVenueType;

/**
 * Both ends count, and each id between them is taken for a chest, so no other resource may be
 * numbered inside that range.
 */
const isChest = (id: number): boolean => id >= E_ResId.Chest1 && id <= E_ResId.Chest5;

/**
 * Quests for using up a resource are shared out by what is used: chests lead here, usable items to
 * the backpack in the menu.
 */
const MansionUIBtn_Battle: Entry = {
  node: 'battle',
  feature: F.Exploration,
  arrival: '踢馆',
  open: openBattle,
  lesson: 'enter_battle',
  isBadgeGated: true,
  badge: [
    [R.hangOutRewardIsFull],
    [R.chapterRewardCanReceive],
    [R.chestCanOpen],
    [R.chestCanReceivePointReward],
    [R.QuickHangupCanShare],
    [R.QuickHangupCanWatchAd],
    [R.BattleFormationCanUnlock],
    [R.MeetingStarCanReceive],
    [R.MeetingStarCanSend],
  ],
  quests: [T.PassAutoLevel, T.PassBossLevel, T.AfkRewardCount, T.RecvPassBossReward, T.FastAutoBattle, T.OnBattleTeamHeroCount],
  questsIf: [[T.UseResCount, ({ param }) => isChest(param[0])]],
};

/**
 * `flatMap` makes four conditions of the two pools, a pair for each. `as const` keeps them tuples;
 * without it TypeScript would widen them to arrays and lose which place holds the kind and which
 * the argument.
 */
const MansionUIBtn_AllActivity: Entry = {
  node: 'activity',
  feature: F.AllActivity,
  arrival: '精彩活动',
  isSale: true,
  open: () => pages.activities.open(),
  badge: [
    [R.AccumulatedRecharge_Amount, null, F.AccumulatedRecharge],
    [R.AccumulatedRecharge_Day, null, F.AccumulatedRecharge],
    [R.AccumulatedRecharge_DayEach, null, F.AccumulatedRecharge],
    ...[E_CardPoolType.FeastHero, E_CardPoolType.FeastWeapon].flatMap((pool) => [
      [R.DrawPartyActiveTask, pool] as const,
      [R.DrawPartyActivityTask, pool] as const,
    ]),
    [R.LotteryOpenReward],
    [R.LotteryLuckyMan],
    [R.LotteryGetNewPoem],
    [R.LotteryOpenShow],
    [R.RelicGoodsDailyClick],
    [R.RelicGoodsFreeGift],
    [R.RelicGoodsPassportReward],
    [R.RelicGoodsTaskReward],
    [R.TimeTreasureDailyRed],
    [R.TimeTreasureAchieveReward],
    [R.TimeTreasureTaskReward],
    canDraw(S.HeroEquipDraw, E_ResId.HeroEquipCoupon, 1, F.TimeTreasure),
    [R.PermanentLimitGiftFree],
    [R.LimitTimeTaskReceive],
    [R.GameBingoReward, null, F.GameBingo],
    [R.GameBingoTask, null, F.GameBingo],
    canDraw(S.LuckyWheel, E_ResId.LuckyWheelCoupon, 1),
  ],
  // The listener replies through the first place of the array it is given. `activeInHierarchy` is
  // false also when a parent is hidden, which `active` alone would miss.
  more(button) {
    GameItemUtils.showBtnLightOut(NodeUtils.need(button, 'icon'));
    // Posters for activities open only over it.
    ISync.on(E_SyncEvent.MansionActivityBtnVisible, button, (answer) => void (answer[0] = button.activeInHierarchy));
  },
};

/**
 * Neither feature nor arrival is named: `updateStreetBtn` decides when the button is seen.
 */
const MansionUIBtn_Street: Entry = {
  node: 'btn_street_enter',
  open: enterStreet,
  lesson: 'enter_street',
  hand: { outside: true },
  more: updateStreetBtn,
  badge: [[R.streetBusinessCanSet], [R.streetBusinessAfter30min], [R.BuildingCanReceiveProfit]],
  quests: [
    T.UnlockBuilding,
    T.BuildingWork,
    T.RecvBuildingAccreditIncome,
    T.StreetStrategy,
    T.BuildingAccredit,
    T.BuildingLevel,
    T.BuildingTotalLevel,
  ],
  // To the coins that lie there.
  questsIf: [[T.GetResCount, ({ param }) => param[1] === E_BIZVenueType.Street]],
};

/**
 * A client guide shares the list with the quest types. The minus sign keeps them apart: a guide
 * numbered 5 would be entered as -5 and not meet quest type 5.
 */
const MansionUIBtn_Player: Entry = {
  node: 'guanzhu',
  feature: F.Player,
  arrival: '馆长',
  open: () => pages.playerMain.open(),
  lesson: 'enter_player',
  isBadgeGated: true,
  badge: [
    [R.weaponCanUpgrade, null, F.WeaponFeature],
    [R.weaponCanStrengthen, null, F.WeaponFeature],
    [R.venueCanAccreditHero],
    [R.buildingCanAccreditHero],
    [R.BreakthroughKeyCanBreakthrough, null, F.OtherGymFeature],
    [R.PlayerSkinCanReplace, null, F.PlayerSkin],
  ],
  hand: { angle: 270, outside: true },
  quests: [
    T.Dimension,
    T.AllDimension,
    T.TypeXDimension,
    T.TalentLevelUpCount,
    T.TalentSkillCount,
    T.EquipmentWeapon,
    T.WeaponLevel,
    T.WeaponMaxLevel,
    T.WeaponEvolveCount,
    T.WeaponEvolveLevel,
    T.WeaponForgingCount,
    -E_ClientWeakGuide.ReplacePlayerSkin,
  ],
};

const MansionUIBtn_Daily: Entry = {
  node: 'daily',
  feature: F.MainQuest,
  arrival: '任务',
  open: () => WndMixTask.open(),
  isBadgeGated: true,
  quests: [T.RecvDayTaskReward],
  badge: [
    [R.taskCanReceiveReward, { taskType: E_TaskCategory.Daily }],
    [R.taskCanReceiveReward, { taskType: E_TaskCategory.Achievement }],
    [R.DailyLoginTip, 'Daily_Show_Red_'],
  ],
};

/**
 * The last badge is a function instead of a kind. It is read from `HeroEquipUtils` while this
 * module loads, so that class must be ready by then; an import cycle could break this.
 */
const MansionUIBtn_Hero: Entry = {
  node: 'yingxiong',
  feature: F.Hero,
  arrival: '格斗家',
  open: () => WndHeroShareMain.open(),
  lesson: 'enter_hero',
  isBadgeGated: true,
  badge: [
    [R.heroCanUpgrade],
    [R.startingHeroCanActivate],
    [R.heroRosterPoint],
    [R.heroRosterCanReceiveChest],
    [R.heroCanIncreaseStar],
    [R.StartingTeamCanUpgrade],
    [R.HeroEquip_WearEquipCanStrengthen],
    [HeroEquipUtils.canTeamWearBetter],
  ],
  quests: [
    T.HeroLevelCountByHeroCount,
    T.HeroStar,
    T.HeroStarLevelUpCount,
    T.HeroLevelUpCount,
    T.HeroMaxLevel,
    T.HeroLevel,
    T.HeroEquipLevelCount,
    T.HeroEquipSynthesisQualityCount,
    T.HeroEquipQuenchQualityCount,
    T.HeroEquipRecastQualityCount,
    T.StartTeamHeroCount,
  ],
};

const MansionUIBtn_Collection: Entry = {
  node: 'collection',
  feature: F.CustomerCollection,
  arrival: '顾客',
  open: () => pages.customerBook.open(),
  isBadgeGated: true,
  badge: [[R.CustomerCanReceiveIncreaseReward], [R.CustomerIntervalRewardCanReceive]],
  quests: [T.AnyCustomerFavorLevel, T.CustomerFavorLevel, T.SendCustomerGiftCount, T.CustomerLevelUpCount, T.AnyCustomerFavorAdd],
};

const MansionUIBtn_Events: Entry = {
  node: 'events',
  feature: F.Event,
  arrival: '万事屋',
  open: () => pages.events.open(),
  lesson: 'enter_events',
  isBadgeGated: true,
  badge: [[R.eventsRewardCanReceive], [R.eventsRoomCanUpgrade], [R.eventsAgentCanReceiveReward]],
  quests: [T.DealEventTotalCount],
};

/**
 * `openModes` and `presentModes` are hoisted and can be named here, but the constants they use
 * stand further down, so neither may be called before the module has loaded.
 */
const MansionUIBtn_Entrance: Entry = {
  node: 'duizhan',
  feature: F.VsBattle,
  arrival: '对战',
  open: openModes,
  lesson: 'enter_battle_entrance',
  isBadgeGated: true,
  badge: [
    [R.DungeonUniverseCanReceiveReward],
    [R.BattleEntranceDailyShow],
    [R.reachedRes, { resId: E_ResId.MonsterInvade, needNum: 1 }, F.MonsterInvade],
    [R.reachedRes, { resId: E_ResId.PVPChallenge, needNum: 1 }, F.PVP],
    [R.DungeonUniverseDailyShow, null, F.TowerBattle],
    [R.TimeExtremeCanBattle, null, F.TimeExtreme],
    [R.reachedRes, { resId: E_ResId.DominatorTest, needNum: 1 }, F.DominatorChallenge],
    [R.TimeSpaceRelicsCanRecvReward, null, F.TimeSpaceRelics],
    [R.BattleKingCanRecvReward, null, F.BattleKing],
    [R.BattleKingCanFight, null, F.BattleKing],
  ],
  quests: [
    T.ChallengeLevelCount,
    T.MonsterInvadeCount,
    T.PVPCount,
    T.PVPWinCount,
    T.EnergyChallengeCount,
    T.ChickenGameCount,
    T.TimeSpaceRelicsCount,
    T.BattleKingGameCount,
  ],
  more: presentModes,
};

/**
 * Kept out of the button's own list, where each condition would be asked without regard to the
 * guild. The badge hands them to `isShow` together, and only after `guildId` has been found.
 */
const IN_GUILD: readonly RedPointCondition[] = [
  [R.GuildCanCooperate],
  [R.GuildTaskRewardCanReceive],
  [R.GuildTaskProgressReward],
  [R.GuildNeedCheckApply],
  [R.GuildRedPacketCanReceive],
  [R.GuildRedPacketCanSend],
  [R.GuildStoreOpen],
  [R.GuildCanPublishWish],
  [R.GuildCanReceiveWish],
];

const MansionUIBtn_Guild: Entry = {
  node: 'guild',
  feature: F.Guild,
  arrival: '俱乐部',
  isSale: true,
  open: () => pages.guild.open(),
  lesson: 'enter_guild',
  isBadgeGated: true,
  // Without a guild nothing can be done about any of them.
  badge: [[() => !!MyServer.sdPlayer.guildMgr.guildId && RedPointUtils.isShow(IN_GUILD)]],
};

export const mainEntries: readonly Entry[] = [
  MansionUIBtn_Battle,
  MansionUIBtn_AllActivity,
  MansionUIBtn_Street,
  MansionUIBtn_Player,
  MansionUIBtn_Daily,
  MansionUIBtn_Hero,
  MansionUIBtn_Collection,
  MansionUIBtn_Events,
  MansionUIBtn_Entrance,
  MansionUIBtn_Guild,
];

/** Without a server there is no campaign to show: the next boss is fought at once, unless a lesson leads through it. */
function openBattle(): void {
  // Both conditions are needed for the direct fight: with `UnUseServer` set but the lesson waiting
  // for `enter_battle`, the way still leads through `JumpPageUtils`. Because of `?.` the tap does
  // nothing while no `enterBattle` is set.
  if (MyServer.UnUseServer && GuideLight.listenEventName !== 'enter_battle') pages.battle.open();
  else JumpPageUtils.enterBattle?.(undefined, 'home');
}

// ---- battle modes ----

/** Pictures of the modes that lessons present one after the other. */
const MODES: Readonly<Record<string, string>> = {
  monster_invasion: 'phzrq',
  tower_battle: 'yzslc',
  time_space_relics: 'skyj',
  battle_king: 'gdwdj',
  dominator: 'zzzky',
};
/**
 * Stands in when a loaded picture reports a width of 0, which would otherwise make its scale
 * infinite.
 */
const MODE_WIDTH = 678;

/** The badge rests until tomorrow. */
function openModes(): void {
  pages.battleEntrance.open();
  // Written only when it is not resting yet, so further visits during the rest leave the mark
  // alone.
  if (!seenMarks.battleEntrance.isResting) seenMarks.battleEntrance.restToday();
}

function presentModes(button: SceneNode): void {
  // Each event makes one run: create the picture, load it, let it fly, remove it and report back
  // with the same mode. A mode that is not in `MODES` is passed over without a report.
  IAsync.on(E_AsyncEvent.GuideTip_EnterBattleEntrance, button, (mode) => {
    const name = MODES[mode];
    if (!name) return;
    const picture = new SceneNode('mode');
    picture.add(Sprite);
    button.addChild(picture, 2);
    Loader.loadDynamicSprite(picture, `images/uis/battle/battle_entrance/e-${name}`, () => {
      // Fits the picture to the button: a width of 339 against 678 gives 0.5. The loaded size is
      // needed for this, hence the callback.
      picture.scale = button.width / (picture.width || MODE_WIDTH);
      picture.opacity = 1;
      // Registered before `showFlyButton`, so that it is listening when the flight starts. Other
      // nodes may fly as well, and for them the answer is false.
      IAsync.on(E_AsyncEvent.FeatureUnlockFlyNode, picture, (shown, copy) => {
        if (shown !== picture) return false;
        // It is shown in its own size.
        const { parent } = copy as SceneNode;
        // The copy undoes the scale of its parent: under 0.5 it gets 2, and together that is 1. A
        // missing parent or a scale of 0 counts as 1, which avoids dividing by zero.
        (copy as SceneNode).scale = 1 / (parent?.scale || 1);
        return true;
      });
      showFlyButton(picture, null, (phase) => {
        // Earlier phases are passed over. The picture is destroyed before the report, so a
        // listener that starts the next mode at once does so after the old picture has been given
        // up.
        if (phase < 2) return;
        picture.destroy();
        IAsync.dispatch(E_AsyncEvent.GuideTip_EnterBattleEntrance_AniPlayOver, mode);
      });
    });
  });
}

// ---- the street ----

const BOB_S = 0.68;
/** The button itself, its second part and all others. */
const BOBS = [8, 13.8, 6.18];

function enterStreet(): void {
  // The flag is shared through `ButtonActiveUtils` and must be cleared before the transition, or
  // the street could open with a value left from before.
  ButtonActiveUtils.fromHint = false;
  WndTrans.open((lift) => pages.street.open(lift), CDVenue.getData(Street)?.name);
}

function updateStreetBtn(button: SceneNode): void {
  // Hidden until `show` finds the venue. `show` itself never hides the button again.
  button.active = false;
  NodeUtils.need(button, 'hint_hero_task').active = false;
  const show = (): void => {
    if (MyServer.sdPlayer.business.getVenue(Street)) button.active = true;
  };
  follow(button, show, [Business, E_Business.VENUE]);
  // The button keeps its distance from the edge of a screen that changes its size.
  const align = button.get(Align);
  const [own, ...others] = BOBS;
  // The margin held by `Align` is moved here, not `y`. Without an `Align` only the children bob.
  if (align) animate(align, upAndDown({ bottom: own }, { bottom: -own }), { times: Infinity });
  // The first child is left out, so `i` 0 is the second child and gets 13.8. From `i` 1 on,
  // `Math.min` holds the index at 1, and the later children all get 6.18.
  for (const [i, part] of button.children.slice(1).entries()) {
    const y = others[Math.min(i, others.length - 1)];
    animate(part, upAndDown({ y }, { y: -y }), { times: Infinity });
  }
}

/**
 * The steps are relative and cancel each other: +8 in 0.68 s, then -8 in 0.68 s, back at the start
 * after 1.36 s. Unequal steps would let the parts drift away, since the callers repeat them
 * forever.
 */
const upAndDown = <Way>(up: Way, down: Way) => [
  { by: up, in: BOB_S },
  { by: down, in: BOB_S },
];
