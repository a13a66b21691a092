// Avatars, frames and titles: which there are, which the player may wear, and which he wears.
import { CDHeadFrameUnlock, CDHeardUnlock, CDTitleUnlock } from '../../data/excel';
import type { Player } from '../../data/struct';
import type { SceneNode } from '../../engine';
import { E_RedPointType } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { fill } from '../kit/fill';
import { ask } from '../kit/requests';
import { FrameTitleUtils } from '../utils/FrameTitleUtils';
import { GameIconUtils } from '../utils/GameIconUtils';

/** The first of each kind belongs to everybody. Among the titles it stands for none. */
export const DEFAULT = 1;

/**
 * The part of a table row that the window reads, common to all three tables. The optional fields
 * may be missing from a table, and initPlayerInfo() fills in 0 or an empty list for them.
 */
export interface Look {
  readonly id: number;
  readonly name: string;
  readonly text: string;
  /** Minutes; 0 or nothing: for ever. */
  readonly continueTime?: number;
  /** Whose attributes it raises, which ones, and by how much. */
  readonly buffType?: number;
  /**
   * Read in step with param2: [3, 7] here and [10, 5] there mean 10 for attribute 3 and 5 for
   * attribute 7.
   */
  readonly param1?: readonly number[];
  readonly param2?: readonly number[];
}

/**
 * Lets the window treat avatars, frames and titles through the same calls. The player is passed in
 * where his data is needed, so the entries keep no state of their own.
 */
export interface LookKind {
  readonly rows: () => readonly Look[];
  readonly isUsable: (player: Player, id: number) => boolean;
  readonly worn: (player: Player) => number;
  readonly picture: (id: number) => string;
  readonly wear: (id: number) => Promise<unknown>;
  /**
   * The time is kept and not just a mark, because a frame or title that ran out can be new again.
   * Seen at minute 100 with a term of 60, it is new once more if unlocked at minute 200, since 160
   * is less than 200.
   */
  readonly see: (id: number, time: number) => unknown;
  readonly badge: E_RedPointType.NewPlayerAvatar | E_RedPointType.NewPlayerAvatarFrame | E_RedPointType.NewPlayerTitle;
}

/**
 * The numbers are part of the prefab's node names, such as tab_1 and list_1, so changing one here
 * means renaming nodes there.
 */
export enum E_LookTab {
  Head = 1,
  HeadFrame = 2,
  Title = 3,
}

/**
 * The Record type makes the compiler demand an entry for each tab, so a new member of E_LookTab
 * cannot be forgotten here.
 */
export const lookKinds: Readonly<Record<E_LookTab, LookKind>> = {
  [E_LookTab.Head]: {
    rows: () => CDHeardUnlock.dataMap.getValues(),
    // The default is usable without any unlock entry; for the others a value of 0 or less counts
    // as locked.
    isUsable: ({ settingsMgt }, id) => id === DEFAULT || settingsMgt.getAvatarUnlock(id) > 0,
    // "||" and not "??", so that a stored 0 also falls back to the default picture.
    worn: ({ playerInfo }) => playerInfo.headIcon || DEFAULT,
    picture: (id) => GameIconUtils.getPlayerHead(id),
    wear: (avatarId) => ask('settings/UpdateAvatar', { avatarId }),
    see: (id, time) => FrameTitleUtils.setAvatarSaveMap(id, time),
    badge: E_RedPointType.NewPlayerAvatar,
  },
  [E_LookTab.HeadFrame]: {
    rows: () => CDHeadFrameUnlock.dataMap.getValues(),
    isUsable: (player, id) => SDPlayer.isValidAvatarFrame(player, id),
    worn: (player) => SDPlayer.getUseAvatarFrame(player),
    picture: (id) => GameIconUtils.getPlayerHeadFrame(id),
    wear: (avatarFrameId) => ask('settings/UpdateAvatarFrame', { avatarFrameId }),
    see: (id, time) => FrameTitleUtils.setFrameSaveMap(id, time),
    badge: E_RedPointType.NewPlayerAvatarFrame,
  },
  [E_LookTab.Title]: {
    rows: () => CDTitleUnlock.dataMap.getValues(),
    isUsable: (player, id) => SDPlayer.isValidTitle(player, id),
    worn: (player) => SDPlayer.getUseTitle(player),
    picture: (id) => GameIconUtils.getPlayerTitle(id),
    wear: (titleId) => ask('settings/UpdateTitle', { titleId }),
    see: (id, time) => FrameTitleUtils.setTitleSaveMap(id, time),
    badge: E_RedPointType.NewPlayerTitle,
  },
};

/** The box holds the title's picture and the words for none. */
export function showTitle(box: SceneNode, titleId: number): void {
  // Both nodes are set at each call, as the same box is reused while titles are tried on: going
  // from title 5 to 1 must remove the picture and bring up the words.
  const isNone = titleId === DEFAULT;
  fill(box, { no_title: isNone, title_spr: isNone ? null : [GameIconUtils.getPlayerTitle(titleId), true] });
}
