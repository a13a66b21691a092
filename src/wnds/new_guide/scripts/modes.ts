// Ways to the battle modes and to the games of the halls.
import { IAsync } from '../../../api/event/IAsync';
import { ITimer } from '../../../api/timer/ITimer';
import { CDDevice } from '../../../data/excel';
import type { Player } from '../../../data/struct';
import {
  E_AsyncEvent,
  E_BIZVenueType,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_Short_2,
  E_ResId,
  E_ServerActivityType,
  E_TaskType,
} from '../../../shared/enums';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { pages } from '../../utils/pages';
import { isInHall, toEnter } from '../aids';
import { lesson } from '../lessons';
import { hasDone, hasEnergy, hasReached, isHome, isUnlocked } from '../moments';
import { type Act, end, inOrder, press, tip, tips } from '../stages';

// ---- from the mansion into a battle mode ----

/** The button of the battles shows what is new there. */
const announce =
  (mode: string): Act =>
  (s) => {
    // Listening begins before the dispatch below; an animation that reported its end at once would
    // otherwise be missed. Reports about other modes are ignored.
    IAsync.on(E_AsyncEvent.GuideTip_EnterBattleEntrance_AniPlayOver, s, (played) => {
      // The player may be elsewhere by then.
      if (played === mode) s.until(isHome, s.next);
    });
    s.wait();
    IAsync.dispatch(E_AsyncEvent.GuideTip_EnterBattleEntrance, mode);
  };

/**
 * What one battle mode has to supply; lead turns it into a lesson.
 */
interface Way {
  /** The mode's name among the buttons of the battles. */
  readonly mode: string;
  /**
   * Must be unlocked in addition to VsBattle, which lead checks for each mode.
   */
  readonly feature: E_GameFeature;
  /** The main quest from which on it is worth its time: the lesson ends in a battle of some minutes. */
  readonly from?: number;
  /**
   * Becomes the lesson's done, so it has to be read from lasting player data.
   */
  hasPlayed(player: Player): boolean;
  /**
   * What the player needs at this moment, such as a ticket or energy; asked last, after place,
   * unlocks and quest.
   */
  canPlay(player: Player): boolean;
  /** From the page of all battles on. */
  readonly acts: readonly Act[];
}

/**
 * Puts the announcement and the press on the battle entrance before the mode's own acts, and the
 * end after them. Monster invasion with its two acts thus has five stages. A mode without `from`
 * gets 0, which skips the quest check.
 */
const lead = (step: E_Guide_Short_2, { mode, feature, from = 0, hasPlayed, canPlay, acts }: Way): void =>
  lesson(E_Guide_Main.Short_2, step, {
    done: hasPlayed,
    ready: (player) =>
      isHome() && isUnlocked(E_GameFeature.VsBattle) && isUnlocked(feature) && (!from || hasReached(player, from)) && canPlay(player),
    stages: inOrder([announce(mode), press('enter_battle_entrance'), ...acts, end]),
  });
/**
 * Called with a ticket it returns the test that canPlay needs; one ticket is enough.
 */
const hasTicket = (ticket: E_ResId) => (player: Player) => player.getRes(ticket) > 0;
/**
 * Without activity info the end time is 0, so the season counts as over.
 */
const isInSeason = ({ activityMgr }: Player): boolean =>
  ITimer.getServerTime() < (activityMgr.getActivityInfo(E_ServerActivityType.BattleKing)?.endTime ?? 0);

lead(E_Guide_Short_2.Battle_Entrance_MonsterInvasion, {
  mode: 'monster_invasion',
  feature: E_GameFeature.MonsterInvade,
  from: 8011,
  hasPlayed: (player) => hasDone(player, E_TaskType.MonsterInvadeCount),
  canPlay: hasTicket(E_ResId.MonsterInvade),
  acts: [press('enter_monster_invade'), press('monster_invade_start_fight')],
});
// At least one hero is required because the third act has the player select one; without any the
// lesson would stop there.
lead(E_Guide_Short_2.Battle_Entrance_DungeonUniverse, {
  mode: 'tower_battle',
  feature: E_GameFeature.TowerBattle,
  from: 200002,
  hasPlayed: ({ battleMgr }) => battleMgr.challengeMgr.challengePassLog.size() > 0,
  canPlay: ({ heroMgr }) => heroMgr.hero.size() > 0,
  acts: [
    press('enter_tower_battle'),
    press('enter_tower_battle_sel_hero'),
    press('tower_battle_sel_hero'),
    press('enter_tower_battle_start_fight'),
  ],
});
// Has no `from`, so the unlocks, energy and being at home decide when it comes.
lead(E_Guide_Short_2.Battle_Entrance_TimeSpaceRelics, {
  mode: 'time_space_relics',
  feature: E_GameFeature.TimeSpaceRelics,
  hasPlayed: ({ battleMgr }) => battleMgr.timeSpaceRelics.level > 0,
  canPlay: hasEnergy,
  acts: [press('enter_time_space_relics'), press('enter_time_space_relics_battle')],
});
lead(E_Guide_Short_2.Battle_Entrance_BattleKing, {
  mode: 'battle_king',
  feature: E_GameFeature.BattleKing,
  hasPlayed: (player) => hasDone(player, E_TaskType.BattleKingGameCount),
  // Three conditions together: the page's window must be there, a match ticket in hand, and the
  // season still running. The season can still end between this check and the press, which is why
  // the first act looks at the answer to the click.
  canPlay: (player) => !!pages.battleKing.wnd && hasTicket(E_ResId.BattleKingMatch)(player) && isInSeason(player),
  acts: [
    // Between two seasons it is closed; then the lesson comes again.
    (s) => s.light('enter_battle_king').clicked('enter_battle_king', (isOpen) => (isOpen ? s.next() : s.leave())),
    ...tips(470001, 470002, 470003),
    press('battle_king_start_fight'),
  ],
});
lead(E_Guide_Short_2.Battle_Entrance_Dominator, {
  mode: 'dominator',
  feature: E_GameFeature.DominatorChallenge,
  from: 200060,
  hasPlayed: (player) => hasDone(player, E_TaskType.EnergyChallengeCount),
  canPlay: hasTicket(E_ResId.DominatorTest),
  acts: [
    press('enter_dominator'),
    // A battle that was broken off is offered first.
    (s) => {
      // This button is only listened for, while press lights the other one. Both belong to the
      // same stage, so the player may take either.
      s.clicked('enter_dominator_battle_pass');
      press('enter_dominator_battle')(s);
    },
  ],
});

// ---- the games of the halls ----

const teachGame = (step: E_Guide_Short_2, tipId: number, hall: E_BIZVenueType): void =>
  lesson(E_Guide_Main.Short_2, step, {
    // Inside the right hall the lesson may begin at once. Elsewhere the player must be at home
    // with no venue page on top, so nobody is called out of another hall.
    ready(player) {
      if (!isInHall(hall) && (pages.venue.isOnTop() || !isHome())) return false;
      const built = player.business.getVenue(hall)?.getDeviceValues() ?? [];
      // At least one device must be there that is not unlocked by default, so a hall with just its
      // first equipment does not qualify. A venue that is not found gives an empty list and thus
      // false, and a device without data does not count.
      return built.some((device) => CDDevice.getData(device.id)?.isDefaultUnlock === 0) && SDVenue.isGameOpen(player, hall);
    },
    stages: inOrder([tip(tipId), toEnter(hall), press('to_play_venue_small_game'), end]),
  });
teachGame(E_Guide_Short_2.ToPlay_VenueSmallGame_Gravity, 430001, E_BIZVenueType.GravityChamber);
teachGame(E_Guide_Short_2.ToPlay_VenueSmallGame_Ability, 440001, E_BIZVenueType.AbilityChamber);
teachGame(E_Guide_Short_2.ToPlay_VenueSmallGame_Bathroom, 450001, E_BIZVenueType.Bathroom);
teachGame(E_Guide_Short_2.ToPlay_VenueSmallGame_Therapy, 460001, E_BIZVenueType.TherapyRoom);
