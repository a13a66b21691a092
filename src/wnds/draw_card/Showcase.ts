// New heroes or weapons step into the light one after the other.
import { MathUtils } from '../../api/math/MathUtils';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { assign } from '../../api/utils/assign';
import { CDAgentRecord, CDHeroBase, CDPlayerWeapon } from '../../data/excel';
import { Align, animate, Color, SceneNode, stopMotions } from '../../engine';
import { addCopy } from '../kit/copies';
import { fill, orHide } from '../kit/fill';
import { GameIconUtils } from '../utils/GameIconUtils';

const LIGHT_MS = 100;
/** Steps in which each light of the opening shows; the last two stay. */
const LIGHTS: readonly (readonly [name: string, from: number, to: number])[] = [
  ['mid_light_1', 1, 1],
  ['mid_light_2', 2, 2],
  ['mid_light_3', 3, 3],
  ['mid_light_4', 4, Number.POSITIVE_INFINITY],
  ['mid_light_5', 5, Number.POSITIVE_INFINITY],
];
const PICTURE_STEP = 2;
const LAST_STEP = 5;
const SPARKS_AT_ONCE = 8;
const MORE_SPARKS = 10;

/**
 * start shows the root and the first id; each click on the root moves to the next one, and the end
 * is reached by the button or by running out of ids. Every id restarts the slides and the lights,
 * so a click in mid-motion is allowed.
 */
export class Showcase {
  private shown = -1;
  /** Waves and sparks around the present one, behind it and before it. */
  private effects: readonly SceneNode[] = [];

  constructor(
    private readonly root: SceneNode,
    private readonly ids: readonly number[],
    private readonly isWeapon: boolean,
    private readonly ended: () => unknown,
  ) {
    root.active = false;
    fill(root, { '': () => this.next(), btn_pass: () => this.end() });
  }

  start(): void {
    this.root.active = true;
    this.next();
  }

  private next(): void {
    const id = this.ids[++this.shown];
    // Past the last index the id is undefined, which ends the show; an empty list therefore ends
    // at start, and an id of 0 would also end it.
    if (!id) {
      this.end();
      return;
    }
    const { root, isWeapon } = this;
    const weapon = isWeapon ? CDPlayerWeapon.getData(id) : null;
    const row = weapon ?? CDHeroBase.getData(id);
    fill(root, {
      name: row?.name ?? '',
      name_plate: `images/uis/draw_card/plate_name_${row?.score ?? 1}`,
      score: orHide(isWeapon ? GameIconUtils.getWeaponScoreSpr(id) : GameIconUtils.getHeroScoreSpr(id)),
      speech: weapon?.text ?? CDAgentRecord.getData(id)?.petPhrase ?? '',
      picture: isWeapon ? GameIconUtils.getWeaponShowSpr(id) : GameIconUtils.getHeroFullSpr(id),
    });
    this.slideIn('info_box', -1, 255, 0.4);
    this.slideIn('speech_box', 1, 70, 0.9);
    this.lightUp();
  }

  /** From beside the screen to the place at its edge that the layout names. */
  private slideIn(name: string, side: -1 | 1, beyond: number, delay: number): void {
    const box = NodeUtils.need(this.root, name);
    const align = box.get(Align);
    // Align is off while the motion sets x itself, and is switched on again when the box has
    // arrived.
    if (align) align.enabled = false;
    const margin = (side < 0 ? align?.left : align?.right) ?? 0;
    const edge = WndMgr.sw / 2;
    // With a screen 1000 wide, a box of 200 and a margin of 20, the left box starts at -(500 + 100
    // + 255) = -855 and stops at -(500 - 100 - 20) = -380.
    const x = side * (edge + box.width / 2 + beyond + (side > 0 ? margin : 0));
    // A quick click can come during the last slide, which would go on pulling at x.
    stopMotions(box);
    animate(box, [
      { set: { x } },
      delay,
      { to: { x: side * (edge - box.width / 2 - margin) }, in: 1, ease: 'expoOut' },
      () => align && (align.enabled = true),
    ]);
  }

  private lightUp(): void {
    const { root } = this;
    for (const node of this.effects) node.destroy();
    const picture = NodeUtils.need(root, 'picture');
    // Fresh nodes for every id; they also own the timers below, those of the waves and sparks
    // included.
    const [behind, before] = (this.effects = [new SceneNode('behind'), new SceneNode('before')]);
    picture.parent?.addChild(behind, picture.zIndex - 1);
    picture.parent?.addChild(before, picture.zIndex + 1);
    stopMotions(picture);
    // Black, invisible and too large: the start of the entrance at PICTURE_STEP, set again here
    // since the last id may have left the picture at full size.
    assign(picture, { color: Color.BLACK, opacity: 0, scale: 1.4 });
    // Step 0 is the flash alone. Steps 1 to 3 show one light each, step 4 the fourth, step 5 the
    // fourth and fifth together.
    const show = (step: number): void => {
      fill(root, { flash_bg: step === 0, ...Object.fromEntries(LIGHTS.map(([name, from, to]) => [name, step >= from && step <= to])) });
      const own = (): void => {
        picture.color = Color.WHITE;
      };
      if (step === PICTURE_STEP) animate(picture, [{ set: { opacity: 64 } }, { to: { scale: 1, opacity: 255 }, in: 0.2 }, own]);
    };
    show(0);
    let step = 0;
    const tick = (): void => {
      show(++step);
      if (step < LAST_STEP) return;
      ITimer.clear(behind, tick);
      this.surround(behind, before);
    };
    // The flash lasts 100 ms, then the steps follow at 200, 300 and so on, so the picture begins
    // at about 300 ms and the waves and sparks at about 600.
    ITimer.once(LIGHT_MS, behind, () => {
      fill(root, { flash_bg: false });
      ITimer.loop(LIGHT_MS, behind, tick);
    });
  }

  private surround(behind: SceneNode, before: SceneNode): void {
    const { root } = this;
    const [ring, spark] = ['mid_light_6', 'mid_light_7'].map((name) => NodeUtils.need(root, name));
    const wave = (): void => {
      const node = addCopy(behind, ring);
      const grow = { to: { scale: 1.618, opacity: 0 }, in: 0.618 };
      // A wave lives 1.618 seconds and a new one comes each second, so two overlap for a while.
      animate(node, [{ set: { scale: 0 } }, { to: { scale: 1 }, in: 1 }, grow, () => node.destroy()]);
    };
    const rise = (): void => {
      const node = addCopy(MathUtils.random(0, 1) ? before : behind, spark);
      node.x = (0.5 - MathUtils.random(0, 999) / 1000) * ring.width;
      node.y = ring.y + MathUtils.random(20, 400);
      animate(node, [{ by: { y: 400 + MathUtils.random(20, 60), opacity: -200 }, in: 3 }, () => node.destroy()]);
    };
    ITimer.loop(1000, behind, wave);
    wave();
    for (let i = 0; i < SPARKS_AT_ONCE; i++) rise();
    let left = MORE_SPARKS;
    // Eight sparks rise together, then ten more come at half-second intervals, about five seconds
    // in all.
    ITimer.loop(500, before, () => {
      if (left-- > 0) rise();
    });
  }

  private end(): void {
    this.root.destroy();
    this.ended();
  }
}
