// Badges of the time treasure.
import { CDEquipPoint } from '../../../data/excel';
import { E_CardPoolType, E_RedPointType as K } from '../../../shared/enums';
import { isActiveTaskDone } from '../../draw_card/badges';
import { ButtonActiveUtils } from '../../utils/ButtonActiveUtils';
import { RedPointUtils } from '../../utils/RedPointUtils';
import { addRedPointRules } from '../../utils/red_point/rules';
import { seenMarks } from '../../utils/seenMarks';

const { HeroEquip } = E_CardPoolType;

addRedPointRules({
  [K.TimeTreasureTaskReward]: (player) => ButtonActiveUtils.TimeTreasureState() && isActiveTaskDone(player, HeroEquip),
  [K.TimeTreasureAchieveReward](player) {
    // The reward log is read from this record, so without one there is nothing to claim and the
    // badge stays off.
    const info = player.luckDrawMgr.getLuckDrawInfo(HeroEquip);
    if (!info || !ButtonActiveUtils.TimeTreasureState()) return false;
    const rows = CDEquipPoint.dataMap.getValues();
    // One row is enough: its points must be reached and its logged number must be 0 or less. With
    // a count of 50, a row of 50 points qualifies and one of 60 does not.
    return rows.some(({ id, point }) => point <= RedPointUtils.timeTreasureCount && info.getServerAchievementRewardLog(id) <= 0);
  },
  [K.TimeTreasureDailyRed]: () => ButtonActiveUtils.TimeTreasureState() && !seenMarks.timeTreasure.isResting,
});
