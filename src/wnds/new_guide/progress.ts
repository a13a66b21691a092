// How far the player has come in the tutorial, as it is stored.
import { SGuideSub } from '../../data/struct_business/guide';
import { E_Guide_Main, E_Guide_TrialWeapon } from '../../shared/enums';
import { MirroredText, readLists } from '../utils/MirroredText';
import { GuideMain } from './GuideMain';
import { lessonsOf } from './lessons';

/** The group's state, made when it is missing. */
export function subStateOf(group: E_Guide_Main): SGuideSub {
  const { guideState } = GuideMain;
  let sub = guideState.getSubState(group);
  if (!sub) guideState.putSubState(group, (sub = SGuideSub.create()));
  return sub;
}

/** Groups, and for each whether it is complete and which lessons are done. */
function write(): string {
  const { subState } = GuideMain.guideState;
  if (!subState.size()) return '';
  return JSON.stringify({ 0: subState.getKeys(), 1: subState.getValues().map((sub) => [sub.complete, sub.getStateKeys()]) });
}

/**
 * Nothing that was done once is forgotten. A complete group to which a release has added a lesson is open again; but not the
 * mansion's: while that is open no customer comes by himself.
 */
function merge(text: string): void {
  const [groups, states] = readLists(text);
  for (const [i, number] of groups.entries()) {
    const group = Number(number);
    const [complete, steps] = Array.isArray(states[i]) ? (states[i] as [unknown, unknown]) : [];
    const sub = subStateOf(group);
    if (Array.isArray(steps)) for (const step of steps) sub.putState(Number(step), 1);
    const isDone = group === E_Guide_Main.Mansion || [...lessonsOf(group).keys()].every((step) => sub.getState(step));
    sub.complete ||= !!complete && isDone;
  }
}

let stored: MirroredText | null = null;

/** Made when it is first asked for, since these modules need each other. */
export const guideProgress = (): MirroredText =>
  (stored ??= new MirroredText('new_guide_', { name: '新手引导', write, merge, answered: () => GuideMain.testStep() }));

/** A boss fight was lost: the lesson of the lent weapon may begin. */
export function bossBattleFail(): void {
  if (!GuideMain.GUIDE_ENABLE) return;
  subStateOf(E_Guide_Main.TrialWeapon).putState(E_Guide_TrialWeapon.FailBattle, 1);
  guideProgress().save();
}
