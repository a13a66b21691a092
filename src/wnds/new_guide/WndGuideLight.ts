// Darkens the screen except for a hole around a node, glides from one to the next, and points with a hand. Touches beside the
// hole are held back.
import { IAsync } from '../../api/event/IAsync';
import { MyMask } from '../../api/nodes/MyMask';
import { lessonTaps } from '../../api/nodes/utils/blockTaps';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { E_WndPriority } from '../../api/nodes/wnd/E_WndPriority';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import type { SGuideLight } from '../../data/struct_business/guide';
import { Drawing, type SceneNode, Vector2 } from '../../engine';
import { GuideLight } from './GuideLight';
import { GuideMain } from './GuideMain';
import { placeHand, resetHandTween } from './hand';

/** Raised when the hole sets out for another node. */
export const WndGuideLight_Event_UpdateLightNode = 'WndGuideLight_Event_UpdateLightNode';
declare module '../../api/event/events' {
  interface GameEvents {
    [WndGuideLight_Event_UpdateLightNode]: [node: SceneNode, previous: SceneNode | null];
  }
}

/** The hole takes so long, but not below and above these speeds (units a millisecond). */
const MOVE_MS = 300;
const SLOWEST = 0.32;
const FASTEST = 1.68;
const GROWTH = 0.3;
/** The player first sees what has come of his last step; then the rest darkens. */
const BRIGHT_MS = 500;
const DARKENING_MS = 400;
const DARK = 170;
/** A dialog has darkened what is around it already, and wants to be read: a victory, a reward, a price. */
const DARK_IN_DIALOG = 80;
/** However small the thing is, so much around it takes the touch. */
const FINGER = 80;
/** Below, above, left and right of what they border on. */
const STRIPS = [
  { x: 0, y: 1, anchorX: 0.5, anchorY: 0 },
  { x: 0, y: -1, anchorX: 0.5, anchorY: 1 },
  { x: -1, y: 0, anchorX: 1, anchorY: 0.5 },
  { x: 1, y: 0, anchorX: 0, anchorY: 0.5 },
];

const target = new Vector2();
const zone = new Vector2();

export class WndGuideLight extends PrefabUIWnd {
  /** Middle and size of the last hole: the next one comes from there. */
  static readonly lastLightPos = new Vector2();
  static readonly lastLightSize = { width: 0, height: 0 };

  override wndAutoMask = false;
  override wndSwallowTouchEvent = false;
  /** It goes out with the very tap that is meant for what it shows. */
  override wndResetOtherWndFocus = false;
  private readonly strips: SceneNode[] = [];
  private lastLightNode: SceneNode | null = null;
  /** The light for which the hand taps; records come again from their pool, their numbers don't. */
  private tappingFor = 0;
  private movedMs = 0;
  private shownMs = 0;

  override init(): void {
    WndMgr.fillScreen(this);
    this.loadUIPrefab('new_guide/guide_light', null, false);
  }

  override initPrefabUI(root: SceneNode): void {
    for (const { anchorX, anchorY } of STRIPS) {
      const strip = assign(WndMgr.makeBlocker('guide_strip'), { anchorX, anchorY, active: false });
      root.addChild(strip, 9999);
      this.strips.push(strip);
    }
    ITimer.frameLoop(1, root, () => this.update());
    // Whoever has lit the node says how only afterwards.
    ITimer.callLater(root, () => this.update());
  }

  private update(): void {
    const { light } = GuideMain.guideState;
    const node = light?.node;
    const isShown = !!light && !!node?.isValid && (light.fromWeakGuide || !GuideMain.isCovered(node));
    this.need('mask_layer').active = this.need('graphic_border').active = isShown;
    if (!isShown || !node) {
      this.hold(false, null);
      this.need('hand_bg').active = false;
      return;
    }
    if (node !== this.lastLightNode) this.setOut(light, node);
    this.move(light, node);
    this.drawHoles(light, node);
    this.hold(!light.showInView && !light.disableMask, light.showInView && !light.disableMask ? light : null);
    this.pointAt(light);
  }

  private setOut(light: SGuideLight, node: SceneNode): void {
    light.showInView = false;
    this.tappingFor = 0;
    IAsync.dispatch(WndGuideLight_Event_UpdateLightNode, node, this.lastLightNode);
    this.lastLightNode = node;
    this.movedMs = 0;
  }

  private move(light: SGuideLight, node: SceneNode): void {
    const { lastLightPos: at, lastLightSize: size } = WndGuideLight;
    const middle = { x: (0.5 - node.anchorX) * node.width, y: (0.5 - node.anchorY) * node.height };
    NodeUtils.coverNodePos(node, this, middle, target);
    const way = target.sub(at, zone).length();
    const left = MOVE_MS - this.movedMs;
    const speed = left <= 0 ? FASTEST : Math.min(Math.max(way / left, SLOWEST), FASTEST);
    const step = speed * ITimer.frameDt;
    this.movedMs += ITimer.frameDt;
    // Once it has arrived it stays with the node.
    light.showInView ||= way <= step + 1;
    if (light.showInView) at.set(target.x, target.y);
    else at.set(at.x + (zone.x / way) * step, at.y + (zone.y / way) * step);

    light.posX = at.x;
    light.posY = at.y;
    light.lightWidth = node.width * Math.abs(node.globalScaleX) + light.lightAddWidth;
    light.lightHeight = node.height * Math.abs(node.globalScaleY) + light.lightAddHeight;
    size.width += (light.lightWidth - size.width) * GROWTH;
    size.height += (light.lightHeight - size.height) * GROWTH;
  }

  private drawHoles(light: SGuideLight, lit: SceneNode): void {
    const { lastLightPos: at, lastLightSize: size } = WndGuideLight;
    const mask = this.need('mask_layer', MyMask);
    const border = this.need('graphic_border', Drawing);
    const hasBorder = light.showInView && !light.hideBorder;
    const open = (x: number, y: number, width: number, height: number, isBordered: boolean): void => {
      mask.addRect(x + mask.node.width / 2, y + mask.node.height / 2, width, height);
      if (isBordered) border.rect(x - width / 2, y - height / 2, width, height);
    };
    mask.clearAll();
    border.clear();
    this.shownMs += ITimer.frameDt;
    const black = this.need('mask_black');
    black.active = !light.hideMask;
    const dark = WndMgr.getNodeWnd(lit)?.isAutoMask() ? DARK_IN_DIALOG : DARK;
    black.opacity = dark * Math.min(Math.max((this.shownMs - BRIGHT_MS) / DARKENING_MS, 0), 1);
    open(at.x, at.y, size.width, size.height, hasBorder);
    for (const [i, node] of GuideLight.lightNodeMap.getValues().entries()) {
      if (node === lit || !node.isValid) continue;
      NodeUtils.coverNodePos(node, this, { x: (0.5 - node.anchorX) * node.width, y: (0.5 - node.anchorY) * node.height }, zone);
      const isBordered = hasBorder && !!GuideLight.lightNodeShowBorderMap.get(GuideLight.lightNodeMap.getKeys()[i]);
      open(zone.x, zone.y, node.width, node.height, isBordered);
    }
    border.stroke();
  }

  /** Holds back all touches, or those beside the hole. */
  private hold(all: boolean, hole: SGuideLight | null): void {
    for (const [i, strip] of this.strips.entries()) {
      strip.active = all || !!hole;
      const { x, y } = STRIPS[i];
      strip.x = hole ? hole.posX + (x * Math.max(hole.lightWidth, FINGER)) / 2 : 0;
      strip.y = hole ? hole.posY + (y * Math.max(hole.lightHeight, FINGER)) / 2 : 0;
    }
  }

  private pointAt(light: SGuideLight): void {
    const hand = this.need('hand_bg');
    hand.active = light.showInView;
    if (!light.showInView) return;
    if (this.tappingFor !== light.uniqId) resetHandTween(hand.parent as SceneNode, !light.hideHandLight);
    this.tappingFor = light.uniqId;
    hand.opacity = light.hideHand ? 0 : 255;
    const middle = { x: light.posX, y: light.posY };
    const size = { width: light.lightWidth, height: light.lightHeight };
    // Seen from the screen's middle, so the hand lies towards it.
    const angle = light.handShowAngle || (Math.atan2(light.posY, light.posX) * 180) / Math.PI;
    placeHand(hand, middle, size, { angle, outside: light.handOutOfZone, scale: light.handScale }, true);
    hand.x += light.handDx;
    hand.y += light.handDy;
    if (!light.hideHandLight) Object.assign(this.need('hand_light'), middle);
  }
}

WndMgr.register(WndGuideLight, E_WndPriority.PlayerGuide);
NodeUtils.addTouchOutsideIgnoreWnd(WndGuideLight);
lessonTaps.isAskedFor = (touch) => {
  const { light } = GuideMain.guideState;
  return !!light?.showInView && !light.disableMask && !!light.node?.isValid && light.node.holds(touch);
};
lessonTaps.isPointedAt = ({ button }) => {
  const { light } = GuideMain.guideState;
  return !!light?.showInView && !!button && light.node === button.node;
};
