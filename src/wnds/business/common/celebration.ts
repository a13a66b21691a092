// What the windows have in common that celebrate an opening.
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { animate, Color, type SceneNode } from '../../../engine';
import { tapAnywhere } from '../../kit/closable';
import { WndUtils } from '../../utils/WndUtils';

const TAP_AFTER_MS = 1000;
const CLOSE_AFTER_MS = 5000;
const PIECES = 36;
const NEXT_FRAMES = 3;
const COLOURS = ['#df4741', '#ec6fdc', '#8fec6f', '#4392e2', '#43dce2'].map(Color.parse);

/** Light and confetti. A tap ends it after a moment, and soon it ends by itself. */
export function celebrate(wnd: PrefabUIWnd): void {
  WndUtils.existWndList.push(wnd);
  animate(wnd.need('open_light'), [{ by: { angle: 360 }, in: 5 }], { times: Infinity });
  playCaiDai(wnd.need('cai_dai'), wnd.need('cai_dai_layer'));
  ITimer.once(TAP_AFTER_MS, wnd, () => tapAnywhere(wnd, wnd.need('click_layer'), () => wnd.close()));
  ITimer.once(CLOSE_AFTER_MS, wnd, () => wnd.close());
}

/** Copies of the template's children rain down as long as the layer is there. */
function playCaiDai(template: SceneNode, layer: SceneNode): void {
  template.active = false;
  const drop = (): void => {
    if (!layer.activeInHierarchy) return;
    const piece = NodeUtils.instantiate(MathUtils.pick(template.children));
    const half = Math.floor(WndMgr.sw / 2);
    const place = { x: MathUtils.random(-half, half), y: WndMgr.sh / 2 + MathUtils.random(0, 68), angle: MathUtils.random(0, 359) };
    Object.assign(piece, place, { color: MathUtils.pick(COLOURS) ?? Color.WHITE });
    layer.addChild(piece, 10);
    const fall = -(WndMgr.sh / 2) * (1 + MathUtils.random(0, 99) / 100);
    animate(piece, [{ by: { y: fall, angle: MathUtils.random(68, 188) * MathUtils.pick([1, -1]) }, in: 2 }]);
    animate(piece, [1.7, { to: { opacity: 0 }, in: 0.3 }, () => piece.destroy()]);
  };
  for (let i = 0; i < PIECES; i++) drop();
  ITimer.frameLoop(NEXT_FRAMES, layer, drop);
}
