// Heaps of trash in a hall that the player clears away.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { ISync } from '../../../api/event/ISync';
import { MyImage } from '../../../api/nodes/MyImage';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { ITimer } from '../../../api/timer/ITimer';
import { assign } from '../../../api/utils/assign';
import type { CDDeviceTrashArea } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { Business, E_Business } from '../../../data/struct';
import type { SBIZActor, VenueActor } from '../../../data/struct_business';
import { animate, type NodeTouch, type Point, random, SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZZIndex, E_EDWorldEventType, E_SyncEvent } from '../../../shared/enums';
import { CEDeviceTrashArea } from '../../../shared/excel_extend/device';
import { GuideLight } from '../../new_guide/GuideLight';
import { GuideMain } from '../../new_guide/GuideMain';
import { guideNode } from '../../new_guide/guideNodes';
import { guideFacts } from '../../new_guide/lessonHooks';
import { pages } from '../../utils/pages';
import { UnlockVenueEffectNode } from '../scenery/UnlockVenueEffectNode';
import type { BIZBaseLayer } from './BIZBaseLayer';

/**
 * Puts a heap into the hall for every trash area that the player has not cleaned yet, and takes it
 * away once the clean log names it. A heap listens to the hall's touches, tells presses from pans,
 * and opens the cleaning page on a tap. The page does not touch the heap: the change of the log
 * comes back as an event, which starts the sweep, and the stars and the end of the heap follow
 * when the sweep is over. Lessons share guideFacts with it, and while one runs, a heap it is not
 * about ignores taps.
 */
const LESSON_NODE = 'show_clean_venue_trash';
const HEAP_Z = 101;
/** A finger that moves so far pans the view. */
const STILL = 10;
const SWEEP_MS = 1000;
const SPARKLE_AREA = 6400;

const isClean = ({ id }: CDDeviceTrashArea): boolean => MyServer.sdPlayer.business.getTrashCleanLog(id);

export function initTrash(venue: VenueActor, layer: BIZBaseLayer): void {
  for (const area of CEDeviceTrashArea.venueTrash.get(venue.venue.venueType)?.getValues() ?? []) {
    // Asked again when the art has come: an area cleaned during the load gets no heap.
    if (!isClean(area))
      layer.load(`business/venue/trash/${area.prefab}`, (heap) => (isClean(area) ? heap.destroy() : addHeap(venue, layer, area, heap)));
  }
}

function addHeap(venue: VenueActor, layer: BIZBaseLayer, area: CDDeviceTrashArea, heap: SceneNode): void {
  // A copy, taken before the lesson's target becomes a child too. Otherwise the target would count
  // as trash, for taps and for stars.
  const pieces = [...heap.children];
  layer.layers[E_BIZZIndex.Bg].addChild(heap, HEAP_Z);
  const { x, y, width, height } = NodeUtils.getBorderRect(layer, pieces);
  const hand = new Hand(layer, x, y);

  // Lessons light the heap that they are about.
  const target = assign(new SceneNode(LESSON_NODE), { x, y, width, height });
  heap.addChild(target);
  // Compared by identity, so the lesson must hold the very object from the table, not a copy of
  // it.
  ITimer.frameLoop(1, target, () => (target.active = guideFacts.guideCleanTrashConfig === area));
  const report = guideNode(LESSON_NODE, target);
  IAsync.on(E_AsyncEvent.ShowCleanTrash, heap, (deviceId) => {
    // Every heap hears this event; the one whose area lists the device answers.
    if (!area.deviceIdArr.includes(deviceId)) return;
    IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, { x, y, z: venue.venue.venueType });
    hand.show();
  });

  hearTaps(venue, layer, pieces, hand, () => {
    if (GuideMain.guideState.inGuide && guideFacts.guideCleanTrashConfig !== area) return;
    report();
    pages.cleanTrash.open(area);
  });
  IAsync.on(Business.EVENT_ID, heap, (_id: unknown, property: number) => {
    // The log changes for other areas as well, so each heap looks up its own before it goes.
    if (property !== E_Business.TRASH_CLEAN_LOG || !isClean(area)) return false;
    const now = ITimer.getFrameTime();
    layer.layers[E_BIZZIndex.ClickUI].addChild(new UnlockVenueEffectNode(now, now + SWEEP_MS).pos(x, y));
    ITimer.once(SWEEP_MS, heap, () => clear(heap, pieces));
    return true;
  });
}

/** Pieces lie where they are drawn: a heap has its origin in the middle of the hall. */
const isHit = (pieces: readonly SceneNode[], point: Point): boolean =>
  pieces.some(
    ({ isValid, x, y, width, height, scaleX, scaleY }) =>
      isValid && Math.abs(point.x - x) < (width / 2) * Math.abs(scaleX) && Math.abs(point.y - y) < (height / 2) * Math.abs(scaleY),
  );

/** A tap that somebody else has taken is none. */
function hearTaps(venue: VenueActor, layer: BIZBaseLayer, pieces: readonly SceneNode[], hand: Hand, tap: () => void): void {
  // The listeners hang on the layer and outlive the heap. The isValid test in isHit is what keeps
  // destroyed pieces from being hit.
  const touches = venue.useEvent();
  let isPressed = false;
  let [dx, dy] = [0, 0];
  touches.on(E_EDWorldEventType.TouchStart, layer, (point: Point) => {
    // A piece 100 wide at x 20 with scaleX -0.5 is hit between -5 and 45, the edges left out.
    isPressed = isHit(pieces, point);
    dx = dy = 0;
    if (!isPressed) hand.giveUp();
  });
  touches.on(E_EDWorldEventType.TouchMove, layer, (_point: Point, way: Point) => {
    dx += way.x;
    dy += way.y;
    // The way adds up over the moves: (4, 3) and then (2, 2) make 6 + 5 = 11, which is a pan.
    // Moving back does not restore the press.
    if (Math.abs(dx) + Math.abs(dy) < STILL) return;
    isPressed = false;
    hand.giveUp();
  });
  touches.on(E_EDWorldEventType.TouchEnd, layer, (point: Point, tapped: SBIZActor | null) => {
    const isTapped = isPressed && !tapped && isHit(pieces, point);
    isPressed = false;
    if (!isTapped) return;
    // Not giveUp, which would leave the hand standing during the lesson about this heap.
    hand.hide();
    tap();
  });
}

/** Slides down onto the heap until the player touches something else. */
class Hand {
  private node: MyImage | null = null;

  constructor(
    private readonly layer: BIZBaseLayer,
    private readonly x: number,
    private readonly y: number,
  ) {}

  show(): void {
    // The node can be destroyed along with its layer, so a reference alone does not mean that a
    // hand is showing.
    if (this.node?.isValid) return;
    const { x, y } = this;
    const node = new MyImage('images/new_guide/hand').pos(x, y + 98);
    node.angle = 270;
    node.scale = 0.8;
    this.layer.layers[E_BIZZIndex.ClickUI].addChild(node, 1);
    animate(node, [{ to: { y: y + 68 }, in: 1 }, { set: { y: y + 98 } }], { times: Infinity });
    ISync.on(E_SyncEvent.TouchEvent, node, (touch) => {
      const { type, target } = touch as NodeTouch;
      // Touches within the layer are left to hearTaps, which knows whether they hit the heap.
      if (type === 'touch-start' && !NodeUtils.isChildOf(target, this.layer)) this.giveUp();
    });
    this.node = node;
  }

  /** The player does something else; a lesson goes on asking for the heap. */
  giveUp(): void {
    if (GuideLight.listenEventName !== LESSON_NODE) this.hide();
  }

  hide(): void {
    this.node?.destroy();
    this.node = null;
  }
}

/** It sparkles where it lay. */
function clear(heap: SceneNode, pieces: readonly SceneNode[]): void {
  for (const piece of pieces) {
    // At least two stars, and one more for each full 6400 of area: a piece of 160 by 120 gets 2 +
    // 3 = 5.
    const count = 2 + Math.floor((piece.width * piece.height) / SPARKLE_AREA);
    for (let i = 0; i < count; i++) sparkle(heap, piece);
  }
  AudioMgr.playEffect('clean_up');
  // Last, because the stars take their place and their parent from the heap. They hang beside it,
  // not in it, and so outlast it.
  heap.destroy();
}

function sparkle(heap: SceneNode, { x, y, scaleX, scaleY, width, height, anchorX, anchorY }: SceneNode): void {
  const star = new MyImage('images/uis/rank/star_blink');
  // The anchor shifts the random share: with anchorX 0.5, width 100 and scaleX 1 a star falls from
  // -50 to 50 around the piece.
  star.pos(heap.x + x + scaleX * (random() - anchorX) * width, heap.y + y + scaleY * (random() - anchorY) * height);
  heap.parent?.addChild(star, HEAP_Z + 1);
  animate(star, [{ set: { scale: 0 } }, 2 * random(), { to: { scale: 1 }, in: 0.5 }, 0.1, () => star.destroy()]);
}
