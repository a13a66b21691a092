// Badges of looks of the mansion.
import { E_RedPointType as K } from '../../shared/enums';
import { SDPlayer } from '../../shared/server_data/SDPlayer';
import { addRedPointRules, hasNewLook } from '../utils/red_point/rules';
import { seenMarks } from '../utils/seenMarks';

// The rule combines the unlocked looks, the marks of those already seen and the check that a look
// is still valid for the player.
addRedPointRules({
  [K.MansionSkinCanReplace]: hasNewLook(
    ({ settingsMgt }) => settingsMgt.mansionSkinUnlock,
    seenMarks.mansionSkins,
    SDPlayer.isValidMansionSkin,
  ),
});
