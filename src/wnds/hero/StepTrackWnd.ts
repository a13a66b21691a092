// The way from star to star, for heroes and weapons: small stars light up one after the other, then the next star follows. Each step
// costs something and adds to some attributes.
import { AudioMgr } from '../../api/audio/AudioMgr';
import { blockFirstTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../api/timer/ITimer';
import { animate, type SceneNode, stopMotions } from '../../engine';
import { closable } from '../kit/closable';
import { copies } from '../kit/copies';
import { fill, type Look } from '../kit/fill';
import { follow, type Source } from '../kit/follow';
import { CommonEffectUtils } from '../utils/CommonEffectUtils';
import { GameItemUtils } from '../utils/GameItemUtils';

const MARKS = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9];
const SLIDE_SECONDS = 1;
const SLIDE_DELAY_MS = 500;

export interface Step {
  readonly star: number;
  readonly small: number;
}

/** An attribute: now, and after the step, if there is one. */
export interface Gain {
  readonly icon: string;
  readonly name: string;
  readonly now: string;
  readonly next: string | null;
}

export abstract class StepTrackWnd extends PrefabUIWnd {
  private shownStar: boolean | null = null;

  /** The numbers of each gain that swell with a step. */
  protected abstract readonly shaken: readonly string[];
  protected abstract get place(): Step;
  /** Null at the end of the way. */
  protected abstract get next(): Step | null;
  protected abstract get gains(): readonly Gain[];
  /** Among the ten tiers that rows of stars show. */
  protected abstract tier(star: number): number;
  /** What it brings to reach the next star, and what the next step costs. */
  protected abstract drawMore(): void;
  /** Takes the next step; false when it was refused. */
  protected abstract advance(): Promise<boolean>;
  /** A new star shows. */
  protected abstract celebrate(): void;

  /** The next step leads to another star. */
  protected get isStarNext(): boolean {
    return !!this.next && this.next.star !== this.place.star;
  }

  protected track(...sources: readonly Source[]): void {
    closable(this);
    const step = (): unknown => this.step();
    for (const name of ['button_rise', 'button_upgrade']) this.click(name, step);
    follow(this, this.draw, ...sources);
  }

  protected async step(): Promise<boolean> {
    const isStar = this.isStarNext;
    if (!(await this.advance())) return false;
    AudioMgr.playEffect(isStar ? 'star_upgrade' : 'little_star_upgrade');
    if (!this.destroyed) this.showLevelUpAni();
    if (isStar) this.celebrate();
    return true;
  }

  private showLevelUpAni(): void {
    for (const row of this.need('upgrade_attr_list').children)
      for (const name of this.shaken) CommonEffectUtils.shake(NodeUtils.need(row, name));
  }

  private readonly draw = (): void => {
    const { place, next, isStarNext } = this;
    const marks: Record<string, Look> = {};
    for (const i of MARKS) {
      marks[`star_${i}`] = i <= place.small;
      marks[`star_${i}/unlock`] = i < place.small;
      if (i) marks[`line_${i}`] = i <= place.small;
    }
    fill(this, { ...marks, rise_star_box: !!next, summit: !next, button_rise: !!next && !isStarNext, button_upgrade: isStarNext });
    for (const [list, star] of [
      ['previous_star_list', place.star],
      ['next_star_list', place.star + 1],
      ['top_stars', place.star],
    ] as const)
      GameItemUtils.updateStarLayout(this.need(list), 0, null, this.tier(star));
    copies(this.need('upgrade_attr_list'), this.need('attr_upgrade'), this.gains, drawGain);
    this.drawMore();
    this.slide(isStarNext);
  };

  /** Small steps are seen on the trail; before a new star both stars stand side by side. */
  private slide(toStar: boolean): void {
    if (toStar === this.shownStar) return;
    const isFirst = this.shownStar === null;
    this.shownStar = toStar;
    const [trail, stars] = [this.need('rise_star_box'), this.need('upgrade_box')];
    const move = (): void => {
      for (const [box, x] of [
        [trail, toStar ? -trail.width : 0],
        [stars, toStar ? 0 : stars.width],
      ] as const) {
        stopMotions(box);
        animate(box, [{ to: { x }, in: SLIDE_SECONDS }]);
      }
    };
    ITimer.clearAll(trail);
    if (isFirst) {
      move();
      return;
    }
    // Another button has come under the finger.
    blockFirstTaps(this);
    ITimer.once(SLIDE_DELAY_MS, trail, move);
  }
}

function drawGain(row: SceneNode, { icon, name, now, next }: Gain): void {
  fill(row, { icon_attr: icon, attr_name: name, previous_num: now, arrow: next !== null, next_num: next === null ? null : [next, true] });
}
