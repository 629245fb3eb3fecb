import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import type { AppStore } from '@/core/store/storeTypes';
import { type BffState, bffReducer } from '../state/bffReducer';

const someDriver = { [userTokenClaims.dovra]: { driverId: '12345' } };

/** A store with the part of the app's state that the client needs. `saved` is its last saved state. */
export function createBffStore(user: object = someDriver, saved?: BffState): AppStore {
  const others = {
    auth: { user },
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
