// The main window of a royale: first the player's season and line-up, then, once he is matched, the waiting room.
import { IAsync } from '../../../api/event/IAsync';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import { assign } from '../../../api/utils/assign';
import { CDGeneralCount } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { type BattleRecordParam, PvpMgr } from '../../../data/struct';
import { type Point, SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BattleConfig, E_RewardType } from '../../../shared/enums';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { countDown } from '../../kit/countDown';
import { showFigure } from '../../kit/figure';
import { fill } from '../../kit/fill';
import { follow } from '../../kit/follow';
import { loaded } from '../../kit/loaded';
import { closeWithSeason } from '../../kit/season';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { weakNode } from '../../new_guide/guideNodes';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { type OtherPlayer, pages } from '../../utils/pages';
import { BattleFormationsUtils } from '../formation/BattleFormationsUtils';
import { WndBattleFormations } from '../formation/WndBattleFormations';
import { launchParam } from '../modes/launch';
import type { Ladder } from './Ladder';
import { FIGURE_ZOOM, WaitingRoom } from './WaitingRoom';

/**
 * The period of the waiting clock. One loop in showMatchLayer uses it for as long as the window
 * lives.
 */
const CLOCK_MS = 50;
/**
 * Tickets the player must hold to start a match. It feeds both the label on the button and the
 * check in start(); nothing in this window deducts it.
 */
const COST = 1;
/** Where the player stands, with his heroes before him. */
const HEAD_Y = 90;
/** Of each slot, in steps to the side and towards the viewer. */
const STANDS = [
  [-1, 1],
  [1, 1],
  [-2, 2],
  [2, 2],
  [-0.86, 2.5],
  [0.86, 2.5],
] as const;

/** Slots count from 1. A third or fifth hero without a partner stands in the middle. */
export function getHeroFormationStandPos(slot: number, count: number, x: number, y: number, scale = 1): Point {
  // STANDS counts from 0 and slots from 1. It has six entries, so a seventh slot would make the
  // destructuring throw; followLineup cuts the line-up to that length.
  const [side, front] = STANDS[slot - 1];
  // The last hero is alone if his slot is odd, except slot 1, which keeps its side even for a
  // single hero. Slot 3 of 3 gets no side offset; slot 3 of 4 stands at -2 * 78 = -156.
  const isAlone = slot === count && slot > 1 && slot % 2 === 1;
  // The scale also covers `x` and `y`, so callers pass them unscaled. Slot 1 of 2 at (0, 90) with
  // scale 1.618 gives x = -78 * 1.618 = -126.2 and y = (90 - 66) * 1.618 = 38.8.
  return { x: (x + (isAlone ? 0 : 78 * side)) * scale, y: (y - 66 * front) * scale };
}

/** What a royale's main window has of its own. */
export interface MainLook {
  readonly mode: Ladder;
  /** When the player's standing can't be loaded. */
  readonly failure: string;
  /** What the bonuses are for, and how often they change. */
  readonly buffTexts: [title: string, cycle: string];
  /** Of each player in the waiting room. */
  readonly mostHeroes: number;
  /** By the name of their button. */
  readonly windows: Readonly<Record<string, () => unknown>>;
}

/**
 * A mode supplies its look, players, grades and match(); the flow between them stays here. A click
 * runs start(), which awaits match(), and setReady() then switches between the line-up and the
 * waiting room.
 */
export abstract class RoyaleMainWindow extends PrefabUIWnd {
  override fullScreen = true;
  /** From the match to the end of its battle. */
  inReady = false;
  /**
   * Created in showMatchLayer, so setReady() must not be called before the prefab is there.
   */
  protected room!: WaitingRoom;
  protected abstract readonly look: MainLook;
  /**
   * True from the click until match() has settled, which keeps a second click from asking for
   * another room.
   */
  private isMatching = false;
  /** The last that the player was told of. */
  private grade = 0;

  protected abstract get players(): readonly OtherPlayer[];
  /**
   * In server time. 0 means that no start is known, and the clock then shows no waiting time.
   */
  protected abstract get startMatchTime(): number;
  /** Rises with each promotion. */
  protected abstract gradeOf(score: number): number;
  protected abstract celebrate(): void;
  /**
   * Runs once, at the end of showMatchLayer, when the room, the grade and the listeners are in
   * place.
   */
  protected abstract build(): void;
  protected abstract showScore(): void;
  /** Finds a room, and gets ready if there is one. */
  protected abstract match(): Promise<void>;
  /** The waiting room was entered or left. */
  protected abstract readyChanged(): void;

  override init(): void {
    const { mode, failure } = this.look;
    loaded(this, `${mode.layouts}_main`, mode.reqRank(true), () => this.showMatchLayer(), failure);
  }

  private showMatchLayer(): void {
    const { mode, mostHeroes, windows, buffTexts } = this.look;
    const layer = this.need('match_layer');
    this.room = new WaitingRoom(this.need('ready_layer'), mostHeroes);
    // Taken before scoreChanged can run. Left at 0, the grade a player already has would pass for
    // a promotion.
    this.grade = this.gradeOf(mode.score);
    BattleFormationsUtils.setDefFormations(mode.formations);
    // One button with two meanings: from the waiting room it leads back to the line-up, and from
    // there it closes the window.
    this.click('btn_back', () => (this.inReady ? this.setReady(false) : this.close()));
    weakNode(
      this.click('btn_tiaozhan', () => this.start()),
      [mode.quest],
    );
    fill(layer, {
      ...windows,
      btn_add: () => WndBuyResDialog.open(mode.ticket),
      btn_formation: () => WndBattleFormations.open(mode.formations),
      btn_buff: () => pages.battleBuff.open(mode.playType, buffTexts),
    });
    const text = (ms: number): string => TimerUtils.getTimeDesc(ms, 6);
    countDown(this.need('left_time_word'), mode.myRankInfo?.endTime ?? 0, { text, over: '结算中...' });
    closeWithSeason(this, mode.season);
    follow(this.need('ticket'), () => this.showTickets(), E_AsyncEvent.PlayerResUpdate);
    this.followLineup(this.need('lineup'));
    follow(layer, () => this.scoreChanged(), mode.scoreEvent);
    IAsync.on(mode.leaveEvent, this, () => this.battleLeft());
    // The loop never stops while the window lives, but it touches the text only in the waiting
    // room.
    ITimer.loop(CLOCK_MS, this, () => this.inReady && this.showWait());
    this.build();
  }

  private showTickets(): void {
    const { ticket } = this.look.mode;
    const icon = GameIconUtils.getResIcon(E_RewardType.Res, ticket);
    // A ticket without a table row shows a limit of 0, as in "5/0".
    const most = CDGeneralCount.getData(ticket)?.maxLimit ?? 0;
    fill(this, { ticket_icon: icon, cost_icon: icon, tick_num: `${MyServer.sdPlayer.getRes(ticket)}/${most}`, cost_res_word: `x${COST}` });
  }

  private followLineup(stage: SceneNode): void {
    const scale = FIGURE_ZOOM * E_BattleConfig.HeroSkeletonScale;
    const stand = ({ x, y }: Point, depth: number, url: string | null, action: string): void => {
      const slot = assign(new SceneNode('figure'), { x, y });
      stage.addChild(slot, depth);
      showFigure(slot, url, { action, scale });
    };
    // Null and not an empty string: an empty line-up joins to '', and the first draw must still go
    // through to put up the player himself.
    let shown: string | null = null;
    const draw = (): void => {
      // Empty seats are dropped and the others move up: [12, 0, 7] becomes [12, 7], so 7 stands in
      // slot 2.
      const heroes = this.look.mode.lineup.filter((id) => id > 0).slice(0, STANDS.length);
      // The event can come without a change to the line-up. Comparing the joined ids avoids
      // rebuilding the figures, while a mere swap of two heroes still redraws them.
      if (shown === heroes.join()) return;
      shown = heroes.join();
      stage.clearChildren();
      stand({ x: 0, y: HEAD_Y * FIGURE_ZOOM }, 1, GameIconUtils.getPlayerSkeletonUrl(), 'Idle');
      for (const [i, id] of heroes.entries()) {
        // HEAD_Y goes in unscaled because the function applies the zoom itself; the player's own
        // position above is multiplied by hand.
        const place = getHeroFormationStandPos(i + 1, heroes.length, 0, HEAD_Y, FIGURE_ZOOM);
        stand(place, 2 + i, GameIconUtils.getHeroSkeletonUrl(id, false), 'Stand');
      }
    };
    follow(stage, draw, PvpMgr.TOTAL_EVENT_ID);
  }

  // ---- promotion ----

  private scoreChanged(): void {
    this.showScore();
    // Checks again on every frame until checkLevelUp takes itself off the timer, since the player
    // may be busy when the score arrives.
    ITimer.frameLoop(1, this, this.checkLevelUp);
  }

  /** A promotion waits until the player is back on this window. */
  private checkLevelUp(): void {
    const grade = this.gradeOf(this.look.mode.score);
    const isBusy = this.inReady || !WndMgr.isInTop(this) || GuideWeak.inGuide || GuideMain.isInGuideOrWaitToGuide();
    // Only a changed grade has to wait. An unchanged one falls through and ends the loop at once.
    if (grade !== this.grade && isBusy) return;
    ITimer.clear(this, this.checkLevelUp);
    // A drop is recorded without a word. Going from 4 to 3 and back to 4 therefore celebrates the
    // second rise too.
    if (grade > this.grade) this.celebrate();
    this.grade = grade;
  }

  // ---- matching ----

  /** Why no match can begin now. */
  protected get obstacle(): string | null {
    // The season comes before the line-up: when both stand in the way, the player is told of the
    // season.
    const { mode } = this.look;
    if (mode.getSeasonLeftTime() <= 0) return '赛季结算中，次日00:00后开启下一赛季。';
    return mode.lineup.some((id) => id > 0) ? null : '请先上阵格斗家';
  }

  private async start(): Promise<void> {
    const { ticket } = this.look.mode;
    if (this.isMatching || this.inReady) return;
    // Tickets are looked at last, so nobody is offered to buy one while a match could not begin
    // anyway.
    if (this.obstacle) SuspendTip.add(this.obstacle);
    else if (MyServer.sdPlayer.getRes(ticket) < COST) WndBuyResDialog.open(ticket);
    else {
      this.setMatching(true);
      await this.match();
      // The window may have been closed during the wait, and its nodes must not be filled then.
      if (!this.destroyed) this.setMatching(false);
    }
  }

  private setMatching(isMatching: boolean): void {
    this.isMatching = isMatching;
    fill(this, { 'btn_tiaozhan/text': isMatching ? '匹配中...' : '开始匹配' });
  }

  setReady(inReady: boolean): void {
    // A repeated call must not run showAll again, which would give the players new random places.
    if (inReady === this.inReady) return;
    this.inReady = inReady;
    fill(this, { match_layer: !inReady, ready_layer: inReady });
    // Leaving passes an empty list, which removes the figures and forgets their places.
    this.room.showAll(inReady ? this.players : []);
    // Fills the clock at once, so that the room does not open with an old time until the next
    // tick.
    if (inReady) this.showWait();
    this.readyChanged();
  }

  protected showWait(): void {
    // Never below zero, even if the start lies ahead of the server time read here.
    const waited = this.startMatchTime ? Math.max(0, ITimer.getServerTime() - this.startMatchTime) : 0;
    fill(this, { timeout_word: TimerUtils.getTimeDesc(waited, waited >= E_Timer.Minute ? 2 : 3) });
  }

  protected battleParam({ chapterId, bossLevel, mapId }: { chapterId: number; bossLevel: number; mapId: number }): BattleRecordParam {
    const { playType, lineup } = this.look.mode;
    return launchParam(lineup, { playType, chapterId, bossLevel, battleMapId: mapId });
  }

  /** The game has moved the player in the ranking. */
  private battleLeft(): void {
    // The event counts only between entering the waiting room and leaving it.
    if (!this.inReady) return;
    // Has to come before the new ranking arrives: while inReady is set, checkLevelUp holds a
    // promotion back.
    this.setReady(false);
    this.look.mode.reqRank(true);
  }
}
