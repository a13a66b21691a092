// The doors of the halls in the mansion's front: a tap leads into the hall, or to where it can be had.
import { MathUtils } from '../../../api/math/MathUtils';
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { SuspendTip } from '../../../api/nodes/wnd/SuspendTip';
import { MyServer } from '../../../data/MyServer';
import type { VenueActor } from '../../../data/struct_business';
import { type Point, type SceneNode, Vector2 } from '../../../engine';
import { type E_BIZVenueType, E_EDWorldEventType, E_ExtendState } from '../../../shared/enums';
import { EXTENSIONS, SDVenue } from '../../../shared/server_data/SDVenue';
import { GuideLight } from '../../new_guide/GuideLight';
import { GuideMain } from '../../new_guide/GuideMain';
import { GuideWeak } from '../../new_guide/GuideWeak';
import { guideNode, weakNode } from '../../new_guide/guideNodes';
import { HALL_QUESTS, hallOfQuest } from '../../new_guide/questHalls';
import { wayToLevel } from '../../utils/experience';
import { JumpPageUtils } from '../../utils/JumpPageUtils';
import { pages } from '../../utils/pages';
import { STILL_BUILDING } from '../../utils/shopStage';
import { BIZWorld } from '../data/BIZWorld';
import { HALLS } from '../data/constants';
import { MansionEffect } from '../mansion_effect/MansionEffect';
import { MansionEffectUtils } from '../mansion_effect/MansionEffectUtils';

const LESSON_NODE = 'enter_venue';
/** On the screen, at any zoom: a finger that moves so far pans the view. */
const STILL = 16.8;
/** Somebody who was tapped within this world time has answered the tap. */
const TAKEN_MS = 100;
const TO_DOOR_MS = 618;

interface Door {
  readonly hall: E_BIZVenueType;
  readonly node: SceneNode;
  /** In the scene's space, one after the other. */
  readonly corners: readonly [Vector2, Vector2, Vector2, Vector2];
  readonly report: (hall: number) => void;
}

export class Doors {
  private readonly doors: Door[] = [];

  constructor(
    private readonly venue: VenueActor,
    private readonly scene: SceneNode,
  ) {
    const touches = venue.useEvent();
    let pressed: Door | undefined;
    let start = new Vector2();
    touches.on(E_EDWorldEventType.TouchStart, scene, (point: Point) => {
      pressed = this.doors.find(({ corners }) => MathUtils.isPointInRect(point, ...corners));
      start = scene.toWorld(point);
    });
    touches.on(E_EDWorldEventType.TouchMove, scene, (point: Point) => {
      if (scene.toWorld(point).sub(start).length() >= STILL) pressed = undefined;
    });
    touches.on(E_EDWorldEventType.TouchEnd, scene, () => {
      const isTaken = BIZWorld.touchActor && this.venue.world.gameTime - BIZWorld.touchTime <= TAKEN_MS;
      if (pressed && !isTaken) knock(pressed);
      pressed = undefined;
    });
  }

  /** The map is there. */
  initDoor(map: SceneNode): void {
    const box = NodeUtils.need(map, 'doors');
    for (const hall of HALLS) {
      const node = NodeUtils.getChildByName(box, `door_${hall}`);
      if (!node) continue;
      const corner = (right: number, up: number): Vector2 =>
        NodeUtils.coverNodePos(node, this.scene, { x: (right - node.anchorX) * node.width, y: (up - node.anchorY) * node.height });
      const report = guideNode(LESSON_NODE, node, () => this.gotoDoor(hall), hall);
      const isWaiting = (): boolean => SDVenue.isVenueWaitToOpen(MyServer.sdPlayer, hall);
      const isWanted = (): boolean =>
        hallOfQuest(GuideWeak.taskConfig) === hall && !(pages.venue.isOpen && JumpPageUtils.curVenue === hall);
      // On the door itself: the sign above it takes no taps.
      const hand = { outside: false, hasHandLight: true };
      weakNode(node, HALL_QUESTS, { ...hand, test: () => isWanted() && !isWaiting(), reveal: () => this.gotoDoor(hall) });
      // Nobody gets in while it is being built, and once it is ready it has a hand of its own.
      const look = (): void => {
        this.gotoDoor(hall);
        tellWhenBuilding(hall);
      };
      weakNode(node, HALL_QUESTS, { test: () => isWanted() && isWaiting(), isWithoutHand: true, reveal: look });
      this.doors.push({ hall, node, corners: [corner(0, 0), corner(0, 1), corner(1, 1), corner(1, 0)], report });
    }
  }

  /** Moves the view to the door. */
  gotoDoor(hall: E_BIZVenueType, ms = TO_DOOR_MS): void {
    const door = this.doors.find((one) => one.hall === hall);
    if (door) MansionEffect.gotoTargetNode(door.node, 0, 0, ms);
  }
}

function tellWhenBuilding(hall: E_BIZVenueType): void {
  if (!MansionEffectUtils.isVenueShowOpen(hall)) SuspendTip.add(STILL_BUILDING);
}

function knock({ hall, report }: Door): void {
  const { sdPlayer } = MyServer;
  const extension = EXTENSIONS[hall] ?? 0;
  if (SDVenue.isVenueOpen(sdPlayer, hall)) {
    // A lesson may be about something else.
    if (GuideMain.guideState.inGuide && GuideLight.listenEventName !== LESSON_NODE) return;
    JumpPageUtils.enterVenue?.(hall, () => {});
    if (GuideMain.guideState.enterVenue?.venueType === hall) report(hall);
  } else if (SDVenue.isVenueWaitToOpen(sdPlayer, hall)) tellWhenBuilding(hall);
  else if (SDVenue.getExtendState(sdPlayer, extension) === E_ExtendState.NeedLevel) SuspendTip.add(`馆长等级不够，${wayToLevel().advice}`);
  else pages.venueOverview.open(0, extension);
}
