// What the tutorial is doing: how far each group of lessons has come, the running one, and what it shows.
import type { SceneNode } from '../../engine';
import type { E_Guide_Main } from '../../shared/enums';
import type { CDDevice, CDGuideDialog } from '../excel';
import { businessRecord, flag, num, numMap, ownedMap, ref, slot, text } from '../runtimeRecord';

/** One group of lessons. */
export class SGuideSub extends businessRecord('SGuideSub', {
  complete: flag,
  state: numMap<number>(), // 1 for each lesson that is done
}) {}
export const E_SGuideSub = SGuideSub.index;

/** A node that is lit, and the hand that points at it. */
export class SGuideLight extends businessRecord('SGuideLight', {
  node: ref<SceneNode>(),
  lightAddWidth: num, // around the node, both sides together
  lightAddHeight: num,
  handScale: num,
  handShowAngle: num, // side of the hole in degrees; 0: the one towards the screen's middle
  handDx: num,
  handDy: num,
  hideMask: flag,
  disableMask: flag, // touches beside the hole go through
  hideBorder: flag,
  hideHand: flag,
  hideHandLight: flag,
  handOutOfZone: flag, // beside the hole instead of on its middle
  fromWeakGuide: flag,
  showInView: flag, // the hole has arrived; the next four tell where and how large it is
  posX: num,
  posY: num,
  lightWidth: num,
  lightHeight: num,
}) {}

/** A bubble with one line. */
export class SGuideTip extends businessRecord('SGuideTip', {
  tipWord: text,
  clickCallBack: ref<() => void>(), // a tap anywhere calls it, once
  posType: num, // 0 towards the middle, 1 above, 2 below, 3 left, 4 right of what it belongs to
  dx: num,
  dy: num,
  posNodeName: text, // the guide name of the node that it belongs to, instead of the lit one
  about: text, // the guide name of what it tells of, where that is not the lit node: it keeps clear of both
}) {}
export const E_SGuideTip = SGuideTip.index;

/** A line that somebody says. */
export class SGuideDialog extends businessRecord('SGuideDialog', {
  head: text,
  headPos: num,
  speakerName: text,
  speakContent: text,
  config: ref<CDGuideDialog>(),
  notSetNextStep: flag,
}) {}
export const E_SGuideDialog = SGuideDialog.index;

/** The lesson leads to an extension of the overview … */
export class SGuideOverview extends businessRecord('SGuideOverview', { wndType: num, extendType: num }) {}
export const E_SGuideOverview = SGuideOverview.index;

/** … or into a hall, which calls back with 0 when it opens and with 1 when its map is there. */
export class SGuideEnterVenue extends businessRecord('SGuideEnterVenue', {
  venueType: num,
  enterCall: ref<(stage: number) => void>(),
}) {}
export const E_SGuideEnterVenue = SGuideEnterVenue.index;

/** The tutorial of one login. */
export class SGuideState extends businessRecord('SGuideState', {
  main: num, // E_Guide_Main of the running lesson
  sub: num, // its number in the group
  third: num, // its stage
  inGuide: flag, // a lesson is in charge of the screen
  loopWait: ref<() => boolean>(), // or it waits until this holds
  light: slot<SGuideLight>(),
  tip: slot<SGuideTip>(),
  dialog: slot<SGuideDialog>(),
  overview: slot<SGuideOverview>(),
  enterVenue: slot<SGuideEnterVenue>(),
  subState: ownedMap<SGuideSub, E_Guide_Main>(),
  deviceExist: flag, // unread
  canGuide: flag, // unread
  toBuildDevice: ref<CDDevice>(),
  toBuildDeviceGuide: flag,
}) {}
