// Lies under a map that fills the screen, and takes the touches that nothing above has taken: one finger moves the map or taps,
// two scale it. What stands on the map keeps its taps, but one of the two may lie on it.
import { Button } from '../../api/nodes/button/Button';
import { MyNode } from '../../api/nodes/MyNode';
import { input, type NodeTouch, type Point, platform, type SceneNode, Vector2 } from '../../engine';

interface View {
  readonly node: SceneNode | null;
  /** What a pinch holds in its place: in the node's space, and in the world. */
  zoomStartMidPos: Vector2 | null;
  zoomStartWorldPos: Vector2 | null;
}

/** Places are in the space of the view's node. */
interface Gestures {
  touchStart(place: Point): void;
  touchMove(place: Point, delta: Point): void;
  /** A tap, or the end of a movement. */
  touchEnd(place: Point): void;
  zoomInAndOut(fingers: Pick<NodeTouch, 'touches'>): void;
  tranToScale(scale: number): void;
}

export class MapTouchLayer extends MyNode {
  /** All on the map, and on what stands there. */
  private readonly fingers = new Map<number, NodeTouch>();
  /**
   * Fingers of the present gesture. It ends with the first one that is lifted: two that stay begin another one, a single one then
   * only moves the view.
   */
  private readonly touchMap = new Set<number>();
  private readonly place = new Vector2();

  constructor(
    { width, height }: { readonly width: number; readonly height: number },
    private readonly view: View,
    private readonly gestures: Gestures,
    private readonly wheelStep: number,
  ) {
    super();
    this.width = width;
    this.height = height;
    const { touchStart: start, touchMove: move, touchEnd: end } = this;
    Button.addDefaultListener(this, null, 'none', start.bind(this), move.bind(this), end.bind(this), end.bind(this));
    // A thing that lets touches through has brought them here already.
    const ofThings = (take: (touch: NodeTouch) => void) => (touch: NodeTouch) => touch.target.passTouches || take.call(this, touch);
    view.node?.on('touch-start', ofThings(start), this);
    view.node?.on('touch-move', ofThings(move), this);
    view.node?.on('touch-end', ofThings(end), this);
  }

  /** Wherever the mouse is on this screen, also over what lies on the map. */
  zoomByWheelOn(screen: SceneNode): void {
    if (platform.os !== 'windows') return;
    screen.on(
      'wheel',
      ({ delta }) => {
        const { node } = this.view;
        if (node?.activeInHierarchy) this.gestures.tranToScale(node.scale + delta * this.wheelStep);
      },
      this,
    );
  }

  private locate(touch: NodeTouch): Vector2 {
    return (this.view.node ?? this).toLocal(touch, this.place);
  }

  /** A finger that stayed when another one was lifted belongs to the new gesture, too. */
  private touchStart(touch: NodeTouch): void {
    // A thing that was destroyed under a finger has not told its end.
    if (input.held === 1) {
      this.fingers.clear();
      this.touchMap.clear();
    }
    if (!this.touchMap.size) this.destroyTouchMiddlePos();
    this.fingers.set(touch.id, touch);
    for (const id of this.fingers.keys()) this.touchMap.add(id);
    if (touch.target === this && touch.mayTap) this.gestures.touchStart(this.locate(touch));
  }

  private touchMove(touch: NodeTouch): void {
    if (this.touchMap.size > 1) {
      const touches = [...this.fingers.values()];
      for (const { button } of touches) button?.endPress?.();
      this.gestures.zoomInAndOut({ touches });
    } else if (touch.target === this) this.gestures.touchMove(this.locate(touch), { x: touch.dx, y: touch.dy });
  }

  /** What the system has broken off is no tap. */
  private touchEnd(touch: NodeTouch): void {
    this.fingers.delete(touch.id);
    if (this.touchMap.size === 1 && touch.isClick && touch.target === this) this.gestures.touchEnd(this.locate(touch));
    else this.destroyTouchMiddlePos();
    this.touchMap.clear();
    // A palm that came and went leaves the pinch as it was.
    if (this.fingers.size > 1) for (const id of this.fingers.keys()) this.touchMap.add(id);
  }

  private destroyTouchMiddlePos(): void {
    this.view.zoomStartMidPos = this.view.zoomStartWorldPos = null;
  }
}
