import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import type { AppStore } from '@/core/store/storeTypes';
import { type BffState, bffReducer } from '../state/bffReducer';

/** What the client needs of the app's state, with driver 12345 signed in. */
export function createBffStore(): AppStore {
  const others = {
    auth: { user: { [userTokenClaims.dovra]: { driverId: '12345' } } },
    config: {},
    language: { language: 'nl' },
  };
  return configureStore({
    reducer: (state: { bffReducer?: BffState } = {}, action: UnknownAction) => ({
      ...others,
      bffReducer: bffReducer(state.bffReducer, action),
    }),
  }) as unknown as AppStore;
}
