// Where the battle king begins.

import { IAsync } from '../../../api/event/IAsync';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import { Sprite, stopMotions } from '../../../engine';
import { E_GameFeature, E_RedPointType } from '../../../shared/enums';
import { CEBattleKingLevel } from '../../../shared/excel_extend/arena';
import { fill } from '../../kit/fill';
import { turn } from '../../kit/motions';
import { nameOf } from '../../kit/person';
import { ask } from '../../kit/requests';
import { guideNode } from '../../new_guide/guideNodes';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { type MainLook, RoyaleMainWindow } from '../royale/RoyaleMainWindow';
import { levelBadge } from './levels';
import { Event_MyBattleKing_OpenBattle, Event_MyBattleKing_PlayerJoin, type MatchPlayer, ShowBattleKingUtils } from './ShowBattleKingUtils';
import { WndBattleKingBattle } from './WndBattleKingBattle';
import { WndBattleKingHistory } from './WndBattleKingHistory';
import { WndBattleKingLevelUp } from './WndBattleKingLevelUp';
import { WndBattleKingPlayInfo } from './WndBattleKingPlayInfo';
import { WndBattleKingRank } from './WndBattleKingRank';
import { WndBattleKingRewardInfo } from './WndBattleKingRewardInfo';

const TURN_S = 3.6;

/**
 * Carries a match from the button to the battle. match() fetches the whole room and starts the
 * staged joins, each join event leads to welcome(), and the opening event leads to openBattle().
 * Both handlers check inReady, so events that arrive after the player has left do nothing.
 */
export class WndBattleKingMain extends RoyaleMainWindow {
  protected readonly look: MainLook = {
    mode: ShowBattleKingUtils,
    failure: '格斗王信息载入失败，请稍后重试！',
    buffTexts: ['王者之战', '每周'],
    mostHeroes: Number.POSITIVE_INFINITY,
    windows: {
      btn_reward: () => WndBattleKingRewardInfo.open(),
      btn_rank: () => WndBattleKingRank.open(),
      btn_history: () => WndBattleKingHistory.open(),
      btn_more: () => WndBattleKingPlayInfo.open(),
    },
  };
  /**
   * Stops the joins of the latest match, and is null before the first. It only sets a flag, so
   * calling it again or after the run has ended does no harm.
   */
  private stopMatchFunc: (() => void) | null = null;

  protected get players(): readonly MatchPlayer[] {
    return ShowBattleKingUtils.opponentList;
  }

  protected get startMatchTime(): number {
    return ShowBattleKingUtils.startMatchTime;
  }

  /**
   * A score that fits no row gives 0 here, whereas myRankLevel of the mode gives 1.
   */
  protected gradeOf(score: number): number {
    return CEBattleKingLevel.getLevelByScore(score)?.level ?? 0;
  }

  /**
   * May pass null when no level fits the score; the window then closes itself.
   */
  protected celebrate(): void {
    WndBattleKingLevelUp.open(CEBattleKingLevel.getLevelByScore(ShowBattleKingUtils.score));
  }

  protected build(): void {
    const start = this.need('btn_tiaozhan');
    const told = guideNode('battle_king_start_fight', start);
    Button.addDefaultListener(start, () => told());
    // Missing rank info and a season number of 0 both read as season 1.
    fill(this, { tag_season: `第${ShowBattleKingUtils.myRankInfo?.seq || 1}赛季` });
    RedPointUtils.setRedPoint(this.need('btn_reward'), [[E_RedPointType.BattleKingCanRecvReward]], E_GameFeature.BattleKing);
    IAsync.on(Event_MyBattleKing_PlayerJoin, this, (playerId) => this.welcome(playerId));
    IAsync.on(Event_MyBattleKing_OpenBattle, this, () => this.openBattle());
  }

  protected showScore(): void {
    const { score, myRank } = ShowBattleKingUtils;
    const level = CEBattleKingLevel.getLevelByScore(score);
    // A missing rank is treated like 0, and both are shown as not ranked.
    const rank = myRank?.rank ?? 0;
    fill(this, { score_word: score, rank_word: `排名：${rank > 0 ? rank : '未上榜'}` });
    // With no level for the score, the name and the icon keep what they showed before.
    if (level) fill(this, { rank_level: CEBattleKingLevel.getLevelName(level), level_icon: levelBadge(level) });
  }

  protected async match(): Promise<void> {
    const reply = await ask('pvp_battle_king/BattleKingMatch', {});
    // The window may have been closed during the request; then the reply is dropped and the shared
    // room stays untouched.
    if (!reply || this.destroyed) return;
    ShowBattleKingUtils.opponentList = reply.playerArr;
    ShowBattleKingUtils.startMatchTime = ITimer.getServerTime();
    // The room must be filled before this call, which takes the opponents out of it again. What it
    // returns is kept before setReady, since readyChanged() relies on it.
    this.stopMatchFunc = ShowBattleKingUtils.simulateJoinIn(this);
    // Not too late for the first opponent: he comes only after a pause, and welcome() would turn
    // him away if the player were not ready by then.
    this.setReady(true);
  }

  /**
   * Serves both ways, on entering the match and on leaving it.
   */
  protected readyChanged(): void {
    const lines = this.need('bg_up_lines');
    stopMotions(lines);
    // Brings the angle back within one turn, so that it does not grow from match to match: 1090
    // becomes 10, which looks the same.
    lines.angle %= 360;
    // Leaving also stops the joins, so that no battle opens behind the player's back.
    if (this.inReady) turn(lines, TURN_S);
    else this.stopMatchFunc?.();
    this.showStrip();
  }

  private welcome(playerId: string): void {
    const player = ShowBattleKingUtils.getPlayerById(playerId);
    if (!player || !this.inReady) return;
    this.room.show(player);
    this.showStrip();
  }

  /** The heads of the opponents who have come. Outside a match their places show a riddle. */
  private showStrip(): void {
    // The player himself stands first in the room, so slot 0 shows players[1], slot 1 shows
    // players[2], and so on. Slots beyond the last arrival stay empty.
    for (const [i, slot] of this.need('show_layer').children.entries()) {
      const player = this.inReady ? this.players[i + 1] : undefined;
      const picture = slot.get(Sprite);
      if (picture) picture.enabled = !this.inReady;
      if (!player) slot.clearChildren();
      // A slot that already has a head is left as it is: during a match players are only appended,
      // so it still shows the right one, and just the newcomer's is built.
      if (!player || slot.children.length) continue;
      const info = NodeUtils.instantiate(this.need('player_layer/player_info'));
      slot.addChild(info);
      fill(info, { '': true, oppo_name: nameOf(player) });
      GameItemUtils.showPlayerHeadByInfo(NodeUtils.need(info, 'head'), player, false, false);
    }
  }

  private openBattle(): void {
    const battleKingScore = ShowBattleKingUtils.score;
    const level = CEBattleKingLevel.getLevelByScore(battleKingScore);
    // The score goes along as it stood when the battle opened. Without a level, or once the player
    // has left, the event is ignored.
    if (level && this.inReady) WndBattleKingBattle.open(assign(this.battleParam(level), { battleKingScore }));
  }

  override destroy(): boolean {
    // A start request that is already on its way outlives the window; the flag keeps its reply
    // from opening a battle.
    this.stopMatchFunc?.();
    return super.destroy();
  }
}
