import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import type { ReactNode } from 'react';
import { bindStore } from '@/core/store/boundStore';
import { rootReducer } from '@/core/store/rootReducer';
import type { AppStore } from '@/core/store/storeTypes';
import { renderInApp } from './renderInApp';

/** Shows a page in an app of its own, after those actions, and tells every action from then on. */
export function renderPage(page: ReactNode, ...past: UnknownAction[]) {
  const actions: UnknownAction[] = [];
  const reducer: typeof rootReducer = (state, action) => {
    actions.push(action);
    return rootReducer(state, action);
  };
  const store = configureStore({
    reducer,
    middleware: (getDefaultMiddleware) =>
      getDefaultMiddleware({ serializableCheck: false, immutableCheck: false, actionCreatorCheck: false }),
  }) as unknown as AppStore;
  bindStore(store);
  for (const action of past) store.dispatch(action);
  actions.length = 0;
  return { ...renderInApp(store, page), store, actions };
}

export const tablet = { type: 'SET_DEVICE_TYPE', deviceType: 'tablet' };
export const phone = { type: 'SET_DEVICE_TYPE', deviceType: 'phone' };
