// Draws the areas in which something acts as flat shapes, for developers: the battle announces them with `DebugShowWarnZone`.
import { RADIAN_TO_ANGLE } from '../../../api/math/MathUtils';
import { HashMap } from '../../../api/struct/HashMap';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { assign } from '../../../api/utils/assign';
import type { SBDWarnZone } from '../../../data/struct_battle';
import { Color, Drawing, SceneNode } from '../../../engine';
import { E_BattleConfig } from '../../../shared/enums';

const NODE_OPACITY = 64;
const FILL_ALPHA = 68;
const RED = new Color(255, 0, 0);

export class WarningZone {
  /** By the ids of their announcement. */
  private readonly zoneMap = new HashMap<number, SBDWarnZone>();
  /**
   * A node is either here, under the id of its zone, or idle in unUseNode, never in both:
   * getGraphicsNode moves it here and removeGraphicsNode moves it back.
   */
  private readonly nodeMap = new HashMap<number, SceneNode>();
  private readonly unUseNode: SceneNode[] = [];

  constructor(private readonly parentLayer: SceneNode) {}

  /**
   * Announcing the same zone again changes nothing. Another zone under a known id takes over the
   * entry and the node already drawn for it. The node has to be switched on here because one that
   * comes from the idle list was hidden when it was given up.
   */
  addZone(zone: SBDWarnZone): void {
    const { uniqId } = zone;
    if (this.zoneMap.get(uniqId) === zone) return;
    this.zoneMap.put(uniqId, zone);
    this.getGraphicsNode(uniqId).active = true;
  }

  update(): void {
    const { zoneMap } = this;
    // From the end, because removeAtIndex shifts the entries behind it, and those have been
    // handled by then.
    for (let i = zoneMap.size() - 1; i >= 0; i--) {
      const uniqId = zoneMap.getKeys()[i];
      const zone = zoneMap.getValues()[i];
      if (zone.isSame(uniqId)) redraw(this.getGraphicsNode(uniqId), zone);
      else {
        this.removeGraphicsNode(uniqId);
        zoneMap.removeAtIndex(i);
      }
    }
  }

  private getGraphicsNode(uniqId: number): SceneNode {
    const known = this.nodeMap.get(uniqId);
    if (known) return known;
    const node = this.unUseNode.pop() ?? this.createNode();
    this.nodeMap.put(uniqId, node);
    return node;
  }

  /**
   * With the anchor at 0, the origin of the drawing lies on the zone's own point, and turning the
   * node turns the shape about that point.
   */
  private createNode(): SceneNode {
    const node = new SceneNode('warn_zone');
    assign(node, { anchorX: 0, anchorY: 0, opacity: NODE_OPACITY });
    node.add(Drawing);
    this.parentLayer.addChild(node, 1);
    return node;
  }

  /**
   * The node is hidden, not destroyed, and stays a child of the layer, which is why only
   * createNode adds it there.
   */
  private removeGraphicsNode(uniqId: number): void {
    const node = this.nodeMap.remove(uniqId);
    if (!node) return;
    node.active = false;
    this.unUseNode.push(node);
  }
}

/** Only what its stamps tell. */
function redraw(node: SceneNode, zone: SBDWarnZone): void {
  // Each stamp is compared with its copy and then copied, so angle, position and shape are renewed
  // separately, and a zone that merely moves is not traced again. The copies live in the zone, not
  // in the node.
  if (zone.radianUpdateDone !== zone.radianUpdate) {
    zone.radianUpdateDone = zone.radianUpdate;
    node.angle = zone.radian * RADIAN_TO_ANGLE;
  }
  if (zone.posUpdateDone !== zone.posUpdate) {
    zone.posUpdateDone = zone.posUpdate;
    node.x = zone.x;
    node.y = zone.y + zone.z * E_BattleConfig.PosZAddYRatio;
  }
  if (zone.zoneUpdateDone === zone.zoneUpdate) return;
  zone.zoneUpdateDone = zone.zoneUpdate;
  const drawing = node.get(Drawing);
  if (drawing) trace(drawing, zone);
}

function trace(drawing: Drawing, { color, rect, circle, arc }: SBDWarnZone): void {
  // Only red, green and blue are taken from the zone's colour; the alpha is the same for all
  // zones.
  const { r, g, b } = color ? ApiUtils.rgba(color) : RED;
  drawing.clear();
  drawing.fillColor = new Color(r, g, b, FILL_ALPHA);
  // The first shape found wins: rect, then circle, then arc. A rect of 200 by 60 runs from x 0 to
  // 200 and y -30 to 30, so it starts at the zone and reaches ahead; with middle set it runs from
  // x -100 to 100.
  if (rect) drawing.rect(rect.middle ? -rect.w / 2 : 0, -rect.h / 2, rect.w, rect.h);
  else if (circle) drawing.circle(0, 0, circle.r);
  else if (arc) {
    drawing.moveTo(0, 0);
    // Half of the angle lies on each side of the node's direction. Starting at the centre and
    // closing the path makes it a slice.
    drawing.arc(0, 0, arc.r, -arc.angle / 2, arc.angle / 2);
    drawing.close();
  }
  drawing.fill();
}
