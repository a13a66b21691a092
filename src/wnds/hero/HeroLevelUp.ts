// Raises the level of a chief fighter: a tap by one, a long press by as many as it lasts. The server is asked when the finger lifts.
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../api/nodes/wnd/SuspendTip';
import { ITimer } from '../../api/timer/ITimer';
import { CDHeroLevelup } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_LevelLessType, E_MsgCode } from '../../shared/enums';
import { breaksThrough } from '../../shared/excel_extend/levels';
import { isOpenTo, priceOfHeroLevel, type Terms } from '../../shared/server_data/terms';
import { WndPlayerLevelLess } from '../com/WndPlayerLevelLess';
import { showCost } from '../kit/amounts';
import { fill } from '../kit/fill';
import { onPress } from '../kit/hold';
import { ask } from '../kit/requests';

const STEP_MS = 90;
/** One answer at a time, whatever the next tap would ask for. */
const LOCK = 'hero level';

/** To which level the finger has counted each hero up, until the server answers: the player may leaf on, or open another page, before that. */
const wished = new Map<number, number>();
/** Used or opened last. The page that has asked may be closed before the answer, or be left when this one closes. */
let current: HeroLevelUp;

const levelOf = (heroId: number): number => MyServer.sdPlayer.heroMgr.getHero(heroId)?.level ?? 0;

export class HeroLevelUp {
  /** The box holds a "cost_{1-3}" for each resource. `pushed` hears whenever `shownLevel` is another one. */
  constructor(
    private readonly box: SceneNode,
    private readonly button: SceneNode,
    private readonly heroId: () => number,
    private readonly pushed: () => unknown,
  ) {
    current = this;
    // The last page may have closed under the finger.
    if (!MyServer.isUnderWay(LOCK)) wished.clear();
    const click = (): void => {
      this.push();
      this.release();
    };
    onPress(button, { click, held: () => this.hold(), released: () => this.release(), slip: Infinity });
  }

  private get level(): number {
    return levelOf(this.heroId());
  }

  /** With the levels that are only wished for so far. */
  get shownLevel(): number {
    return Math.max(this.level, wished.get(this.heroId()) ?? 0);
  }

  /** What the next level costs. Many resources mark a breakthrough. */
  show(): void {
    const next = CDHeroLevelup.getData(this.shownLevel + 1);
    const { item = [], itemNum = [] } = next ?? {};
    for (const i of [0, 1, 2]) {
      const cost = NodeUtils.need(this.box, `cost_${i + 1}`);
      cost.active = itemNum[i] > 0;
      if (cost.active) showCost(cost, item[i], itemNum[i]);
    }
    this.button.gray = !next;
    fill(this.button, { text: !next ? '已满级' : breaksThrough(itemNum) ? '突 破' : '升 级' });
  }

  private get price(): Terms {
    return priceOfHeroLevel(MyServer.sdPlayer, this.heroId(), this.shownLevel + 1);
  }

  /** Tells the player what keeps the hero from growing. */
  private canGo(): boolean {
    if (this.price !== E_MsgCode.MaxLevel) return true;
    if (!CDHeroLevelup.getData(this.shownLevel + 1)) SuspendTip.add('已达最高等级');
    else {
      WndPlayerLevelLess.openType = E_LevelLessType.HeroTotalLevel;
      WndPlayerLevelLess.open();
    }
    return false;
  }

  private hold(): void {
    ITimer.loop(STEP_MS, this.button, this.push);
    this.push();
  }

  private readonly push = (): void => {
    current = this;
    if (isOpenTo(MyServer.sdPlayer, this.price)) {
      wished.set(this.heroId(), this.shownLevel + 1);
      this.pushed();
      return;
    }
    ITimer.clear(this.button, this.push);
    // When not even one level can be paid, the server's refusal tells the player what he lacks.
    if (this.canGo() && this.shownLevel === this.level) this.raise(this.heroId(), this.level + 1);
  };

  private release(): void {
    ITimer.clear(this.button, this.push);
    if (this.shownLevel > this.level) this.raise(this.heroId(), this.shownLevel);
  }

  private async raise(heroId: number, level: number): Promise<void> {
    if (MyServer.isUnderWay(LOCK)) return;
    const reply = await ask('hero/HeroLevelUp', { heroId, level }, LOCK);
    if (reply) IAsync.dispatch(E_AsyncEvent.HeroLevelUpSuccess);
    // On a slow line the next taps come before the answer.
    const next = reply && [...wished].find(([id, wish]) => wish > levelOf(id));
    if (next) this.raise(...next);
    else wished.clear();
    for (const page of new Set([this, current])) if (page.box.isValid) page.pushed();
  }
}
