// The platform lets nobody into the game's circle but through its own button, which it draws over the game.
import { isDev } from '../../api/net/settings';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { display, type GameClubButton, platform, type SceneNode } from '../../engine';

/** Lies over the node and shows while the player can see that. Null where there is no such button; whoever gets one ends it. */
export function createButton(node: SceneNode, tapped: () => unknown): GameClubButton | null {
  const wx = platform.miniGame;
  if (wx && !wx.createGameClubButton) console.log(`没有创建游戏圈接口:${wx.createGameClubButton}`);
  if (!wx?.createGameClubButton) return null;
  const { windowWidth, windowHeight } = wx.getSystemInfoSync();
  const { x, y } = node.toWorld({ x: 0, y: 0 });
  const scale = windowWidth / display.width;
  const [width, height] = [node.width * scale, node.height * scale];
  const button = wx.createGameClubButton({
    type: 'text',
    text: '',
    style: {
      left: x * scale - width / 2,
      top: windowHeight * (1 - y / display.height) - height / 2,
      width,
      height,
      borderRadius: 10,
      fontSize: 40,
      lineHeight: 40,
      color: '#fefcf6',
      textAlign: 'center',
    },
  });
  const tap = (): void => {
    if (isDev()) console.log('点击了游戏圈！');
    if (node.isValid) tapped();
    else button.offTap(tap);
  };
  button.onTap(tap);
  button.show();
  let isShown = true;
  ITimer.frameLoop(1, node, () => {
    const wnd = WndMgr.getNodeWnd(node);
    const isSeen = !!wnd && WndMgr.isInTop(wnd) && node.activeInHierarchy && node.opacity > 0;
    if (isSeen === isShown) return;
    isShown = isSeen;
    if (isSeen) button.show();
    else button.hide();
  });
  return button;
}
