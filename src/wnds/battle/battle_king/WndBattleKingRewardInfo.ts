// What the battle king pays: for cups, which the player claims here, and for his rank at the end of the season.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDBattleKingLevel } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { E_GameFeature, E_RedPointType } from '../../../shared/enums';
import { CEBattleKingLevel, CEBattleKingRankReward } from '../../../shared/excel_extend/arena';
import { closable } from '../../kit/closable';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { showBand } from '../../kit/ranks';
import { rows } from '../../kit/rows';
import { Tabs } from '../../kit/Tabs';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { countToSettlement } from '../royale/scores';
import { initProgress } from './cupPage';
import { ShowBattleKingUtils } from './ShowBattleKingUtils';

/**
 * Has a tab for each kind of reward, and each page is filled by a function of its own that gets
 * the page as its root.
 */
export class WndBattleKingRewardInfo extends PrefabUIWnd {
  override init(): void {
    this.loadUIPrefab('ui/battle_king/battle_king_reward_info');
  }

  override initPrefabUI(root: SceneNode): void {
    closable(this);
    // The mark sits on the cup tab, since the rewards there are the ones that wait to be claimed.
    RedPointUtils.setRedPoint(this.need('tab_1'), [[E_RedPointType.BattleKingCanRecvReward]], E_GameFeature.BattleKing);
    new Tabs(root, [
      { key: 0, button: 'tab_1', page: 'cup_page', build: initProgress },
      { key: 1, button: 'tab_2', page: 'season_page', build: initSeason },
    ]);
  }
}

/** All levels pay the same, so one list serves whichever is chosen. */
function initSeason(page: SceneNode): void {
  const bands = CEBattleKingRankReward.getLevelRewardMap().getValues();
  // Without rank info the settlement time passed on is 0.
  countToSettlement(NodeUtils.need(page, 'time'), ShowBattleKingUtils.myRankInfo?.settlementTime ?? 0);
  rows(
    page,
    'scroll_view_root',
    'other_prefab',
    () => bands,
    (row, _band, index) => showBand(row, bands, index),
    { cellDy: 8 },
  );
  initChooser(NodeUtils.need(page, 'sel_level'));
}

/** The menu holds the levels that are not chosen. */
function initChooser(box: SceneNode): void {
  // The names must stay in the order of the variables on the left, since they are matched by
  // position alone.
  const [button, menu, entry, outside] = ['sort_select', 'sel_sort_layer', 'entry', 'outside'].map((name) => NodeUtils.need(box, name));
  const nameOf = (level: CDBattleKingLevel): string => CEBattleKingLevel.getLevelName(level, '：');
  // The menu and the area around it switch together, so that a tap beside the open menu closes it.
  const open = (isOpen: boolean): void => {
    menu.active = outside.active = isOpen;
  };
  // Rebuilds the menu at each choice: of levels A, B and C with B chosen it offers A and C, and a
  // tap on either comes back here. Rows are compared by identity, so the chosen one must come from
  // the table itself and not be a copy.
  const choose = (chosen: CDBattleKingLevel): void => {
    const others = CDBattleKingLevel.dataMap.getValues().filter((level) => level !== chosen);
    fill(button, { sort_type: nameOf(chosen) });
    copies(menu, entry, others, (cell, level) => fill(cell, { '': () => choose(level), text: nameOf(level) }));
    open(false);
  };
  // The same button opens and closes, going by the menu's present state.
  fill(button, { '': () => open(!menu.active) });
  fill(outside, { '': () => open(false) });
  const own = CEBattleKingLevel.getLevelByScore(ShowBattleKingUtils.score);
  // Goes through choose() to begin with, so that the caption, the entries and the closed menu are
  // set in one place.
  if (own) choose(own);
}
