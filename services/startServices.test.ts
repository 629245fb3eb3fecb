/*
 * Tests what the routes have in common: access from other origins, refusals, the switches that
 * disturb answers, and how the planning settles a status. One set of services runs for the whole
 * file and is reset before each test, so that rules and arrived requests do not carry over. Some
 * tests set the switches over HTTP and others directly on `services.switches`; both reach the same
 * running services.
 */
import { gzipSync } from 'node:zlib';
import { afterAll, beforeAll, beforeEach, describe, expect, it } from 'vitest';
import type { SentPlanningItem } from '@/planning/data/PlanningMessage';
import { type RunningServices, startServices } from './startServices';

let services: RunningServices;

beforeAll(async () => {
  services = await startServices();
});
beforeEach(() => services.switches.reset());
afterAll(() => services.stop());

const signedIn = { Authorization: 'Bearer abc', 'Content-Type': 'application/json' };

function ask(path: string, options?: RequestInit): Promise<Response> {
  return fetch(`${services.url}${path}`, options);
}

function post(path: string, body: unknown, headers: Record<string, string> = signedIn): Promise<Response> {
  return ask(path, { method: 'POST', headers, body: JSON.stringify(body) });
}

describe('the services', () => {
  it('let a page of another port ask with a token', async () => {
    // A browser sends its preflight without the token, so this request has none either and must
    // still succeed.
    const preflight = await ask('/v1/drivers/me/settings', {
      method: 'OPTIONS',
      headers: { 'Access-Control-Request-Headers': 'authorization,accept-language' },
    });
    expect(preflight.status).toBe(204);
    expect(preflight.headers.get('access-control-allow-headers')).toBe('authorization,accept-language');
    expect((await ask('/status')).headers.get('access-control-allow-origin')).toBe('*');
  });

  it('refuse what is missing, unknown or broken', async () => {
    const logFile = { vehicleId: '12', feature: 'F_PLYX', file: gzipSync('one\ntwo\n').toString('base64') };
    const statuses = await Promise.all([
      ask('/nowhere'),
      ask('/v1/drivers/me/settings?vehicleId=12'),
      ask('/v1/drivers/me/settings?vehicleId=99', { headers: signedIn }),
      post('/v1/device/logfile', { ...logFile, file: 'no gzip' }),
      post('/v1/device/logfile', undefined),
      post('/v1/device/logfile', logFile),
    ]);
    // In the order asked: unknown path, no token, unknown vehicle, a file that is not gzip, no
    // body, and a good file. `JSON.stringify(undefined)` yields no text, so the fifth request
    // really is sent without a body.
    expect(statuses.map(({ status }) => status)).toEqual([404, 401, 404, 400, 400, 200]);
    // The line break at the end of the text does not count as a third line.
    expect(await statuses[5]?.json()).toEqual({ lines: 2 });
  });
});

describe('the switches for tests', () => {
  it('fail as often as asked, then answer normally', async () => {
    await post('/test/answers', { path: '/status', status: 503, body: { message: 'Later' }, times: 2 });
    const statuses: number[] = [];
    // Asked one after another, because each request has to use up one of the two failures before
    // the next is sent.
    for (let time = 0; time < 3; time++) statuses.push((await ask('/status')).status);
    expect(statuses).toEqual([503, 503, 200]);
  });

  it('break off before or after a request is taken, and tell which', async () => {
    // The rules apply in the order they were added: the first report meets `before`, the second
    // `after`, and the request for `/status` finds both used up.
    services.switches.answerWith({ hangUp: 'before', times: 1 });
    services.switches.answerWith({ hangUp: 'after', times: 1 });
    await expect(post('/v1/drivers/me/sensorsData', { vehicleId: '1', sensorData: {} })).rejects.toThrow();
    await expect(post('/v1/drivers/me/sensorsData', { vehicleId: '2', sensorData: {} })).rejects.toThrow();
    expect((await ask('/status')).status).toBe(200);
    const arrived = await (await ask('/test/arrived')).json();
    // The second report has status 200 although its sender got no answer. Arrays must match in
    // length, so the request for `/test/arrived` is not in its own list.
    expect(arrived).toMatchObject([
      { method: 'POST', body: { vehicleId: '1' }, answered: false },
      { method: 'POST', body: { vehicleId: '2' }, status: 200, answered: false },
      { method: 'GET', url: '/status', status: 200, answered: true },
    ]);
    // `toMatchObject` overlooks extra fields, so the missing status of the first report needs a
    // check of its own.
    expect(arrived[0]).not.toHaveProperty('status');
  });

  it('make an answer late', async () => {
    services.switches.answerWith({ delay: 80 });
    const start = performance.now();
    await ask('/status');
    // The margin below 80 allows for a timer that fires slightly early.
    expect(performance.now() - start).toBeGreaterThan(75);
  });

  it('publish to a vehicle', async () => {
    // Published before anyone subscribes, so the message has to be kept until the request below
    // asks for it.
    await post('/test/push', { vehicleId: 12, message: { Type: 'Settings' } });
    const heard = await ask('/v2/subscribe/key/veh-12-a,veh-12-b/0?tt=1');
    expect(await heard.json()).toMatchObject({ m: [{ d: { Type: 'Settings' } }] });
  });
});

describe('the planning', () => {
  // Neither the last nor the highest report simply wins: 4 after 6 leaves 6, but 0 after 4 gives
  // 0, and 9 stays whatever follows it here.
  it.each([
    { reported: [4, 6], status: 6 },
    { reported: [4, 0], status: 0 },
    { reported: [6, 4], status: 6 },
    { reported: [9, 4, 6], status: 9 },
  ])('a place of which drivers report $reported has status $status', ({ reported, status }) => {
    // The test reads the status from this same object afterwards, so it relies on `plan` keeping
    // the object and not a copy.
    const place = { PlanningId: 50, Status: 0 } as SentPlanningItem;
    services.planning.plan(12, { Trips: [], Places: [place], Jobs: [], Products: [] });
    for (const one of reported) services.planning.takeStatus(12, 50, one);
    expect(place.Status).toBe(status);
  });
});
