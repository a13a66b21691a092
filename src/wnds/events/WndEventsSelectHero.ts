// The heroes who are free for a case.

import { IAsync } from '../../api/event/IAsync';
import { PrefabUIWnd } from '../../api/nodes/wnd/PrefabUIWnd';
import { MyServer } from '../../data/MyServer';
import { E_AsyncEvent, E_TaskType } from '../../shared/enums';
import { SDEvent } from '../../shared/server_data/SDEvent';
import { closable } from '../kit/closable';
import { fill } from '../kit/fill';
import { fitPanel } from '../kit/fitPanel';
import { revealForLesson } from '../kit/reveal';
import { guideNode, unname, weakNode } from '../new_guide/guideNodes';
import { guideFacts } from '../new_guide/lessonHooks';
import { HeroAgentItemUtils } from '../utils/HeroAgentItemUtils';

export class WndEventsSelectHero extends PrefabUIWnd {
  /**
   * `seat` plays no part in what is shown; it only travels back with the chosen hero, so that
   * whoever listens to UpdateEventsHero knows which place to fill. Ids in `excluded` are left out
   * even if those heroes are free.
   */
  override init(seat: number, excluded: readonly number[]): void {
    this.loadUIPrefab('ui/events/events_select_hero', () => {
      closable(this);
      const heroes = SDEvent.getUndeployHeroList(MyServer.sdPlayer).filter((id) => !excluded.includes(id));
      fill(this, { no_agent: !heroes.length, scroll_view_root: heroes.length > 0 });
      this.list(
        'scroll_view_root',
        'agent_file',
        heroes,
        (cell, heroId, i) => {
          unname(cell);
          HeroAgentItemUtils.showItem(cell, heroId, true);
          // Only the hero whom the guide facts name gets a real callback. The others get an empty
          // function, so that the tap below can call `told` without asking.
          const told = heroId === guideFacts.toSelectHeroId ? guideNode('event_select_hero', cell) : () => {};
          if (!i) weakNode(cell, [E_TaskType.DealEventTotalCount]);
          fill(cell, {
            '': () => {
              IAsync.dispatch(E_AsyncEvent.UpdateEventsHero, seat, heroId);
              this.close();
              told(heroId);
            },
          });
        },
        { rowColSize: 3, cellDx: 12, cellDy: 14, paddingTop: 10 },
      );
      fitPanel(this.need('main_box'), this.need('scroll_view_root'));
      // The position is looked up in the same filtered list that the cells are drawn from, so the
      // two agree. It is -1 when the guide's hero is busy or excluded.
      revealForLesson(this.need('scroll_view_root'), 'event_select_hero', () => heroes.indexOf(guideFacts.toSelectHeroId));
    });
  }
}
