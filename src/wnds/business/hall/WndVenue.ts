// One of the halls of the mansion: its devices, who trains there, and what the player does about it.
import { AudioMgr } from '../../../api/audio/AudioMgr';
import { IAsync } from '../../../api/event/IAsync';
import { Label } from '../../../api/nodes/label/Label';
import type { Wnd } from '../../../api/nodes/wnd/Wnd';
import { WndMgr } from '../../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../../api/timer/ITimer';
import { CDVenue } from '../../../data/excel';
import type { SceneNode } from '../../../engine';
import { E_AsyncEvent, E_BIZActorEvent, E_BIZVenueType, E_BIZWndZIndex, E_Guide_Main, E_Guide_Short } from '../../../shared/enums';
import { WndTrans } from '../../com/WndTrans';
import { VenueBgScrollLayer } from '../../kit/VenueBgScrollLayer';
import { GuideMain } from '../../new_guide/GuideMain';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { MonopolyCommonParam } from '../../utils/MonopolyCommonParam';
import { BIZCamera } from '../common/BIZCamera';
import { BIZLayer } from '../layers/BIZLayer';
import { EVENT_BIZ_MAP_LOAD_COMPLETE } from '../layers/BIZMap';
import { BusinessScreen } from '../layers/BusinessScreen';
import { WndMansion } from '../mansion/WndMansion';
import { MOODS } from '../using_device_effect/moods';
import { BIZVenueUiLayer } from './BIZVenueUiLayer';
import { initPhotoReadyShow } from './photo';
import { initPhotoGuide } from './photoGuide';

/**
 * Builds the window of one hall from a background, the scene and the controls, and moves the
 * player between halls and the mansion. tranToOpen puts a transition in between and hands its lift
 * callback to init as ready, so that the curtain rises when the hall is ready. While the window
 * lives, events for photos, device selection and lessons add or remove reasons to hide the
 * controls. destroy gives back what init took globally: the music and the current hall.
 */
const { Mansion, FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
const COLOURS: Partial<Record<number, readonly [fill: number, marks: number]>> = {
  [FightHall]: [0xdfd3b8, 0xbcae9a],
  [GravityChamber]: [0x95a7b5, 0x7ab9b3],
  [AbilityChamber]: [0xbeb6de, 0xc296a9],
  [Bathroom]: [0xe5d0b5, 0xcfa9aa],
  [TherapyRoom]: [0xdeb6ce, 0xc292af],
};
/** In the middle of the first view, so that the controls leave the way in free. */
const FIRST_VIEW = { x: 30, y: -80 };
const MUSIC = 'BGM_home';
const TIP_DY = 26 + 168;

/** Why the controls are hidden. */
type Hiding = 'photo' | 'device_project' | 'game_guide';

export class WndVenue extends BusinessScreen {
  openVenueType: E_BIZVenueType = FightHall;
  private readonly hidings = new Set<Hiding>();
  private lessonTip: SceneNode | null = null;

  /** Behind a curtain into a hall, or home. What comes back is the window that will show it. */
  static tranToOpen(type: E_BIZVenueType, arrived: (() => unknown) | null = null): Wnd | null {
    // Relies on the numbers of the halls: Mansion has to stay the lowest and TherapyRoom the
    // highest, or valid halls would be refused with null.
    if (type < Mansion || type > TherapyRoom) return null;
    const open = type === Mansion ? WndMgr.getWindowsByClass(WndMansion) : WndMgr.getWindowsByClass(WndVenue);
    if (open && (type === Mansion || (open as WndVenue).openVenueType === type)) {
      // Already there, so no curtain is needed. The callback still runs later and not within this
      // call, and it is tied to the open window.
      if (arrived) ITimer.callLater(open, arrived);
      return open;
    }
    open?.close();
    // The mansion lifts the curtain as soon as it is opened, while a hall gets lift as its ready
    // callback and decides itself. In both cases arrived runs right after opening, so it must not
    // count on a hall that is ready.
    const next = (lift: () => void): void => {
      if (type === Mansion) {
        WndMansion.open();
        lift();
      } else WndVenue.open(type, lift);
      arrived?.();
    };
    return WndTrans.open(next, CDVenue.getData(type)?.name ?? '');
  }

  override init(type: E_BIZVenueType, ready: (() => unknown) | null = null): void {
    this.openVenueType = type;
    const venue = this.venueOf(type);
    JumpPageUtils.curVenue = type;
    const [fill, marks] = COLOURS[type] ?? [0xd8b689, 0xffffff];
    this.addLayer(E_BIZWndZIndex.Bg, new VenueBgScrollLayer(fill, marks));
    this.showVenue(venue, new BIZLayer(venue), () => new BIZVenueUiLayer(venue));
    BIZCamera.moveToPos(FIRST_VIEW, venue);
    MOODS[type]?.init(this);
    this.hideControls();
    initPhotoReadyShow(this);
    this.tellLesson(type);
    initPhotoGuide(this);
    // Without a ready callback the music starts at once; with one it waits until the hall is
    // ready, just before the callback runs.
    if (!ready) AudioMgr.pushMusic('WndVenue', MUSIC);
    this.whenReady(() => {
      if (ready) AudioMgr.pushMusic('WndVenue', MUSIC);
      // Set only when the hall is ready and before the update, so that the window manager finds
      // the new value.
      this.fullScreen = true;
      WndMgr.update(false);
      ready?.();
    });
  }

  /** The controls show while there is no reason to hide them. */
  private hide(reason: Hiding, isHiding: boolean): void {
    if (isHiding) this.hidings.add(reason);
    else this.hidings.delete(reason);
    // Reasons overlap, so one flag would not do: when a photo and a lesson both hide the controls,
    // the end of the photo leaves one reason in the set and they stay hidden. The same reason
    // given twice counts once.
    this.layers[E_BIZWndZIndex.UI].active = !this.hidings.size;
  }

  private hideControls(): void {
    this.scene.venueActor.on(E_BIZActorEvent.Photo_Ready, this, () => this.hide('photo', true));
    this.scene.venueActor.on(E_BIZActorEvent.Photo_GiveUp, this, () => this.hide('photo', false));
    IAsync.on(E_AsyncEvent.SelectDeviceProject, this, (isSelecting) => this.hide('device_project', isSelecting));
    if (!GuideMain.GUIDE_ENABLE || GuideMain.isStepDone(E_Guide_Main.Short, E_Guide_Short.LiBaiDeviceProject)) return;
    IAsync.on(E_AsyncEvent.GuideHideVenueUI, this, (isHiding) => {
      this.hide('game_guide', isHiding);
      // The old label goes first, so that a repeated event does not leave two of them on the
      // screen.
      this.lessonTip?.destroy();
      this.lessonTip = isHiding ? new Label('引导动画播放中...', 0xf16342, 26, 3, 0xffffff).pos(0, WndMgr.sh / 2 - TIP_DY) : null;
      if (this.lessonTip) this.addChild(this.lessonTip, E_BIZWndZIndex.UI);
    });
  }

  /** A lesson that leads into this hall goes on when it is there. */
  private tellLesson(type: E_BIZVenueType): void {
    const { enterVenue } = GuideMain.guideState;
    if (!GuideMain.GUIDE_ENABLE || enterVenue?.venueType !== type) return;
    enterVenue.enterCall?.(0);
    IAsync.on(EVENT_BIZ_MAP_LOAD_COMPLETE, this, (venueType) => {
      // Maps of other halls are passed over. The second call goes to the enterVenue read at the
      // start, even if the guide state has changed since.
      if (venueType !== type) return false;
      enterVenue.enterCall?.(1);
      return true;
    });
  }

  override destroy(): boolean {
    const done = super.destroy();
    // Only a destroy that the base class confirms cleans up, so a refused one takes no music from
    // the stack.
    if (done) {
      AudioMgr.popMusic('WndVenue');
      // Another hall may have put itself here by now, and its entry must stay.
      if (JumpPageUtils.curVenue === this.openVenueType) JumpPageUtils.curVenue = 0;
      // The board, to which the player returns, may have another device to offer.
      if (MonopolyCommonParam.fromMonopolyToVenue) IAsync.dispatch(E_AsyncEvent.ShowUnlockDevice);
      // Cleared after the check above, so that a hall entered later by another way does not
      // trigger the offer.
      MonopolyCommonParam.fromMonopolyToVenue = false;
    }
    return done;
  }
}
