/*
 * Announces a new level: once the prefab is loaded, the level below and the level reached are
 * filled in and the panel is passed to proclaim. Without a config nothing is loaded and the window
 * closes at once.
 */
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { CDBattleKingLevel } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { CEBattleKingLevel } from '../../../shared/excel_extend/arena';
import { fill } from '../../kit/fill';
import { proclaim } from '../modes/ladderViews';
import { levelBadge } from './levels';

export class WndBattleKingLevelUp extends PrefabUIWnd {
  override init(config: CDBattleKingLevel | null): void {
    if (config) this.loadUIPrefab('ui/battle_king/battle_king_level_up', (root) => this.announce(root, config), false);
    else this.close();
  }

  private announce(root: SceneNode, config: CDBattleKingLevel): void {
    // Where no row lies below the new level, this panel is hidden.
    showLevel(this.need('cur_level'), CDBattleKingLevel.getData(config.level - 1));
    showLevel(this.need('next_level'), config);
    proclaim(this, root, 2.6);
  }
}

function showLevel(panel: SceneNode, row: CDBattleKingLevel | null): void {
  panel.active = !!row;
  if (!row) return;
  // The next level's score closes the range: with levels at 100 and 200 the first reads 100~200,
  // and the last, with nothing after it, 200+.
  const end = CDBattleKingLevel.getData(row.level + 1)?.score;
  fill(panel, {
    icon: levelBadge(row),
    level_name: CEBattleKingLevel.getLevelName(row),
    score_range: end ? `${row.score}~${end}` : `${row.score}+`,
  });
}
