// Takes the touches that nothing else on a business screen has taken: one finger moves the view or taps somebody, two scale it.

import { Button } from '../../../api/nodes/button/Button';
import { MyNode } from '../../../api/nodes/MyNode';
import type { VenueActor } from '../../../data/struct_business';
import { type NodeTouch, platform, Vector2 } from '../../../engine';
import { E_BIZConfig } from '../../../shared/enums';
import { BIZCamera } from '../common/BIZCamera';
import { BIZPathFind } from '../data/BIZPathFind';
import { businessHooks } from '../data/businessHooks';
import { BIZTouch } from '../data/venue/BIZTouch';

const WHEEL_STEP = 0.25;
const place = new Vector2();

/** Made after the scene, under which it lies. */
export class BIZTouchLayer extends MyNode {
  /** Fingers of the present gesture. It ends with the first one that is lifted: the others then only move the view. */
  private readonly touchMap = new Set<number>();

  constructor(private readonly venue: VenueActor) {
    super();
    this.width = venue.width;
    this.height = venue.height;
    const { touchStart: start, touchMove: move, touchEnd: end } = this;
    Button.addDefaultListener(this, null, 'none', start.bind(this), move.bind(this), end.bind(this), end.bind(this));
    if (platform.os === 'windows') this.on('wheel', this.zoomByWheel, this);
  }

  /** In the scene's space. */
  private locate(touch: NodeTouch): Vector2 {
    return this.venue.venue.node?.toLocal(touch, place) ?? place;
  }

  private touchStart(touch: NodeTouch): void {
    if (!this.touchMap.size) this.destroyTouchMiddlePos();
    this.touchMap.add(touch.id);
    const point = this.locate(touch);
    if (E_BIZConfig.IS_DRAW_GRID || businessHooks.isEditorMode()) this.logCell(point);
    BIZTouch.touchStart(point, this.venue);
  }

  /** For whoever fills in the tables. */
  private logCell(point: Vector2): void {
    const inGrid = BIZPathFind.convertPosToPF(this.venue, point);
    const { row, col } = BIZPathFind.getRowCol(this.venue, point);
    if (inGrid) console.log(`grid (${inGrid.x}, ${inGrid.y}), layer (${point.x}, ${point.y}), row ${row}, col ${col}`);
  }

  private touchMove(touch: NodeTouch): void {
    if (this.touchMap.size > 1) BIZCamera.zoomInAndOut(touch, this.venue);
    else BIZCamera.touchMove(this.locate(touch), this.venue, { x: touch.dx, y: touch.dy });
  }

  /** What the system has broken off is no tap. */
  private touchEnd(touch: NodeTouch): void {
    if (this.touchMap.size === 1 && touch.isClick) BIZTouch.touchEnd(this.locate(touch), this.venue);
    else this.destroyTouchMiddlePos();
    this.touchMap.clear();
  }

  private zoomByWheel({ delta }: { readonly delta: number }): void {
    const { node } = this.venue.venue;
    if (node?.activeInHierarchy) BIZCamera.tranToScale(this.venue, node.scale + (delta > 0 ? WHEEL_STEP : -WHEEL_STEP));
  }

  private destroyTouchMiddlePos(): void {
    this.venue.venue.zoomStartMidPos = this.venue.venue.zoomStartWorldPos = null;
  }
}
