import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { BffMessage } from './BffMessage';
import { HttpClient } from './HttpClient';
import type { HttpAction } from './HttpResponse';
import { HttpResponse, responseError } from './HttpResponse';
import { type Backend, type ForeignAnswer, startBackend } from './testing/startBackend';

let backend: Backend;

beforeEach(async () => {
  backend = await startBackend();
});
afterEach(() => backend.stop());

const errorBody = responseError('Unknown plate', [{ message: 'Too long', field: 'plate', type: 'length' }]);

test.each<[answer: ForeignAnswer, message?: string]>([
  [{ status: 204 }],
  [{ status: 502 }, 'Bad Gateway'],
  [{ status: 504 }, 'Gateway timeout'],
  [{ status: 403 }, 'Forbidden'],
  [{ status: 401 }, 'Unknown error to the client'],
  [{ status: 400, text: JSON.stringify(errorBody) }, 'Unknown plate'],
  [{ status: 500, text: '""' }, 'Unknown error to the client'],
])('an answer of %j says %j', async (answer, message) => {
  backend.answer = () => answer;
  const { statusCode, json } = await new HttpClient().get(`${backend.address}/plates`);

  expect(statusCode).toBe(answer.status);
  if (message === undefined) expect(json).toBeUndefined();
  else expect(json).toMatchObject({ message, errors: [{ message: expect.any(String) }] });
});

test('a successful answer keeps its body, even an empty one', () => {
  expect(new HttpResponse(200, 0).json).toBe(0);
  expect(new HttpResponse(200, { km: 3 }).json).toEqual({ km: 3 });
});

test('a request is repeated as long as its rule asks for that, and then its last answer counts', async () => {
  backend.answer = () => (backend.arrived.length < 3 ? undefined : 429);
  const retryOn = vi.fn((attempt: number) => attempt < 3);
  const retryDelay = vi.fn(() => 1);
  const response = await new HttpClient().put(backend.address, { method: 'GET', retryOn, retryDelay });

  expect(response.statusCode).toBe(429);
  expect(backend.arrived.map(({ method }) => method)).toEqual(['PUT', 'PUT', 'PUT', 'PUT']);
  expect(retryOn.mock.calls.map(([attempt]) => attempt)).toEqual([0, 1, 2, 3]);
  expect(retryDelay).toHaveBeenCalledTimes(3);
});

test('a request without an answer rejects with a text', async () => {
  backend.answer = () => undefined;
  await expect(new HttpClient().get(backend.address)).rejects.toBe('fetch failed');

  backend.answer = () => new Promise(() => {});
  await expect(new HttpClient().get(backend.address, { timeLimit: 20 })).rejects.toBe(
    'No answer within 20 ms',
  );
});

test.each<[HttpAction, string | undefined]>([
  ['POST', '{"km":3}'],
  ['PUT', '{"km":3}'],
  ['PATCH', '{"km":3}'],
  ['GET', undefined],
  ['DELETE', undefined],
])('a %s message carries the body %s', (action, body) => {
  const headers = { 'Content-Type': 'text/plain', 'accept-language': 'nl' };
  const message = new BffMessage('/trips', '{"km":3}', 'TRIP', undefined, action, 1, headers);
  message.token = 'token';

  expect(message.getMessageOptions({ timeLimit: 5 })).toEqual({
    timeLimit: 5,
    method: action,
    headers: { 'Content-Type': 'text/plain', Authorization: 'Bearer token', 'accept-language': 'nl' },
    ...(body && { body }),
    route: '/trips',
  });
});
