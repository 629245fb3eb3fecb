/*
 * Tests accounts, tokens, vehicle links, activities and the asset list by HTTP against services
 * that run for the whole file. The tests change shared state, such as passwords, features and the
 * token lifetime, and count on the reset before each one to undo it. Nearly all requests go
 * through `post`, and `signIn` builds on it to get the tokens that later requests carry.
 */
import { afterAll, beforeAll, beforeEach, expect, it } from 'vitest';
import { activities } from './activities/activityData';
import { readToken } from './Drivers';
import { type RunningServices, startServices } from './startServices';

let services: RunningServices;
beforeAll(async () => {
  services = await startServices();
});
beforeEach(() => services.switches.reset());
afterAll(() => services.stop());

/**
 * Reads status and body together. The default token `none` is enough for the requests that pass no
 * other, such as those to `/test/tokens` and `/v2/api/assets/`.
 */
async function post(path: string, body: object, token = 'none', method = 'POST') {
  const answer = await fetch(`${services.url}${path}`, {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
    body: JSON.stringify(body),
  });
  // A 204 answer, as from `/test/tokens`, has no text, and `JSON.parse` would throw on it.
  const text = await answer.text();
  return { status: answer.status, body: text ? JSON.parse(text) : undefined };
}

const signIn = (name: string, password: string, realm = 'UM-quillon', clientId = 'corvanta-local') =>
  post('/oauth/token', { username: `${name}@corvanta.test`, password, realm, client_id: clientId });

it('signs each driver in where the account is', async () => {
  const tries = await Promise.all([
    signIn('anna', 'Trucks-2024'),
    signIn('anna', 'Trucks-2024', 'MyMorvestaUserSync'),
    signIn('ben', 'Trailers-2024'),
    signIn('ben', 'wrong'),
    signIn('carla', 'Tankers-2024', 'MyMorvestaUserSync'),
  ]);
  // `Promise.all` keeps the order of the requests, whichever is answered first. Anna's password is
  // refused in the default realm and accepted in the other, so the realm counts as well as the
  // password.
  expect(tries.map(({ status }) => status)).toEqual([403, 200, 200, 403, 200]);
  expect(tries[3].body).toEqual({ error: 'invalid_grant', error_description: 'Wrong email or password.' });
});

it('renews tokens once a refresh token, and refuses those that have run out', async () => {
  // With a lifetime of -1 second the token has run out when it is issued, so the test need not
  // wait.
  await post('/test/tokens', { lifetime: -1 });
  const expired = (await signIn('ben', 'Trailers-2024')).body;
  expect((await post('/v2/api/driverStatus/', {}, expired.access_token)).status).toBe(401);

  // Has to come before the renewal, or the renewed access token would have run out as well.
  await post('/test/tokens', { lifetime: 60 });
  const renewal = { grant_type: 'refresh_token', refresh_token: expired.refresh_token };
  const renewed = await post('/oauth/token', renewal);
  expect((await post('/v2/api/driverStatus/', {}, renewed.body.access_token)).status).toBe(200);
  // The refresh token has been used by now, so the same request that succeeded above is refused.
  expect((await post('/oauth/token', renewal)).status).toBe(403);
});

it('shows in new claims that a driver may not use the app any more', async () => {
  await post('/test/driver', { username: 'ben@corvanta.test', features: [] });
  const { body } = await signIn('ben', 'Trailers-2024');
  // `toMatchObject` compares the length of arrays, so `[]` matches only an empty list of features.
  expect(readToken(body.id_token)).toMatchObject({ 'https://quillon.example/feat': [] });
});

it('takes a new password from the driver whose account it is', async () => {
  const { body } = await signIn('dirk', 'Welcome-2024', 'MyMorvestaUserSync', 'local-um0');
  // Both changes carry Dirk's token; only the user in the path differs, and that decides between
  // 401 and 200.
  const change = (user: string) =>
    post(`/um/users/${user}@corvanta.test/`, { password: 'Unloading-1!' }, body.access_token, 'PUT');
  expect((await change('anna')).status).toBe(401);
  expect((await change('dirk')).status).toBe(200);
  // Signing in again shows that the new password is in force and was not merely acknowledged.
  expect((await signIn('dirk', 'Unloading-1!', 'MyMorvestaUserSync')).status).toBe(200);
});

it('hands a vehicle of the fleet from one driver to the next', async () => {
  const ben = (await signIn('ben', 'Trailers-2024')).body.access_token;
  const carla = (await signIn('carla', 'Tankers-2024')).body.access_token;
  const link = (assetId: string, token: string) => post('/v2/api/action/link', { assetId }, token);
  const statusOf = async (token: string) => (await post('/v2/api/driverStatus/', {}, token)).body;

  expect(await statusOf(ben)).toEqual({ linkMethod: 'default' });
  expect((await link('a-102', ben)).body).toMatchObject({ assetId: 'a-102', linkEvent: { method: 0 } });
  expect(await statusOf(ben)).toMatchObject({ linkMethod: 'mobile', assetDetail: { inUse: true } });
  // Ben still holds `a-102`, and the link to a second vehicle is refused.
  expect((await link('a-103', ben)).status).toBe(409);

  // Carla's link takes the vehicle over although Ben has not unlinked it. His status is then
  // empty, not the `default` he started with.
  await link('a-102', carla);
  expect(await statusOf(ben)).toEqual({});
});

it('takes an activity that arrives after its driver has given the vehicle back, and none from later', async () => {
  const ben = (await signIn('ben', 'Trailers-2024')).body.access_token;
  await post('/v2/api/action/link', { assetId: 'a-102' }, ben);
  const start = (time: number) => {
    const activity = { activityDefinitionId: activities.definitions[0]?.activityDefinitionId };
    return post(
      '/v1/assets/a-102/activities',
      { ...activity, registeredOn: new Date(time).toISOString() },
      ben,
    );
  };
  // The same moment is reported before and after the unlinking, which shows that `registeredOn`
  // counts and not the time of arrival. A minute ahead lies after the unlinking, hence the 409.
  const loading = Date.now();
  expect((await start(loading)).status).toBe(200);
  await post('/v2/api/action/unlink', { assetId: 'a-102' }, ben);
  expect((await start(loading)).status).toBe(200);
  expect((await start(Date.now() + 60_000)).status).toBe(409);
});

it('gives 500 vehicles page by page and finds one by a part of its plate', async () => {
  const seen = new Set<string>();
  let offset: number | undefined = 0;
  // The last page has no `nextOffset`, which reads as `undefined` and ends the loop; `null` would
  // not. The set counts distinct ids, so a vehicle sent twice cannot hide one that was left out.
  while (offset !== undefined) {
    const { body } = await post(`/v2/api/assets/${offset}`, {});
    for (const { assetId } of body.assets) seen.add(assetId);
    offset = body.metadata.pagination.nextOffset;
  }
  expect(seen.size).toBe(500);

  // Uses `fetch` directly because `post` sends a body, which a GET request cannot have. The
  // lower-case `cd-1` has to find `CD-102`.
  const found = await fetch(`${services.url}/v2/api/searchAssets/?offset=0&licensePlate=cd-1`, {
    headers: { Authorization: 'Bearer none' },
  });
  expect((await found.json()).assets[0]).toMatchObject({ assetId: 'a-102', licensePlate: 'CD-102' });
});
