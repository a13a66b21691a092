// Lights nodes for lessons. Lessons know them by guide names only; the screens that own them answer.
import { ISync } from '../../api/event/ISync';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { SGuideLight } from '../../data/struct_business/guide';
import { PressButton, type SceneNode, type ScrollView } from '../../engine';
import { E_SyncEvent } from '../../shared/enums';
import { GuideMain } from './GuideMain';
import { NEW_GUIDE_FIND_NODE_EVENT } from './guideEvents';
import { WndGuideLight } from './WndGuideLight';

/** True: the search goes on. */
type Found = (node: SceneNode, extra?: unknown) => unknown;

const MARGIN = 10;
/** A list counts as still after so long. */
const STILL_MS = 200;

export class GuideLight {
  /** What the running lesson waits for. Screens report clicks on it. */
  static listenEventName: string | null = null;
  /** Further holes of the present light, by guide name, and those of them with an outline. */
  static readonly lightNodeMap = new HashMap<string, SceneNode>();
  static readonly lightNodeShowBorderMap = new HashMap<string, boolean>();
  /** Counts up whenever the light is closed: that ends all searches. */
  private static closings = 0;

  /** Asks the screens for the node until one shows it, and again when it is gone, as long as the stage of the lesson lasts. */
  static waitNodeToAdd(name: string, callback: Found | null = null, light = true, param?: unknown): void {
    GuideLight.listenEventName = name;
    GuideLight.search(name, param, (node, extra) => {
      if (light) {
        GuideLight.newLight().node = node;
        GuideLight.open();
      }
      return callback?.(node, extra);
    });
  }

  /** One more hole for the present light. */
  static addLightZone(name: string, param?: unknown, showBorder = false): void {
    GuideLight.search(name, param, (node) => {
      GuideLight.lightNodeMap.put(name, node);
      if (showBorder) GuideLight.lightNodeShowBorderMap.put(name, true);
    });
  }

  private static search(name: string, param: unknown, take: Found): void {
    const [stage, { closings }] = [GuideMain.markStep(), GuideLight];
    let found: SceneNode | null = null;
    const answer = (node: SceneNode | null, extra?: unknown): void => {
      if (!node?.activeInHierarchy || found?.isValid) return;
      found = node;
      if (take(node, extra) === true) found = null;
    };
    const ask = (): void => {
      if (closings !== GuideLight.closings || !GuideMain.isMarkStepSame(stage)) ITimer.clear(GuideLight, ask);
      else if (!found?.isValid) ISync.dispatch(NEW_GUIDE_FIND_NODE_EVENT, name, answer, param);
    };
    ITimer.frameLoop(1, GuideLight, ask);
    ask();
  }

  static newLight(): SGuideLight {
    GuideLight.destroy();
    const light = SGuideLight.create();
    light.lightAddWidth = light.lightAddHeight = MARGIN;
    light.handScale = 1;
    GuideMain.guideState.light = light;
    return light;
  }

  static open(): void {
    if (!WndMgr.isWindowsInStack(WndGuideLight)) WndGuideLight.open();
  }

  static close(): void {
    GuideLight.forget();
    WndMgr.close(WndGuideLight);
    GuideMain.checkSwallowEvent();
  }

  /** Ends the light and all searches, but leaves the window for the next light to glide on in. */
  static forget(): void {
    GuideLight.closings++;
    GuideLight.destroy();
    GuideLight.listenEventName = null;
  }

  static destroy(): void {
    GuideMain.guideState.light?.destroy();
    GuideMain.guideState.light = null;
    GuideLight.lightNodeMap.clear();
    GuideLight.lightNodeShowBorderMap.clear();
  }

  /** Points at a node and holds nothing back. */
  static setWeakGuideNode(node: SceneNode): SGuideLight {
    let { light } = GuideMain.guideState;
    if (light?.node !== node) {
      light = GuideLight.newLight();
      light.node = node;
      light.hideMask = light.disableMask = light.hideBorder = true;
      light.hideHandLight = light.handOutOfZone = !node.get(PressButton);
      GuideLight.open();
    }
    light.fromWeakGuide = true;
    return light;
  }

  /** While one of its items is lit, the list can't be scrolled away from it. */
  static whenStopCanNotScroll(view: ScrollView): void {
    let stillSince = 0;
    let held: { readonly stage: number; readonly horizontal: boolean; readonly vertical: boolean } | null = null;
    const release = (): void => {
      if (!held || (GuideMain.isInGuideOrWaitToGuide() && GuideMain.isMarkStepSame(held.stage))) return;
      [view.horizontal, view.vertical] = [held.horizontal, held.vertical];
      held = null;
    };
    const check = (): void => {
      release();
      stillSince = view.isScrolling ? 0 : stillSince || ITimer.getFrameTime();
      const isLit = !!GuideMain.guideState.light?.showInView && GuideMain.isInGuideOrWaitToGuide();
      if (held || !isLit || !stillSince || ITimer.getFrameTime() - stillSince < STILL_MS) return;
      held = { stage: GuideMain.markStep(), horizontal: view.horizontal, vertical: view.vertical };
      view.horizontal = view.vertical = false;
    };
    ISync.on(E_SyncEvent.GuideScrollViewResetCheck, view.node, release);
    ITimer.frameLoop(1, view.node, check);
  }
}
