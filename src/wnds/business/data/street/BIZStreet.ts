// The street and its shops. Customers stand in line before them, and shops send some of their own into the street.
import { MathUtils } from '../../../../api/math/MathUtils';
import { HashMap } from '../../../../api/struct/HashMap';
import { assign } from '../../../../api/utils/assign';
import { SortUtils } from '../../../../api/utils/SortUtils';
import { CDBlockBuilding } from '../../../../data/excel';
import { MyServer } from '../../../../data/MyServer';
import { type BuildingActor, SBIZStreet, SBIZStreetBuilding, type StreetActor, type VenueActor } from '../../../../data/struct_business';
import { type Point, Vector2 } from '../../../../engine';
import {
  E_BIZActorEvent,
  E_BIZActorMainType,
  E_BIZConfig,
  E_BIZCustomerCreateFrom,
  E_BIZCustomerSpecialCome,
  E_BIZWorldEvent,
} from '../../../../shared/enums';
import { SDBusiness } from '../../../../shared/server_data/SDBusiness';
import { SDStreet } from '../../../../shared/server_data/SDStreet';
import { BIZActor } from '../BIZActor';
import { BIZPathFind } from '../BIZPathFind';
import { BIZQueue } from '../BIZQueue';
import { BIZCustomer } from '../customer/BIZCustomer';
import { BIZCustomer_Street } from '../customer/BIZCustomer_Street';
import { beginReports, reportVisits, takeOfflineRewards } from './streetReports';

/** A shop sends its customers in batches of so many, with pauses within a batch and behind it. */
const BATCH = [3, 5] as const;
const CUSTOMER_MS = 618;
const BATCH_MS = 10_000;

export class BIZStreet {
  /** Shop → resource → income a minute. */
  static readonly buildingResSpeedMap = new HashMap<number, HashMap<number, number>>();
  /** Shop → cells in it that can be walked on, as pairs of row and column. They never change. */
  private static readonly canWalkPos = new HashMap<number, readonly number[]>();

  /** Gives a new venue what makes it the street. */
  static init(actor: VenueActor): void {
    actor.venue.street = SBIZStreet.create();
    for (const config of CDBlockBuilding.dataMap.getValues()) actor.venue.street.putBuilding(config.id, createBuilding(actor, config));
    beginReports(actor);
    takeOfflineRewards(actor as StreetActor);
  }

  /** One step of the shops that are open. */
  static update(actor: VenueActor): void {
    const street = actor as StreetActor;
    const { gameTime } = actor.world;
    const buildings = street.venue.street.getBuildingValues();
    for (let i = buildings.length - 1; i >= 0; i--) {
      const { config, queue } = buildings[i].building;
      if (!SDStreet.isBuildingOpen(MyServer.sdPlayer, config.id)) continue;
      if (queue) BIZQueue.update(queue, gameTime);
      sendCustomer(street, buildings[i]);
    }
    reportVisits(street);
  }

  /** Any place in a shop that can be walked on, else its middle. */
  static getCanWalkRandomPos(street: VenueActor, buildingId: number): Point {
    const cells = BIZStreet.canWalkPos.get(buildingId) ?? [];
    return BIZPathFind.drawPos(street, cells) ?? street.venue.street?.getBuilding(buildingId) ?? new Vector2();
  }

  static rememberWalkable({ venue }: VenueActor, { id, centerPos: [r1, c1, r2, c2] }: CDBlockBuilding): void {
    const cells: number[] = [];
    for (let row = Math.min(r1, r2); row <= Math.max(r1, r2); row++)
      for (let col = Math.min(c1, c2); col <= Math.max(c1, c2); col++) if (venue.pfInstance.walkAble[row]?.[col]) cells.push(row, col);
    BIZStreet.canWalkPos.put(id, cells);
  }
}

function createBuilding(street: VenueActor, config: CDBlockBuilding): BuildingActor {
  const queue = BIZQueue.create();
  const building = assign(SBIZStreetBuilding.create(), { config, queue });
  const actor = BIZActor.create({ mainType: E_BIZActorMainType.StreetBuilding, name: config.name, currVenue: street }, { building });
  const { centerPos, waitPos, id } = config;
  const corners = [0, 2].map((at) => BIZPathFind.getPosByRowCol(street, centerPos[at], centerPos[at + 1]));
  assign(actor, { x: (corners[0].x + corners[1].x) / 2, y: (corners[0].y + corners[1].y) / 2 });
  for (let i = 0; i + 1 < waitPos.length; i += 2) {
    const place = BIZPathFind.getPosByRowCol(street, waitPos[i], waitPos[i + 1]);
    if (BIZPathFind.isWalkable(street, place)) BIZQueue.addSite(queue, place, i / 2);
    else console.warn(`${street.aAName} 排队坐标 (${waitPos[i]}, ${waitPos[i + 1]}) 不可走。`);
  }
  BIZStreet.rememberWalkable(street, config);
  if (E_BIZConfig.ResUseSpeed) initResSpeed(actor, id);
  return actor;
}

/** The income is counted anew at most once a step, when somebody asks for it. */
function initResSpeed(actor: BuildingActor, id: number): void {
  const { world } = actor;
  const speed = new HashMap<number, number>();
  let countedIn = -1;
  BIZStreet.buildingResSpeedMap.put(id, speed);
  actor.on(E_BIZActorEvent.UpdateResSpeed, actor, () => {
    if (countedIn === world.frameIndex) return;
    countedIn = world.frameIndex;
    SDBusiness.getIndependentBuildingIncomePerMin(MyServer.sdPlayer, id, speed);
    world.dispatch(E_BIZWorldEvent.StreetBuildingResSpeedUpdate, id);
  });
}

/** The next one whom the shop sends. He visits only this shop. */
function sendCustomer(street: StreetActor, actor: BuildingActor): void {
  const { config, brc, queue } = actor.building;
  const record = MyServer.sdPlayer.business.streetMgr.getBuilding(config.id);
  const { gameTime } = street.world;
  if (record && record.recruitTime > 0 && record.recruitTime !== brc.unRecruitUpdateTime) {
    brc.unRecruitUpdateTime = record.recruitTime;
    brc.unRecruit.length = 0;
    for (const [i, id] of record.getUnRecruitCustomerKeys().entries())
      for (let count = record.getUnRecruitCustomerValues()[i]; count > 0; count--) brc.unRecruit.push(id);
    SortUtils.shuffle(brc.unRecruit);
  }
  if (!brc.unRecruit.length || gameTime < brc.nextTime) return;
  brc.onceMaxCount ||= MathUtils.random(...BATCH);
  const isLast = ++brc.count >= brc.onceMaxCount;
  if (isLast) brc.count = brc.onceMaxCount = 0;
  brc.nextTime = gameTime + (isLast ? BATCH_MS : CUSTOMER_MS);
  const customer = BIZCustomer.generate(street, 1, null, E_BIZCustomerCreateFrom.StreetBuilding, brc.unRecruit.pop());
  if (!customer) return;
  customer.customer.justVisitBuilding = config.id;
  const isIn = !!queue && !BIZQueue.isFull(queue) && BIZCustomer_Street.gotoVisitBuilding(customer, actor);
  if (!isIn) BIZCustomer_Street.leaveVenue(customer);
  BIZCustomer.createSpecial(customer, E_BIZCustomerSpecialCome.JingYing);
}
