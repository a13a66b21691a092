// How strongly the venues draw customers. A hall with a device that the player has to take a photo of draws as much as all
// open venues together.
import { CDDeviceType, CDHeroQuest, CDMainQuest } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SBIZWorld } from '../../../data/struct_business';
import { E_TaskType } from '../../../shared/enums';
import { CEVenue } from '../../../shared/excel_extend/device';
import { CEPlotQuest } from '../../../shared/excel_extend/plot';
import { SDStreet } from '../../../shared/server_data/SDStreet';
import { SDTask } from '../../../shared/server_data/SDTask';
import { SDVenue } from '../../../shared/server_data/SDVenue';
import { businessHooks } from './businessHooks';

/**
 * Keeps on the world how strongly each venue draws customers, and the sum over the open ones. An
 * update gathers the device types that unfinished photo quests ask for, turns them into venues,
 * restores the plain weights where needed and then raises those of the photo venues. The steps
 * share the maps and the sum on the world, so the raise has to come last.
 */
interface Quest {
  readonly questType: number;
  readonly param: readonly number[];
  readonly target: number;
}

const NONE = [] as const;

/** Once a frame. */
export function updatePhotoTaskParam(world: SBIZWorld): void {
  // Read before the maps are cleared: it tells whether the last update left raised weights behind.
  const hadPhotos = world.photoVenue.size() > 0;
  world.photoUseDeviceType.clear();
  world.photoVenue.clear();
  findPhotoTasks(world);
  for (const type of world.getPhotoUseDeviceTypeKeys()) {
    const row = CDDeviceType.getData(type);
    // The venue is the key, so two wanted devices in one hall raise its weight once.
    if (row) world.putPhotoVenue(row.venueId, 1);
  }
  // Raised weights have to be replaced by plain ones first, or they would grow with each call. A
  // sum of 0 also asks for a count.
  if (hadPhotos || !world.customerEnterWeightAll) countOpenVenues(world);
  // Taken before the loop so that each photo venue gets the same addition. With a sum of 100 and
  // photo venues of 20 and 30, these end at 120 and 130 and the sum at 300.
  const all = world.customerEnterWeightAll;
  for (const venue of world.getPhotoVenueKeys()) {
    world.customerEnterWeightAll += all;
    world.putCustomerEnterVenueWeight(venue, world.getCustomerEnterVenueWeight(venue) + all);
  }
}

function countOpenVenues(world: SBIZWorld): void {
  world.customerEnterWeightAll = 0;
  const weights = CEVenue.enterWeight;
  for (let i = 0; i < weights.size(); i++) {
    const [venue, weight] = [weights.getKeys()[i], weights.getValues()[i]];
    world.putCustomerEnterVenueWeight(venue, weight);
    // A closed venue has its weight stored as well, but stays out of the sum.
    if (SDVenue.isVenueOpen(MyServer.sdPlayer, venue)) world.customerEnterWeightAll += weight;
  }
}

function findPhotoTasks(world: SBIZWorld): void {
  const { sdPlayer } = MyServer;
  const mainId = sdPlayer.taskMgr.getMainTaskKeys()[0] ?? 0;
  const main = CDMainQuest.getData(mainId);
  if (isPhoto(main)) mark(world, main, SDTask.getMainTaskProcess(sdPlayer, mainId));
  for (const quest of CEPlotQuest.plotTask.get(businessHooks.getPlotTask())?.getValues() ?? NONE)
    if (isPhoto(quest)) mark(world, quest, SDTask.getPlotTaskProcess(sdPlayer, quest.id));
  for (const { id, heroTask } of sdPlayer.business.streetMgr.getBuildingValues()) {
    const isAccepted = heroTask.taskGroupId > 0 && heroTask.acceptTime > 0 && !heroTask.recvTime;
    if (!isAccepted || !SDStreet.isBuildingOpen(sdPlayer, id)) continue;
    for (const { taskId, value } of heroTask.getTaskInfoValues()) {
      const quest = CDHeroQuest.getData(taskId);
      if (isPhoto(quest)) mark(world, quest, value);
    }
  }
}

/**
 * Takes null too, so callers can pass the result of a table lookup without testing it.
 */
const isPhoto = (quest: Quest | null): quest is Quest => quest?.questType === E_TaskType.PhotoDevice;

function mark(world: SBIZWorld, { param, target }: Quest, progress: number): void {
  // The second parameter is the device type. A quest with target 3 stops counting at progress 3.
  if (progress < target) world.putPhotoUseDeviceType(param[1], 1);
}
