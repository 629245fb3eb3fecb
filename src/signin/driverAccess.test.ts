import { expect, it } from 'vitest';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import {
  featuresOf,
  hasFeature,
  isDovraOnlyDriver,
  isDriverIdNull,
  isQuillonOnlyDriver,
  organisationOf,
} from './driverAccess';
import { driverClaims } from './testing/driverClaims';

it('tells which platforms know a driver', () => {
  const withoutId = { [userTokenClaims.mymorvesta]: { userId: '1' }, [userTokenClaims.dovra]: {} };
  const kinds = [driverClaims.v1, driverClaims.v2, driverClaims.both, withoutId, {}, undefined];
  expect(kinds.map(isDovraOnlyDriver)).toEqual([true, false, false, true, false, false]);
  expect(kinds.map(isQuillonOnlyDriver)).toEqual([false, true, false, false, false, false]);
  expect(isDriverIdNull('v1', withoutId)).toBe(true);
  expect(isDriverIdNull('v1', driverClaims.v1)).toBe(false);
  expect(isDriverIdNull('v2', driverClaims.v2)).toBe(false);
  expect(isDriverIdNull('v2', { ...driverClaims.v2, isDriverIdNull: true })).toBe(true);
});

it('reads the granted features and the organisation', () => {
  const features = featuresOf(driverClaims.v2);
  expect(hasFeature(features, 'driver-app')).toBe(true);
  expect(hasFeature(features, 'driver-app', 2)).toBe(false);
  expect(hasFeature(featuresOf(driverClaims.v1), 'driver-app')).toBe(false);
  expect(organisationOf(driverClaims.v2)).toEqual({ id: 'org-1', name: 'Berg Transport' });
});
