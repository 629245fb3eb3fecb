import { refusal, type ServiceHandler } from './Router';

/** Only a signed-in driver gets an answer. Any token counts until drivers can sign in here. */
export function withToken(handler: ServiceHandler): ServiceHandler {
  return (request) =>
    /^Bearer \S+$/.test(request.headers.authorization ?? '')
      ? handler(request)
      : refusal(401, 'The access token is missing');
}
