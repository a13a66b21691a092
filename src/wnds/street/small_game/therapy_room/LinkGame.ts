// The therapy room's game: pairs of tiles against the clock. What was linked is handed in when the game ends.
import { AudioMgr } from '../../../../api/audio/AudioMgr';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../../api/nodes/wnd/SuspendTip';
import { HashMap } from '../../../../api/struct/HashMap';
import { ITimer } from '../../../../api/timer/ITimer';
import { TimerUtils } from '../../../../api/timer/TimerUtils';
import { CDConnectGame } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { animate, Drawing, type SceneNode } from '../../../../engine';
import { E_BIZVenueType } from '../../../../shared/enums';
import { type ConnectItem, CUSTOMERS, ItemType, SDConnectGame, SECONDS, SURPRISE } from '../../../../shared/server_data/SDConnectGame';
import { WndGetReward } from '../../../com/WndGetReward';
import { fill } from '../../../kit/fill';
import { ask } from '../../../kit/requests';
import { showAddIconEffect } from '../../../utils/itemEffects';
import { holdClock } from '../leaveGame';
import { forgetTake, keepTake, restoreTake } from '../take';
import { traceFirstGame } from '../traces';
import { VenueGameWnd } from '../VenueGameWnd';
import { LinkBoard } from './LinkBoard';
import { WndLinkBag } from './WndLinkBag';

const GAME = 'link_game';
const LEVEL_MS = 11_000;
/**
 * Serves both as the beat of the clock and as the pause before a new board or the end of a game.
 */
const PAUSE_MS = 1000;
const SLIDE = 0.15;

/**
 * start pays for a game and play runs it: tick watches the deadline while the board reports linked
 * pairs to collect, pass or end. end stops the clock, and after a pause finish hands in the take
 * and returns to waiting. The take is also kept on the device, so that it survives a page that
 * closes without destroy.
 */
export class LinkGame extends VenueGameWnd {
  readonly limitTime = 30_000;
  private level = 1;
  /** What the running game has brought. */
  private readonly resourceMap = new HashMap<number, number>();
  /** It is over, but its take was not handed in yet. */
  private isEndGame = false;
  /**
   * In client time, in milliseconds. Extra time is given by moving it later.
   */
  private deadline = 0;
  /** Of this visit. */
  private customers = 0;
  private board!: LinkBoard;

  constructor() {
    super(E_BIZVenueType.TherapyRoom, 'link');
  }

  override init(): void {
    this.loadUIPrefab('ui/small_game/therapy_room/link_game');
  }

  override initPrefabUI(): void {
    this.board = new LinkBoard(this.need('game_box'), this.need('block'), this.need('pen', Drawing), (item, outcome) => {
      // The item is taken before the outcome is looked at, so the last pair of a game counts too.
      this.collect(item);
      if (outcome === 'cleared') this.pass();
      else if (outcome === 'stuck') this.end('已无可连接元素，游戏结束');
    });
    this.followSteps({ 'count_box/count_text': (held, most) => `剩余次数：${held}/${most}` }, 'recover_time');
    this.click('btn_back', () => this.close());
    // Time during which the clock is held is added to the deadline, so it isn't lost to the
    // player.
    holdClock(this, (ms) => (this.deadline += ms));
    this.click('btn_start', () => this.start());
    this.click('btn_bag', () => WndLinkBag.open(this.hall));
    this.click('btn_add', this.buySteps);
    this.wait();
    // Of a game that ended with the page.
    restoreTake(GAME, this.resourceMap);
    // What was left over is handed in at once, before a new game could mix its own take with it.
    if (this.resourceMap.size()) this.handIn();
  }

  // ---- from one game to the next ----

  private wait(): void {
    fill(this.need('top'), { status: '未开始' });
    this.setPlaying(false);
  }

  private setPlaying(on: boolean): void {
    for (const name of ['waiting_box', 'btn_start']) this.need(name).active = !on;
    this.need('in_game_text').active = on;
  }

  private async start(): Promise<void> {
    if (!this.hasStep()) return;
    const reply = await ask('business/venue/game/UseVenueGameStep', { venueId: this.hall });
    // Without a reply no game begins; the window may also have been closed during the wait.
    if (!reply || this.destroyed) return;
    this.play();
    traceFirstGame('link', 'MiniGame_LinkLink');
  }

  /** Begins a game that is paid for. */
  play(): void {
    this.setPlaying(true);
    this.deadline = ITimer.getClientTime() + this.limitTime;
    this.initGameMap();
    // tick, initGameMap and finish are arrow fields, so the timer gets the same function that end
    // later passes to clear.
    ITimer.loop(PAUSE_MS, this, this.tick);
    // Shows the full time at once instead of after the first second.
    this.tick();
  }

  private readonly initGameMap = (): void => {
    const map = SDConnectGame.generateMapCanOutLine(this.level);
    if (map) this.board.show(map);
  };

  private readonly tick = (): void => {
    const left = this.deadline - ITimer.getClientTime();
    if (left < 0) {
      this.end('时间到');
      return;
    }
    const label = this.need('status');
    // Those who link fast have more than a minute.
    fill(label, { '': `${TimerUtils.pad(Math.round(left / 1000))}秒` });
    // With 4600 ms left the label reads 5, the sound plays and both label and warning pulse. The
    // pulse takes 0.8 seconds and so fits between two ticks.
    if (left <= 10_000) AudioMgr.playEffect('countdown');
    if (left > 5000) return;
    animate(label, [
      { to: { scale: 2 }, in: 0.4 },
      { to: { scale: 1 }, in: 0.4 },
    ]);
    animate(this.need('warning'), [
      { to: { opacity: 153 }, in: 0.4 },
      { to: { opacity: 0 }, in: 0.4 },
    ]);
  };

  private pass(): void {
    this.level++;
    // A further level brings 11 more seconds. After the last one the levels start again at 1
    // without extra time, and the take goes on growing.
    if (CDConnectGame.getData(this.level)) {
      this.slide(this.need('pass_tip'));
      this.deadline += LEVEL_MS;
    } else {
      SuspendTip.add('已经到最后一关，游戏重置中...');
      this.level = 1;
    }
    ITimer.once(PAUSE_MS, this, this.initGameMap);
  }

  private end(reason: string): void {
    // If the window closes during the pause before finish, destroy sees this flag and still hands
    // in.
    this.isEndGame = true;
    this.board.isOpen = false;
    ITimer.clear(this, this.tick);
    // Time can run out between two boards; the waiting board would otherwise appear after the end
    // and accept taps again.
    ITimer.clear(this, this.initGameMap);
    this.slide(this.need('end_tip'), reason);
    ITimer.once(PAUSE_MS, this, this.finish);
  }

  private readonly finish = (): void => {
    this.board.clear();
    this.level = 1;
    // The server draws what some tiles hold.
    this.handIn();
    this.wait();
  };

  private handIn(): void {
    this.isEndGame = false;
    // The keys and values are copied into the request because the map is emptied right after.
    const request = { resIdArr: [...this.resourceMap.getKeys()], resNumArr: [...this.resourceMap.getValues()], venueId: this.hall };
    this.resourceMap.clear();
    // The kept copy goes as well, or the next visit would restore it and hand it in a second time.
    forgetTake(GAME);
    void MyServer.report('business/venue/game/RecvVenueGameReward', request, { isKept: true }).then(WndGetReward.openIfNetRewardNotEmpty);
  }

  /** What was linked counts, whether the game is over or left. */
  override destroy(): boolean {
    // A game that has ended is reported even with an empty take, a running one only if it has
    // brought something. The check of destroyed keeps a repeated call from doing it again.
    if (!this.destroyed && (this.isEndGame || this.resourceMap.size())) this.handIn();
    return super.destroy();
  }

  // ---- what tiles hold ----

  private collect({ type, resId, num }: ConnectItem): void {
    if (type === ItemType.Mystery) {
      // Seconds go to the clock and not into the take: num 5 moves the deadline by 5000 ms. Other
      // mystery items are taken without an animation.
      if (resId === SECONDS) this.deadline += num * 1000;
      else if (resId === SURPRISE || resId > 0) this.take(resId, num);
      return;
    }
    this.take(resId, num);
    // The sum runs on over the games of this visit; finish doesn't reset it.
    if (resId === CUSTOMERS) this.announceCustomers((this.customers += num));
    else {
      const bag = this.need('btn_bag');
      animate(bag, [
        { to: { scale: 1.2 }, in: 0.2 },
        { to: { scale: 1 }, in: 0.2 },
      ]);
      showAddIconEffect(bag, resId, num, 0.9);
    }
  }

  private take(resId: number, num: number): void {
    HashMap.addV(this.resourceMap, resId, num);
    // Saved after each item, since there may be no chance to do it when the page closes.
    keepTake(GAME, this.resourceMap);
  }

  /** A copy of the banner comes in from the right and leaves to the left. */
  private slide(template: SceneNode, text?: string): void {
    const banner = NodeUtils.instantiate(template);
    fill(banner, { '': true, 'text_1?': text });
    template.parent?.addChild(banner);
    // 0.15 in, 0.7 at rest and 0.15 out make one second, the length of PAUSE_MS, so the banner is
    // leaving just as the next step comes.
    animate(banner, [
      { set: { x: banner.width } },
      { to: { x: 0 }, in: SLIDE, ease: 'expoIn' },
      0.7,
      { to: { x: -banner.width }, in: SLIDE, ease: 'expoIn' },
      () => banner.destroy(),
    ]);
  }
}
