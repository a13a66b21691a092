// What the main windows of the dominator, the invasion and the relics are made of: a count of fights, a line-up, and a frame that
// stays open under its battle.
import { IAsync } from '../../../api/event/IAsync';
import { Loader } from '../../../api/io/Loader';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import type { WndClass } from '../../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { ApiUtils } from '../../../api/utils/ApiUtils';
import { MyServer } from '../../../data/MyServer';
import type { Hero } from '../../../data/struct';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, type E_ResId, E_RewardType } from '../../../shared/enums';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';
import { SDHero } from '../../../shared/server_data/SDHero';
import { SDRes } from '../../../shared/server_data/SDRes';
import { WndBuyResDialog } from '../../com/WndBuyResDialog';
import { fill } from '../../kit/fill';
import { follow, type Source } from '../../kit/follow';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';

/** Only for this resource: coins come in all the time. */
export function onResChange(owner: SceneNode, resId: number, changed: () => unknown): void {
  IAsync.on(E_AsyncEvent.PlayerResUpdate, owner, (id) => {
    if (id === resId) ITimer.callLater(owner, changed);
  });
}

/** The window closes by its button, and by a tap beside it that was not meant for the battle above. */
export function closableUnder(wnd: PrefabUIWnd, battle: WndClass): void {
  fill(wnd, { btn_close: () => wnd.close() });
  NodeUtils.touchNodesOutside([wnd.need('main_box')], wnd, () => WndMgr.isWindowsInStack(battle) || wnd.close());
}

/** "held/cap" of what a fight costs, and the way to more of it. */
export function initChallengeCountBox(box: SceneNode, resId: E_ResId): void {
  const draw = (): void => {
    const config = SDGeneralCount.getCountRecoverConfig(MyServer.sdPlayer, resId);
    if (!config) ApiUtils.logError(`次数通用表找不到对应资源配置 ${resId}`);
    fill(box, { left_count: `${SDRes.getResNum(MyServer.sdPlayer, resId)}/${config?.maxValue ?? 0}` });
  };
  fill(box, { icon: GameIconUtils.getResIcon(E_RewardType.Res, resId), btn_add: () => WndBuyResDialog.open(resId) });
  onResChange(box, resId, draw);
  draw();
}

/** Whether the player has a ticket. If not, he is told where to get one. */
export function hasTicket(resId: E_ResId): boolean {
  if (SDRes.getResNum(MyServer.sdPlayer, resId) >= 1) return true;
  SuspendTip.add('挑战次数不足！');
  WndBuyResDialog.open(resId);
  return false;
}

/** The children of the list are the seats; each shows its hero in the named part. */
export function showSeats(list: SceneNode, heroes: readonly number[], part: string): void {
  for (const [i, seat] of list.children.entries()) {
    const head = NodeUtils.need(seat, part);
    head.active = heroes[i] > 0;
    if (head.active) GameItemUtils.showHeroHead(head, heroes[i]);
  }
}

/** The line-up of a mode. Its seats and its button lead to the editor. */
export function initFormationBox(box: SceneNode, lineup: () => readonly number[], edit: () => unknown, changes: Source): void {
  const list = NodeUtils.need(box, 'hero_list');
  for (const button of [...list.children, NodeUtils.need(box, 'btn_set')]) fill(button, { '': edit });
  follow(list, () => showSeats(list, lineup(), 'hero_item'), changes);
}

/** A monster as it is, or smaller when it would be taller than that. */
export function showMonster(node: SceneNode, monsterId: number, maxHeight: number): void {
  Loader.loadDynamicSprite(node, GameIconUtils.getMonsterSpr(monsterId), () => {
    if (node.isValid) node.scale = Math.min(1, maxHeight / (node.height || 1));
  });
}

/** All heroes of the player: those whom `isFirst` names, then the higher stars. */
export const heroesByStars = (isFirst: (heroId: number) => boolean): Hero[] =>
  MyServer.sdPlayer.heroMgr
    .getHeroValues()
    .toSorted((a, b) => Number(isFirst(b.configId)) - Number(isFirst(a.configId)) || SDHero.byStars(a, b));
