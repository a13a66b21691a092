// The business world of a login. It runs in steps of 40 ms of its own time, which stands still while a battle is in front.
import { IAsync } from '../../../api/event/IAsync';
import { E_Timer } from '../../../api/timer/E_Timer';
import { ITimer } from '../../../api/timer/ITimer';
import { Timer } from '../../../api/timer/Timer';
import { MyServer } from '../../../data/MyServer';
import { Business, E_Business } from '../../../data/struct';
import { type SBIZActor, SBIZWorld } from '../../../data/struct_business';
import { E_AsyncEvent, E_BIZConfig, E_BIZNumDepth, E_BIZVenueType, E_BIZWorldEvent, E_ResId } from '../../../shared/enums';
import { SDReward } from '../../../shared/server_data/SDReward';
import { BIZDevice } from './BIZDevice';
import { BIZSync } from './BIZSync';
import { businessHooks } from './businessHooks';
import { BIZCustomer } from './customer/BIZCustomer';
import { initTraining } from './customer/trainees';
import { BIZDeviceProject } from './customer/venue/BIZDeviceProject';
import { updatePhotoTaskParam } from './enterWeights';
import { giveCustomers } from './loginGift';
import { BIZVisitor } from './mansion/BIZVisitor';
import { ownPiles, writeAll } from './saves';
import { BIZReward } from './venue/BIZReward';
import { BIZVenue } from './venue/BIZVenue';
import { buildOrder } from './venue/venueKinds';

const { WORLD_DT } = E_BIZConfig;
/** 10 s at once: what a longer frame brings is lost, or the program would stand still after an hour in the background. */
const MAX_STEPS = 250;

export class BIZWorld {
  static world: SBIZWorld | null = null;
  /** Runs on the world's time: what waits here waits with the world. */
  static timer: Timer | null = null;
  /** Of the last frame with a step. */
  static lastUpdateFrameTime = 0;
  /** Who was tapped last, and the world's time then. */
  static touchActor: SBIZActor | null = null;
  static touchTime = 0;
  private static readonly tipOnceMap = new Set<string>();

  static create(): SBIZWorld {
    const world = SBIZWorld.create();
    world.runSpeed = E_BIZConfig.DebugRunSpeed || 1;
    world.bookExistRatio.addSender(E_BIZNumDepth.Config, () => E_BIZConfig.USE_DEVICE_GIVE_BOOK_RATIO, world);
    BIZWorld.world = world;
    BIZWorld.timer = new Timer(() => world.gameTime);
    BIZCustomer.initMgr(world);
    BIZSync.promoted = 0;
    ownPiles();
    for (const type of buildOrder) world.putVenue(type, BIZVenue.create(world, type));
    listen(world);
    BIZDevice.listen(world);
    initTraining(world);
    giveCustomers(world);
    ITimer.loop(E_Timer.Minute, world, payBatteries, null, BIZWorld.timer);
    ITimer.frameLoop(1, BIZWorld, BIZWorld.frameLoop);
    return world;
  }

  static frameLoop(): void {
    const { world } = BIZWorld;
    if (!world || !MyServer.sdPlayer.playerId) ITimer.clear(BIZWorld, BIZWorld.frameLoop);
    else if (MyServer.bOfflineTipWndExist) {
      // Whoever has lost his login earns what the server counts for his time away. He may play on in another tab, where the same
      // piles lie: they are stored before he picks them up there, and not again.
      ITimer.clear(BIZWorld, BIZWorld.frameLoop);
      putAway(world);
    } else if (!businessHooks.isHeldByBattle()) BIZWorld.update(world, ITimer.frameDt);
  }

  /** Runs the steps that a frame of so many ms pays for. The time of a world that is held is lost. */
  static update(world: SBIZWorld, dt: number): void {
    if (dt < 0 || world.runSpeed <= 0 || world.pause.size() > 0 || businessHooks.isEditorMode()) return;
    BIZSync.mark();
    updatePhotoTaskParam(world);
    BIZDeviceProject.updateUnlock(world);
    world.unUseTime = Math.min(world.unUseTime + dt * world.runSpeed, MAX_STEPS * WORLD_DT);
    if (world.unUseTime >= WORLD_DT) BIZWorld.lastUpdateFrameTime = ITimer.getFrameTime();
    while (world.unUseTime >= WORLD_DT) step(world);
    BIZSync.updateRes();
    BIZSync.updateIncome();
    BIZSync.updateCustomer(world);
  }

  static destroy(): void {
    const { world, timer } = BIZWorld;
    if (!world) return;
    ITimer.clear(BIZWorld, BIZWorld.frameLoop);
    putAway(world);
    BIZVisitor.resetInit();
    BIZVenue.destroyWorld(world);
    world.destroy();
    timer?.destroy();
    BIZWorld.world = BIZWorld.timer = BIZWorld.touchActor = null;
  }

  /** For developers: a fault of the data that shows in every step. */
  static addOnceTip(text: string): boolean {
    if (BIZWorld.tipOnceMap.has(text)) return false;
    BIZWorld.tipOnceMap.add(text);
    console.warn(text);
    return true;
  }
}

function step(world: SBIZWorld): void {
  world.unUseTime -= WORLD_DT;
  world.lastGameTime = world.gameTime;
  world.gameTime += WORLD_DT;
  world.frameIndex++;
  BIZCustomer.updateMgr(world);
  const venues = world.getVenueValues();
  for (let i = 0; i < venues.length; i++) BIZVenue.update(venues[i]);
  world.clearDeadMap(true);
  BIZWorld.timer?.update(world.gameTime);
}

/** Customers bring coins and books, but hardly any of the batteries that the income a minute tells of. */
function payBatteries(): void {
  const { business } = MyServer.sdPlayer;
  const batteries = business.getEarnSpeed(E_ResId.EnergyShards);
  if (batteries > 0) SDReward.addResNum(business.income.unConfirm, E_ResId.EnergyShards, batteries);
}

/** There may be no further step: all is paid, what is in the air lands, what was earned is told, and all is stored. */
function putAway(world: SBIZWorld): void {
  BIZCustomer.payAll(world);
  for (const venue of world.getVenueValues()) BIZReward.landAll(venue);
  BIZSync.sendRest();
  writeAll();
}

function listen(world: SBIZWorld): void {
  world.on(E_BIZWorldEvent.VenueCustomerNumUpdate, world, () =>
    IAsync.dispatch(E_AsyncEvent.StreetCustomerNum, world.getVenue(E_BIZVenueType.Street)?.venue.customer.size() ?? 0),
  );
  IAsync.on(Business.EVENT_ID, world, (_id: number, property: number) => {
    if (property === E_Business.VENUE) {
      world.customerEnterWeightAll = 0;
      ITimer.callLater(BIZCustomer, BIZCustomer.updateVenueCustomerMaxCount);
    }
    if (property === E_Business.TRASH_CLEAN_LOG) BIZVenue.forgetWalkable();
  });
  IAsync.on(E_AsyncEvent.H5GameVisibilityState, world, (visible) => {
    if (!visible) putAway(world);
  });
}
