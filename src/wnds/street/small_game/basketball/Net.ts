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
} from '../../../../engine';

const FREQUENCY = 5;
const MASS = 0.02;

interface Cord {
  readonly joint: DistanceJoint;
  readonly isBehind: boolean;
}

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
  /** From the ring down. */
  private readonly edges: readonly SceneNode[][] = [[], []];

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
      this.edges[0].push(line[0]);
      this.edges[1].push(line[line.length - 1]);
      above = line;
    }
    for (const point of this.edges.flatMap((edge) => edge.slice(1))) point.add(ChainCollider, { friction: 0, chain: [0, 0, 0, 0] });
  }

  private addPoint(row: number, col: number): SceneNode {
    const point = new SceneNode('point');
    const width = this.topWidth + ((this.bottomWidth - this.topWidth) * row) / this.rows;
    point.x = width * (col / (this.columns - 1) - 0.5);
    point.y = (-this.drop * row) / this.rows;
    point.add(RigidBody, { type: row ? 'dynamic' : 'static', mass: MASS, damping: 1 });
    this.node.addChild(point);
    return point;
  }

  private tie(point: SceneNode, other: SceneNode, isBehind: boolean): void {
    const length = Math.hypot(point.x - other.x, point.y - other.y);
    this.cords.push({ joint: point.add(DistanceJoint, { other, length, frequency: FREQUENCY }), isBehind });
  }

  override update(): void {
    const back = this.m_BottomGraphics;
    const [front, behind] = [this.node.get(Drawing), back?.get(Drawing)];
    if (back?.parent) {
      const { x, y } = back.parent.toLocal(this.node.toWorld({ x: 0, y: 0 }));
      Object.assign(back, { x, y, scaleX: this.node.globalScaleX });
    }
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
    this.followEdges();
  }

  /** The outer cords guide the ball as they hang. */
  private followEdges(): void {
    for (const edge of this.edges)
      for (const [i, point] of edge.entries()) {
        const chain = point.get(ChainCollider);
        if (!chain) continue;
        chain.chain = [0, 0, edge[i - 1].x - point.x, edge[i - 1].y - point.y];
        chain.apply();
      }
  }
}

registerComponent('Net', Net);
