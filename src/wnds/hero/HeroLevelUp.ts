// Raises the level of a chief fighter: a tap by one, a long press by as many as it lasts. The server is asked when the finger lifts.
import { IAsync } from '../../api/event/IAsync';
import { ITimer } from '../../api/timer/ITimer';
import { CDHeroLevelup } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import type { SceneNode } from '../../engine';
import { E_AsyncEvent, E_LevelLessType, E_ResId } from '../../shared/enums';
import { CEHeroLevel } from '../../shared/excel_extend/hero';
import { breaksThrough } from '../../shared/excel_extend/levels';
import { CEPlayerLevel } from '../../shared/excel_extend/player';
import { SDRes } from '../../shared/server_data/SDRes';
import { SuspendTip } from '../com/SuspendTip';
import { WndPlayerLevelLess } from '../com/WndPlayerLevelLess';
import { showCost } from '../kit/amounts';
import { fill } from '../kit/fill';
import { onPress } from '../kit/hold';
import { ask } from '../kit/requests';

const STEP_MS = 90;

export class HeroLevelUp {
  private target = 0;

  /** The box holds "btn_level_up" and a "cost_{1-3}" for each resource. `pushed` hears of levels that are only wished for so far. */
  constructor(
    private readonly box: SceneNode,
    private readonly button: SceneNode,
    private readonly heroId: () => number,
    private readonly pushed: (level: number) => unknown,
    private readonly succeeded: () => unknown,
  ) {
    const click = (): void => {
      this.target = this.level;
      if (this.canGo()) this.raise(this.level + 1);
    };
    onPress(button, { click, held: () => this.hold(), released: () => this.release() });
  }

  private get level(): number {
    return MyServer.sdPlayer.heroMgr.getHero(this.heroId())?.level ?? 0;
  }

  /** What the next level costs. Many resources mark a breakthrough. */
  show(): void {
    const next = CDHeroLevelup.getData(this.level + 1);
    const { item = [], itemNum = [] } = next ?? {};
    for (const i of [0, 1, 2]) {
      fill(this.box, { [`cost_${i + 1}`]: itemNum[i] > 0 });
      if (itemNum[i] > 0) showCost(this.box.child(`cost_${i + 1}`) ?? this.box, item[i], itemNum[i]);
    }
    fill(this.button, { text: !next ? '已满级' : breaksThrough(itemNum) ? '突 破' : '升 级' });
  }

  /** Tells the player what keeps the hero from growing. */
  private canGo(): boolean {
    const max = CEPlayerLevel.getConfig(SDRes.getResNum(MyServer.sdPlayer, E_ResId.Experience))?.heroLevelMax ?? 0;
    if (!CDHeroLevelup.getData(this.target + 1)) SuspendTip.add('已达最高等级');
    else if (this.target >= max) {
      WndPlayerLevelLess.openType = E_LevelLessType.HeroTotalLevel;
      WndPlayerLevelLess.open();
    } else return true;
    return false;
  }

  private hold(): void {
    this.target = this.level;
    ITimer.loop(STEP_MS, this.button, this.push);
  }

  private readonly push = (): void => {
    const costs = CEHeroLevel.getReachLevelTotalResNum(this.target + 1, this.level);
    const isPaid = costs.getKeys().every((id) => SDRes.getResNum(MyServer.sdPlayer, id) >= (costs.get(id) ?? 0));
    if (!isPaid || !this.canGo()) ITimer.clear(this.button, this.push);
    else this.pushed(++this.target);
  };

  private release(): void {
    ITimer.clear(this.button, this.push);
    if (this.target > this.level) this.raise(this.target);
  }

  private async raise(level: number): Promise<void> {
    const reply = await ask('hero/HeroLevelUp', { heroId: this.heroId(), level });
    if (!reply) this.pushed(this.level);
    else {
      IAsync.dispatch(E_AsyncEvent.HeroLevelUpSuccess);
      this.succeeded();
    }
  }
}
