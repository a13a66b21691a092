// What the servers' calls among each other have in common.
import { secret, text } from '../../api/net/kinds';
import { type Fields, record } from '../../api/net/record';

const RpcBaseRequest = record({ token: secret(text) });

/** A request between servers: who sends it proves itself first. */
export const serverRequest = <const F extends Fields>(fields: F) => record(fields, RpcBaseRequest);
