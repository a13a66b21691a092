// A bubble with one line, beside what is lit or beside a node of its own. It can take a tap anywhere.
import { ISync } from '../../api/event/ISync';
import { Loader } from '../../api/io/Loader';
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDGuideTip } from '../../data/excel';
import { SGuideTip } from '../../data/struct_business/guide';
import { Prefab, RichText, type SceneNode } from '../../engine';
import { dialogTitle } from '../com/dialogTitle';
import { WndUtils } from '../utils/WndUtils';
import { GuideMain } from './GuideMain';
import { NEW_GUIDE_FIND_NODE_EVENT } from './guideEvents';
import { Voice } from './Voice';

interface Anchor {
  readonly x: number;
  readonly y: number;
  readonly width: number;
  readonly height: number;
}

/** The voices were recorded softly. */
const VOLUME = 1.8;
const HEIGHT = 128;
/** Room for text in it. */
const TEXT_HEIGHT = 68;
/** Away from what it belongs to, towards the middle of the screen. */
const DISTANCE = 268;
/** Where it stands alone, in parts of the screen above the middle. */
const ALONE = 0.18;
/** Between the tip and what it must not cover. */
const GAP = 12;

export class GuideTip {
  private static guideTipNode: SceneNode | null = null;
  private static tipId = 0;
  private static readonly voice = new Voice();

  /** The tip that is shown already only moves: its tap and its node stay. */
  static open(tipId: number, posType = 0, dx = 0, dy = 0): SGuideTip {
    const { guideState } = GuideMain;
    if (!guideState.tip || GuideTip.tipId !== tipId) {
      GuideTip.close();
      GuideTip.tipId = tipId;
      guideState.tip = SGuideTip.create();
      const row = CDGuideTip.getData(tipId);
      if (!row && tipId > 0) console.error(`引导对话无法找到配置 ${tipId}`);
      guideState.tip.tipWord = row?.content ?? '';
      GuideTip.load(guideState.tip);
    }
    return assign(guideState.tip, { posType, dx, dy });
  }

  static close(): void {
    GuideMain.guideState.tip?.destroy();
    GuideMain.guideState.tip = null;
    GuideTip.guideTipNode?.destroy();
    GuideTip.guideTipNode = null;
    GuideTip.voice.stop();
  }

  /** It is there and takes a tap. */
  static get isAsking(): boolean {
    return !!GuideMain.guideState.tip?.clickCallBack && !!GuideTip.guideTipNode?.activeInHierarchy;
  }

  /** Its words stand above this height, or across it. */
  static reaches(y: number): boolean {
    const bubble = GuideTip.guideTipNode;
    return !!bubble?.activeInHierarchy && bubble.y + bubble.height / 2 > y;
  }

  /** Another window lies over what it belongs to: it waits, and leaves the screen to the player. */
  static get isCovered(): boolean {
    const { tip, light } = GuideMain.guideState;
    const node = tip?.posNodeName ? findNode(tip.posNodeName) : light?.node;
    return !!tip && (node?.isValid ? GuideMain.isCovered(node) : GuideMain.isPopupOpen() || WndUtils.existWndList.length > 0);
  }

  /** What the tip must not cover: what is lit, what it tells of, and how the dialog is called. */
  static shownThings(): Anchor[] {
    const { tip } = GuideMain.guideState;
    const told = [tip?.posNodeName, tip?.about].map((name) => (name ? rectOf(findNode(name)) : null));
    return [litRect(), rectOf(dialogTitle()), ...told].filter((one) => one !== null);
  }

  /** By so much of its height the tip lies over one of them; 0 while it is not shown. */
  static get overlap(): number {
    const bubble = GuideTip.guideTipNode;
    return bubble?.activeInHierarchy ? overlapAt(bubble.y, bubble, GuideTip.shownThings()) : 0;
  }

  private static load(tip: SGuideTip): void {
    const { uniqId } = tip;
    Loader.loadRes('prefabs/new_guide/guide_tip', 'prefab', (_error, prefab) => {
      if (!(prefab instanceof Prefab) || !tip.isSame(uniqId) || GuideTip.guideTipNode) return;
      const bubble = NodeUtils.instantiate(prefab);
      GuideTip.guideTipNode = bubble;
      WndMgr.baseLayer.addChild(bubble, WndMgr.getZOrderIndex(E_WndPriority.PlayerGuide, 10));
      const taps = WndMgr.makeBlocker('tip_taps');
      Button.addDefaultListener(taps, () => takeTap(tip), 'none');
      bubble.addChild(taps, 1);
      if (tip.tipWord) GuideTip.voice.say(`effect/new_guide/tip/${GuideTip.tipId}`, VOLUME);
      const marker = NodeUtils.need(bubble, 'btn_next');
      const update = (): void => {
        taps.active = marker.active = !!tip.clickCallBack;
        place(bubble, tip);
      };
      ITimer.frameLoop(1, bubble, update);
      update();
    });
  }
}

function takeTap(tip: SGuideTip): void {
  const { clickCallBack } = tip;
  tip.clickCallBack = null;
  clickCallBack?.();
}

function place(bubble: SceneNode, tip: SGuideTip): void {
  const { light } = GuideMain.guideState;
  const anchor = anchorOf(tip);
  const isOnItsWay = !tip.posNodeName && !!light?.node?.isValid && !light.showInView;
  bubble.active = !!tip.tipWord && !isOnItsWay && !GuideTip.isCovered && !GuideMain.isScreenComing();
  if (!bubble.active) return;
  const word = NodeUtils.need(bubble, 'word', RichText);
  if (word.text !== tip.tipWord) word.text = tip.tipWord;
  bubble.height = HEIGHT + Math.max(word.node.height - TEXT_HEIGHT, 0);
  if (tip.posNodeName && !anchor) return;
  const { x, y } = anchor ? beside(anchor, bubble, tip.posType) : { x: 0, y: ALONE * WndMgr.sh };
  const [mostX, mostY] = [(WndMgr.sw - bubble.width) / 2, (WndMgr.sh - bubble.height) / 2];
  bubble.x = Math.min(Math.max(x + tip.dx, -mostX), mostX);
  bubble.y = clearPlace(Math.min(Math.max(y + tip.dy, -mostY), mostY), bubble, GuideTip.shownThings(), mostY);
}

/** How far the tip would lie over any of the things if it stood at this height. */
const overlapAt = (at: number, tip: SceneNode, things: readonly Anchor[]): number =>
  Math.max(
    0,
    ...things.map(({ x, y, width, height }) =>
      2 * Math.abs(x - tip.x) < width + tip.width ? (height + tip.height) / 2 - Math.abs(y - at) : 0,
    ),
  );

/** The nearest height at which the tip covers nothing of what it explains; where there is none, the one with the most room. */
function clearPlace(wanted: number, tip: SceneNode, things: readonly Anchor[], mostY: number): number {
  if (!overlapAt(wanted, tip, things)) return wanted;
  const places = things
    .flatMap(({ y, height }) => [-1, 1].map((side) => y + side * ((height + tip.height) / 2 + GAP)))
    .map((y) => Math.min(Math.max(y, -mostY), mostY))
    .sort((a, b) => Math.abs(a - wanted) - Math.abs(b - wanted));
  const overlaps = places.map((y) => overlapAt(y, tip, things));
  return places[overlaps.indexOf(Math.min(...overlaps))];
}

function anchorOf({ posNodeName }: SGuideTip): Anchor | null {
  return posNodeName ? rectOf(findNode(posNodeName)) : litRect();
}

/** Such a hand as shows quests goes after people; the words stay where they can be read. */
function litRect(): Anchor | null {
  const { light } = GuideMain.guideState;
  return light?.showInView && !light.fromWeakGuide
    ? { x: light.posX, y: light.posY, width: light.lightWidth, height: light.lightHeight }
    : null;
}

function rectOf(node: SceneNode | null): Anchor | null {
  if (!node) return null;
  const middle = { x: (0.5 - node.anchorX) * node.width, y: (0.5 - node.anchorY) * node.height };
  const { x, y } = NodeUtils.coverNodePos(node, WndMgr.baseLayer, middle);
  return { x, y, width: node.width * Math.abs(node.globalScaleX), height: node.height * Math.abs(node.globalScaleY) };
}

/** By its guide name, when a screen shows it. */
function findNode(name: string): SceneNode | null {
  let found: SceneNode | null = null;
  ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, name, (node) => {
    if (node?.activeInHierarchy) found = node;
  });
  return found;
}

function beside({ x, y, width, height }: Anchor, bubble: SceneNode, posType: number): { x: number; y: number } {
  const across = (width + bubble.width) / 2;
  const up = (height + bubble.height) / 2;
  switch (posType) {
    case 1:
      return { x, y: y + up };
    case 2:
      return { x, y: y - up };
    case 3:
      return { x: x - across, y };
    case 4:
      return { x: x + across, y };
    default:
      return { x: 0, y: y > 0 ? y - up - DISTANCE : y + up + DISTANCE };
  }
}
