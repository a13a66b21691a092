// The little show of each shop.
import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { E_Timer } from '../../../api/timer/E_Timer';
import { SceneNode, stopMotions } from '../../../engine';
import { E_BIZStreetBuilding, E_BIZZIndex } from '../../../shared/enums';
import { followTheNight, isNight, onNight } from '../scenery/night';
import {
  addCopy,
  addImage,
  bob,
  curve,
  every,
  everyFrame,
  flare,
  forever,
  loadPrefab,
  nowAndEvery,
  once,
  passing,
  point,
  put,
  type Step,
  swing,
  times,
  to,
} from '../scenery/props';
import { E_StreetZ, type StreetEffect } from './StreetEffect';

const { EquipmentStore, VideoStore, FixingStore, Barbecue, BasketballPark, BookStore, SkatePark } = E_BIZStreetBuilding;
/**
 * These follow the night whether or not their shop is open.
 */
const LAMPS = ['yinliaoji_light', 'lanqiuguan_light_1', 'lanqiuguan_light_2', 'liubingchang_light', 'bar_light'];
/**
 * Passed to whenOpen, which applies it only if the shop opens while the scene is up. In a shop
 * already open the player appears without this wait.
 */
const PLAYER_AFTER_MS = 1500;
const PICTURES = 3;

/**
 * whenOpen starts a show at once in an open shop, or a single time after the opening. What is
 * called here without it, such as the tattoo store's show, runs in any case.
 */
export function showShops(street: StreetEffect): void {
  for (const lamp of LAMPS) followTheNight(street.find(lamp));
  street.whenOpen(EquipmentStore, () => equipmentStore(street));
  street.whenOpen(VideoStore, () => replay(30_000, street.find('yingxiangguan_node').children[0], flare(0.1)));
  street.whenOpen(FixingStore, () => fixingStore(street));
  street.whenOpen(Barbecue, () => barbecue(street.find('shaokaotan_node')));
  forever(street.find('lanqiuguan_yinliaoji'), bob(20, 2.5));
  // Has the same 2.5 seconds as the bob above; change both together to keep them in step.
  forever(street.find('lanqiuguan_yinliaojiyingzi'), swing({ scale: 0.6 }, { scale: 1 }, 2.5));
  street.whenOpen(BasketballPark, () => basketballPlayer(street), PLAYER_AFTER_MS);
  street.whenOpen(BasketballPark, () => train(street));
  street.whenOpen(BookStore, () => bookStore(street));
  street.whenOpen(SkatePark, () => skatePark(street));
  tattooStore(street.find('wenshenguan_node'));
}

function replay(ms: number, part: SceneNode, ...steps: Step[]): void {
  every(ms, part, () => {
    // Ends what is left of the previous pass, so that two passes never pull at the same part. The
    // steps should still fit into ms, or their end is cut off.
    stopMotions(part);
    once(part, ...steps);
  });
}

/** One after the other they appear where the first one is, go their way and vanish. */
function puff(ms: number, group: SceneNode, gap: number, ...way: Step[]): void {
  // Read once, before anything moves, and used as the start of each later pass. The group needs at
  // least one child.
  const [{ x, y }] = group.children;
  nowAndEvery(ms, group, () => {
    for (const [i, one] of group.children.entries()) {
      stopMotions(one);
      // The reset comes before the wait, so each one is hidden until its turn. With a gap of 0.3
      // the third starts after 0.6 seconds.
      once(one, { set: { x, y, scale: 1, opacity: 0 } }, gap * i, to({ opacity: 255 }, 0.01), ...way);
    }
  });
}

function equipmentStore(street: StreetEffect): void {
  replay(10_000, street.find('zhuangbeidian_node').children[0], swing({ angle: 20 }, { angle: 0 }, 0.5));
  const waves = street.find('zhuangbeidian_hangkongcang/radar_wave');
  puff(E_Timer.Minute, waves, 0.3, to({ y: 100, scale: 2 }, 0.5), to({ y: 150, opacity: 0 }, 0.25));
}

function fixingStore(street: StreetEffect): void {
  // Taken by position, so the order of the children in the scene matters here.
  const [mask, arm, sparks] = street.find('weixiuchang_laoban').children;
  forever(street.find('weixiuchang_node'), bob(10, 3));
  // The callback starts the sparks on their own node while this part pauses for 1.8 seconds. The
  // pass takes 1.5 + 1.8 + 1.5 = 4.8 seconds and so fits into the 5 seconds of the replay; the arm
  // below has the same timing.
  replay(5000, mask, to({ y: 35 }, 1.5, 'expoOut'), () => once(sparks, times(3, flare(0.3))), 1.8, to({ y: 40 }, 1.5, 'expoOut'));
  replay(5000, arm, to({ angle: -15 }, 1.5, 'expoOut'), 1.8, to({ angle: 15 }, 1.5, 'expoOut'));
  followTheNight(street.find('weixiuchang_chedi/chedi_light'));
}

function barbecue(stall: SceneNode): void {
  // The first and third children are skipped, and everything from the fifth on counts as a skewer.
  // The loop below needs at least three of them.
  const [, fan, , hand, ...skewers] = stall.children;
  forever(stall, bob(15, 3));
  replay(5000, fan, to({ angle: -15 }, 1), 1, to({ angle: -5 }, 1));
  replay(5000, hand, to({ angle: -10 }, 1), 1, to({ angle: 0 }, 1));
  for (const [i, angle] of [-5, -10, -5].entries()) replay(3000, skewers[i], times(2, swing({ angle }, { angle: angle + 5 }, 0.5)));
}

function basketballPlayer({ cover }: StreetEffect): void {
  loadPrefab('business/street/basketball_player', cover, (player) => {
    put(cover, player, { x: 355, y: -535, scale: 0.5, zIndex: E_StreetZ.Player });
    const dribble = swing({ angle: -90 }, { angle: -80 }, 0.3);
    forever(NodeUtils.need(player, 'right_hand'), times(2, dribble), to({ angle: 0 }, 0.3), 1, to({ angle: -90 }, 0.3));
    // One round of the ball takes 2 × 0.6 + 0.3 + 0.3 + 0.2 + 0.4 + 0.4 = 2.8 seconds. Hand and
    // ball loop separately, so a time changed in one must be matched in the other, or they drift
    // apart.
    forever(
      NodeUtils.need(player, 'ball'),
      times(2, to({ y: -25 }, 0.3, 'expoIn'), to({ y: 15 }, 0.3)),
      to({ x: 60, y: 100 }, 0.3),
      0.3,
      curve(point(60, 100), point(80, 340), point(160, 290), 0.2),
      to({ y: 80 }, 0.4, 'expoIn'),
      curve(point(160, 80), point(135, 100), point(85, 15), 0.4),
    );
  });
}

function train(street: StreetEffect): void {
  const template = street.find('huoche');
  every(E_Timer.Minute, street.cover, () => {
    // A copy makes the journey, so the template keeps its place and serves as the starting point
    // of the next one.
    const copy = addCopy(template, { zIndex: E_StreetZ.Train }, street.cover);
    // Begins and ends at y -707, where the curve below arrives. The stop lasts 1 + 2 + 5 + 2 + 1 =
    // 11 seconds; with 6 for the way in and 3 for the way out, a train takes 20.
    const stop: Step[] = [1, to({ y: -737 }, 2), 5, to({ y: -707 }, 2), 1];
    passing(copy, curve(point(copy.x, copy.y), point(-470, -150), point(55, -707), 6), ...stop, to({ x: 630, y: -1100 }, 3));
  });
}

function bookStore(street: StreetEffect): void {
  const robot = street.find('cangshuguan_robot');
  // The robot's place is read before it moves. The way back uses the same three points in reverse,
  // so each round ends where the next begins.
  const [home, bend, shelf] = [point(robot.x, robot.y), point(-830, 75), point(-780, 110)];
  robot.opacity = 255;
  forever(robot, curve(home, bend, shelf, 4), to({ scaleX: -1 }, 0.2), 0.5, curve(shelf, bend, home, 4), to({ scaleX: 1 }, 0.2), 0.5);
  const sky = street.scene.layers[E_BIZZIndex.OverActor];
  loadPrefab('business/street/bookstore_light', sky, (beam) => project(put(sky, beam, { x: -727, y: 231 })));
}

/** By night it shows pictures from its books, one after the other. */
function project(beam: SceneNode): void {
  let screen: SceneNode | null = null;
  // Kept outside turn, so a new night goes on with the picture at which the last one stopped.
  let shown = 0;
  const turn = (night: boolean): void => {
    // The old screen goes first, by day and by night alike, so there is never more than one. The
    // picture timer is tied to that node.
    screen?.destroy();
    if (!night) return;
    const pictures = (screen = put(beam, new SceneNode('pictures')));
    const pop = (): void => {
      pictures.clearChildren();
      const picture = addImage(pictures, `images/dynamic_icon/bookstore_show/action_${shown + 1}`, { anchorY: 0, y: -20, scale: 0.5 });
      once(picture, to({ y: 0, scale: 1 }, 0.5));
    };
    pop();
    every(3000, pictures, () => {
      // Runs 0, 1, 2, 0, which pop turns into action_1 to action_3.
      shown = (shown + 1) % PICTURES;
      pop();
    });
  };
  followTheNight(beam);
  onNight(beam, turn);
  // Brings the beam into line with the present hour, without waiting for the next change of day
  // and night.
  turn(isNight());
}

function skatePark({ cover }: StreetEffect): void {
  const place = put(cover, new SceneNode('skate'), { x: 665, y: -170, zIndex: E_StreetZ.Skate });
  nowAndEvery(10_000, place, () => {
    const [park] = place.children;
    // The prefab is loaded on the first pass and reused afterwards. If loading outlasts the 10
    // seconds, a second load begins; whichever arrives later finds the place taken and is
    // destroyed.
    if (park) skate(park);
    else loadPrefab('business/street/skate_effect', place, (made) => (place.children.length ? made.destroy() : skate(put(place, made))));
  });
}

/** Board and boy jump out of one hole in the air, and into another. */
function skate(park: SceneNode): void {
  const part = (name: string): SceneNode => NodeUtils.need(park, name);
  const open = (name: string, after: number, seconds: number): unknown =>
    once(part(name), after, to({ scaleX: 1 }, 0.2, 'expoOut'), seconds, to({ scaleX: 0 }, 0.2));
  // This hole is open from 0.2 to 3.7 seconds. The second waits 1.5, is open from 1.7 to 3.7, and
  // both are shut at 3.9.
  open('hole1', 0, 3.5);
  open('hole2', 1.5, 2);
  // Copies fly, so the originals stay unmoved for the next jump. They are invisible until their
  // own wait is over.
  const [boy, board] = [addCopy(part('skate_boy'), { zIndex: 2, opacity: 0 }), addCopy(part('skate_board'), { zIndex: 1, opacity: 0 })];
  const appear = to({ opacity: 255 }, 0);
  // Each landing point ends one curve and begins the next, which keeps the path unbroken.
  const [boyLands, boardLands] = [point(-125, -20), point(-95, -100)];
  passing(
    boy,
    1.2,
    appear,
    curve(point(boy.x, boy.y), point(300, 450), boyLands, 1),
    curve(boyLands, point(-250, 20), point(-605, -135), 1),
  );
  // Leaves a second before the boy but takes longer to land: 0.2 + 2 + 1 and 1.2 + 1 + 1 both make
  // 3.2 seconds, while the second hole is still open.
  passing(
    board,
    0.2,
    appear,
    curve(point(board.x, board.y), point(375, 270), boardLands, 2),
    curve(boardLands, point(-220, -60), point(-575, -215), 1),
  );
}

function tattooStore(store: SceneNode): void {
  const ribbon = NodeUtils.need(store, 'mask');
  const [first, second] = ['show_node_1', 'show_node_2'].map((name) => NodeUtils.need(ribbon, name));
  // Both are fixed before the ribbon moves, as the loop below changes the very x values they come
  // from.
  const [end, start] = [first.x + first.width + 2, second.x];
  // Half a unit per frame, so 30 units a second at 60 frames. A piece whose next step would reach
  // the end goes back to the start instead.
  everyFrame(ribbon, () => {
    for (const piece of ribbon.children) piece.x = piece.x + 0.5 >= end ? start : piece.x + 0.5;
  });
  puff(
    10_000,
    NodeUtils.need(store, 'sleep_z'),
    0.8,
    to({ x: 5, y: 15, scale: 0.8 }, 1),
    to({ x: 15, y: 25, scale: 0.5, opacity: 0 }, 0.75),
  );
}
