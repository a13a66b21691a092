// The net of a rim: points on springs that the ball pushes aside. Half of the strings lie behind the ball.
import {
  ChainCollider,
  Component,
  DistanceJoint,
  Drawing,
  RigidBody,
  registerComponent,
  SceneNode,
  type SettingKind,
  Vector2,
} from '../../../../engine';

const FREQUENCY = 5;
const MASS = 0.02;
/** A point that has moved less than this looks as before. */
const UNSEEN = 0.25;

const place = new Vector2();

interface Cord {
  readonly joint: DistanceJoint;
  readonly isBehind: boolean;
}

/** A point, and where it was when the net was last drawn. */
interface Knot {
  readonly point: SceneNode;
  readonly drawnAt: Vector2;
}

const hasMoved = ({ point, drawnAt }: Knot): boolean => Math.abs(point.x - drawnAt.x) + Math.abs(point.y - drawnAt.y) > UNSEEN;

export class Net extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    m_BottomGraphics: 'node',
    columns: 'number',
    rows: 'number',
    topWidth: 'number',
    bottomWidth: 'number',
    drop: 'number',
  };

  /** For the lines behind the ball; it follows the net. */
  m_BottomGraphics: SceneNode | null = null;
  columns = 5;
  rows = 4;
  topWidth = 140;
  bottomWidth = 84;
  drop = 90;
  private readonly cords: Cord[] = [];
  private readonly knots: Knot[] = [];
  /** From the ring down. */
  private readonly LeftEdgeLine: SceneNode[] = [];
  private readonly RightEdgeLine: SceneNode[] = [];

  override onLoad(): void {
    let above: SceneNode[] = [];
    for (let row = 0; row <= this.rows; row++) {
      const line = Array.from({ length: this.columns }, (_, col) => this.addPoint(row, col));
      for (const [col, point] of line.entries()) {
        if (above[col]) this.tie(point, above[col], col % 2 === 0);
        // Every other row leans to the other side.
        const neighbour = above[col + (row % 2 ? 1 : -1)];
        if (neighbour) this.tie(point, neighbour, row % 2 === 0);
      }
      this.LeftEdgeLine.push(line[0]);
      this.RightEdgeLine.push(line[line.length - 1]);
      above = line;
    }
    for (const edge of [this.LeftEdgeLine, this.RightEdgeLine])
      for (const point of edge.slice(1)) point.add(ChainCollider, { friction: 0, chain: [0, 0, 0, 0] });
    this.AutoSetDistanceJoint();
  }

  private addPoint(row: number, col: number): SceneNode {
    const point = new SceneNode('point');
    const width = this.topWidth + ((this.bottomWidth - this.topWidth) * row) / this.rows;
    point.x = width * (col / (this.columns - 1) - 0.5);
    point.y = (-this.drop * row) / this.rows;
    point.add(RigidBody, { type: row ? 'dynamic' : 'static', mass: MASS, damping: 1 });
    this.node.addChild(point);
    this.knots.push({ point, drawnAt: new Vector2(Infinity, Infinity) });
    return point;
  }

  private tie(point: SceneNode, other: SceneNode, isBehind: boolean): void {
    this.cords.push({ joint: point.add(DistanceJoint, { other }), isBehind });
  }

  /** The net hangs at rest as it was laid out. */
  private AutoSetDistanceJoint(): void {
    for (const { joint } of this.cords) {
      const { node, other } = joint;
      if (other) joint.length = Math.hypot(node.x - other.x, node.y - other.y);
      joint.frequency = FREQUENCY;
    }
  }

  override update(): void {
    const back = this.m_BottomGraphics;
    if (back?.parent) {
      back.parent.toLocal(this.node.toWorld(place.set(0, 0), place), place);
      back.x = place.x;
      back.y = place.y;
      back.scaleX = this.node.globalScaleX;
    }
    if (!this.knots.some(hasMoved)) return;
    for (const { point, drawnAt } of this.knots) drawnAt.set(point.x, point.y);
    this.drawCords();
    this.UpdateAllChainCollider();
  }

  private drawCords(): void {
    const front = this.node.get(Drawing);
    const behind = this.m_BottomGraphics?.get(Drawing);
    front?.clear();
    behind?.clear();
    for (const { joint, isBehind } of this.cords) {
      const drawing = isBehind ? behind : front;
      if (!joint.other) continue;
      drawing?.moveTo(joint.node.x, joint.node.y);
      drawing?.lineTo(joint.other.x, joint.other.y);
    }
    front?.stroke();
    behind?.stroke();
  }

  /** The outer cords guide the ball as they hang. */
  private UpdateAllChainCollider(): void {
    followEdge(this.LeftEdgeLine);
    followEdge(this.RightEdgeLine);
  }
}

function followEdge(edge: readonly SceneNode[]): void {
  for (let i = 1; i < edge.length; i++) {
    const collider = edge[i].get(ChainCollider);
    if (!collider) continue;
    collider.chain[2] = edge[i - 1].x - edge[i].x;
    collider.chain[3] = edge[i - 1].y - edge[i].y;
    collider.apply();
  }
}

registerComponent('Net', Net);
