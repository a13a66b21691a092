// Ways to the battle modes and to the games of the halls, the dominator's battle, the business rank, the club.
import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import { CDCustomer, CDDevice, CDMainQuest } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import {
  E_AsyncEvent,
  E_BIZCustomerType,
  E_BIZVenueType,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_Short_2,
  E_ResId,
  E_ServerActivityType,
  E_TaskType,
} from '../../../shared/enums';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDFeature } from '../../../shared/server_data/SDFeature';
import { SDTask } from '../../../shared/server_data/SDTask';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { BDWorld } from '../../battle/data/BDWorld';
import { battleWindows } from '../../battle/data/slots';
import { battlePause } from '../../battle/lessonAids';
import { pages } from '../../utils/pages';
import { isInHall, toEnter } from '../aids';
import { isNodeShown } from '../guideNodes';
import { guideFacts } from '../lessonHooks';
import { type Lesson, lesson, SOON_MS } from '../lessons';
import { hasDone, hasEnergy, hasQuest, isHome, isOnTop, isUnlocked } from '../moments';
import { type Act, end, inOrder, line, press, show, slowTip, tip, tips, toMansion, unless, ZONE } from '../stages';

const step = E_Guide_Short_2;
const teach = (number: E_Guide_Short_2, made: Lesson): void => lesson(E_Guide_Main.Short_2, number, made);

// ---- from the mansion into a battle mode ----

/** The button of the battles shows what is new there. */
const announce =
  (mode: string): Act =>
  (s) => {
    IAsync.on(E_AsyncEvent.GuideTip_EnterBattleEntrance_AniPlayOver, s, (played) => {
      if (played === mode) s.next();
    });
    s.wait();
    IAsync.dispatch(E_AsyncEvent.GuideTip_EnterBattleEntrance, mode);
  };

const lead = (
  number: E_Guide_Short_2,
  mode: string,
  feature: E_GameFeature,
  played: (player: Player) => boolean,
  canPlay: (player: Player) => boolean,
  acts: readonly Act[],
): void =>
  teach(number, {
    done: played,
    ready: (player) => isHome() && isUnlocked(E_GameFeature.VsBattle) && isUnlocked(feature) && canPlay(player),
    stages: inOrder([announce(mode), press('enter_battle_entrance'), ...acts, end]),
  });
const hasTicket = (ticket: E_ResId) => (player: Player) => player.getRes(ticket) > 0;
const isInSeason = ({ activityMgr }: Player): boolean =>
  ITimer.getServerTime() < (activityMgr.getActivityInfo(E_ServerActivityType.BattleKing)?.endTime ?? 0);
const through = (...names: readonly string[]): Act[] => names.map((name) => press(name));

lead(
  step.Battle_Entrance_MonsterInvasion,
  'monster_invasion',
  E_GameFeature.MonsterInvade,
  (player) => hasDone(player, E_TaskType.MonsterInvadeCount),
  hasTicket(E_ResId.MonsterInvade),
  through('enter_monster_invade', 'monster_invade_start_fight'),
);
lead(
  step.Battle_Entrance_DungeonUniverse,
  'tower_battle',
  E_GameFeature.TowerBattle,
  ({ battleMgr }) => battleMgr.challengeMgr.challengePassLog.size() > 0,
  ({ heroMgr }) => heroMgr.hero.size() > 0,
  through('enter_tower_battle', 'enter_tower_battle_sel_hero', 'tower_battle_sel_hero', 'enter_tower_battle_start_fight'),
);
lead(
  step.Battle_Entrance_TimeSpaceRelics,
  'time_space_relics',
  E_GameFeature.TimeSpaceRelics,
  ({ battleMgr }) => battleMgr.timeSpaceRelics.level > 0,
  hasEnergy,
  through('enter_time_space_relics', 'enter_time_space_relics_battle'),
);
lead(
  step.Battle_Entrance_BattleKing,
  'battle_king',
  E_GameFeature.BattleKing,
  (player) => hasDone(player, E_TaskType.BattleKingGameCount),
  (player) => !!pages.battleKing.wnd && hasTicket(E_ResId.BattleKingMatch)(player) && isInSeason(player),
  [
    // Between two seasons it is closed; then the lesson comes again.
    (s) => s.light('enter_battle_king').clicked('enter_battle_king', (isOpen) => (isOpen ? s.next() : s.leave())),
    ...tips(470001, 470002, 470003),
    press('battle_king_start_fight'),
  ],
);
lead(
  step.Battle_Entrance_Dominator,
  'dominator',
  E_GameFeature.DominatorChallenge,
  (player) => hasDone(player, E_TaskType.EnergyChallengeCount),
  hasTicket(E_ResId.DominatorTest),
  [
    press('enter_dominator'),
    // A battle that was broken off is offered first.
    (s) => {
      s.clicked('enter_dominator_battle_pass');
      press('enter_dominator_battle')(s);
    },
  ],
);

// ---- the dominator ----

const PICKS = 3;
const buffs = battlePause('battle_show_buff_zone');
let battle = 0;

teach(step.Dominator_Battle_Select_Buff, {
  ready: () => isNodeShown('dominator_ready_select_skill'),
  stages: inOrder([
    show('dominator_ready_show_select_skill_zone', 490003, ZONE),
    (s) =>
      s
        .light('dominator_ready_select_skill')
        .clicked('dominator_ready_select_skill', (picked) => (Number(picked) >= PICKS ? s.next() : s.again())),
    tip(490004),
    press('dominator_ready_enter_battle'),
    // Whoever begins another battle at once doesn't wait for this one.
    (s) => {
      battle = 0;
      const isRunning = (): boolean => {
        const world = BDWorld.runningWorld;
        battle ||= world?.uniqId ?? 0;
        return !!world && (world.uniqId !== battle || world.gameTime > 888);
      };
      s.until(isRunning, () => (BDWorld.runningWorld?.uniqId === battle && isNodeShown('battle_show_buff_zone') ? s.next() : s.goTo(7)));
    },
    (s) =>
      s.light('battle_show_buff_zone', {}, undefined, () => {
        buffs.hold();
        slowTip(490005, SOON_MS)(s);
      }),
    end,
  ]),
  end: buffs.free,
});

const boss = battlePause('nextDominator_Battle_Tip_Boss');
/** Later nobody looks at it any more. */
const NEWS_MS = 1000;

teach(step.Dominator_Battle_Tip_Boss, {
  ready() {
    const world = BDWorld.runningWorld;
    const { worldId, time } = guideFacts.bossShown;
    return !!world && isOnTop(battleWindows.WndDominatorBattle) && world.uniqId === worldId && world.gameTime - time < NEWS_MS;
  },
  stages: inOrder([
    (s) => {
      boss.hold();
      slowTip(490006, SOON_MS)(s);
    },
    end,
  ]),
  end: boss.free,
});

teach(step.Dominator_Battle_GameOver, {
  ready: () => pages.dominatorResult.isOnTop(),
  stages: inOrder([tip(490007), end]),
});

// ---- the games of the halls ----

const teachGame = (number: E_Guide_Short_2, id: number, hall: E_BIZVenueType): void =>
  teach(number, {
    ready(player) {
      if (!isInHall(hall) && (pages.venue.isOnTop() || !isHome())) return false;
      const built = player.business.getVenue(hall)?.getDeviceValues() ?? [];
      return built.some((device) => CDDevice.getData(device.id)?.isDefaultUnlock === 0) && SDVenue.isGameOpen(player, hall);
    },
    stages: inOrder([tip(id), toEnter(hall), press('to_play_venue_small_game'), end]),
  });
teachGame(step.ToPlay_VenueSmallGame_Gravity, 430001, E_BIZVenueType.GravityChamber);
teachGame(step.ToPlay_VenueSmallGame_Ability, 440001, E_BIZVenueType.AbilityChamber);
teachGame(step.ToPlay_VenueSmallGame_Bathroom, 450001, E_BIZVenueType.Bathroom);
teachGame(step.ToPlay_VenueSmallGame_Therapy, 460001, E_BIZVenueType.TherapyRoom);

// ---- a customer ----

const { Zhanzhao } = E_BIZCustomerType;

teach(step.Customer_Skill_Show, {
  ready: (player) =>
    pages.customerBook.isOnTop() &&
    !!player.business.customerMgr.getTypeInfo(Zhanzhao) &&
    !!CDCustomer.getData(Zhanzhao)?.giftItem.some((id) => player.getRes(id) > 0),
  stages: inOrder([
    press('guide_customer_to_click_customer', { param: Zhanzhao }),
    show('guide_customer_show_skill_zone', 500001, ZONE),
    // The first gift may be chosen already.
    (s) => {
      s.clicked('guide_customer_send_gift');
      s.light('guide_customer_send_gift', {}, undefined, (_node, isChosen) => (isChosen ? s.next() : s.tip(500002)));
    },
    press('send_gift_to_customer'),
    end,
  ]),
});

// ---- the business rank ----

const rankQuest = (): number =>
  CDMainQuest.dataMap.getValues().find(({ questType }) => questType === E_TaskType.BusinessLevel)?.questId ?? 0;
const hasPassedRankQuest = (player: Player): boolean => (SDFeature.getQuestDistance(player, rankQuest()) ?? 0) < 0;

/** The quest before it is done, and its reward waits. */
function isRankNext(player: Player): boolean {
  const [current] = player.taskMgr.getMainTaskKeys();
  const target = CDMainQuest.getData(current)?.target ?? Infinity;
  return SDFeature.getQuestDistance(player, rankQuest()) === 1 && SDTask.getMainTaskProcess(player, current) >= target;
}
const isRankCurrent = (player: Player): boolean => isHome() && hasQuest(player, E_TaskType.BusinessLevel);

teach(step.RecvMainTaskRewardForBusinessRank, {
  done: (player) => hasPassedRankQuest(player) || hasQuest(player, E_TaskType.BusinessLevel),
  ready: (player) => isHome() && isRankNext(player),
  stages: inOrder([toMansion, (s) => s.light('guide_goto_click_main_task').told('guide_goto_click_main_task', s.next), end]),
});

teach(step.BusinessRankOpen, {
  done: hasPassedRankQuest,
  ready: isRankCurrent,
  stages: inOrder([
    press('enter_business_rank'),
    show('show_business_rank_level', 800001),
    show('show_business_rank_add', 800002),
    press('btn_business_level'),
    show('business_rank_levelup_condition_list', 800003, ZONE),
    tip(800004),
    end,
  ]),
});

const isRating = (): boolean => isNodeShown('btn_business_rank_levelup');
teach(step.BusinessRankLevelUp, {
  done: hasPassedRankQuest,
  ready: (player) => (isHome() || isRating()) && hasQuest(player, E_TaskType.BusinessLevel) && SDBusiness.isCanLevelUp(player),
  stages: inOrder([
    line(300001),
    unless(isRating, press('enter_business_rank')),
    unless(isRating, press('btn_business_level')),
    show('show_business_rank_update', 700001),
    show('business_rank_levelup_condition_list', 700002),
    (s) => s.light('btn_business_rank_levelup', {}, undefined, () => s.tip(700003)).told('btn_business_rank_levelup', s.next),
    end,
  ]),
});

// ---- club and draws ----

teach(step.GuildOpen, {
  done: ({ guildMgr }) => !!guildMgr.guildId,
  ready: () => isHome() && isUnlocked(E_GameFeature.Guild),
  stages: inOrder([press('enter_guild', { tip: 1000001 }), end]),
});

const TEN = 10;

teach(step.DrawCardInNormal, {
  done: () => isUnlocked(E_GameFeature.RecruitmentWeapon),
  ready: (player) => pages.draw.isOnTop() && player.getRes(E_ResId.DrawCoupon) >= TEN,
  stages: inOrder([
    (s) =>
      s
        .light('recruit_tenth')
        .clicked('recruit_tenth', () => {})
        .told('recruit_tenth_result', s.next),
    end,
  ]),
});
