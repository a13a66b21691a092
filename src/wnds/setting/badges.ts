// Badges of the player's picture, frame and title.
import type { HashMap } from '../../api/struct/HashMap';
import { E_Timer } from '../../api/timer/E_Timer';
import { ITimer } from '../../api/timer/ITimer';
import { CDHeadFrameUnlock, CDTitleUnlock } from '../../data/excel';
import type { Player } from '../../data/struct';
import { E_RedPointType as K } from '../../shared/enums';
import { FrameTitleUtils } from '../utils/FrameTitleUtils';
import { addRedPointRules, oneOrAny } from '../utils/red_point/rules';

/** Everybody has the first of each kind from the first day. */
const FIRST = 1;

/** The player has it and never looked at it; or lost it after a while, and has it once more. */
const decoration = (
  unlocked: (player: Player) => HashMap<number, number>,
  table: { getData(id: number): { readonly continueTime: number } | null },
  seen: HashMap<number, number>,
) =>
  oneOrAny(
    (player) => unlocked(player).getKeys(),
    (player, id) => {
      const row = table.getData(id);
      const since = unlocked(player).get(id) ?? 0;
      const seenAt = seen.get(id);
      if (!row || id === FIRST || since <= 0) return false;
      const lasts = row.continueTime * E_Timer.Minute;
      if (lasts > 0 && ITimer.getServerTime() > since + lasts) return false;
      return seenAt === null || (lasts > 0 && seenAt + lasts < since);
    },
  );

/** The first avatar counts as seen as soon as somebody asks. */
function isNewAvatar({ settingsMgt }: Player, id: number): boolean {
  if (settingsMgt.getAvatarUnlock(id) <= 0 || FrameTitleUtils.avatarSaveMap.get(id) !== null) return false;
  if (id === FIRST) FrameTitleUtils.setAvatarSaveMap(id, ITimer.getServerTime());
  return id !== FIRST;
}

addRedPointRules({
  [K.NewPlayerAvatar]: oneOrAny(({ settingsMgt }) => settingsMgt.getAvatarUnlockKeys(), isNewAvatar),
  [K.NewPlayerAvatarFrame]: decoration(({ settingsMgt }) => settingsMgt.avatarFrameUnlock, CDHeadFrameUnlock, FrameTitleUtils.frameSaveMap),
  [K.NewPlayerTitle]: decoration(({ settingsMgt }) => settingsMgt.titleUnlock, CDTitleUnlock, FrameTitleUtils.titleSaveMap),
});
