// How the room of the online royale reaches its windows, and they each other.
import type { OtherPlayer } from '../../utils/pages';

/**
 * Each constant holds its own name as its value. Being a const, it has a literal type and can
 * serve as a key of GameEvents below.
 */
export const Event_MyTimeExtreme_PlayerJoin = 'Event_MyTimeExtreme_PlayerJoin';
export const Event_MyTimeExtreme_PlayerLeave = 'Event_MyTimeExtreme_PlayerLeave';
export const Event_MyTimeExtreme_ConnectionLost = 'Event_MyTimeExtreme_ConnectionLost';
/**
 * The main window opens the battle on this, but only while the player is ready.
 */
export const Event_MyTimeExtreme_OpenBattle = 'Event_MyTimeExtreme_OpenBattle';
export const Event_MyTimeExtreme_StartBattle = 'Event_MyTimeExtreme_StartBattle';
/**
 * Can come many times for one player, so a listener has to look up what has changed.
 */
export const Event_MyTimeExtreme_PlayerInfoUpdate = 'Event_MyTimeExtreme_PlayerInfoUpdate';
export const Event_MyTimeExtreme_ReceiveUseItem = 'Event_MyTimeExtreme_ReceiveUseItem';
/**
 * Makes uploadLife report the player as dead, whatever the hit points say.
 */
export const Event_MyTimeExtreme_BattleFail = 'Event_MyTimeExtreme_BattleFail';
export const Event_MyTimeExtreme_GameOver = 'Event_MyTimeExtreme_GameOver';
export const Event_MyTimeExtreme_LeaveBattle = 'Event_MyTimeExtreme_LeaveBattle';
export const Event_MyTimeExtreme_RankScoreUpdate = 'Event_MyTimeExtreme_RankScoreUpdate';

/**
 * Adds to the shared list of events: each key is an event, each tuple the arguments its listeners
 * get.
 */
declare module '../../../api/event/events' {
  interface GameEvents {
    [Event_MyTimeExtreme_PlayerJoin]: [player: OtherPlayer];
    [Event_MyTimeExtreme_PlayerLeave]: [playerId: string];
    /** In the waiting room; later it ends the game. */
    [Event_MyTimeExtreme_ConnectionLost]: [];
    [Event_MyTimeExtreme_OpenBattle]: [];
    [Event_MyTimeExtreme_PlayerInfoUpdate]: [playerId: string];
    /**
     * A listener may take fewer arguments: showReports leaves out the targets.
     */
    [Event_MyTimeExtreme_ReceiveUseItem]: [itemId: number, userId: string, targetIds: readonly string[]];
    /** The player's own battle is lost. */
    [Event_MyTimeExtreme_BattleFail]: [];
    [Event_MyTimeExtreme_GameOver]: [];
  }
}
