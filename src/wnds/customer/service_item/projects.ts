// The services of the halls' devices: stars, fees, and what a step needs.

import { NodeUtils } from '../../../api/nodes/utils/NodeUtils';
import { StringUtils } from '../../../api/utils/StringUtils';
import { CDDevice, type CDDeviceProject, type CDDeviceProjectLevel, CDDeviceType, CDItemType } from '../../../data/excel';
import { MyServer } from '../../../data/MyServer';
import type { SceneNode } from '../../../engine';
import { E_JumpType, E_PlayerPropertyId, E_ResId, E_RewardType, E_TaskType } from '../../../shared/enums';
import { CEDeviceProjectLevel } from '../../../shared/excel_extend/device';
import { SDBusiness } from '../../../shared/server_data/SDBusiness';
import { SDDevice } from '../../../shared/server_data/SDDevice';
import { SDPlayer } from '../../../shared/server_data/SDPlayer';
import { SDRes } from '../../../shared/server_data/SDRes';
import { showNeed } from '../../kit/amounts';
import { copies } from '../../kit/copies';
import { fill } from '../../kit/fill';
import { unname, weakNode } from '../../new_guide/guideNodes';
import { wayToLevel } from '../../utils/experience';
import { GameIconUtils, resIcon } from '../../utils/GameIconUtils';
import { GameItemUtils } from '../../utils/GameItemUtils';
import { JumpPageUtils } from '../../utils/JumpPageUtils';

export const levelOf = ({ projectId }: CDDeviceProject): number => MyServer.sdPlayer.business.getDeviceProject(projectId);
/**
 * Null when the project has no rows at all or none for this level, so callers must be ready for
 * that.
 */
export const rowAt = ({ projectId }: CDDeviceProject, level: number): CDDeviceProjectLevel | null =>
  CEDeviceProjectLevel.levelMap.get(projectId)?.get(level) ?? null;

/**
 * Shows just the first reward of the row, even if the row lists more.
 */
export function showFee(box: SceneNode, row: CDDeviceProjectLevel | null): void {
  // The defaults step in for a null row as well as for empty reward lists. The id then becomes 0,
  // which means no icon, and the count shows as 0.
  const [kind = E_RewardType.Res, id = 0, count = 0] = [row?.rewardType[0], row?.rewardItem[0], row?.rewardNum[0]];
  fill(box, { fee_icon: id ? GameItemUtils.getIconUrlForRewardType(kind, id) : null, fee_num: StringUtils.getBigNumberShow(count) });
}

export interface Need {
  readonly text: string;
  readonly icon: string;
  readonly held: number;
  readonly needed: number;
  /** Where the player gets more of it. */
  readonly go?: readonly [jump: E_JumpType, param?: number];
}

const popularity = (needed: number): Need => ({
  text: '人气值',
  icon: GameIconUtils.getPlayerAttrUrl(E_PlayerPropertyId.Popularity),
  held: MyServer.sdPlayer.getProperty(E_PlayerPropertyId.Popularity),
  needed,
  go: [E_JumpType.DeviceUnlock],
});

/**
 * Held and needed are levels here. The device id serves the hall lookup and the jump, while name
 * and picture come from the device type.
 */
const deviceNeed = (deviceType: number, deviceId: number, held: number, needed: number): Need => {
  const { name = '', imgName = '' } = CDDeviceType.getData(deviceType) ?? {};
  // A device that is not in the table is drawn as one of hall 1.
  const venueId = CDDevice.getData(deviceId)?.venueId ?? 1;
  // Takes the needed level, not the held one: with level 2 held and 5 needed, 5 goes into the
  // icon's url.
  const icon = GameIconUtils.getDeviceIconUrl(venueId, needed, imgName);
  return { text: `需求设施：${name}等级`, icon, held, needed, go: [E_JumpType.DeviceUnlock, deviceId] };
};

/**
 * The order of the list matters, because showNeeds points the hand at the first entry that is
 * missing and has a way to go: popularity, then devices, then the book.
 */
export function needsToUnlock(row: CDDeviceProject): Need[] {
  const { sdPlayer } = MyServer;
  const book = SDBusiness.getDeviceProjectBookId(row.projectId);
  // A hall or device that the player does not have is passed on as null, so a need is still listed
  // for it.
  const levelHeld = (id: number): number => SDDevice.getMaxLevel(sdPlayer.business.getVenue(row.venueId)?.getDevice(id) ?? null);
  // Popularity is left out when the row asks for none. A device level that is missing or 0 counts
  // as 1. With no popularity and two devices, the list has three entries: both devices and the
  // book.
  return [
    ...(row.unlockPopNum ? [popularity(row.unlockPopNum)] : []),
    ...row.unlockDeviceId.map((id, i) =>
      deviceNeed(CDDevice.getData(id)?.deviceType ?? 0, id, levelHeld(id), row.unlockDeviceLevel[i] || 1),
    ),
    {
      text: CDItemType.getData(book)?.name ?? '秘籍',
      icon: resIcon(book),
      held: SDRes.getResNum(sdPlayer, book),
      needed: 1,
      // The best results of cases bring one.
      go: [E_JumpType.Events],
    },
  ];
}

/**
 * Unlike needsToUnlock, this lists popularity even when 0 is needed. The level row is chosen by
 * the caller; nothing here checks that it belongs to the project.
 */
export function needsToRise(row: CDDeviceProject, level: CDDeviceProjectLevel): Need[] {
  const { sdPlayer } = MyServer;
  // The player's highest device of this type counts, whichever one it is. If there is none, the
  // first device of the unlock conditions serves as the target of the jump.
  const best = SDDevice.getMaxLevelDevice(sdPlayer, row.deviceType);
  const { needPop, needDeviceLevel, needPlayerLevel, expendItem, expendNum } = level;
  // The entries for items carry no way to go, so showNeeds gives them neither an active button nor
  // the hand. expendItem and expendNum are read in step, so both lists must have the same length
  // and order.
  return [
    popularity(needPop),
    deviceNeed(row.deviceType, best?.id ?? row.unlockDeviceId[0], SDDevice.getMaxLevel(best), needDeviceLevel),
    ...(needPlayerLevel
      ? [
          {
            text: '馆长等级',
            icon: resIcon(E_ResId.Experience),
            held: SDPlayer.getPlayerLevel(sdPlayer),
            needed: needPlayerLevel,
            go: [wayToLevel().jump] as const,
          },
        ]
      : []),
    ...expendItem.map((id, i) => ({
      text: CDItemType.getData(id)?.name ?? '',
      icon: resIcon(id),
      held: SDRes.getResNum(sdPlayer, id),
      needed: expendNum[i],
    })),
  ];
}

/**
 * Holding exactly what is needed is enough: 5 of 5 is met, 4 of 5 is not.
 */
export const isMet = ({ held, needed }: Need): boolean => held >= needed;

export const PROJECT_QUESTS = [E_TaskType.UnlockDeviceProject, E_TaskType.DeviceProjectLevel];

/** What is missing leads to where it can be had. The hand of a quest for the step points at the first of it. */
export function showNeeds(list: SceneNode, template: SceneNode, needs: readonly Need[], left: () => unknown): void {
  // With popularity met, a device on level 2 of 3 and no book, this is the device. It stays
  // undefined when everything is met or nothing missing has a way to go.
  const first = needs.find((one) => !isMet(one) && one.go);
  copies(list, template, needs, (cell, one) => {
    const { text, icon, held, needed, go } = one;
    showNeed(NodeUtils.need(cell, 'num'), held, needed);
    // The caller's left() runs only after the jump has reported success, so a refused jump leaves
    // the current window as it is.
    const leave = (): void => {
      if (go) JumpPageUtils.storePage(go[0], go[1] ?? 0, (ok) => ok && left());
    };
    fill(cell, { text, icon, btn_go: [!isMet(one) && !!go, leave] });
    unname(cell);
    // Compared by identity, which works because first is taken from the same array. At most one
    // cell gets the hand, unless the same object is listed twice.
    if (one === first) weakNode(NodeUtils.need(cell, 'btn_go'), PROJECT_QUESTS);
  });
}
