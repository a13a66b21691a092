/*
 * Declares a single service, whose request adds no fields and whose reply is empty.
 */
import { api, services } from '../../api/net/services';
import { serverRequest } from './base';

export const serviceProto = services({ 'server/ActivityServerStatus': api(serverRequest({}), {}, 0) });
