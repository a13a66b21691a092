// How a login begins: the player comes home, sees what he has earned, and few windows greet him before he does something himself.
import { TouchEventCtrl } from '../../api/nodes/button/TouchEventCtrl';
import { ITimer } from '../../api/timer/ITimer';

/** So many windows greet the player; the others keep their turns until he has done something himself. */
const GREETINGS = 2;
const CALM_MS = 60_000;
/** What the last greeting has brought comes before the next one. */
const BETWEEN_GREETINGS_MS = 800;
/** The touch that closes a window is none of the player's own. */
const CLOSING_MS = 300;
/** What was held back lets him finish: his finger has rested for so long. */
const REST_MS = 2000;
/** For whoever never rests it comes so long after the first touch of his own. */
const LATEST_MS = 5000;

export class Greeting {
  isAtHome = false;
  private greetings = 0;
  private wasBusy = false;
  /** When a window was last up by itself. */
  private busyTime = Number.NEGATIVE_INFINITY;
  /** Since when he touches things of his own, 0 before. */
  private actingSince = 0;

  /** Without a login nobody is greeted. Lessons wait until his income was shown. */
  constructor(
    public isPaid = false,
    private hasActed = isPaid,
  ) {}

  /** For windows that open by themselves beside the turns. */
  get mayOpen(): boolean {
    return this.hasActed || (this.isPaid && this.greetings < GREETINGS);
  }

  /** For offers: the last window that opened by itself is some time ago. */
  get isCalm(): boolean {
    return this.hasActed && ITimer.getFrameTime() - this.busyTime >= CALM_MS;
  }

  /** Between two greetings there is a pause. */
  get isNextDue(): boolean {
    if (this.hasActed || !this.greetings) return true;
    return this.greetings < GREETINGS && ITimer.getFrameTime() - this.busyTime >= BETWEEN_GREETINGS_MS;
  }

  /** What came before does not count. */
  restart(): void {
    this.greetings = 0;
  }

  comeHome(): void {
    this.isAtHome = true;
    this.restart();
    this.busyTime = ITimer.getFrameTime();
  }

  /** At each turn: whether a window is up by itself, whether a lesson talks, and whether one leads him: it may wait for what is held back. */
  follow(isBusy: boolean, isTaught: boolean, isLed: boolean): void {
    if (isBusy && !this.wasBusy) this.greetings++;
    this.wasBusy = isBusy;
    const now = ITimer.getFrameTime();
    if (isBusy || (!this.hasActed && isTaught)) this.busyTime = now;
    const touched = TouchEventCtrl.lastTouchEventDispatchTime;
    this.actingSince = this.isAtHome && touched - this.busyTime > CLOSING_MS ? this.actingSince || touched : 0;
    this.hasActed ||= this.actingSince > 0 && (isLed || now - touched >= REST_MS || now - this.actingSince >= LATEST_MS);
  }
}
