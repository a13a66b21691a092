// What the windows of the halls' boards and of the street's have in common.
import { AudioMgr } from '../../api/audio/AudioMgr';
import type { MusicName } from '../../api/audio/sounds';
import type { Wnd } from '../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import type { SMGChessboard } from '../../data/struct_monopoly';
import type { SceneNode } from '../../engine';
import { E_BIZConfig, E_BIZWndZIndex } from '../../shared/enums';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { MonopolyEffectUtils } from './MonopolyEffectUtils';
import { MonopolyLayer } from './MonopolyLayer';
import { MonopolyScene } from './MonopolyScene';
import { MonopolyTouchLayer } from './MonopolyTouchLayer';
import { MonopolyUILayer } from './MonopolyUILayer';
import { WndMonopolyTrans } from './ui/WndMonopolyTrans';

/** Fills the window with a board. `lift` opens the curtain before it, as soon as all is there or time is up. */
export function showBoard(wnd: Wnd, board: SMGChessboard, music: MusicName, lift: (() => void) | null): SceneNode[] {
  MonopolyCommonParam.isInMonopoly = true;
  const ground = new MonopolyLayer(board);
  const hud = new MonopolyUILayer(board);
  hud.on('resize', () => MonopolyScene.tranToScale(board, board.node?.scale ?? 1, null));
  const layers: SceneNode[] = [];
  const touches = new MonopolyTouchLayer(board);
  touches.zoomByWheelOn(wnd);
  layers[E_BIZWndZIndex.Touch] = touches;
  layers[E_BIZWndZIndex.Business] = ground;
  layers[E_BIZWndZIndex.UI] = hud;
  for (const [z, layer] of layers.entries()) if (layer) wnd.addChildAtOrder(layer, z);
  MonopolyEffectUtils.init(layers);

  const ready = (): void => AudioMgr.pushMusic(music, music);
  if (!lift) {
    ready();
    // Without a curtain there is nothing to wait for.
    MonopolyCommonParam.canInit ||= !WndMgr.isWindowsInStack(WndMonopolyTrans);
    return layers;
  }
  const deadline = ITimer.getFrameTime() + E_BIZConfig.TransWaitTime;
  const look = (): void => {
    if ((!hud.resLoadComplete || ground.unLoadedResCount > 0) && ITimer.getFrameTime() < deadline) return;
    ITimer.clear(wnd, look);
    ready();
    lift();
  };
  ITimer.frameLoop(1, wnd, look);
  return layers;
}
