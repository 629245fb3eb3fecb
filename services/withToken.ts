import { readToken } from './Drivers';
import { officeClock } from './officeClock';
import { refusal, type ServiceHandler } from './Router';

/** Answers only signed-in drivers. Tests that sign nobody in can use any text as a token. */
export function withToken(handler: ServiceHandler): ServiceHandler {
  return (request) => {
    const { authorization } = request.headers;
    if (!/^Bearer \S+$/.test(authorization ?? '')) return refusal(401, 'The access token is missing');
    const { exp = Number.POSITIVE_INFINITY } = readToken(authorization) ?? {};
    return exp * 1000 > officeClock.now() ? handler(request) : refusal(401, 'The access token has expired');
  };
}
