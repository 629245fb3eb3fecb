import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import type { AppStore } from '@/core/store/storeTypes';
import type { DriverId } from '../driverIdOf';
import { type BffState, bffReducer } from '../state/bffReducer';

/** A store with the part of the app's state that the client needs. `saved` is its last saved state. */
export function createBffStore(driverId: DriverId = '12345', saved?: BffState): AppStore {
  const others = {
    auth: { user: { [userTokenClaims.dovra]: { driverId } } },
    config: {},
    language: { language: 'nl' },
  };
  return configureStore({
    reducer: (state: { bffReducer?: BffState } = { bffReducer: saved }, action: UnknownAction) => ({
      ...others,
      bffReducer: bffReducer(state.bffReducer, action),
    }),
    middleware: (getDefaults) => getDefaults({ immutableCheck: false, serializableCheck: false }),
  }) as unknown as AppStore;
}
