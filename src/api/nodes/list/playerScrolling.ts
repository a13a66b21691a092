import { hooks, ScrollView } from '../../../engine';
import { IAsync } from '../../event/IAsync';

/** Raised on the asynchronous bus while the player drags a scroll view. */
export const Event_ScrollView_In_Player_Scrolling = 'Event_ScrollView_In_Player_Scrolling';

declare module '../../event/events' {
  interface GameEvents {
    Event_ScrollView_In_Player_Scrolling: [];
  }
}

export function watchPlayerScrolling(): void {
  hooks.touch.add(({ type, target }) => {
    if (type === 'touch-move' && target.get(ScrollView)?.isScrolling) IAsync.dispatch(Event_ScrollView_In_Player_Scrolling);
  });
}
