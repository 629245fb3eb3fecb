import { expect, it } from 'vitest';
import { normalizeCredentials } from './normalizeCredentials';

const toToken = (claims: object) => `a.${btoa(JSON.stringify(claims))}.x`;
const now = Math.floor(Date.now() / 1000);

it.each([
  ['is right', { iat: now, exp: now + 7200 }, 7200],
  ['is an hour behind', { iat: now + 3600, exp: now + 10_800 }, 7200],
  ['is an hour ahead', { iat: now - 3600, exp: now + 3600 }, 7200],
  ['cannot be compared', { exp: now + 7200 }, 7200],
])('a token is valid for its whole lifetime on a device whose clock %s', (_, claims, lifetime) => {
  const { accessTokenExp = 0 } = normalizeCredentials(
    { accessToken: toToken(claims), idToken: toToken({}) },
    false,
  );
  expect(accessTokenExp - now).toBeGreaterThan(lifetime - 1);
  expect(accessTokenExp - now).toBeLessThan(lifetime + 60);
});

it('a driver whose provider writes his family name as null has none', () => {
  const idToken = toToken({ sub: 'anna', given_name: 'Anna', family_name: null, name: null });
  const { user } = normalizeCredentials({ accessToken: toToken({}), idToken }, false);
  expect(user).toEqual({ sub: 'anna', given_name: 'Anna' });
});
