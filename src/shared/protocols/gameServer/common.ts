// What many services of the game server have in common.
import { flag, int, list, optional, real, text, uint } from '../../../api/net/kinds';
import { type Fields, record } from '../../../api/net/record';
import { api } from '../../../api/net/services';

/** Every reply brings along what the call changed: the player's difference, as JSON text. */
const GameReply = record({ change: optional(text) });

export const call = <const Q extends Fields, const R extends Fields>(request: Q, reply: R) => api(request, record(reply, GameReply));

const ids = optional(list(uint));

/** What was granted, in lists that run side by side. */
const Reward = record({
  res: optional(
    record({
      idArr: ids,
      numArr: optional(list(real)),
      // Of a draw: heroes and weapons that came, and how many pieces each of them became.
      heroIdArr: ids,
      heroStarArr: ids,
      heroPieceNumArr: ids,
      weaponIdArr: ids,
      weaponPieceNumArr: ids,
      playerSkinIdArr: ids, // drawn again
    }),
  ),
  hero: optional(record({ idArr: list(uint), starArr: list(uint) })),
  customer: optional(record({ idArr: list(uint), numArr: list(uint) })),
  weapon: optional(record({ idArr: list(uint) })),
  avatarFrame: optional(record({ idArr: list(uint) })),
  title: optional(record({ idArr: list(uint) })),
  heroEquip: optional(record({ idArr: list(uint) })),
  playerSkin: optional(record({ idArr: list(uint) })),
  mansionSkin: optional(record({ idArr: list(uint) })),
});

export const reward = optional(Reward);
/** A service that hands out rewards and says nothing else. */
export const claim = <const Q extends Fields>(request: Q) => call(request, { reward });

/** One entry for each seat, -1 for an empty one. */
export const seats = list(int);
export const lineup = { heroIdArr: seats };

export const HeroSummary = record({
  heroId: uint,
  level: optional(uint),
  startLevel: optional(uint),
  subStartLevel: optional(uint),
});

/** Another player, as far as everybody may know him. */
export const PlayerSummary = record({
  playerId: text,
  nickname: optional(text),
  avatar: optional(uint),
  avatarFrame: optional(uint),
  title: optional(uint),
  playerSkin: optional(uint),
  level: optional(uint),
  power: optional(real),
  serverName: optional(text),
  isOnline: optional(flag),
  logoutTime: optional(uint),
  heroArr: optional(list(HeroSummary)),
  attrArr: optional(list(record({ mainType: optional(uint), type: optional(uint), value: real }))),
  // Between friends: when gifts went, came and were taken.
  sendGiftTime: optional(uint),
  getGiftTime: optional(uint),
  recvGiftTime: optional(uint),
});

/** A place of 0 or below: not ranked. */
export const RankEntry = record({ rank: int, score: real, player: optional(PlayerSummary) });
export const ranks = { myRank: optional(RankEntry), rankList: optional(list(RankEntry)) };
