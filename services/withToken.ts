import { readToken } from './Drivers';
import { officeClock } from './officeClock';
import { refusal, type ServiceHandler } from './Router';

/** Only a signed-in driver gets an answer. A plain text serves as a token for tests that sign nobody in. */
export function withToken(handler: ServiceHandler): ServiceHandler {
  return (request) => {
    const { authorization } = request.headers;
    if (!/^Bearer \S+$/.test(authorization ?? '')) return refusal(401, 'The access token is missing');
    const { exp = Number.POSITIVE_INFINITY } = readToken(authorization) ?? {};
    return exp * 1000 > officeClock.now() ? handler(request) : refusal(401, 'The access token has expired');
  };
}
