// What the arena tells only when asked: the ranks of the player's group, and the line-up that fights for him.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../api/utils/assign';
import { StringUtils } from '../../../api/utils/StringUtils';
import { MyServer } from '../../../data/MyServer';
import type { Player } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import type { GameReply } from '../../../shared/protocols/serviceProto_gameServer';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { fill } from '../../kit/fill';
import type { RankEntry } from '../../kit/ranks';
import { readFirmly } from '../../kit/retry';
import { GameItemUtils } from '../../utils/GameItemUtils';

export type ArenaHero = GameReply<'pvp/PVPGetDefendLineup'>['lineup'][number];
export type ArenaFighter = GameReply<'pvp/PVPChallenge'>['opponent'];

export class ShowArenaUtils {
  static myRank: RankEntry | null = null;
  static rankList: readonly RankEntry[] | null = null;
  /** Null until it is loaded, and after a change. */
  static defenseHeroList: readonly ArenaHero[] | null = null;
  static defensePlayerId: string | null = null;
  static battleHeroList: readonly number[] = [];

  /** The next player on this device gets nothing of the one before. */
  static init(): void {
    assign(ShowArenaUtils, { myRank: null, rankList: null, defenseHeroList: null, defensePlayerId: null, battleHeroList: [] });
  }

  /** The player's division. */
  static get rankLevel(): number {
    return MyServer.sdPlayer.pvpMgr.rankLevel || 1;
  }

  static getPlaceIcon(place: number): string {
    return `images/dynamic_icon/arena/level_icon/room_${place}`;
  }

  static async loadDefenseHeroList(): Promise<boolean> {
    const { playerId } = MyServer.sdPlayer;
    if (ShowArenaUtils.defenseHeroList && ShowArenaUtils.defensePlayerId === playerId) return true;
    const reply = await MyServer.read('pvp/PVPGetDefendLineup', {});
    if (!reply.isSucc) return false;
    const { lineup } = reply.res;
    assign(ShowArenaUtils, {
      defenseHeroList: lineup,
      defensePlayerId: playerId,
      battleHeroList: lineup.map(({ heroId }) => heroId),
    });
    return true;
  }

  /** Without an answer, the ranks that are known; null without any. */
  static async reqRank(): Promise<readonly RankEntry[] | null> {
    const res = await readFirmly('pvp/PVPGetRank', {});
    if (res) assign(ShowArenaUtils, { myRank: res.myRank ?? null, rankList: res.rankList ?? [] });
    return ShowArenaUtils.rankList;
  }

  /** Of the player with the heroes who fight here, so that it compares with an opponent's. */
  private static get ownPower(): number {
    const { sdPlayer } = MyServer;
    const { battleHeroList } = ShowArenaUtils;
    return battleHeroList.length ? SDPlayer.getLineupPower(sdPlayer, battleHeroList) : sdPlayer.playerInfo.power;
  }

  /** Fills a panel with "head", "title", "player_name" and the power, as far as it has them. */
  static showIconNameScore(node: SceneNode, player: Player): void {
    const { playerInfo, heroMgr, userId } = player;
    const [head, title] = ['head', 'title'].map((name) => NodeUtils.getChildByName(node, name));
    const power =
      player === MyServer.sdPlayer ? ShowArenaUtils.ownPower : SDPlayer.getBattleTotalPower(player, heroMgr.onBattleTeam, false);
    if (head) GameItemUtils.showPlayerHead(head, playerInfo.headIcon, playerInfo.avatarFrame, false);
    if (title) GameItemUtils.showPlayerTitle(title, SDPlayer.getUseTitle(player));
    fill(node, { 'player_name?': playerInfo.nickname || `神秘玩家${userId}`, 'zhanli_bg/score?': StringUtils.getBigNumberShow(power) });
  }
}
