// The battle king: a royale whose room lives on the client. The opponents are known at once, and only seem to come one by one.
import { IAsync } from '../../../api/event/IAsync';
import { MathUtils } from '../../../api/math/MathUtils';
import type { ValueOf } from '../../../api/net/kinds';
import { pause } from '../../../api/timer/until';
import { SortUtils } from '../../../api/utils/SortUtils';
import { MyServer } from '../../../data/MyServer';
import { E_BattleFormations, E_BattleType, E_ResId, E_ServerActivityType, E_TaskType } from '../../../shared/enums';
import { CEBattleKingLevel } from '../../../shared/excel_extend/arena';
import type { MatchPlayer as Snapshot } from '../../../shared/protocols/gameServer/royale';
import { Ladder } from '../royale/Ladder';

/**
 * Derived from the protocol's own definition, so a change to the protocol shows up here at compile
 * time.
 */
export type MatchPlayer = ValueOf<typeof Snapshot>;

export const Event_MyBattleKing_RankScoreUpdate = 'Event_MyBattleKing_RankScoreUpdate';
export const Event_MyBattleKing_PlayerJoin = 'Event_MyBattleKing_PlayerJoin';
export const Event_MyBattleKing_OpenBattle = 'Event_MyBattleKing_OpenBattle';
export const Event_MyBattleKing_StartBattle = 'Event_MyBattleKing_StartBattle';
export const Event_MyBattleKing_LeaveBattle = 'Event_MyBattleKing_LeaveBattle';
export const BATTLE_KING_WORLD_PAUSE_KEY = 'wait_battle_king_all_ready';

/**
 * Types the payloads for the event bus, so that dispatch and listener agree: a join carries the id
 * of who came, the opening carries nothing.
 */
declare module '../../../api/event/events' {
  interface GameEvents {
    [Event_MyBattleKing_PlayerJoin]: [playerId: string];
    [Event_MyBattleKing_OpenBattle]: [];
  }
}

/**
 * Adds the room of the current match to what Ladder keeps. The constants tell the shared royale
 * code which layouts, ticket, quest and events belong to this mode.
 */
class BattleKing extends Ladder {
  readonly layouts = 'ui/battle_king/battle_king';
  readonly season = E_ServerActivityType.BattleKing;
  readonly playType = E_BattleType.BattleKing;
  readonly formations = E_BattleFormations.BattleKing;
  readonly ticket = E_ResId.BattleKingMatch;
  readonly quest = E_TaskType.BattleKingGameCount;
  readonly scoreEvent = Event_MyBattleKing_RankScoreUpdate;
  readonly leaveEvent = Event_MyBattleKing_LeaveBattle;

  /** Those who are in the room, the player himself first. */
  opponentList: MatchPlayer[] = [];
  /**
   * Server time, set by the main window once the match reply has come.
   */
  startMatchTime = 0;

  get lineup(): readonly number[] {
    return MyServer.sdPlayer.pvpMgr.getPvpBattleKingHeroValues();
  }

  /**
   * A score that fits no row counts as level 1.
   */
  get myRankLevel(): number {
    return CEBattleKingLevel.getLevelByScore(this.score)?.level ?? 1;
  }

  /** Without the player himself. */
  get opponents(): MatchPlayer[] {
    return this.opponentList.filter(({ playerId }) => playerId !== MyServer.sdPlayer.playerId);
  }

  override init(): void {
    super.init();
    this.opponentList = [];
  }

  /**
   * Finds only those who are in the room now: an opponent who is still waiting to join gives null.
   */
  getPlayerById(playerId: string): MatchPlayer | null {
    return this.opponentList.findLast((player) => player.playerId === playerId) ?? null;
  }

  /** Takes the opponents out of the room, lets them in again and starts the game. It ends with its owner, or by what it returns. */
  simulateJoinIn(owner: object): () => void {
    // The getter filters into a new array, so shuffling and emptying this one leaves opponentList
    // alone.
    const pending = this.opponents;
    this.opponentList = this.opponentList.filter((player) => !pending.includes(player));
    SortUtils.shuffle(pending);
    // Belongs to this one call, so stopping an old run cannot stop a later one.
    let isStopped = false;
    // Waits a random while, then tells whether the run is still wanted. A stop does not cut the
    // pause short; it is noticed when the pause is over.
    const goesOn = async (): Promise<boolean> => {
      await pause(owner, MathUtils.random(250, 1250));
      return !isStopped;
    };
    const run = async (): Promise<void> => {
      // Three opponents mean three pauses with a join after each, then a fourth pause before the
      // game is started. An empty room passes through once with undefined, which join() ignores.
      do {
        if (!(await goesOn())) return;
        this.join(pending.pop());
      } while (pending.length);
      if (!(await goesOn())) return;
      const reply = await MyServer.deliver('pvp_battle_king/BattleKingStartGame', {});
      // Asked again after the request, for the player may have left while the server was
      // answering.
      if (!reply.isSucc || isStopped) return;
      // Stored before the event goes out, because the result is later reported under this id.
      this.roomLogId = reply.res.logId;
      IAsync.dispatch(Event_MyBattleKing_OpenBattle);
    };
    run();
    return () => {
      isStopped = true;
    };
  }

  private join(player: MatchPlayer | undefined): void {
    if (!player) return;
    // The push comes first: listeners get only the id and look the player up in the list.
    this.opponentList.push(player);
    IAsync.dispatch(Event_MyBattleKing_PlayerJoin, player.playerId);
  }
}

/**
 * The one instance that the windows of this mode share, so the room outlives any single window.
 */
export const ShowBattleKingUtils = new BattleKing();
