// The equipment store's game: knives are thrown into a turning ball, and none may touch another.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { IAsync } from '../../../../api/event/IAsync';
import { MathUtils } from '../../../../api/math/MathUtils';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../../api/timer/ITimer';
import { assign } from '../../../../api/utils/assign';
import { CDKnifeThrow } from '../../../../data/excel';
import { animate, overlaps, random, type SceneNode, stopMotions } from '../../../../engine';
import { E_AsyncEvent } from '../../../../shared/enums';
import { fill } from '../../../kit/fill';
import { leaveByButton } from '../leaveGame';
import { traceFirstGame } from '../traces';
import { E_AfterResult, WndSmallGameResult } from '../WndSmallGameResult';
import { Knife } from './Knife';

const CLOCKWISE = 1;
/** A turn never takes less. */
const FASTEST_MS = 600;
/** How far a knife's middle is from the ball's edge. */
const KNIFE_OUT = 50;
/**
 * The height at which a new knife waits; launchKnife moves it from here to the lower edge of the
 * ball.
 */
const WAITING_Y = -380;
/**
 * In seconds, unlike FASTEST_MS, because animate takes its durations in seconds.
 */
const FLIGHT = 0.05;

/**
 * loadLevel sets up fresh copies of ball, holder and pieces; a tap sends the waiting knife through
 * launchKnife to hit, which counts it and brings the next one. The last knife of a level leads to
 * shatter, which loads the next level or ends the game as won. Once gameStart is false, throws,
 * points and the step to the next level stop until afterResult sets it again.
 */
export class WndStickPin extends PrefabUIWnd {
  override fullScreen = true;
  level = 1;
  score = 0;
  isReborn = false;
  /** No knife has touched another in this level. */
  gameStart = true;
  private bigBall: SceneNode | null = null;
  /** Turns with the ball and holds the knives that stick. */
  private knifePlace: SceneNode | null = null;
  private ballPiece: SceneNode | null = null;
  /** Waits to be thrown; none while one flies. */
  private knife: SceneNode | null = null;
  private launchTimes = 0;

  override init(): void {
    this.loadUIPrefab('ui/small_game/stick_spin/stick_spin');
  }

  override initPrefabUI(): void {
    this.click(
      'click_node',
      () => {
        this.launchKnife();
        AudioMgr.doNotPlayDefClickEffect();
        AudioMgr.playEffect('small_game/stick_pin/diufeidao');
        traceFirstGame('knife', 'MiniGame_Knife');
      },
      'none',
    );
    overlaps.start();
    const end = (): void => {
      // Both a touch and the leave button end up here, and two knives that touch may each report
      // it, so the flag lets one call through and the result opens once.
      if (!this.gameStart) return;
      this.gameStart = false;
      this.gameOver(false);
    };
    IAsync.on(E_AsyncEvent.KnifeGameOver, this, end);
    leaveByButton(this, end);
    this.initScore();
    this.loadLevel(1);
  }

  override destroy(): boolean {
    const done = super.destroy();
    if (done) overlaps.stop();
    return done;
  }

  initScore(): void {
    fill(this, { score: `${this.score}` });
  }

  private get row(): CDKnifeThrow {
    return CDKnifeThrow.getData(this.level) ?? new CDKnifeThrow();
  }

  // ---- a level ----

  loadLevel(level: number): void {
    // On a retry the old ball and holder are still there and must go before new copies are made;
    // after shatter they are null and skipped.
    for (const node of [this.bigBall, this.knifePlace, this.knife, this.ballPiece]) node?.destroy();
    this.knife = null;
    this.level = level;
    this.launchTimes = 0;
    fill(this, { level: `第${level}关` });
    const [ball, holder, pieces] = ['big_ball', 'spin_stick', 'round'].map((name) => this.copy(name));
    this.bigBall = ball;
    this.knifePlace = holder;
    this.ballPiece = pieces;
    // copy switches its node on, so the pieces are hidden again until shatter needs them.
    pieces.active = false;
    this.stickFirst(ball, holder);
    this.turn(ball, holder);
    this.showLeft();
    this.updateKnife();
  }

  private copy(name: string): SceneNode {
    const template = this.need(name);
    const copy = NodeUtils.instantiate(template);
    copy.active = true;
    template.parent?.addChild(copy);
    return copy;
  }

  private makeKnife(): SceneNode {
    const knife = this.copy('spin_node');
    knife.add(Knife);
    return knife;
  }

  /** Some stick there already. */
  private stickFirst(ball: SceneNode, holder: SceneNode): void {
    const { firstBarrier } = this.row;
    const [least, most] = [180 / firstBarrier, 360 / firstBarrier];
    // With 4 knives the spacing is a step from 45 to 90 degrees, so the last one sits at 270 at
    // most and keeps clear of the first. With none, the divisions give no usable number, but the
    // loop below doesn't run.
    const spacing = least + Math.floor(random() * (most - least + 1));
    for (let i = 0; i < firstBarrier; i++) stick(this.makeKnife(), holder, ball.width / 2 + KNIFE_OUT, i * spacing);
  }

  /** Ball and knives turn together, now and then the other way and faster. */
  private turn(ball: SceneNode, holder: SceneNode): void {
    const { firstSpin, firstSpeed, reverseTime, reverseSpeedAdd } = this.row;
    const spin = (direction: number, ms: number): void => {
      for (const node of [ball, holder]) {
        // The turn repeats without end, so the old one has to stop first or both would add to the
        // angle.
        stopMotions(node);
        animate(node, [{ by: { angle: direction === CLOCKWISE ? -360 : 360 }, in: Math.max(ms, FASTEST_MS) / 1000 }], { times: Infinity });
      }
    };
    spin(firstSpin[0], firstSpeed);
    if (firstSpin.length < 2) return;
    let changes = 0;
    // With firstSpin [1, 2], firstSpeed 3000 and 200 to add, the first change uses entry 1 at 2800
    // ms a turn, the second entry 0 at 2600 ms. It gets faster until spin holds it at FASTEST_MS.
    ITimer.loop(reverseTime, ball, () => {
      changes++;
      spin(firstSpin[changes % firstSpin.length], firstSpeed - changes * (reverseSpeedAdd[0] ?? 0));
    });
  }

  private showLeft(): void {
    const list = this.need('spin_left_list');
    list.clearChildren();
    for (let i = 0; i < this.row.knife; i++) {
      const icon = NodeUtils.instantiate(this.need('spin'));
      list.addChild(icon);
      fill(icon, { '': true, got: i < this.row.knife - this.launchTimes });
    }
  }

  // ---- throwing ----

  private updateKnife(): void {
    // After the last knife of the level nothing is put in its place, so knife stays null and
    // further taps do nothing.
    if (this.launchTimes >= this.row.knife || !this.bigBall) return;
    const knife = this.makeKnife();
    assign(knife, { x: 0, y: WAITING_Y });
    this.bigBall.zIndex = knife.zIndex + 1;
    this.knife = knife;
  }

  launchKnife(): void {
    const { knife, knifePlace: holder } = this;
    if (!knife || !holder || !this.gameStart) return;
    // Cleared before the flight, so a second tap can't throw the same knife; hit supplies the
    // next.
    this.knife = null;
    const distance = holder.height / 2 + KNIFE_OUT;
    animate(knife, [
      { to: { x: 0, y: holder.y - distance }, in: FLIGHT, ease: 'sineOut' },
      () => {
        // The holder's own turn is added so that the knife stays where it landed. At a holder
        // angle of 30 it goes to 210 degrees within the holder, which on screen is straight below
        // the middle, and its own angle of -30 cancels the turn.
        stick(knife, holder, distance, holder.angle + 180);
        // By then it is known whether it touches another one there.
        ITimer.callLater(knife, () => this.hit());
      },
    ]);
  }

  private hit(): void {
    // Counted first, because updateKnife, the icons and checkPass all work from launchTimes.
    this.launchTimes++;
    this.updateKnife();
    AudioMgr.playEffect('small_game/stick_pin/mingzhong');
    for (const [i, icon] of this.need('spin_left_list').children.entries()) fill(icon, { got: i < this.row.knife - this.launchTimes });
    this.checkPass();
  }

  private checkPass(): void {
    // A knife that touched another brings no points and can't finish the level.
    if (!this.gameStart) return;
    this.score += this.row.point;
    this.initScore();
    if (this.launchTimes >= this.row.knife) this.shatter();
  }

  private shatter(): void {
    this.bigBall?.destroy();
    this.knifePlace?.destroy();
    // With these null, gameOver and the next loadLevel don't touch the destroyed nodes.
    this.bigBall = this.knifePlace = null;
    const pieces = this.ballPiece;
    if (!pieces) return;
    pieces.active = true;
    for (const piece of pieces.children) {
      // Pieces fly away from the middle: one at x 30, y -20 goes 400 to the right and 50 to 300
      // down.
      const [side, up] = [piece.x > 0 ? 1 : -1, piece.y > 0 ? MathUtils.random(50, 400) : -MathUtils.random(50, 300)];
      animate(piece, [{ by: { angle: MathUtils.random(120, 360) }, in: 1 }]);
      animate(piece, [{ by: { x: side * 400, y: up }, in: 0.8, ease: 'sineOut' }]);
    }
    animate(pieces, [
      0.8,
      () => {
        pieces.destroy();
        this.ballPiece = null;
        // The player may leave while the pieces fly; the result is open by then, and no new level
        // may start beneath it.
        if (!this.gameStart) return;
        if (this.level < CDKnifeThrow.dataMap.size()) this.loadLevel(this.level + 1);
        else this.gameOver(true);
      },
    ]);
  }

  // ---- the end ----

  gameOver(finish: boolean): void {
    for (const node of [this.bigBall, this.knifePlace]) {
      if (!node) continue;
      // Stopping the motions isn't enough: the timer that reverses the turn would start them
      // again, so it is cleared too.
      stopMotions(node);
      ITimer.clearAll(node);
    }
    WndSmallGameResult.open(this.score, (choice) => this.afterResult(choice), this.isReborn, finish);
  }

  /** The level begins anew, the score stays. */
  private afterResult(choice: E_AfterResult): void {
    if (choice === E_AfterResult.Exit) {
      this.close();
      return;
    }
    // isReborn stays true from here on, so later results are opened with it.
    this.gameStart = this.isReborn = true;
    this.loadLevel(this.level);
  }
}

/** Puts a knife into the holder, so many degrees clockwise from its top, its point to the middle. */
function stick(knife: SceneNode, holder: SceneNode, distance: number, degrees: number): void {
  // Sine gives x and cosine y, so 0 degrees is the top and 90 the right side, where the knife's
  // angle becomes 90.
  const radians = (degrees * Math.PI) / 180;
  assign(knife, { x: distance * Math.sin(radians), y: distance * Math.cos(radians), angle: 180 - degrees });
  holder.addChild(knife);
}
