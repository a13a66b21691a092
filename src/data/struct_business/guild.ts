/** Members of the player's guild who stroll about its map. Times are ms of the walkers' own clock. */
import { businessRecord, num, ownedMap, text } from '../runtimeRecord';

export class GuildPlayer extends businessRecord('GuildPlayer', {
  skin: num,
  nickname: text,
  posX: num,
  posY: num,
  dx: num, // of the present leg
  idleTime: num, // end of the pause, 0 while he walks
  startMoveTime: num,
  leaveTime: num,
  idleDuration: num, // pause before the present leg
  route: num, // E_GuildPlayerMoveType
  moveIdx: num, // point at which the present leg begins
  startTime: num, // of the leg, since `startMoveTime`
  needTime: num,
}) {}
export const E_GuildPlayer = GuildPlayer.index;

export class GuildStructMgr extends businessRecord('GuildStructMgr', {
  belong: text, // player
  runTime: num,
  guildId: text,
  movePlayer: ownedMap<GuildPlayer, number>(), // by `uniqId`
}) {}
export const E_GuildStructMgr = GuildStructMgr.index;
