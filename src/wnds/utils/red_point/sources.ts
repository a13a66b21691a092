// What badges need of data that features fetch and keep themselves. Each feature fills its part when the program loads; until
// then its badges stay off.
import type { HashMap } from '../../../api/struct/HashMap';
import type { E_FriendListType, E_RedPointType } from '../../../shared/enums';

interface Meeting {
  readonly configId: number;
  readonly createTime: number;
}

interface Guild {
  readonly taskIntegral: number;
  /** Quests of the day and of the week. */
  readonly dailyTaskArr: readonly number[];
  readonly weeklyTask: number;
  readonly weeklyTaskValue: number;
  /** Arrival of the merchant. */
  readonly goodsUpdateTime: number;
}

interface Wish {
  readonly playerId: string;
  /** Players who have helped. */
  readonly helperList: readonly string[];
}

interface Friend {
  readonly playerId: string;
  readonly sendGiftTime?: number;
  readonly getGiftTime?: number;
  readonly recvGiftTime?: number;
}

export const badgeSources = {
  /** Meetings with stars that were announced, by id. */
  meetings: (): HashMap<string, Meeting> | null => null,
  battleKingScore: (): number => 0,
  /** The line-up that defends the player in the arena, by seat. */
  arenaDefence: (): readonly number[] | null => null,
  /** Somebody has fought the player in the arena since he last looked. */
  hasNewArenaLog: (): boolean => false,

  /** Null for a player without guild. */
  guild: (): Guild | null => null,
  wishes: (): readonly Wish[] => [],

  friends: (_list: E_FriendListType): readonly Friend[] => [],
  /** Gifts to friends that the player can still send today. */
  giftsLeft: (): number => 0,
  /** Whether a message from this player was not read. */
  isUnread: (_playerId: string): boolean => false,

  /** Beginning of the day on which a tab of the platform's game circle was last opened; null when it never was. */
  gameZoneVisit: (_tab: E_RedPointType): number | null => null,
  isGameZoneVisitedToday: (): boolean => true,
  /** What the player did there, by the platform's kind of action. */
  gameZoneValue: (_action: number): number => 0,
};
