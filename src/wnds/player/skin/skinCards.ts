// What windows tell of a look: its name and what it adds.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { ITimer } from '../../../api/timer/ITimer';
import type { CDMansionSkin, CDPlayerSkin } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { turn } from '../../kit/motions';
import { GameDescUtils } from '../../utils/GameDescUtils';
import { GameIconUtils } from '../../utils/GameIconUtils';
import { WndUtils } from '../../utils/WndUtils';

export type Skin = CDPlayerSkin | CDMansionSkin;

/** Whoever won it by tapping somewhere is not to close it with the next tap. */
const LEAST_MS = 618;

/** A line for each attribute that the look adds; the box is the lines' parent. */
export function showBonuses(box: SceneNode, { buffType, param1, param2 }: Skin): void {
  const bonuses = param1.slice(0, param2.length).map((id, i) => [id, param2[i]] as const);
  copies(box, NodeUtils.need(box, 'board_add'), bonuses, (cell, [id, amount]) =>
    fill(cell, {
      icon: GameIconUtils.getPlayerAttrUrl(id),
      add_text: GameDescUtils.getHeroEquipAttributeTitle(buffType, id),
      add_num: GameDescUtils.getHeroEquipAttributeNum(buffType, id, amount),
    }),
  );
}

/** Loads a window that presents a look. It holds back those that open by themselves, also while it loads. */
export function presentSkin(wnd: PrefabUIWnd, layout: string, skin: Skin, showPicture: () => unknown): void {
  WndUtils.existWndList.push(wnd);
  wnd.loadUIPrefab(layout, () => {
    fill(wnd, { skin_name: skin.name });
    turn(wnd.need('light_show'));
    showBonuses(wnd.need('bonuses'), skin);
    showPicture();
    ITimer.once(LEAST_MS, wnd, () => NodeUtils.touchNodesOutside([...wnd.need('show_layer').children], wnd));
  });
}
