import { describe, expect, it } from 'vitest';
import { linkVehicleActions as actions } from './linkVehicleActions';
import { linkVehicleReducer, linkVehicleStartState } from './linkVehicleReducer';

const truck = { assetId: 'a-101', licensePlate: 'AB-101' };
const van = { assetId: 'a-102' };

describe('the vehicle link', () => {
  it('tells a vehicle that is asked for from one that is gone', () => {
    const linked = linkVehicleReducer(linkVehicleStartState, actions.updateVehicleData(truck));
    const asking = linkVehicleReducer(linked, actions.setInProgressAlert({ vehicleData: van }));
    expect(asking).toMatchObject({ selectedVehicle: '', inProgressAlert: { vehicleData: van } });

    const cleared = linkVehicleReducer(asking, actions.updateVehicleData(''));
    expect(cleared).toMatchObject({ selectedVehicle: '', inProgressAlert: { vehicleData: van } });
    const unlinked = linkVehicleReducer(asking, actions.updateVehicleData());
    expect(unlinked).toMatchObject({ selectedVehicle: null, inProgressAlert: { vehicleData: undefined } });

    expect(linkVehicleReducer(linked, actions.setInProgressAlert({})).selectedVehicle).toEqual(truck);
  });

  it('starts anew after a sign-out', () => {
    const used = [
      actions.updateVehicleData(truck),
      actions.updateLoaderState(true),
      actions.updateConnectionErrAlert(true),
      actions.setLastDriverStatus({ assetId: 'a-101' }),
      actions.setRecentDriverStatus({ timeStamp: 5 }),
    ].reduce(linkVehicleReducer, linkVehicleStartState);
    expect(used).toMatchObject({
      loaderVisible: true,
      errorAlertVisible: true,
      lastDriverStatus: { assetId: 'a-101' },
      recentDriverStatus: { timeStamp: 5 },
    });
    expect(linkVehicleReducer(used, { type: 'LOGOUT' })).toEqual(linkVehicleStartState);
  });
});
