// Stars and clouds, and now and then a plane, a meteor or a flying car. Flights run on the time of the business world and are
// kept in the player's record, so they go on while he is elsewhere.
import { IAsync } from '../../../../api/event/IAsync';
import { Loader } from '../../../../api/io/Loader';
import { Skeleton } from '../../../../api/nodes/ani/Skeleton';
import { MyImage } from '../../../../api/nodes/MyImage';
import { NodeUtils } from '../../../../api/nodes/utils/NodeUtils';
import { assign } from '../../../../api/utils/assign';
import { SBIZFlyCar, type SBIZWorld } from '../../../../data/struct_business';
import { random, type SceneNode, stopMotions } from '../../../../engine';
import { E_AsyncEvent } from '../../../../shared/enums';
import { DAY, MyGameDate } from '../../../env/MyGameDate';
import { E_ME_Show } from '../../scenery/E_ME_Show';
import { addCopy, by, everyFrame, once, passing, put, to } from '../../scenery/props';
import { MansionEffect } from '../MansionEffect';
import { MansionEffectUtils } from '../MansionEffectUtils';
import { putOnCurve, putOnWay, wholeAround } from './paths';

const BACK = 'images/business/mansion/back';
const STAR_S = 0.618;
const CLOUDS = 4;
const [PLANE_MS, METEOR_MS, CAR_MS] = [10_000, 1168, 3000];
/** Shares of a meteor's way: where it begins to raise a ring, and where it is thrown back. */
const [RING_AT, HIT_AT] = [0.85, 0.96];
const RECOIL_S = 1.618;

/**
 * Between 61.8 and 100 per cent of the given time: 30,000 becomes 18,540 to 30,000.
 */
const roughly = (ms: number): number => ms * (0.618 + 0.382 * random());
/**
 * Returns the nodes themselves as points of the way, in the order in which it is flown.
 */
const wayOf = (zone: SceneNode): SceneNode[] => ['start', 'ctrl', 'end'].map((name) => NodeUtils.need(zone, name));

export class MansionSky {
  /** A meteor that has hit is still seen for a while. */
  private isRecoiling = false;

  static init(map: SceneNode): void {
    new MansionSky(NodeUtils.need(map, 'bg_sky_fly'), MansionEffect.wnd.scene.venueActor.world);
  }

  private constructor(
    sky: SceneNode,
    private readonly world: SBIZWorld,
  ) {
    initStar(NodeUtils.need(sky, 'star'));
    // Only the first cloud is started here; each one starts its successor.
    initCloud(NodeUtils.need(sky, 'bg_cloud'), 1);
    this.initPlane(NodeUtils.need(sky, 'bg_plane'));
    this.initStone(NodeUtils.need(sky, 'bg_stone'));
    this.initFlyCar(NodeUtils.need(sky, 'bg_car'));
  }

  private initPlane(zone: SceneNode): void {
    const { plane: flight } = MansionEffect.effect;
    const way = wayOf(zone);
    const plane = NodeUtils.need(zone, 'plane');
    MansionEffectUtils.followSkin(zone, (dir) => (zone.active = dir === 'def'));
    everyFrame(zone, () => {
      const now = this.world.gameTime;
      if (flight.nextCreateTime <= now) {
        // A createTime of 0 means that nothing flies, so a start at world time 0 is noted as 1.
        flight.createTime = now || 1;
        flight.nextCreateTime = now + (E_ME_Show.Plane ? 12_000 : roughly(30_000));
      }
      const share = (now - flight.createTime) / PLANE_MS;
      // Also ends a flight that ran out while the map wasn't drawn: its share is then well past 1,
      // and the plane isn't shown late.
      if (share >= 1) flight.createTime = 0;
      // Has to come before the next line, which sets active: this is how the first frame of a
      // flight is told from the others.
      if (flight.createTime && !plane.active) Loader.loadDynamicSprite(plane, `${BACK}/back_plane`);
      plane.active = flight.createTime > 0;
      if (plane.active) putOnWay(plane, way, share);
    });
  }

  private initStone(zone: SceneNode): void {
    const { meteorite: flight, flyCar } = MansionEffect.effect;
    const way = wayOf(zone);
    const ringPlace = NodeUtils.need(zone, 'quan_tao_bg');
    let ring: Skeleton | null = null;
    let stone: SceneNode | null = null;
    // The ring arrives later or, with a null figure, not at all; meteors fly without it until
    // then.
    Skeleton.createAsync(
      'mansion/quan_tao/Quantao_01',
      (figure) => (ring = figure && put(ringPlace, figure, { active: false })),
      ringPlace,
    );
    const end = (): void => {
      if (ring) ring.active = false;
      this.isRecoiling = false;
    };
    everyFrame(zone, () => {
      const now = this.world.gameTime;
      // While a car is in the air, a meteor that is due is put off by 168 ms at a time, so it
      // follows soon after the car is gone.
      if (flight.nextCreateTime <= now && flyCar.size()) flight.nextCreateTime = now + 168;
      else if (flight.nextCreateTime <= now) {
        flight.createTime = now || 1;
        flight.nextCreateTime = now + (E_ME_Show.Meteorite ? 11_968 : roughly(120_000));
      }
      if (!flight.createTime) return;
      // Of the 1168 ms, the ring begins after about 993 and the hit comes after about 1121.
      const share = (now - flight.createTime) / METEOR_MS;
      // The check for an inactive ring lets it play once for each meteor; end makes it ready for
      // the next.
      if (share > RING_AT && ring && !ring.active) {
        ring.active = true;
        ring.play(0, false, 1, true);
      }
      if (share < HIT_AT) {
        // Copied in the first frame in which this flight is drawn, even if that is in the middle
        // of its way.
        stone ??= addFlier(NodeUtils.need(zone, 'meteorite'), `${BACK}/back_meteorite`);
        putOnCurve(stone, way, 1, share);
        // Grows from 0.5 to nearly 0.98 at the hit. The recoil takes 0.88 off again, which leaves
        // about 0.1.
        stone.scale = 0.5 + 0.5 * share;
        return;
      }
      flight.createTime = 0;
      // createTime is already 0 here, so this flag alone keeps cars away until the recoil is over.
      this.isRecoiling = true;
      // No stone exists if the time jumped past the hit before a frame was drawn. Then nothing
      // would call end later, so it is called at once.
      if (stone) passing(stone, by({ x: -300, y: 300, scale: -0.88 }, RECOIL_S, 'expoOut'), end);
      else end();
      // The recoil still moves the node; letting go of it here makes the next meteor take a copy
      // of its own.
      stone = null;
    });
  }

  private initFlyCar(zone: SceneNode): void {
    const { effect } = MansionEffect;
    const way = wayOf(zone);
    let view: SceneNode | null = null;
    everyFrame(zone, () => {
      const now = this.world.gameTime;
      const [flight] = effect.flyCar.getValues();
      if (flight && now - flight.createTime <= CAR_MS) {
        // The image is chosen when the copy is made, so a change of skin during a flight shows
        // from the next car on.
        view ??= addFlier(NodeUtils.need(zone, 'fly_car'), carImage());
        putOnWay(view, way, (now - flight.createTime) / CAR_MS);
      } else if (flight) {
        // A car whose time ran out unseen has no view, so the record is cleared first and the view
        // only if there is one.
        effect.removeFlyCar(flight.uniqId, true);
        view?.destroy();
        // Without this, the next flight would go on using the destroyed node.
        view = null;
      } else if (effect.nextCreateFlyCarTime <= now) this.startCar(now);
    });
  }

  /** Never together with a meteor. */
  private startCar(now: number): void {
    const { effect } = MansionEffect;
    // The recoil counts as well as the flight. A barred car tries again after a second instead of
    // losing its turn for a whole interval.
    const isBarred = effect.meteorite.createTime > 0 || this.isRecoiling;
    effect.nextCreateFlyCarTime = now + (isBarred ? 1000 : E_ME_Show.FlyCar ? 5688 : roughly(120_000));
    if (isBarred) return;
    const car = SBIZFlyCar.create();
    car.createTime = now;
    effect.putFlyCar(car.uniqId, car);
  }
}

function carImage(): string {
  const dir = MansionEffectUtils.getSkinDir();
  return `images/business/mansion/skin/${dir}/${dir === 'def' ? 'back_fly_car' : 'back_fly_boat'}`;
}

function addFlier(template: SceneNode, image: string): SceneNode {
  const flier = addCopy(template, { name: `flying_${template.name}` });
  Loader.loadDynamicSprite(flier, image);
  return flier;
}

function initStar(star: SceneNode): void {
  let isOut = false;
  const show = (time: number): void => {
    // Stars are out at any time other than DAY. An event that brings no change ends here and
    // doesn't restart the fade.
    if (isOut === (time !== DAY)) return;
    isOut = !isOut;
    // If night falls during the fade at dawn, the old motion would otherwise still switch the star
    // off at its end.
    stopMotions(star);
    if (!isOut) return void once(star, to({ opacity: 0 }, STAR_S), () => (star.active = false));
    Loader.loadDynamicSprite(star, `${BACK}/star`);
    assign(star, { active: true, opacity: 0 });
    once(star, to({ opacity: 255 }, STAR_S));
  };
  IAsync.on(E_AsyncEvent.UpdateTime, star, show);
  // Sets the first state by hand, without waiting for a change of time. By day it changes nothing.
  show(MyGameDate.dayOrNight);
}

/** Each one comes when the one before has its picture. */
function initCloud(zone: SceneNode, number: number): void {
  const [start, end] = ['start', 'end'].map((name) => NodeUtils.need(zone, name));
  const cloud = put(zone, new MyImage(), { name: 'cloud' });
  const cross = (): void => {
    const [from, goal] = random() < 0.5 ? [start, end] : [end, start];
    cloud.x = wholeAround(from.x, from.width);
    // The band spans both zones. With start.y 100, end.y 300 and a height of 40, the middle is 200
    // and the size 240, so y lies between 80 and 320.
    cloud.y = wholeAround((start.y + end.y) / 2, end.y - start.y + start.height);
    // cross is its own last step, so the cloud sets out again without end, each time with a new
    // direction and height.
    once(cloud, to({ x: goal.x }, 38.8 + 6.18 * random()), cross);
  };
  cross();
  // The map may be gone when the picture arrives, hence the check of the zone. The chain stops at
  // CLOUDS.
  Loader.loadDynamicSprite(cloud, `${BACK}/back_cloud (${number})`, () => number < CLOUDS && zone.isValid && initCloud(zone, number + 1));
}
