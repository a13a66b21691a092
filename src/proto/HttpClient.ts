// The login server's client, there for the whole run.
import { HttpRpcClient } from '../api/net/HttpRpcClient';
import { serviceProto } from '../shared/protocols/serviceProto_loginServer';

export const httpClient = new HttpRpcClient(serviceProto);
