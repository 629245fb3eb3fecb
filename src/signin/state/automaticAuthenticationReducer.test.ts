import { expect, it } from 'vitest';
import { automaticAuthenticationActions as actions } from './automaticAuthenticationActions';
import {
  automaticAuthenticationReducer,
  automaticAuthenticationStartState,
} from './automaticAuthenticationReducer';

it('a hand-over of a vehicle outlasts a sign-out, and ends when its status is cleared', () => {
  const asked = [
    actions.updateIsVehicleUsed(true),
    actions.updateVehicleAccessStatus('ACCESS_REQUESTED', { assetId: 'a-101' }),
    { type: 'LOGOUT' },
  ].reduce(automaticAuthenticationReducer, automaticAuthenticationStartState);
  expect(asked).toEqual({
    isVehicleUsed: true,
    vehicleAccessStatus: 'ACCESS_REQUESTED',
    automaticLinkVehicleData: { assetId: 'a-101' },
  });
  const ended = automaticAuthenticationReducer(asked, actions.updateVehicleAccessStatus());
  expect(ended).toEqual({ isVehicleUsed: true });
});
