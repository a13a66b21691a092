// The store of texts that the client keeps on the server.
import { E_MsgCode } from '../../src/shared/enums';
import { KEY } from '../guild';
import { bodyKey } from '../mails';
import { serve } from '../serve';

/** Beside the client's texts lie mails and the guild. */
const isServersOwn = (key: string): boolean => key === KEY || key.startsWith(bodyKey(''));

serve('other/GetStorage', (_player, { key }, { role }) => ({
  value: role && Object.hasOwn(role.storage, key) ? role.storage[key] : '',
}));
serve('other/SetStorage', (_player, { key, value }, { role }) => {
  if (isServersOwn(key)) return E_MsgCode.ParamError;
  if (role) role.storage[key] = value;
  return E_MsgCode.Success;
});
