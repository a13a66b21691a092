// The street of shops.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { E_AsyncEvent, E_BIZVenueType, E_TaskType } from '../../../shared/enums';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { BusinessScreen } from '../layers/BusinessScreen';
import { BIZStreetLayer } from './BIZStreetLayer';
import { BIZStreetUiLayer } from './BIZStreetUiLayer';

/**
 * Opens the street as a full screen: it hands the scene and its controls to the base class, starts
 * the music and closes on the event sent by the back button. With a curtain, music and covering
 * wait until all is ready; without one they happen at once. destroy takes back the music and the
 * current venue that init has set.
 */
const { Street } = E_BIZVenueType;
const MUSIC = 'BGM_street';
/** The curtain has begun to rise by then. */
const COVER_MS = 100;

export class WndStreet extends BusinessScreen {
  get streetScene(): BIZStreetLayer {
    return this.scene as BIZStreetLayer;
  }

  /** With a curtain before it, which it lifts when all is there. */
  override init(lift?: () => void): void {
    const venue = this.venueOf(Street);
    this.showVenue(venue, new BIZStreetLayer(venue), () => new BIZStreetUiLayer(venue));
    IAsync.on(E_AsyncEvent.CloseStreetInterface, this, () => this.close());
    JumpPageUtils.curVenue = Street;
    // Any shop will do: the player has arrived.
    ITimer.frameLoop(1, this, () => {
      if (GuideWeak.quest?.questType === E_TaskType.BuildingTotalLevel) GuideWeak.giveUp();
    });
    const cover = (): void => {
      this.fullScreen = true;
      WndMgr.update(true);
    };
    if (lift)
      this.whenReady(() => {
        lift();
        AudioMgr.pushMusic('WndStreet', MUSIC);
        // Covering waits a moment after the lift, so the screen isn't declared full while the
        // curtain still hides it.
        ITimer.once(COVER_MS, this, cover);
      });
    else {
      AudioMgr.pushMusic('WndStreet', MUSIC);
      cover();
    }
  }

  override destroy(): boolean {
    AudioMgr.popMusic('WndStreet');
    JumpPageUtils.curVenue = 0;
    return super.destroy();
  }
}
