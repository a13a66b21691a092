// Set in prefabs: a chart with an axis for each value. Its data can move to new values.
import { animate, Color, Component, Drawing, registerComponent, type SettingKind, stopMotions } from '../../../engine';

/** What is left out of the look is the chart's own. */
export interface RadarData {
  /** One for each axis, 1 on the outer ring. */
  readonly values: readonly number[];
  readonly lineWidth?: number | undefined;
  readonly lineColor?: Color | undefined;
  readonly fillColor?: Color | undefined;
  readonly joinColor?: Color | undefined;
}

/** Data on the chart. */
interface Shown {
  readonly values: Record<number, number>;
  lineWidth: number;
  lineColor: Color;
  fillColor: Color;
  joinColor: Color;
}

const GRAY = new Color(128, 128, 128);
const USUAL = { lineWidth: 4, lineColor: new Color(233, 101, 60), fillColor: new Color(233, 101, 60, 110), joinColor: Color.WHITE };

const onRing = (values: readonly number[]): Record<number, number> => ({ ...values.map((value) => Math.min(value, 1)) });
const readColors = (text: string): (Color | undefined)[] => text.split(',').map((color) => Color.parse(color) ?? undefined);

export class RadarChart extends Component {
  static override settings: Readonly<Record<string, SettingKind>> = {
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

  /** To the outer ring. */
  axisLength = 200;
  axes = 6;
  /** The number of rings. */
  axisScales = 3;
  drawAxes = true;
  gridLineWidth = 4;
  innerGridLineWidth = 4;
  gridLineColor = GRAY;
  gridFillColor = new Color(100, 100, 100, 100);
  /** What it shows at first, and the look of each of these data. */
  dataValues: readonly (readonly number[])[] = [];
  dataLineWidths: readonly number[] = [];
  dataLineColors: readonly (Color | undefined)[] = [];
  dataFillColors: readonly (Color | undefined)[] = [];
  dataJoinColors: readonly (Color | undefined)[] = [];
  drawDataJoin = true;
  private shown: Shown[] = [];
  private endChange: (() => void) | null = null;

  override start(): void {
    if (!this.shown.length) this.drawWithProperties();
  }

  override update(): void {
    if (this.endChange) this.redraw();
  }

  override onEnd(): void {
    this.endChange?.();
  }

  drawWithProperties(): void {
    this.draw(
      this.dataValues.map((values, i) => ({
        values,
        lineWidth: this.dataLineWidths[i],
        lineColor: this.dataLineColors[i],
        fillColor: this.dataFillColors[i],
        joinColor: this.dataJoinColors[i],
      })),
    );
  }

  draw(data: RadarData | readonly RadarData[]): void {
    this.endChange?.();
    this.shown = [data].flat().map(({ values, ...look }) => ({ ...styled(look, USUAL), values: onRing(values) }));
    this.redraw();
  }

  /** Moves what is shown to new data. Ends early when something else is to be shown. */
  to(data: RadarData | readonly RadarData[], seconds: number): Promise<void> {
    this.endChange?.();
    const changes = [data].flat().slice(0, this.shown.length);
    changes.forEach(({ values, ...look }, i) => {
      const shown = this.shown[i];
      animate(shown.values, [{ to: onRing(values), in: seconds }]);
      animate(shown, [{ to: styled(look, shown), in: seconds }]);
    });
    return new Promise((done) => {
      const end = (): void => {
        this.endChange = null;
        done();
      };
      this.endChange = end;
      animate(this, [seconds, () => this.endChange === end && end()]);
    });
  }
}
