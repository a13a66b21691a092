// The program's only component of its own: it stands on the first scene's canvas and passes the frames on.
import { IAsync } from '../api/event/IAsync';
import { LabelUtils } from '../api/nodes/label/LabelUtils';
import { app, Component, type FontAsset, platform, registerComponent } from '../engine';
import { E_AsyncEvent } from '../shared/enums';
import { GameMain } from './GameMain';

/** One below the display's rate, where frames would otherwise be dropped now and then. */
const CALM_FRAME_RATE = 59;

export class GameInterface extends Component {
  static override settings = { gameFont: 'font' } as const;

  /** The font of all labels. */
  gameFont: FontAsset | null = null;

  override onLoad(): void {
    const { os, miniGame, page } = platform;
    if (miniGame ? os !== 'windows' : os === 'android') app.frameRate = CALM_FRAME_RATE;
    LabelUtils.DEFAULT_FONT = this.gameFont;
    GameMain.onLoad();
    page.onVisibility(GameInterface.onVisibilityChange);
  }

  override start(): void {
    GameMain.start(this.node);
  }

  override update(dt: number): void {
    GameMain.update(dt);
    GameMain.lateUpdate();
    LabelUtils.checkLabelOutlineReset();
    LabelUtils.checkCacheImageFullAndReset();
  }

  private static onVisibilityChange(state: string): void {
    if (state === 'hidden' || state === 'visible') IAsync.dispatch(E_AsyncEvent.H5GameVisibilityState, state === 'visible');
  }
}

registerComponent('GameInterface', GameInterface);
