// News of customers, wherever they are: one line at a time under the top bar of the business screens.
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { CDInteractEvent, CDVenue } from '../../data/excel';
import { MyServer } from '../../data/MyServer';
import { Align, animate, type SceneNode, stopMotions } from '../../engine';
import { E_AsyncEvent, E_BIZVenueType } from '../../shared/enums';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { BIZWorld } from '../business/data/BIZWorld';
import { BIZCustomer } from '../business/data/customer/BIZCustomer';
import { Passing } from '../com/Passing';
import { WndTrans } from '../com/WndTrans';
import { fill } from '../kit/fill';
import { GuideMain } from '../new_guide/GuideMain';
import { JumpPageUtils } from '../utils/JumpPageUtils';
import { pages } from '../utils/pages';

interface Info {
  readonly text: string;
  readonly tap: (() => unknown) | null;
  /** Row of the event that waits for the player. */
  readonly eventId: number;
}

const { Mansion, Street } = E_BIZVenueType;
const LOOK_MS = 200;
const OPEN_S = 0.2;
const READ_MS = 10_000;

export class PopImpInfoLayer {
  /** By id, the oldest first. */
  private static readonly infos = new Map<number, Info>();
  private static lastId = 0;

  static clear(): void {
    PopImpInfoLayer.infos.clear();
  }

  /** The line stays until it is deleted by the id that comes back. Without `tap` it leads to the place of the event. */
  static add(text: string, tap: (() => unknown) | null = null, eventId = 0): number {
    PopImpInfoLayer.infos.set(++PopImpInfoLayer.lastId, { text, tap, eventId });
    return PopImpInfoLayer.lastId;
  }

  static del(id: number): void {
    PopImpInfoLayer.infos.delete(id);
  }

  static isIdExist(id: number): boolean {
    return PopImpInfoLayer.infos.has(id);
  }

  /** What a tap takes away comes first: the others would cover it for as long as customers call. */
  private static first(): Info | null {
    let first: Info | null = null;
    for (const info of PopImpInfoLayer.infos.values()) if (!first || (info.tap && !first.tap)) first = info;
    return first;
  }

  /**
   * Shows the lines in the strip of a screen's controls; lessons are not disturbed. A line may wait for long, and what lies behind it
   * has names, too: when it has been read, the strip's icon waits alone.
   */
  static show(hud: SceneNode): void {
    const strip = NodeUtils.need(hud, 'pop_imp_info_bg');
    const icon = NodeUtils.need(strip, 'icon');
    const open = { width: strip.width, x: icon.x };
    let shown: Info | null = null;
    let seenMs = 0;
    const fold = (isFolded: boolean): void => {
      strip.width = isFolded ? strip.height : open.width;
      icon.x = isFolded ? 0 : open.x;
      fill(strip, { text: !isFolded });
    };
    fill(strip, { '': [false, () => shown && (shown.tap ? shown.tap() : goToEvent(shown.eventId))] });
    ITimer.loop(LOOK_MS, strip, () => {
      // Nobody reads it below another screen.
      if (WndMgr.getNodeWnd(strip)?.visible === false) return;
      const info = GuideMain.isInGuideOrWaitToGuide() ? null : PopImpInfoLayer.first();
      // The menu comes and goes while a line is shown.
      if (info) place(strip, NodeUtils.getChildByName(hud, 'unfolded'));
      if (info !== shown) {
        shown = info;
        seenMs = 0;
        fill(strip, { text: info?.text });
        fold(false);
        stopMotions(strip);
        if (info) animate(strip, [{ set: { opacity: 0 } }, { to: { opacity: 255 }, in: OPEN_S }]);
      }
      strip.active = !!info && !Passing.isTaken;
      if (strip.active) seenMs += LOOK_MS;
      if (seenMs === READ_MS) fold(true);
    });
  }
}

/** The menu is as high as the strip while few entries stand above it; then the strip comes below. */
function place(strip: SceneNode, menu: SceneNode | null): void {
  strip.get(Align)?.apply();
  if (!strip.parent || !menu?.activeInHierarchy) return;
  const { y } = NodeUtils.coverNodePos(menu, strip.parent);
  const apart = (strip.height + menu.height) / 2;
  if (Math.abs(strip.y - y) < apart) strip.y = y - apart;
}

function goToEvent(eventId: number): void {
  const venue = CDInteractEvent.getData(eventId)?.venue ?? Mansion;
  if (venue === JumpPageUtils.curVenue) {
    showCaller(eventId);
    return;
  }
  if (venue !== Mansion && !SDVenue.isVenueOpen(MyServer.sdPlayer, venue)) return;
  pages.mansion.open();
  if (venue === Street) WndTrans.open((lift) => pages.street.open(lift), CDVenue.getData(Street)?.name);
  else if (venue !== Mansion) JumpPageUtils.enterVenue?.(venue, () => {});
}

/** Who waits here comes to the middle of the view. */
function showCaller(eventId: number): void {
  for (const id of BIZCustomer.customerIdMap.getKeys()) {
    const actor = BIZWorld.world?.getActor(id);
    if (actor?.customer?.interactEvent?.config.id !== eventId) continue;
    const { x, y, currVenue } = actor;
    IAsync.dispatch(E_AsyncEvent.VenueScrollInMiddle, { x, y, z: currVenue.venue.venueType });
    return;
  }
}
