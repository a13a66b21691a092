// The notice bar. News from the server slide by in three lanes at the top of the screen, and screens let lines of their own
// slide across one of their nodes.
import { Loader } from '../../api/io/Loader';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { HashMap } from '../../api/struct/HashMap';
import { ITimer } from '../../api/timer/ITimer';
import { Tween } from '../../api/tween/Tween';
import { Prefab, RichText, type SceneNode } from '../../engine';
import { ProtoRpcTracker } from '../../proto/ProtoRpcTracker';
import { E_SyncEvent } from '../../shared/enums';
import { Passing } from './Passing';

const NEWS_BACKGROUND = 'images/uis/main/bg_attention';
const LANE_HEIGHT = 70;
/** Whoever has had a dialog open for an hour hears the latest. */
const MOST_WAITING = 20;

/** From beyond the right edge of the parent to beyond the left one. */
interface Way {
  /** Room between the edges and the banner. */
  readonly before: number;
  readonly behind: number;
  readonly ms: number;
}

export class Attention {
  /** News that wait for a free lane. */
  static readonly attentionArr: string[] = [];
  /** Heights of the lanes, in the order in which they are taken. */
  static posArr: readonly number[] = [];
  /** What slides by in each lane. */
  static readonly posMap = new HashMap<number, string>();
  /** What slides across the nodes of screens. */
  static attentionList: readonly SceneNode[] = [];

  static initAttention(): void {
    const top = WndMgr.topLayer.height / 2 - 350;
    Attention.posArr = [top, top - LANE_HEIGHT, top - 2 * LANE_HEIGHT];
    ITimer.frameLoop(1, WndMgr.gameRunNode, Attention.showNews);
  }

  static addAttention(text: string): void {
    const { attentionArr } = Attention;
    if (text) attentionArr.push(text);
    if (attentionArr.length > MOST_WAITING) attentionArr.shift();
  }

  /** The next login may be one to another server. */
  static clear(): void {
    Attention.attentionArr.length = 0;
  }

  private static showNews(): void {
    const { attentionArr, posArr, posMap } = Attention;
    // They would tell whom a draw has brought before the player sees it.
    if (!attentionArr.length || ProtoRpcTracker.isNetReqDoing() || !Passing.hasRoomForNews) return;
    const lane = posArr.find((y) => y > 0 && posMap.get(y) === null && !crosses(y, WndMgr.topLayer));
    const text = lane && attentionArr.shift();
    if (!text) return;
    posMap.put(lane, text);
    const free = (): void => void posMap.remove(lane);
    addBanner(WndMgr.topLayer, text, free, (banner) => {
      banner.y = lane;
      slide(banner, NEWS_BACKGROUND, { before: 200, behind: 400, ms: 6000 });
    });
  }

  /** A line of a screen's own. It takes its place below those that are still on their way, and passes behind the screen's buttons. */
  static init(parent: SceneNode, text: string, background: string, icon?: string): void {
    const leave = (): void => {
      Attention.attentionList = Attention.attentionList.filter(({ isValid }) => isValid);
    };
    addBanner(parent, text, leave, (banner) => {
      banner.zIndex = -1;
      banner.y = 300;
      while (crosses(banner.y, parent)) banner.y -= banner.height + 20;
      Attention.attentionList = [...Attention.attentionList, banner];
      slide(banner, background, { before: 0, behind: 200, ms: 5000 }, icon);
    });
  }
}

/** Another line passes at this height, where the player sees it, or will when he comes back to its screen. */
function crosses(y: number, parent: SceneNode): boolean {
  const height = parent.toWorld({ x: 0, y }).y;
  const isNear = (other: SceneNode, at: number): boolean => Math.abs(other.toWorld({ x: 0, y: at }).y - height) < LANE_HEIGHT;
  return (
    Attention.attentionList.some(({ parent: on, y: at }) => !!on && (on === parent || on.activeInHierarchy) && isNear(on, at)) ||
    (parent !== WndMgr.topLayer && Attention.posMap.getKeys().some((lane) => isNear(WndMgr.topLayer, lane)))
  );
}

/** `gone` comes when the banner has passed, ends with its parent, or cannot be made at all. */
function addBanner(parent: SceneNode, text: string, gone: () => void, show: (banner: SceneNode) => void): void {
  Loader.loadRes('prefabs/ui/business/attention', 'prefab', (_error, prefab) => {
    if (!(prefab instanceof Prefab) || !parent.isValid) {
      gone();
      return;
    }
    const banner = NodeUtils.instantiate(prefab);
    banner.on(E_SyncEvent.NodeDestroy, gone);
    parent.addChild(banner);
    NodeUtils.need(banner, 'text', RichText).text = `<color=#ffffea>${text}</color>`;
    show(banner);
  });
}

/** The banner can be seen once its background is there. A timer moves it, so it also passes while its screen is covered. */
function slide(banner: SceneNode, background: string, { before, behind, ms }: Way, icon?: string): void {
  const picture = NodeUtils.need(banner, 'icon');
  picture.active = !!icon;
  if (icon) Loader.loadDynamicSprite(picture, icon);
  NodeUtils.updateLayout(banner);
  banner.opacity = 0;
  const show = (): void => {
    banner.opacity = 255;
  };
  Loader.loadDynamicSprite(banner, background, show, null, false);
  const edge = ((banner.parent?.width ?? 0) + banner.width) / 2;
  banner.x = edge + before;
  Passing.addLine(
    banner,
    Tween.to(banner, { x: -edge - behind }, ms, null, () => banner.destroy()),
  );
}
