// Developers' commands: they put a player into states that would take days to reach.
import { ITimer } from '../../src/api/timer/ITimer';
import {
  CDCustomer,
  CDHeroBase,
  CDItemType,
  CDMainQuest,
  CDPlayerProperty,
  CDPlayerWeapon,
  CDUnlockFeature,
  CDVenue,
} from '../../src/data/excel';
import { CustomerType, type Player, TaskInfo, Venue } from '../../src/data/struct';
import { E_GmCmd, E_MsgCode, E_RewardType } from '../../src/shared/enums';
import { grant, grantItems } from '../goods';
import { sendMail } from '../mails';
import type { Role } from '../Roles';
import { serve } from '../serve';
import { openVenue } from './halls';
import { sendMessage } from './messages';

/**
 * Runs the developer commands that a client sends as a number and a list of words. The handler at
 * the end checks the words, turns them into numbers and looks the command up in COMMANDS, whose
 * entry tests its ids against the tables before it changes the player. A boolean from the entry
 * becomes Success or ParamError; any other outcome, such as that of grant, goes back to the client
 * as it is.
 */
const { Success, ParamError, NoPermission } = E_MsgCode;

/** False: what the numbers name does not exist. */
type Command = (player: Player, numbers: number[], role: Role) => ReturnType<typeof grant> | boolean;

export const COMMANDS: Partial<Record<number, Command>> = {
  [E_GmCmd.AddRes]: (player, [id, count = 1]) => !!CDItemType.getData(id) && grantItems(player, [id], [count]),
  [E_GmCmd.UnlockHero]: (player, [id]) => !!CDHeroBase.getData(id) && grant(player, [E_RewardType.Hero], [id], [1]),
  [E_GmCmd.UnlockWeapon]: (player, [id]) => !!CDPlayerWeapon.getData(id) && grant(player, [E_RewardType.Weapon], [id], [1]),
  [E_GmCmd.SendMessage]: (player, [senderType, senderId, messageType]) => sendMessage(player, senderType, senderId, messageType),

  [E_GmCmd.AddProperty](player, [id, count = 1]) {
    if (!CDPlayerProperty.getData(id)) return false;
    // Words from the handler hold digits only, so count cannot be negative here: the command
    // raises a property but cannot lower it.
    player.putProperty(id, player.getProperty(id) + count);
    return true;
  },

  [E_GmCmd.UnlockVenue](player, [id]) {
    if (!id || !CDVenue.getData(id)) return false;
    // A venue the player already has is kept, and only one without an unlockTime is opened.
    const venue = player.business.getVenue(id) ?? Venue.create({ id, buildingTime: ITimer.getServerTime() });
    if (!player.business.getVenue(id)) player.business.putVenue(id, venue);
    if (!venue.unlockTime) openVenue(player, venue);
    return true;
  },

  [E_GmCmd.UnlockCustomer]({ business: { customerMgr } }, [id]) {
    if (!CDCustomer.getData(id)) return false;
    if (!customerMgr.getTypeInfo(id)) customerMgr.putTypeInfo(id, CustomerType.create({ id }));
    return true;
  },

  [E_GmCmd.SetCustomerFavorability]({ business }, [id, favorability = 0]) {
    const known = business.customerMgr.getTypeInfo(id);
    if (known) known.favorability = favorability;
    return !!known;
  },

  /** With an item and its count for each attachment. */
  [E_GmCmd.SendMail](_player, numbers, role) {
    // Numbers are read in pairs, and a last id without a count gets 1: 101, 5, 102 gives five of
    // 101 and one of 102. No numbers at all make a mail without attachments.
    const attachments = numbers.flatMap((id, i) => (i % 2 ? [] : [[E_RewardType.Res, id, numbers[i + 1] ?? 1] as const]));
    if (!attachments.every(([, id]) => CDItemType.getData(id))) return false;
    sendMail(role, '测试邮件', '这是一封测试邮件。', attachments);
    return true;
  },

  /** All of them when none is named. */
  [E_GmCmd.UnlockFeature]({ guideMgr }, features) {
    // All ids are tested before the first is written, so one wrong id leaves the player unchanged.
    if (!features.every((id) => CDUnlockFeature.getData(id))) return false;
    for (const id of features.length ? features : CDUnlockFeature.dataMap.getKeys())
      if (!guideMgr.getFeatureUnlockLog(id)) guideMgr.putFeatureUnlockLog(id, ITimer.getServerTime());
    return true;
  },

  /** On to the quest that is named, or to the next one. */
  [E_GmCmd.SkipMainTask]({ taskMgr }, [taskId = CDMainQuest.getData(taskMgr.getMainTaskKeys()[0])?.nextQuestId ?? 0]) {
    if (!CDMainQuest.getData(taskId)) return false;
    // The old quest goes first, or it would stay in the map beside the new one.
    taskMgr.clearMainTaskMap(true);
    taskMgr.putMainTask(taskId, TaskInfo.create({ taskId }));
    return true;
  },

  [E_GmCmd.AddAdCount]({ adMgr }, [count = 1]) {
    adMgr.freeAdCount += count;
    return true;
  },
};

serve('gm_cmd/GmCmd', (player, { cmd, argArr }, { role }) => {
  if (!role) return NoPermission;
  // Nine digits at most keep each number below the limit of a signed 32-bit integer. Empty words
  // pass here and are dropped below, so later ones move up: an empty word and 5 become just 5,
  // while a written 0 stays.
  if (!argArr.every((word) => /^\d{0,9}$/.test(word))) return ParamError;
  const outcome = COMMANDS[cmd]?.(player, argArr.filter(Boolean).map(Number), role) ?? false;
  if (typeof outcome !== 'boolean') return outcome;
  return outcome ? Success : ParamError;
});
