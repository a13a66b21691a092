import { type SceneNode, setRandomSource, stopMotions } from '../../engine';
import { IAsync } from '../event/IAsync';
import { ISync } from '../event/ISync';
import { LocalStorage } from '../io/LocalStorage';
import { Random } from '../math/Random';
import { isDev } from '../net/settings';
import { BigImage } from '../nodes/utils/BigImage';
import { NodeUtils } from '../nodes/utils/NodeUtils';
import { WndMgr } from '../nodes/wnd/WndMgr';
import { ITimer } from '../timer/ITimer';
import { Tween } from '../tween/Tween';

export class Api {
  /** Starts the framework on the stage of the first scene. */
  static init(stage: SceneNode): void {
    if (!isDev()) setRandomSource(() => Random.publicRandom.randBySeed(1));
    NodeUtils.init();
    ITimer.init();
    LocalStorage.init();
    BigImage.init();
    WndMgr.init(stage);
  }

  /** Ends everything bound to an owner: listeners on both buses, timers, tweens. Listeners on records are the records' own matter. */
  static offAll(owner: object): void {
    IAsync.offCaller(owner);
    ISync.offCaller(owner);
    ITimer.clearAll(owner);
    Tween.clearAll(owner);
    stopMotions(owner);
  }
}
