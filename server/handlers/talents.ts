/*
 * Raises the player's talent one step for its cost, counting the step for tasks unless a skill is
 * due; without a cost the highest level is reached.
 */
import { E_MsgCode, E_TaskType } from '../../src/shared/enums';
import { SDTalent } from '../../src/shared/server_data/SDTalent';
import { countDeed } from '../deeds';
import { spend } from '../goods';
import { serve } from '../serve';

serve('player/talent/TalentLevelUp', (player) => {
  const cost = SDTalent.getCost(player);
  if (!cost) return E_MsgCode.MaxLevel;
  const code = spend(player, cost.itemId, cost.itemNum);
  if (code) return code;
  if (!SDTalent.isSkillDue(player)) countDeed(player, E_TaskType.TalentLevelUpCount);
  SDTalent.advance(player);
  return E_MsgCode.Success;
});
