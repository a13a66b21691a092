// The button of a hall's game. On days on which the game is closed it tells when it opens.
import { ISync } from '../../../api/event/ISync';
import { Button } from '../../../api/nodes/button/Button';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { CDGameConfig } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import { E_TaskMgr, TaskMgr } from '../../../data/struct';
import type { NodeTouch, SceneNode } from '../../../engine';
import { E_BIZVenueType, E_RedPointType, E_SyncEvent, E_TaskType } from '../../../shared/enums';
import { SDGeneralCount } from '../../../shared/server_data/SDGeneralCount';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { fill } from '../../kit/fill';
import { follow, NEW_DAY } from '../../kit/follow';
import { NEW_GUIDE_CLICK_EVENT } from '../../new_guide/guideEvents';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { type Jump, JumpPageUtils } from '../../utils/JumpPageUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { Game2048 } from './gravity_chamber/Game2048';
import { WndMining } from './mining/WndMining';
import { nextOpenDay } from './openDays';
import { WndSheep } from './sheep/WndSheep';
import { LinkGame } from './therapy_room/LinkGame';

/**
 * The button is registered under this name and its clicks are reported under it, so both have to
 * use the same one.
 */
const GUIDE_NAME = 'to_play_venue_small_game';

const { FightHall, GravityChamber, AbilityChamber, Bathroom, TherapyRoom } = E_BIZVenueType;
/**
 * The fight hall has no entry, so whoever looks up a hall here must be ready for undefined.
 */
const GAMES: Partial<Record<E_BIZVenueType, readonly [open: () => unknown, count: E_TaskType]>> = {
  [GravityChamber]: [() => Game2048.open(), E_TaskType.Venue2GameCount],
  [AbilityChamber]: [() => WndMining.open(), E_TaskType.Venue3GameCount],
  [Bathroom]: [() => WndSheep.open(), E_TaskType.Venue4GameCount],
  [TherapyRoom]: [() => LinkGame.open(), E_TaskType.Venue5GameCount],
};

/** Without a hall: to one whose game is open today. On other days the player stays in the hall, whose button tells when it opens. */
export const jumpToGame: Jump = (named, done) => {
  const isOpen = (hall: E_BIZVenueType): boolean => SDVenue.isGameOpen(MyServer.sdPlayer, hall);
  // Number keys come in ascending order, so the lowest open hall wins. When none is open the
  // player goes to the gravity chamber.
  const hall: E_BIZVenueType = named || (Object.keys(GAMES).map(Number).find(isOpen) ?? GravityChamber);
  // Checked again on arrival, since a named hall may be closed today; then no game is opened.
  done(JumpPageUtils.jumpToVenue(hall, () => isOpen(hall) && GAMES[hall]?.[0]()));
};

/** Shows the picture of this hall alone. */
export function showHallPicture(button: SceneNode, hall: E_BIZVenueType): void {
  // Only ever switches the button on. For the fight hall it stays as the layout has it.
  if (hall !== FightHall) button.active = true;
  // For the fight hall no id matches, so none of the four pictures is shown.
  for (const id of [GravityChamber, AbilityChamber, Bathroom, TherapyRoom]) fill(button, { [`${id}?`]: id === hall });
}

export class VenueUIBtn_SmallGame {
  static init(root: SceneNode, hall: E_BIZVenueType): void {
    const button = NodeUtils.need(root, 'game');
    showHallPicture(button, hall);
    const closed = NodeUtils.need(button, 'closed');
    const tip = NodeUtils.need(button, 'pop_closed');
    ISync.on(E_SyncEvent.TouchEvent, button, (touch) => {
      const { type, target } = touch as NodeTouch;
      // A touch on the button itself is left to the click below. If it hid the tip here, the click
      // would bring it straight back, and the tip could never be closed by the button.
      if (type === 'touch-start' && !NodeUtils.isChildOf(target, button)) tip.active = false;
    });

    // A hall without a row gets neither the updates nor the red point; its closed sign stays as
    // laid out.
    const row = CDGameConfig.getData(hall);
    if (row) {
      const show = (): void => {
        closed.active = !SDVenue.isGameOpen(MyServer.sdPlayer, hall);
        fill(tip, { word: `<color=#fff073>${nextOpenDay(row.startWeekday)}</c><color=#ffffea>开启</color>` });
      };
      // The opening depends on the weekday, so a new day has to redraw the sign even while the
      // hall is on screen.
      follow(button, show, NEW_DAY, [TaskMgr, E_TaskMgr.MAIN_TASK]);
      // The number of steps the red point waits for: a full store when the game is open. On closed
      // days it is a number that no store reaches, so the point stays away. As a function it can
      // follow a change of day or of the maximum.
      const needNum = (): number =>
        SDVenue.isGameOpen(MyServer.sdPlayer, hall)
          ? (SDGeneralCount.getCountRecoverConfig(MyServer.sdPlayer, row.stepResId)?.maxValue ?? 0)
          : Number.MAX_SAFE_INTEGER;
      RedPointUtils.setRedPoint(button, [[E_RedPointType.reachedRes, { resId: row.stepResId, needNum }]]);
    }

    // Without a game both are undefined: no quest is registered and a click opens nothing.
    const [open, quest] = GAMES[hall] ?? [];
    guideNode(GUIDE_NAME, button);
    if (quest) weakNode(button, [quest]);
    Button.addDefaultListener(button, () => {
      // Goes by the sign the player sees, which show() keeps up to date, so the click and the
      // picture agree.
      const isOpen = !closed.active;
      if (isOpen) open?.();
      else tip.active = !tip.active;
      // Sent on closed days too, with false, so that a guide can tell a mere tip from a game that
      // was opened.
      ISync.dispatch(NEW_GUIDE_CLICK_EVENT, GUIDE_NAME, isOpen);
    });
  }
}
