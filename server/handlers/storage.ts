// The store of texts that the client keeps on the server.
import { E_MsgCode } from '../../src/shared/enums';
import { serve } from '../serve';

/** Characters of all that a client may keep here, its keys included. */
const ROOM = 1 << 18;

serve('other/GetStorage', (_player, { key }, { role }) => ({
  value: role && Object.hasOwn(role.storage, key) ? role.storage[key] : '',
}));

/** A client's keys end with its player. Beside them lie mails, friends, codes that were used and more, which are the server's. */
serve('other/SetStorage', ({ playerId }, { key, value }, { role }) => {
  if (!role || !key.endsWith(playerId)) return E_MsgCode.ParamError;
  const others = Object.entries(role.storage).filter(([one]) => one !== key && one.endsWith(playerId));
  if ([...others, [key, value]].join('').length > ROOM) return E_MsgCode.CountFull;
  role.storage[key] = value;
  return E_MsgCode.Success;
});
