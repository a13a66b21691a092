// The store of texts that the client keeps on the server.
import { E_MsgCode } from '../../src/shared/enums';
import { serve } from '../serve';

serve('other/GetStorage', (_player, { key }, { role }) => ({ value: role?.storage[key] ?? '' }));
serve('other/SetStorage', (_player, { key, value }, { role }) => {
  if (role) role.storage[key] = value;
  return E_MsgCode.Success;
});
