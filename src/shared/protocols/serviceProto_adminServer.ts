// Declares no service that this system calls.
import { services } from '../../api/net/services';

export const serviceProto = services({});
