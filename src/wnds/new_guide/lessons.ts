// A lesson of the tutorial is data: when it is due, and what it shows stage by stage. Features declare theirs in their
// `lessons.ts`, those that lead through several stand in `scripts`; the tutorial finds them by group and number.
import { ISync } from '../../api/event/ISync';
import { Api } from '../../api/system/Api';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { MyServer } from '../../data/MyServer';
import type { Player } from '../../data/struct';
import type { SGuideLight } from '../../data/struct_business/guide';
import type { SceneNode } from '../../engine';
import type { E_Guide_Main } from '../../shared/enums';
import { GuideDialog } from './GuideDialog';
import { GuideLight } from './GuideLight';
import { GuideMain } from './GuideMain';
import { GuideTip } from './GuideTip';
import { NEW_GUIDE_CLICK_EVENT, NEW_GUIDE_CONTENT_EVENT } from './guideEvents';

export interface Lesson {
  /** Once the main line is past this quest the lesson comes too late. */
  readonly passedWith?: number;
  /** The player has reached by himself what it teaches. */
  done?(player: Player): boolean;
  /** It can begin, where the player is now. */
  ready(player: Player): boolean;
  /** From 1 on; a stage can lead to any number. */
  readonly stages: Readonly<Record<number, (stage: Stage) => unknown>>;
  /** Gives back what it holds beyond a stage, in whatever way it ends. */
  end?(): void;
}

/** How a light differs from the usual one. */
export type Look = Partial<
  Pick<SGuideLight, 'handShowAngle' | 'handOutOfZone' | 'handScale' | 'handDx' | 'handDy' | 'lightAddWidth' | 'lightAddHeight'>
> &
  Partial<Pick<SGuideLight, 'hideMask' | 'disableMask' | 'hideBorder' | 'hideHand' | 'hideHandLight'>>;

export interface TipPlace {
  readonly posType?: number;
  readonly dx?: number;
  readonly dy?: number;
  /** Guide name of the node that the tip belongs to, instead of the lit one. */
  readonly at?: string;
  /** Guide name of what the tip tells of, which it doesn't cover either. */
  readonly about?: string;
}

/** The fixed delays between stages. */
export const SOON_MS = 618;
export const LATER_MS = 1618;

const lessons = new Map<E_Guide_Main, ReadonlyMap<number, Lesson>>();
const NONE: ReadonlyMap<number, Lesson> = new Map();

export function lesson(group: E_Guide_Main, step: number, made: Lesson): void {
  const steps = lessonsOf(group);
  if (steps.has(step)) throw new Error(`two lessons ${group}-${step}`);
  lessons.set(group, new Map([...steps, [step, made] as const].sort(([a], [b]) => a - b)));
}

type Place = readonly [group: E_Guide_Main, step: number];

/** Two groups have the same lesson: taught in one, it is known in the other. */
export function lessonInBoth(one: Place, other: Place, made: Lesson): void {
  const knownFrom = (twin: Place): Lesson => ({ ...made, done: (player) => GuideMain.isStepDone(...twin) || !!made.done?.(player) });
  lesson(...one, knownFrom(other));
  lesson(...other, knownFrom(one));
}

/** In the order of their numbers. */
export const lessonsOf = (group: E_Guide_Main): ReadonlyMap<number, Lesson> => lessons.get(group) ?? NONE;
export const lessonOf = (group: E_Guide_Main, step: number): Lesson | null => lessonsOf(group).get(step) ?? null;

/** What a stage shows and waits for. All of it ends with the stage. */
export class Stage {
  /** To the next stage. */
  readonly next = (): void => GuideMain.nextStep();

  /** Ends the lesson; unless it has succeeded it comes again. */
  readonly leave = (): void => GuideMain.checkToRunNextGuide();

  end(): void {
    Api.offAll(this);
  }

  after(ms: number, run: () => unknown): this {
    ITimer.once(ms, this, run);
    return this;
  }

  /** Once the player sees the screen that he has opened. */
  whenSeen(run: () => unknown): this {
    const isSeen = (): boolean => {
      const isComing = GuideMain.isScreenComing();
      if (isComing) GuideMain.keepHolding();
      return !isComing;
    };
    return this.when(isSeen, run);
  }

  goTo(stage: number): void {
    GuideMain.guideState.third = stage - 1;
    GuideMain.nextStep();
  }

  /** To the stage so many further on; -1 is the one before. */
  goBy(stages: number): void {
    this.goTo(GuideMain.guideState.third + stages);
  }

  /** The same stage anew, once the screens have heard what happened. */
  again(): void {
    ITimer.callLater(this, () => this.goBy(0));
  }

  /** A line; a tap leads to the next stage. */
  say(dialogId: number): this {
    GuideDialog.open(dialogId);
    return this;
  }

  /** A tip. With `tapped` the whole screen takes a tap. */
  tip(tipId: number, tapped: (() => void) | null = null, { posType, dx, dy, at = '', about = '' }: TipPlace = {}): this {
    const tip = GuideTip.open(tipId, posType, dx, dy);
    tip.clickCallBack = tapped;
    tip.posNodeName = at;
    tip.about = about;
    return this;
  }

  /** Lights the node of that name as soon as a screen shows it. */
  light(name: string, look: Look = {}, param?: unknown, found?: (node: SceneNode, extra?: unknown) => unknown): this {
    GuideLight.waitNodeToAdd(
      name,
      (node, extra) => {
        Object.assign(GuideMain.guideState.light ?? {}, look);
        return found?.(node, extra);
      },
      true,
      param,
    );
    return this;
  }

  /** When the player has used the node; what the screen tells about it may not be what is awaited. */
  clicked(name: string, then: (...extra: unknown[]) => unknown = this.next, accepts?: (...extra: unknown[]) => boolean): this {
    return this.hear(NEW_GUIDE_CLICK_EVENT, name, then, accepts);
  }

  /** When something guided has come to its end. */
  told(name: string, then: (...extra: unknown[]) => unknown): this {
    return this.hear(NEW_GUIDE_CONTENT_EVENT, name, then);
  }

  private hear(
    event: typeof NEW_GUIDE_CLICK_EVENT | typeof NEW_GUIDE_CONTENT_EVENT,
    name: string,
    then: (...extra: unknown[]) => unknown,
    accepts: (...extra: unknown[]) => boolean = () => true,
  ): this {
    // The second of two taps is refused while the first has no answer: what is lit still waits for that.
    const isEarly = (): boolean => !!GuideMain.guideState.light && MyServer.isRepeating;
    ISync.on(event, this, (told, ...extra) => {
      if (told !== name || (extra.includes(false) && isEarly()) || !accepts(...extra)) return false;
      GuideLight.close();
      GuideTip.close();
      then(...extra);
      return true;
    });
    return this;
  }

  /** In every frame of the stage. Like `when` and `until`, in the order in which the stage names them. */
  each(run: () => unknown): this {
    ITimer.frameLoop(1, this, run);
    return this;
  }

  /** Once the test holds, whatever else the stage waits for. */
  when(test: () => boolean, then: () => unknown = this.next): this {
    const look = (): void => {
      if (!test()) return;
      ITimer.clear(this, look);
      then();
    };
    return this.each(look);
  }

  /** Gives the screen back to the player until the test holds. */
  until(test: () => boolean, then: () => unknown): this {
    const { guideState } = GuideMain;
    assign(guideState, { inGuide: false, loopWait: test });
    return this.when(test, () => {
      assign(guideState, { inGuide: true, loopWait: null });
      then();
    });
  }

  /** Gives the screen back to the player until something leads to another stage. */
  wait(): this {
    return this.until(() => false, this.next);
  }

  /** The lesson has reached its goal; it may go on. */
  succeed(): this {
    GuideMain.subSuccess();
    return this;
  }
}
