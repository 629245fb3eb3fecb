import { expect, it } from 'vitest';
import { HttpResponse } from '@/core/bff/HttpResponse';
import { isRefusal } from './tokenAnswer';

const timeOut = 'Request to Webtask exceeded allowed execution time';

it.each([
  [true, 'a refresh token that holds no more', 403, { error: 'invalid_grant' }],
  [true, 'a driver who is blocked', 401, { error: 'unauthorized', error_description: 'user is blocked' }],
  [true, 'too many wrong passwords', 429, { error: 'too_many_attempts' }],
  [false, 'too many requests of all drivers', 429, { error: 'too_many_requests' }],
  [false, 'a provider that runs out of time', 429, { error: 'access_denied', error_description: timeOut }],
  [false, 'a provider with a fault', 500, { error: 'server_error' }],
  [false, 'the page of a gateway', 403, undefined],
  [false, 'a gateway that does not know the address', 404, { error: 'not_found' }],
  [false, 'a gateway that names the status', 403, { error: 'Forbidden', message: 'Access Denied' }],
  [false, 'a request that was too slow', 408, undefined],
])('only the provider itself refuses (%s): %s', (isRefused, _, status, body) => {
  expect(isRefusal(new HttpResponse(status, body))).toBe(isRefused);
});
