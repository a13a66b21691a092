// The basketball park: every tap throws the ball up and towards the rim, which changes sides after each basket.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { MathUtils } from '../../../../api/math/MathUtils';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { CDBasketballChapter, CDSpecialPoint } from '../../../../data/excel';
import { animate, FillBar, physics, RigidBody, random, type SceneNode, stopMotions, TextLabel, Vector2 } from '../../../../engine';
import { fill } from '../../../kit/fill';
import { fitted } from '../../../kit/growStage';
import { leaveByButton } from '../leaveGame';
import { traceFirstGame } from '../traces';
import { E_AfterResult, WndSmallGameResult } from '../WndSmallGameResult';
import { BallWatcher } from './BallWatcher';
import { Net } from './Net';
import { getContinueConfig, pointsOf } from './streak';

/**
 * Runs a throwing game on two beats. Physics steps call watchBall, which keeps the ball on the
 * screen and looks for baskets; frameLoop lays out the court in its first frame, then moves the
 * rim, the net and the countdown. A tap sets the ball's velocity anew. A basket goes through
 * score, which adds points, swaps the sides, may start the next chapter and refills the time. When
 * the time is up, end opens the result, and afterResult closes the window or lets the run go on
 * with its score.
 */
const GRAVITY = -1800;
/**
 * Undisturbed, a throw climbs for 800 / 1800 = 0.44 s, so about 178 units up and 133 to the side
 * before the ball falls again.
 */
const THROW = { x: 300, y: 800 };
const FLOOR_HEIGHT = 332;
/** Of the lowest rim above the floor, and of the highest below the upper edge. */
const RIM_MARGIN = 300;
const SLIDE = 0.618;
/** Turns of the ball for each unit that it moves. */
const ROLL = 0.9;

const ORIGIN = new Vector2();
const scratch = new Vector2();

/** Where the ball is, seen from the line under the ring. */
enum Way {
  Away = 0,
  FromAbove = 1,
  FromBelow = 2,
}

export class WndBasketball extends PrefabUIWnd {
  override fullScreen = true;
  shootInScore = 0;
  /** Baskets in a row. */
  continueShotInCount = 0;
  isGameOver = false;
  isReborn = false;
  private basketball!: SceneNode;
  private ballBody!: RigidBody;
  /** The front of the ring, with the net and the line that decides. */
  private basketballCover!: SceneNode;
  private readonly basketballCoverDxy = new Vector2();
  private shootInCheck!: SceneNode;
  private rimLeft!: SceneNode;
  private rimRight!: SceneNode;
  private timeBar!: FillBar;
  private timeWord!: TextLabel;
  /**
   * playLeft turns at the moment of a basket, coverLeft once the old rim has slid out. While they
   * differ, no basket can be made.
   */
  private playLeft = true;
  private coverLeft = true;
  private initComplete = false;
  private rimMinHeight = 0;
  private rimMaxHeight = 0;
  /** Units per millisecond, upwards. */
  private rimMoveSpeed = 0;
  private chapter = 0;
  private chapterShootInCount = 0;
  /** For one basket. */
  private countDownTime = 0;
  private countDownStartTime = 0;
  private shownSecond = -1;
  /** A basket was made since the ball last left the floor or was thrown. */
  private hasShotIn = false;
  private hitOtherCount = 0;
  private shootInCheckState = Way.Away;
  /** Until then there is time without end. */
  private firstBallIn = false;

  override init(): void {
    // Steps may come before the court is laid out; watchBall ignores them until initComplete is
    // set.
    physics.start({ gravityY: GRAVITY, stepped: () => this.watchBall() });
    this.setChapter(0);
    this.loadUIPrefab('ui/small_game/basketball/basketball');
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Tied to the result of super.destroy, so a call that destroys nothing leaves the physics
    // alone.
    if (done) physics.stop();
    return done;
  }

  override initPrefabUI(node: SceneNode): void {
    this.basketball = this.need('basketball');
    this.ballBody = this.need('basketball', RigidBody);
    this.basketballCover = this.need('basketball_cover');
    this.shootInCheck = this.need('shoot_in_check');
    this.rimLeft = this.need('rim_left');
    this.rimRight = this.need('rim_right');
    this.timeBar = this.need('progress_time_bg/bar', FillBar);
    this.timeWord = this.need('progress_time_bg/word', TextLabel);
    // Measured in the prefab's own layout, so it has to come before placeCourt moves the rims.
    // placeCover mirrors this offset for the right side.
    this.basketballCoverDxy.set(this.basketballCover.x - this.rimLeft.x, this.basketballCover.y - this.rimLeft.y);
    this.need('net', Net).m_BottomGraphics = this.need('net_back');
    // The floor is known by its node name: rename 'background' and the ball's bounces no longer
    // end a row of baskets.
    this.basketball.add(BallWatcher).ended = ({ node: other }) => this.touched(other.name === 'background');
    this.click('touch', () => this.shoot(), 'none');
    // Before the first basket no time ends the run.
    leaveByButton(
      this,
      () => this.end(),
      (ms) => {
        // Moving the start forward by the time held leaves the elapsed time as it was: 4 s used
        // before the question are still 4 s after it.
        this.countDownStartTime += ms;
        physics.hold();
      },
    );
    fill(this, { game_score: '0' });
    ITimer.frameLoop(1, node, this.frameLoop);
  }

  // ---- the court ----

  private get rim(): SceneNode {
    return this.playLeft ? this.rimLeft : this.rimRight;
  }

  private initGame(): void {
    fitted(this.rimLeft, () => this.placeCourt());
    // Near the right edge, since the first throws go to the left.
    this.basketball.x = WndMgr.sw / 2 - 100;
    this.countDownStartTime = ITimer.getFrameTime();
    // Set last: a placeCourt that runs before this leaves the ball's height alone, later ones
    // shift the ball along with the floor.
    this.initComplete = true;
  }

  private placeCourt(): void {
    const [w, h] = [WndMgr.sw / 2, WndMgr.sh / 2];
    const { rimLeft: left, rimRight: right } = this;
    left.x = left.width / 2 - w;
    right.x = -left.x;
    // Coordinates start in the middle of the screen. With a screen 1600 high and a rim of 100, the
    // lowest centre is 332 + 50 - 800 + 300 = -118 and the highest 800 - 50 - 300 = 450.
    this.rimMinHeight = FLOOR_HEIGHT + left.height / 2 - h + RIM_MARGIN;
    this.rimMaxHeight = h - left.height / 2 - RIM_MARGIN;
    this.rim.y = this.rimMinHeight + 0.618 * (this.rimMaxHeight - this.rimMinHeight);
    const floor = this.need('background');
    const ground = floor.height / 2 - h;
    // The ball stays as high above it as it was.
    if (this.initComplete) this.basketball.y += ground - floor.y;
    floor.y = ground;
  }

  private get chapterConfig(): CDBasketballChapter {
    return CDBasketballChapter.dataMap.getValues()[this.chapter];
  }

  /** The last one goes on for ever. */
  private setChapter(index: number): void {
    this.chapter = Math.min(index, CDBasketballChapter.dataMap.size() - 1);
    this.chapterShootInCount = 0;
    const { isMove, moveSpeed, time } = this.chapterConfig;
    this.countDownTime = time;
    // The table gives units per second, hence the division. The first direction is drawn by lot; 0
    // makes moveRim leave the rim where it is.
    this.rimMoveSpeed = isMove[0] > 0 ? ((random() < 0.5 ? -1 : 1) * moveSpeed) / 1000 : 0;
  }

  // ---- each frame ----

  private readonly frameLoop = (): void => {
    if (!this.initComplete) this.initGame();
    // Has to precede showTime: until the first basket the start moves along with the clock, so the
    // full time is left in each frame and end is not reached.
    if (!this.firstBallIn) this.countDownStartTime = ITimer.getFrameTime();
    this.basketball.angle -= (this.ballBody.velocity.x * ROLL * ITimer.frameDt) / 1000;
    this.moveRim();
    this.placeCover();
    this.showTime();
  };

  /** In each step of its flight. */
  private watchBall(): void {
    if (!this.initComplete) return;
    this.wrapBall();
    // The order of the tests matters. During the change of sides isShotIn is not asked at all, so
    // one ball can't score twice; after the end it is still asked, which keeps its state in step
    // with the ball.
    if (this.coverLeft === this.playLeft && this.isShotIn() && !this.isGameOver) this.score();
  }

  private wrapBall(): void {
    const { basketball: ball } = this;
    const half = WndMgr.sw / 2 + ball.width / 2;
    // The ball is wholly out of sight before it changes edges, and lands 3 units inside the
    // opposite limit so that it isn't sent straight back. Screen 750, ball 100: the limit is 425,
    // and a ball at -426 goes on at 422.
    if (ball.x < -half) ball.x = half - 3;
    else if (ball.x > half) ball.x = 3 - half;
    // Whoever taps fast keeps the ball in sight.
    const top = (WndMgr.sh - ball.height) / 2;
    if (ball.y > top) {
      ball.y = top;
      // Takes away the upward speed but keeps a downward one, so the ball doesn't stick to the
      // upper edge until gravity has used up its throw.
      this.ballBody.velocity.y = Math.min(this.ballBody.velocity.y, 0);
    }
  }

  private moveRim(): void {
    const { rim, rimMoveSpeed, rimMinHeight, rimMaxHeight } = this;
    if (!rimMoveSpeed) return;
    const y = rim.y + rimMoveSpeed * ITimer.frameDt;
    rim.y = MathUtils.clamp(y, rimMinHeight, rimMaxHeight);
    // Tests just the limit that the rim is heading for. One that stands on a limit and is already
    // moving away doesn't turn round again.
    if (rimMoveSpeed > 0 ? y >= rimMaxHeight : y <= rimMinHeight) this.rimMoveSpeed = -rimMoveSpeed;
  }

  /** Only a ball that comes from above counts; another one has to leave sideways first. */
  private isShotIn(): boolean {
    const { basketball: ball, shootInCheck: line } = this;
    // The ball's own origin in the coordinates of the line, so y > 0 is above it. ORIGIN has to
    // stay at zero; scratch serves both conversions.
    const { x, y } = line.toLocal(ball.toWorld(ORIGIN, scratch), scratch);
    const isInside = Math.abs(x) < line.width / 2 && Math.abs(y) < ball.height / 2;
    if (isInside && y > 0) {
      if (this.shootInCheckState === Way.Away) this.shootInCheckState = Way.FromAbove;
    } else if (isInside) {
      // With a ball 100 high: y = 30 sets FromAbove, y = -10 is still too early, y = -30 is past a
      // quarter of its height and counts. Coming in at y = -30 first gives FromBelow instead,
      // which lasts even when the ball rises through the line and drops back, until it is more
      // than a line's width aside.
      if (this.shootInCheckState === Way.FromAbove) return -y > ball.height / 4;
      this.shootInCheckState = Way.FromBelow;
    } else if (this.shootInCheckState === Way.FromAbove || Math.abs(x) > line.width) this.shootInCheckState = Way.Away;
    return false;
  }

  private placeCover(): void {
    // Runs after moveRim so that the net sits on the rim's position of this frame. It also follows
    // the old rim on its way out, as coverLeft turns only then.
    const { basketballCover: cover, basketballCoverDxy, coverLeft } = this;
    const rim = coverLeft ? this.rimLeft : this.rimRight;
    cover.scaleX = coverLeft ? 1 : -1;
    cover.x = rim.x + cover.scaleX * basketballCoverDxy.x;
    cover.y = rim.y + basketballCoverDxy.y;
  }

  private showTime(): void {
    const { countDownTime } = this;
    const left = Math.max(countDownTime - (ITimer.getFrameTime() - this.countDownStartTime), 0);
    // Rounded to the nearest second: 1499 ms show as 1s, 499 ms as 0s, though the run goes on
    // until nothing is left.
    const second = Math.round(left / 1000);
    this.timeBar.value = left / countDownTime;
    if (second !== this.shownSecond) this.timeWord.text = `${second}s`;
    this.shownSecond = second;
    // Called again in every frame while the time is used up; the check of isGameOver in end keeps
    // it to one result.
    if (left <= 0) this.end();
  }

  private end(): void {
    if (this.isGameOver) return;
    this.isGameOver = true;
    WndSmallGameResult.open(this.shootInScore, (choice) => this.afterResult(choice), this.isReborn);
  }

  private afterResult(choice: E_AfterResult): void {
    if (choice === E_AfterResult.Exit) {
      this.close();
      return;
    }
    // Both have to fall together. With firstBallIn still true the used-up clock would end the run
    // again in the next frame; so it stands at the full time until another basket. Score and
    // chapter are kept.
    this.isGameOver = this.firstBallIn = false;
    this.isReborn = true;
  }

  // ---- playing ----

  shoot(): void {
    this.ballBody.damping = 0;
    // Replaces the velocity instead of adding to it, so quick taps don't build up speed.
    this.ballBody.velocity.set(this.playLeft ? -THROW.x : THROW.x, THROW.y);
    this.hitOtherCount = 0;
    // A throw uses up the last basket's grace too: if the ball then leaves the floor without a new
    // basket, touched ends the row.
    this.hasShotIn = false;
    AudioMgr.doNotPlayDefClickEffect();
    AudioMgr.playEffect('small_game/basketball/dianji');
    traceFirstGame('basketball', 'MiniGame_Basketball');
  }

  /** A row of baskets ends when the ball leaves the floor for the second time without another one. */
  private touched(isFloor: boolean): void {
    this.hitOtherCount++;
    if (!isFloor || this.continueShotInCount <= 0) return;
    if (!this.hasShotIn) this.continueShotInCount = 0;
    this.hasShotIn = false;
  }

  private score(): void {
    AudioMgr.playEffect('small_game/basketball/jinqiu');
    const { rim: old } = this;
    const isClean = this.hitOtherCount <= 0;
    // Reads the row before this basket is added to it, as pointsOf expects. A first basket that
    // touched nothing since the throw gives 1 + 3 = 4, plus the extra if a milestone is already
    // reached.
    const points = pointsOf(this.continueShotInCount, isClean);
    this.changeSides();
    if (isClean) showClean(old.children[0]);
    this.shootInScore += points;
    this.showScore(points, NodeUtils.need(old, 'add_score_point'));
    this.firstBallIn = this.hasShotIn = true;
    this.continueShotInCount++;
    this.showStreak();
    if (++this.chapterShootInCount >= this.chapterConfig.needNum) this.setChapter(this.chapter + 1);
    this.hitOtherCount = 0;
    // After setChapter, so the next basket gets the whole time of the chapter that now holds.
    this.countDownStartTime = ITimer.getFrameTime();
  }

  /**
   * Side is where the old rim leaves, -1 for the left. With a screen 750 wide and rims of 200, the
   * left one slides out to -475 while the right one comes from 475 to 275. These motions change x
   * alone, so moveRim can move y meanwhile.
   */
  private changeSides(): void {
    const { rim: old } = this;
    const side = this.playLeft ? -1 : 1;
    this.playLeft = !this.playLeft;
    const { rim } = this;
    const [out, edge] = [WndMgr.sw / 2 + rim.width / 2, WndMgr.sw / 2 - rim.width / 2];
    stopMotions(rim);
    rim.active = true;
    rim.children[0].active = false;
    rim.x = -side * out;
    rim.y = this.rimMinHeight + random() * (this.rimMaxHeight - this.rimMinHeight);
    animate(rim, [{ to: { x: -side * edge }, in: SLIDE }]);
    animate(old, [
      { to: { x: side * out }, in: SLIDE },
      () => {
        old.active = false;
        this.coverLeft = side > 0;
      },
    ]);
  }

  // ---- what the player sees of it ----

  private showScore(points: number, anchor: SceneNode): void {
    const label = this.need('game_score');
    fill(label, { '': `${this.shootInScore}` });
    stopMotions(label);
    animate(label, [{ set: { scale: 1 } }, { to: { scale: 1.5 }, in: 0.1 }, { to: { scale: 1 }, in: 0.1 }]);

    const layer = this.need('add_score_layer');
    const gain = NodeUtils.instantiate(this.need('once_score'));
    layer.addChild(gain);
    // The place is read once, so the figure rises where the basket was made while the old rim
    // slides away.
    const { x, y } = NodeUtils.coverNodePos(anchor, layer);
    assign(gain, { x, y });
    fill(gain, { '': [true, `+${points}`] });
    animate(gain, [
      { set: { scale: 0 } },
      { to: { scale: 1, y: y + 80 }, in: 0.2 },
      { to: { opacity: 32, y: y + 200 }, in: 0.3 },
      () => gain.destroy(),
    ]);
  }

  private showStreak(): void {
    if (this.continueShotInCount < 2) return;
    const banner = this.need('bg_continue');
    const tips = this.need('tip_bg').children;
    const milestone = getContinueConfig(this.continueShotInCount);
    const tip = milestone ? CDSpecialPoint.dataMap.getValues().indexOf(milestone) : 0;
    // Milestones beyond the last tip share it: with four tips, the milestone at index 5 shows the
    // tip at index 3.
    for (const [i, node] of tips.entries()) node.active = i === Math.min(tip, tips.length - 1);
    fill(banner, { '': true, continue_index: `${this.continueShotInCount}` });
    stopMotions(banner);
    animate(banner, [{ set: { opacity: 255, scale: 0.33 } }, { to: { scale: 1.2 }, in: 0.1 }, 1, { to: { opacity: 0 }, in: 0.618 }]);
  }
}

function showClean(badge: SceneNode): void {
  badge.active = true;
  stopMotions(badge);
  animate(badge, [
    { set: { opacity: 255, scale: 0.33 } },
    { to: { scale: 1 }, in: 0.1 },
    1,
    { to: { opacity: 64 }, in: 0.5 },
    () => {
      badge.active = false;
    },
  ]);
}
