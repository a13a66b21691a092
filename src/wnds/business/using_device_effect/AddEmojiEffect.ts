// What effort looks like on a face. Places are in the figure's units.
import { type Point, SceneNode } from '../../../engine';
import { E_BIZDeviceType } from '../../../shared/enums';
import { addImage, blink, by, nowAndEvery, once, passing, point, put, times } from '../scenery/props';

const { ExerciseArea, BalanceWood, WindArea, ChasingArea, ElectricityTool } = E_BIZDeviceType;
const STRENUOUS: readonly number[] = [ExerciseArea, BalanceWood, WindArea, ChasingArea];
const BROW = [point(-55, 400), point(-75, 245), point(140, 355)];
const SLIDES = [point(-30, 10), point(-15, -15), point(30, -10)];
const [SLIDE_S, DROP_MS] = [0.3, 800];

export class AddEmojiEffect {
  static addOnFace(figure: SceneNode, deviceType: number): void {
    if (STRENUOUS.includes(deviceType)) AddEmojiEffect.sweating(figure);
    else if (deviceType === ElectricityTool) nowAndEvery(1000, figure, () => spark(figure));
  }

  /** Drop after drop, for as long as the figure lives. Its node stays there in between, and so tells that he sweats already. */
  static sweating(figure: SceneNode, places: readonly Point[] = BROW): void {
    const sweat = put(figure, new SceneNode('sweat'));
    let next = 0;
    nowAndEvery(DROP_MS, sweat, () => {
      const k = next++ % places.length;
      const { x, y } = SLIDES[Math.min(k, SLIDES.length - 1)];
      passing(addImage(sweat, `images/dynamic_icon/emoji/liuhan_${k + 1}`, { ...places[k], scale: 2 }), by({ x, y }, SLIDE_S));
    });
  }
}

function spark(figure: SceneNode): void {
  const outer = addImage(figure, 'images/dynamic_icon/device_extra/dianji_1', { y: 280, scale: 2 });
  once(addImage(outer, 'images/dynamic_icon/device_extra/dianji_2', { x: -15, y: -15 }), times(3, blink(0.1)), () => outer.destroy());
}
