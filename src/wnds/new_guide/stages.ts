// Stages that many lessons share.
import { SDK_UMeng } from '../../sdk/SDK_UMeng';
import { E_Guide_Main, type E_Guide_Short } from '../../shared/enums';
import { type Look, lesson, type Stage, type TipPlace } from './lessons';
import { isHome } from './moments';

export type Act = (stage: Stage) => unknown;
type Options = Look & TipPlace;

/** Stages one after the other, numbered from `first` on. */
export const inOrder = (acts: readonly Act[], first = 1): Record<number, Act> => Object.fromEntries(acts.map((act, i) => [first + i, act]));

const split = ({ posType, dx, dy, at, about, ...look }: Options): readonly [Look, TipPlace] => [look, { posType, dx, dy, at, about }];

/** Somebody says a line. */
export const line =
  (id: number): Act =>
  (s) =>
    s.say(id);

/** A tip that a tap anywhere puts away. */
export const tip =
  (id: number, place?: TipPlace): Act =>
  (s) =>
    s.tip(id, s.next, place);

export const tips = (...ids: readonly number[]): Act[] => ids.map((id) => tip(id));
/** At the lower edge, where a whole screen is explained. */
export const AT_THE_FOOT: TipPlace = { dy: -Infinity };

/**
 * The player presses the lit node, perhaps beside a tip. Of several with that name only the one about `param` counts. Where it opens
 * a screen, `wait` is the least time until the lesson goes on there.
 */
export const press =
  (name: string, { tip: tipId = 0, wait = 0, param, ...options }: Options & { tip?: number; wait?: number; param?: unknown } = {}): Act =>
  (s) => {
    const [look, place] = split(options);
    s.light(name, look, param, () => tipId && s.tip(tipId, null, place));
    const accepts = (about: unknown): boolean => param === undefined || about === undefined || about === param;
    s.clicked(name, () => (wait ? s.after(wait, () => s.whenSeen(s.next)) : s.next()), accepts);
  };

/** A tip about the lit node, which is only looked at. */
export const show =
  (name: string, tipId: number, options: Options = {}): Act =>
  (s) => {
    const [look, place] = split(options);
    s.light(name, look, undefined, () => s.tip(tipId, s.next, place));
  };

/** A tip that is there for a while before it can be tapped away. */
export const slowTip =
  (id: number, ms: number, place?: TipPlace): Act =>
  (s) =>
    s.tip(id, null, place).after(ms, () => s.tip(id, s.next, place));

/** Lit until the screen with the node is closed. */
export const untilLeft =
  (name: string, look: Look): Act =>
  (s) =>
    s.light(name, look, undefined, (node) => s.when(() => !node.isValid || !node.activeInHierarchy));

/** Leaves out stages that have nothing to say now. */
export const unless =
  (isNeedless: () => boolean, act: Act): Act =>
  (s) =>
    isNeedless() ? s.next() : act(s);

export const onlyIf = (test: () => boolean, act: Act): Act => unless(() => !test(), act);

/** Only lit, without a hand. */
export const ZONE: Look = { hideHand: true, hideHandLight: true };
/** A frame around something to look at. */
export const LOOK: Look = { hideHandLight: true, handOutOfZone: true };

/** The goal is reached; more follows. */
export const succeed: Act = (s) => s.succeed().next();
export const leave: Act = (s) => s.leave();
export const end: Act = (s) => s.succeed().leave();

/** A screen that explains itself when it first opens. */
export const explain = (step: E_Guide_Short, ready: () => boolean, ...ids: readonly number[]): void =>
  lesson(E_Guide_Main.Short, step, { ready, stages: inOrder([...ids.map((id) => tip(id, AT_THE_FOOT)), end]) });

/** The player presses a way back; a curtain, or news that have waited in the mansion, may come before he is there. */
export const goHome =
  (name: string): Act =>
  (s) =>
    s.light(name).clicked(name, () => s.when(isHome));

/** From whatever screen the player has before him. */
export const toMansion: Act = unless(isHome, goHome('go_to_mansion_for_guide'));

export function mark(step: string): void {
  if (SDK_UMeng.inUse) SDK_UMeng.buryingGuide('Guide_1', step);
}
