import { IAsync } from '../../../../api/event/IAsync';
import { Component } from '../../../../engine';
import { E_AsyncEvent } from '../../../../shared/enums';

/** Ends the game when it touches another knife. */
export class Knife extends Component {
  onOverlap(): void {
    IAsync.dispatch(E_AsyncEvent.KnifeGameOver);
  }
}
