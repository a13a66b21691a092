// What the windows of packs have in common: the entries to choose from, and the request that uses some packs.
import { Button } from '../../api/nodes/button/Button';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import type { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import type { SceneNode } from '../../engine';
import { SystemUtils } from '../../sdk/SystemUtils';
import { E_RewardType, E_TaskType } from '../../shared/enums';
import { fill } from '../kit/fill';
import { onPress } from '../kit/hold';
import { claim } from '../kit/requests';
import type { Reward } from '../kit/rewards';
import { rows } from '../kit/rows';
import { weakNode } from '../new_guide/guideNodes';
import { GameItemUtils } from '../utils/GameItemUtils';
import { pages } from '../utils/pages';
import { useForm } from './useForm';

export const CHOICE_GRID = { cellDx: 14, cellDy: 14, paddingLeft: 10, paddingTop: 10 };

/** Tells of the first entry at once, then of each that is tapped. Gives the number of the chosen one. */
export function showEntries(
  box: SceneNode,
  entries: readonly Reward[],
  chosen: (entry: Reward) => unknown,
  hasPreview: boolean,
): () => number {
  let index = 0;
  const template = GameItemUtils.setRewardItemDef(NodeUtils.need(box, 'reward_item'), 0.7);
  const draw = (cell: SceneNode, [kind, id, count]: Reward, i: number): void => {
    GameItemUtils.showAllForRewardType(cell, id, count, kind, true, true, null, kind === E_RewardType.HeroEquipment);
    fill(cell, { selected: i === index });
    const choose = (): void => {
      if (i === index) return;
      index = i;
      chosen(entries[i]);
      list.show();
    };
    const preview = (): void => {
      SystemUtils.vibrateShort();
      pages.hero.open(id, [], 0, true);
    };
    if (hasPreview && kind === E_RewardType.Hero) onPress(cell, { click: choose, held: preview });
    else Button.setDefaultListener(cell, choose);
  };
  const list = rows(box, 'scroll_view_root', template.name, () => entries, draw, CHOICE_GRID);
  if (entries.length) chosen(entries[0]);
  return () => index;
}

/** The window closes with the answer, whatever it is. */
export function usePacks(wnd: PrefabUIWnd, box: SceneNode, itemId: number, limit: number, chosen: () => number): void {
  useForm(box, limit, async (itemNum) => {
    await claim('backpack/UseItem', { itemId, itemNum, seq: chosen() });
    wnd.close();
  });
  weakNode(NodeUtils.need(box, 'btn'), [E_TaskType.UseResCount]);
}
