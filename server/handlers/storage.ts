// The store of texts that the client keeps on the server.
import { E_MsgCode } from '../../src/shared/enums';
import { serve } from '../serve';

serve('other/GetStorage', (_player, { key }, { role }) => ({
  value: role && Object.hasOwn(role.storage, key) ? role.storage[key] : '',
}));

/** A client's keys end with its player. Beside them lie mails, friends, codes that were used and more, which are the server's. */
serve('other/SetStorage', ({ playerId }, { key, value }, { role }) => {
  if (!key.endsWith(playerId)) return E_MsgCode.ParamError;
  if (role) role.storage[key] = value;
  return E_MsgCode.Success;
});
