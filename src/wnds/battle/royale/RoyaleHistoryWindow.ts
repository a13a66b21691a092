// The player's last games of a royale.
import type { ValueOf } from '../../../api/net/kinds';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { PrefabUIWnd } from '../../../api/nodes/wnd/PrefabUIWnd';
import { TimerUtils } from '../../../api/timer/TimerUtils';
import type { SceneNode } from '../../../engine';
import type { HeroSummary } from '../../../shared/protocols/gameServer/common';
import { closable } from '../../kit/closable';
import { fill } from '../../kit/fill';
import { loaded } from '../../kit/loaded';
import { showLineup } from '../modes/ladderViews';
import type { Ladder } from './Ladder';

/**
 * Shows a list of past games, one row for each, whatever the mode. A subclass hands `load` its
 * look: `ask` fetches the games, `heroes` and `draw` turn each into the contents of a row. The
 * type parameter ties these together, so a mode can carry more fields than the two needed here.
 */
export interface Game {
  readonly createTime: number;
  readonly rank: number;
}

export interface HistoryLook<G extends Game> {
  readonly mode: Ladder;
  readonly ask: () => Promise<{ logList: G[] } | null | undefined>;
  readonly heroes: (game: G) => readonly ValueOf<typeof HeroSummary>[];
  /** Fills what only this royale tells of a game. */
  readonly draw: (row: SceneNode, game: G) => void;
}

export abstract class RoyaleHistoryWindow extends PrefabUIWnd {
  protected load<G extends Game>({ mode, ask, heroes, draw }: HistoryLook<G>): void {
    const showGame = (row: SceneNode, game: G): void => {
      fill(row, { play_time: TimerUtils.getHistoryTimeDesc(game.createTime), rank_level_word: game.rank });
      // The template is looked up in the window itself, not in the row.
      showLineup(NodeUtils.need(row, 'hero_list'), this.need('hero_item_prefab'), heroes(game));
      // Comes last, so a mode may change what was filled in above.
      draw(row, game);
    };
    const show = ({ logList }: { logList: G[] }): void => {
      closable(this);
      // An empty list is a valid answer and shows its own tip, unlike a failed load.
      fill(this, { empty_tip: logList.length === 0 });
      this.list('scroll_view_root', 'item_prefab', logList, showGame, { cellDy: 10 });
    };
    loaded(this, `${mode.layouts}_history`, ask, show, '战况记录载入失败，请稍后重试！');
  }
}
