// Set in prefabs: a chart with an axis for each value. Its data can move to new values.
import {
  animate,
  Color,
  Component,
  Drawing,
  type Point,
  registerComponent,
  type SceneNode,
  type SettingKind,
  stopMotions,
} from '../../../engine';
import { assign } from '../../utils/assign';

/** What is left out of the look is the chart's own. */
export interface RadarData {
  /** One for each axis, counter-clockwise from the one to the right; 1 is on the outer ring. */
  readonly values: readonly number[];
  readonly lineWidth?: number | undefined;
  readonly lineColor?: Color | null | undefined;
  readonly fillColor?: Color | null | undefined;
  readonly joinColor?: Color | null | undefined;
}

type Look = Required<{ [K in Exclude<keyof RadarData, 'values'>]: NonNullable<RadarData[K]> }>;
type Shown = Look & { readonly values: Record<string, number> };

const ORANGE = new Color(233, 101, 60);
const USUAL: Look = { lineWidth: 4, lineColor: ORANGE, fillColor: new Color(233, 101, 60, 110), joinColor: Color.WHITE };

const lookOf = ({ lineWidth, lineColor, fillColor, joinColor }: RadarData, base: Look): Look => ({
  lineWidth: lineWidth ?? base.lineWidth,
  lineColor: lineColor ?? base.lineColor,
  fillColor: fillColor ?? base.fillColor,
  joinColor: joinColor ?? base.joinColor,
});
/** One for each axis, so that all of them can move. */
const valuesOf = ({ values }: RadarData, axes: number): Record<string, number> =>
  Object.fromEntries(Array.from({ length: axes }, (_, axis) => [axis, Math.min(values[axis] ?? 0, 1)]));

export class RadarChart extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
    target: 'node',
    axisLength: 'number',
    axes: 'number',
    axisScales: 'number',
    drawAxes: 'flag',
    gridLineWidth: 'number',
    innerGridLineWidth: 'number',
    gridLineColor: 'color',
    gridFillColor: 'color',
    dataValues: 'data',
    dataLineWidths: 'numbers',
    dataLineColors: 'data',
    dataFillColors: 'data',
    dataJoinColors: 'data',
    drawDataJoin: 'flag',
  };

  /** The node that it draws on, if not its own. */
  target: SceneNode | null = null;
  /** To the outer ring. */
  axisLength = 200;
  axes = 6;
  /** The number of rings. */
  axisScales = 3;
  drawAxes = true;
  gridLineWidth = 4;
  innerGridLineWidth = 4;
  gridLineColor = new Color(128, 128, 128);
  gridFillColor = new Color(100, 100, 100, 100);
  /** What it shows at first, and the look of each of these data. */
  dataValues: readonly (readonly number[])[] = [];
  dataLineWidths: readonly number[] = [];
  dataLineColors: readonly (Color | null)[] = [];
  dataFillColors: readonly (Color | null)[] = [];
  dataJoinColors: readonly (Color | null)[] = [];
  drawDataJoin = true;
  /** Of the axes in degrees, as they were drawn last: for whoever puts captions at their ends. */
  angles: readonly number[] = [];
  private _curDatas: Shown[] = [];
  private endChange: (() => void) | null = null;

  get graphics(): Drawing {
    const node = this.target ?? this.node;
    return node.get(Drawing) ?? node.add(Drawing);
  }

  /** Whether the data are on their way to new values. */
  get keepUpdating(): boolean {
    return !!this.endChange;
  }

  override start(): void {
    if (!this._curDatas.length) this.drawWithProperties();
  }

  override update(): void {
    if (this.keepUpdating) this.redraw();
  }

  override onEnd(): void {
    this.endChange?.();
  }

  drawWithProperties(): void {
    const { dataValues, dataLineWidths, dataLineColors, dataFillColors, dataJoinColors } = this;
    this.draw(
      dataValues.map((values, i) => ({
        values,
        lineWidth: dataLineWidths[i],
        lineColor: dataLineColors[i],
        fillColor: dataFillColors[i],
        joinColor: dataJoinColors[i],
      })),
    );
  }

  draw(data: RadarData | readonly RadarData[]): void {
    this.endChange?.();
    this._curDatas = [data].flat().map((one) => ({ ...lookOf(one, USUAL), values: valuesOf(one, this.axes) }));
    this.redraw();
  }

  /** Moves what is shown to new data. The promise is kept at the end, also when something else is to be shown before. */
  to(data: RadarData | readonly RadarData[], seconds: number): Promise<void> {
    this.endChange?.();
    const shown = this._curDatas;
    [data].flat().forEach((one, i) => {
      if (!shown[i]) return;
      animate(shown[i].values, [{ to: valuesOf(one, this.axes), in: seconds }]);
      animate(shown[i], [{ to: lookOf(one, shown[i]), in: seconds }]);
    });
    return new Promise((done) => {
      this.endChange = () => {
        this.endChange = null;
        for (const target of [this, ...shown, ...shown.map(({ values }) => values)]) stopMotions(target);
        this.redraw();
        done();
      };
      animate(this, [seconds, this.endChange]);
    });
  }

  private redraw(): void {
    if (!(this.target ?? this.node).isValid) return;
    const { graphics } = this;
    graphics.clear();
    this.drawBase();
    for (const one of this._curDatas) this.drawData(graphics, one);
  }

  /** The rings and the axes. The first axis points to the right, the others follow counter-clockwise. */
  drawBase(): void {
    this.angles = Array.from({ length: this.axes }, (_, axis) => (360 / this.axes) * axis);
    const { graphics: drawing, axisLength, axisScales, gridLineColor: strokeColor, gridFillColor: fillColor } = this;
    assign(drawing, { lineWidth: this.gridLineWidth, strokeColor, fillColor });
    const ring = (i: number): Point[] => this.polygon(drawing, () => axisLength * (1 - i / axisScales));
    for (const { x, y } of ring(0)) {
      if (!this.drawAxes) break;
      drawing.moveTo(0, 0);
      drawing.lineTo(x, y);
    }
    drawing.fill();
    drawing.stroke();
    drawing.lineWidth = this.innerGridLineWidth;
    for (let i = 1; i < axisScales; i++) ring(i);
    if (axisScales > 1) drawing.stroke();
  }

  private drawData(drawing: Drawing, { values, lineWidth, lineColor, fillColor, joinColor }: Shown): void {
    assign(drawing, { lineWidth, strokeColor: lineColor, fillColor });
    const corners = this.polygon(drawing, (axis) => (values[axis] ?? 0) * this.axisLength);
    drawing.fill();
    drawing.stroke();
    if (!this.drawDataJoin) return;
    for (const [radius, strokeColor] of [[2, lineColor] as const, [0.65, joinColor] as const]) {
      drawing.strokeColor = strokeColor;
      for (const { x, y } of corners) drawing.circle(x, y, radius);
      drawing.stroke();
    }
  }

  private polygon(drawing: Drawing, radius: (axis: number) => number): Point[] {
    const corners = this.corners(radius);
    for (const { x, y } of corners) drawing.lineTo(x, y);
    drawing.close();
    return corners;
  }

  private corners(radius: (axis: number) => number): Point[] {
    return this.angles.map((degrees, axis) => {
      const angle = (degrees * Math.PI) / 180;
      return { x: radius(axis) * Math.cos(angle), y: radius(axis) * Math.sin(angle) };
    });
  }
}

const readColors = (text: string): (Color | null)[] => text.split(',').map(Color.parse);

function readData(text: string): number[][] | null {
  const data = text.split(';').map((values) => values.split(',').map(Number));
  return data.flat().some(Number.isNaN) ? null : data;
}

registerComponent('RadarChart', RadarChart, {
  main: 'dataValues',
  read: {
    dataValues: readData,
    dataLineColors: readColors,
    dataFillColors: readColors,
    dataJoinColors: readColors,
  },
});
