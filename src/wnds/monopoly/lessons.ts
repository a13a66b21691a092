// The board: how it is reached, the dice, its levels, and what lies on its cells.
import { IAsync } from '../../api/event/IAsync';
import { NodeUtils } from '../../api/nodes/utils/NodeUtils';
import { WndMgr } from '../../api/nodes/wnd/WndMgr';
import { ITimer } from '../../api/timer/ITimer';
import { MyServer } from '../../data/MyServer';
import { animate, type SceneNode } from '../../engine';
import {
  E_AsyncEvent,
  E_ExtendBuilding,
  E_ExtendState,
  E_GameFeature,
  E_Guide_Main,
  E_Guide_Monopoly,
  E_MiniWorldAction,
  E_MiniWorldCellType,
  E_RedPointType,
} from '../../shared/enums';
import { SDVenue } from '../../shared/server_data/SDVenue';
import { toExtend } from '../new_guide/aids';
import { GuideMain } from '../new_guide/GuideMain';
import { guideNode } from '../new_guide/guideNodes';
import { type Lesson, lesson } from '../new_guide/lessons';
import { isHome, isOnTop, isUnlocked } from '../new_guide/moments';
import { type Act, end, inOrder, leave, line, press, show, succeed, tip, tips, unless } from '../new_guide/stages';
import { MonopolyCommonParam } from '../utils/MonopolyCommonParam';
import { holds } from '../utils/red_point/rules';
import { MGWorld } from './data/MGWorld';
import { MonopolyBlock } from './MonopolyBlock';
import { MonopolyChess } from './MonopolyChess';
import { MonopolyMain } from './MonopolyMain';
import { MonopolyStreetMain } from './MonopolyStreetMain';
import { WndMonopolyHuntTreasure } from './ui/WndMonopolyHuntTreasure';

const step = E_Guide_Monopoly;
const isOnBoard = (): boolean => isOnTop(MonopolyMain);
const isBoardOpen = (): boolean => WndMgr.isWindowsInStack(MonopolyMain);
/**
 * Besides being on top, the board must have passed the time that MonopolyMain sets for the next
 * guide check.
 */
const isRested = (): boolean => isOnBoard() && ITimer.getFrameTime() > MonopolyMain.nextCheckGuideTime;

/** All but the first come only when the board is there. */
const teach = (number: E_Guide_Monopoly, made: Lesson): void =>
  lesson(E_Guide_Main.Monopoly, number, {
    ...made,
    // Stands after the spread so that it replaces the lesson's own ready, which it still asks. The
    // first lesson is exempt, or it would wait for itself.
    ready: (player) =>
      (number === step.UnLockMonopoly || GuideMain.isStepDone(E_Guide_Main.Monopoly, step.UnLockMonopoly)) && made.ready(player),
  });

const BESIDE = { handOutOfZone: true } as const;

teach(step.UnLockMonopoly, {
  passedWith: 8170,
  // The unlocked feature is not enough: the expansion must have been logged as well.
  done: ({ overviewMgr }) => isUnlocked(E_GameFeature.MiniWorld) && overviewMgr.getExpansionLog(E_ExtendBuilding.MiniWorld) > 0,
  // Starts at home, while the building can be extended but has not been yet.
  ready: (player) =>
    isHome() && isUnlocked(E_GameFeature.MiniWorld) && SDVenue.getExtendState(player, E_ExtendBuilding.MiniWorld) === E_ExtendState.Ready,
  stages: inOrder([
    ...Array.from({ length: 5 }, (_, i) => line(190001 + i)),
    toExtend(E_ExtendBuilding.MiniWorld),
    succeed,
    press('enter_monopoly', { tip: 310001, posType: 1, dx: 30, dy: 88 }),
    leave,
  ]),
});

teach(step.PlayDice, {
  passedWith: 8170,
  // A level above 1 counts as proof of a throw, even where isRolledDice is not set.
  done: ({ miniWorldMgr: { isRolledDice, level } }) => isRolledDice || level > 1,
  // From home the lesson may start at once, as its stages lead to the board and wait there. On the
  // board it has to be rested and free for guides already.
  ready: () => isHome() || (isRested() && MonopolyCommonParam.canStartGuide),
  stages: inOrder([
    unless(isOnBoard, press('enter_monopoly')),
    // Without the piece the dice do nothing. Who leaves before it has come is free.
    (s) => {
      // Right after the press the board is not open yet, and that must not pass for leaving. So
      // its closing counts from the moment it has been on top once. A window above the board is no
      // departure, since isBoardOpen looks at the whole stack.
      let hasCome = false;
      const hasLeft = (): boolean => {
        hasCome ||= isOnBoard();
        return hasCome && !isBoardOpen();
      };
      s.when(hasLeft, s.leave).until(() => isRested() && !!MonopolyChess.chessNode, s.next);
    },
    // New devices are shown first.
    (s) =>
      s.after(200, () =>
        s.each(() => {
          // Renewed on each round, for the wait has no fixed end: it lasts until canStartGuide
          // turns true.
          GuideMain.keepHolding();
          if (MonopolyCommonParam.canStartGuide) s.next();
        }),
      ),
    line(200001),
    line(200002),
    (s) => s.light('monopoly_play_dice').clicked('monopoly_play_dice', (ok) => (ok ? s.next() : s.leave())),
    // What opens where he lands comes first. A treasure has a lesson of its own.
    (s) => {
      // Remembered, because the piece may stop while a window still covers the board. The lesson
      // goes on when both are true: it has stopped, and the board is on top again.
      let hasStopped = false;
      IAsync.on(E_AsyncEvent.Monopoly_MoveStop, s, () => void (hasStopped = true));
      // Closing the board ends the wait as well; otherwise the stage would hang on a stop that no
      // longer comes.
      s.when(() => !isBoardOpen() || isOnTop(WndMonopolyHuntTreasure), s.leave);
      s.until(() => hasStopped && isOnBoard(), s.next);
    },
    line(200003),
    line(200004),
    end,
  ]),
});

const isLastBoard = (): boolean => MyServer.sdPlayer.miniWorldMgr.level >= 5;
/**
 * A forced guide overrides the progress of the player in both conditions of the lesson below.
 */
const isForced = (): boolean => GuideMain.forceToGuideType > 0;

teach(step.LevelUpChess, {
  passedWith: 8180,
  // While forced, the lesson does not count as done, even at level 5.
  done: ({ miniWorldMgr }) => miniWorldMgr.level >= 5 && !isForced(),
  // Waits until nothing is pending for the piece. Without a piece the action is undefined, which
  // is not None, so the lesson waits then, too.
  ready: ({ miniWorldMgr }) =>
    isOnBoard() && (miniWorldMgr.isRunedCircle || isForced()) && MonopolyChess.chess?.action === E_MiniWorldAction.None,
  stages: inOrder([
    press('enter_monopoly_levelup', { ...BESIDE, handShowAngle: 180, tip: 320001, posType: 2, dx: 80, dy: -108 }),
    show('show_monopoly_level', 320002, { ...BESIDE, handShowAngle: 180 }),
    unless(isLastBoard, show('show_monopoly_upgrade_condition', 320003, { ...BESIDE, handShowAngle: 270, posType: 2 })),
    show('show_monopoly_upgrade_venue', 320004, { hideHand: true }),
    succeed,
    ...tips(320005, 320007),
    leave,
  ]),
});

teach(step.KickTheGuild, {
  passedWith: 200067,
  // The same window makes the dice lesson leave, so the two do not run over each other.
  ready: () => isOnTop(WndMonopolyHuntTreasure),
  stages: inOrder([
    tip(330001),
    show('monopoly_hunt_treasure_best', 330002, { ...BESIDE, handShowAngle: 270, posType: 2, dy: -68 }),
    (s) =>
      s
        .light('monopoly_hunt_treasure_click_zone', { hideHand: true }, undefined, () => s.tip(330003, null, { posType: 1, dy: 68 }))
        .clicked('monopoly_hunt_treasure_click_card'),
    succeed,
    tip(330004, { posType: 2 }),
    leave,
  ]),
});

/**
 * The three tips of the shield lesson differ in their text alone.
 */
const shield = (id: number): Act => show('monopoly_show_shield', id, { ...BESIDE, handShowAngle: 0.1, posType: 2, dy: -68 });

teach(step.Shield, {
  passedWith: 8180,
  // The action is looked up after the fact: whatever window it opened must be closed first, as the
  // board has to be on top.
  ready: () => isOnBoard() && MonopolyBlock.lastActionType === E_MiniWorldAction.GetShield,
  stages: inOrder([shield(340001), succeed, shield(340002), shield(340003), leave]),
});

const { MonopolyHappyFundHaveFreeTimes: HaveFreeFundGame } = E_RedPointType;
const FUND = { ...BESIDE, handShowAngle: 90, posType: 1 } as const;

teach(step.HappyFund, {
  passedWith: 12007,
  // Coins can be lost on other cells, too, so the type of the cell is checked besides the action.
  ready: () =>
    isOnBoard() &&
    MonopolyBlock.lastActionType === E_MiniWorldAction.LoseRes &&
    MonopolyBlock.lastActionBlockConfig?.cellType === E_MiniWorldCellType.HappyFund,
  stages: inOrder([
    tip(350001),
    // While the fund is being shared out its window stays shut.
    (s) => {
      // Registered before the press, so that a closed fund ends the lesson instead of leaving it
      // waiting for a window. The act that press returns is called by hand with s, since this
      // stage does two things.
      s.told('monopoly_happy_fund_closed', () => end(s));
      press('monopoly_show_happy_fund_entrance', { ...FUND, tip: 350002, dy: 68 })(s);
    },
    show('monopoly_show_happy_fund_money', 350003, { ...FUND, dy: 200 }),
    succeed,
    // Today's free game may have been played already.
    (s) =>
      (holds(MyServer.sdPlayer, HaveFreeFundGame) ? press('monopoly_play_happy_fund_game', { ...FUND, tip: 350004, dy: 60 }) : tip(350004))(
        s,
      ),
    leave,
  ]),
});

teach(step.Street, {
  passedWith: 8430,
  // Looks for the street's own page; the other board does not count here.
  ready: () => isOnTop(MonopolyStreetMain),
  stages: inOrder([tip(360001), end]),
});

// ---- a star has flown to a cell ----

const STAR = 'monopoly_show_star_up_node';
/**
 * In seconds for animate; the lesson below turns it into milliseconds for its timer.
 */
const PAN_SECONDS = 0.618;

/**
 * Kept outside the lesson, because the star arrives before the lesson is ready to start.
 */
let starred: SceneNode | undefined;
let starredSince = 0;
// Bound to a plain object and not to a node, so it does not depend on a board being open.
IAsync.on(E_AsyncEvent.UpdateBlockStar, {}, (_last, cells) => {
  // Takes the last cell that is still there and has a star. If the last of three has none, the
  // second is chosen; if no cell fits, starred is cleared and the lesson does not start.
  starred = (cells as SceneNode[]).findLast((cell) => cell.isValid && NodeUtils.getChildByName(cell, 'star_bg'));
  starredSince = ITimer.getFrameTime();
  // The name moves to the newest cell, so the tips below find it without knowing the node.
  if (starred) guideNode(STAR, starred);
});

/** Moves the board until the cell is in the middle. */
function panTo(cell: SceneNode): void {
  const { worldId } = MyServer.sdPlayer.miniWorldMgr.normalWorld;
  const board = MGWorld.world?.getChessboard(worldId)?.node;
  if (!board) return;
  const { x, y } = NodeUtils.coverNodePos(cell, board);
  // The board moves against the cell, by the cell's distance at the current scale: a cell at (200,
  // -300) on a board scaled by 0.5 needs the board at (-100, 150).
  animate(board, [{ to: { x: -x * board.scaleX, y: -y * board.scaleY }, in: PAN_SECONDS }]);
}

const showStar = (id: number): Act => show(STAR, id, { hideHand: true, lightAddWidth: 32, lightAddHeight: 32 });

teach(step.TileStarUp, {
  passedWith: 8180,
  // The cell may have been destroyed since the event, hence the check; the 200 ms keep a little
  // distance from it.
  ready: () => isOnBoard() && !!starred?.isValid && ITimer.getFrameTime() - starredSince > 200,
  stages: inOrder([
    (s) => {
      if (starred?.isValid) panTo(starred);
      // Goes on when the board has come to rest, so the light is not placed on a moving cell.
      // Without a valid cell the pause is the same.
      s.after(PAN_SECONDS * 1000, s.next);
    },
    showStar(370001),
    showStar(370002),
    showStar(370003),
    end,
  ]),
});
