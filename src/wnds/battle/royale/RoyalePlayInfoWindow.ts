// The rules of a royale, and its props.

import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDGameplayTips, CDMapProp } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import type { E_GamePlayInfo, E_MapPropType } from '../../../shared/enums';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { Tabs } from '../../kit/Tabs';
import { GameIconUtils } from '../../utils/GameIconUtils';
import type { Ladder } from './Ladder';

/** Between the ids of two props. */
const STEP = 1000;

export abstract class RoyalePlayInfoWindow extends PrefabUIWnd {
  /**
   * `mode` only picks the prefab; the texts come from the row `rules`, and the props from the id
   * range `first` to `last`, both included.
   */
  protected explain(mode: Ladder, rules: E_GamePlayInfo, first: E_MapPropType, last: E_MapPropType): void {
    // A missing row leaves both texts empty instead of failing.
    const { tips = '', tips2 = '' } = CDGameplayTips.getData(rules) ?? {};
    // Keeps ids a whole number of steps above `first`. With first = 2001 and last = 4001 these are
    // 2001, 3001 and 4001, while 2002 is left out.
    const props = CDMapProp.dataMap.getValues().filter(({ id }) => id >= first && id <= last && (id - first) % STEP === 0);
    this.loadUIPrefab(`${mode.layouts}_play_info`, (root) => {
      closable(this);
      // Handed to the second tab as its build function, so the list is made by the tab and not
      // here.
      const listProps = (): unknown => this.list('scroll_view_root', 'item_prefab', props, showProp, { cellDy: 8 });
      new Tabs(root, [
        { key: 0, button: 'tab_1', page: 'play_tip', build: (page) => fill(page, { poem_text: tips, rule_text: tips2 }) },
        { key: 1, button: 'tab_2', page: 'scroll_view_root', build: listProps },
      ]);
    });
  }
}

function showProp(row: SceneNode, { skillType, name, desc }: CDMapProp): void {
  fill(row, { item_icon: GameIconUtils.getMapDropIcon(skillType), name_word: name, desc_word: desc });
}
