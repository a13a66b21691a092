/*
 * Declares a single service that adds no request fields and replies with nothing.
 */
import { api, services } from '../../api/net/services';
import { serverRequest } from './base';

export const serviceProto = services({ 'server/SendVersionUpdateMsg': api(serverRequest({}), {}, 0) }, 1);
