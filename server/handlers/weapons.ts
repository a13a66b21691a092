// The player's weapons.
import { E_MsgCode } from '../../src/shared/enums';
import { CEWeaponLevel } from '../../src/shared/excel_extend/weapon';
import { SDRes } from '../../src/shared/server_data/SDRes';
import { serve } from '../serve';

serve('player/weapon/ResetWeapon', (player, { weaponId }) => {
  const weapon = player.weaponMgr.getWeapon(weaponId);
  if (!weapon) return E_MsgCode.DataNotFound;
  if (weapon.level <= 1) return E_MsgCode.ConditionNotMet;
  const refund = CEWeaponLevel.weaponLevelTotalRes.get(weaponId)?.get(weapon.level);
  for (const id of refund?.getKeys() ?? []) player.putRes(id, SDRes.getResNum(player, id) + (refund?.get(id) ?? 0));
  weapon.level = 1;
  return E_MsgCode.Success;
});
