/*
 * Hands a role the address of the chat and a new random token, after removing that role's older
 * ones; without a role it refuses.
 */
import { E_MsgCode } from '../../src/shared/enums';
import { CHAT } from '../ChatServer';
import { serve } from '../serve';

serve('im/SearchImServer', (_player, _request, { role, server, url }) => {
  if (!role) return E_MsgCode.TokenInvalid;
  // Only the last one opens the door.
  for (const [old, owner] of server.chat.tokens) if (owner === role) server.chat.tokens.delete(old);
  const token = crypto.randomUUID();
  server.chat.tokens.set(token, role);
  return { serverUrl: new URL(CHAT, url).href, token };
});
