import type { UnknownAction } from '@reduxjs/toolkit';
import type { ReactNode } from 'react';
import { recordActions } from '@/core/store/testing/recordActions';
import { resetStore } from '@/core/store/testing/resetStore';
import { renderInApp } from './renderInApp';

/** Shows a page in an app that has just started and received the `past` actions. `actions` has all later ones. */
export function renderPage(page: ReactNode, ...past: UnknownAction[]) {
  const store = resetStore();
  for (const action of past) store.dispatch(action);
  const actions = recordActions(store);
  return { ...renderInApp(store, page), store, actions };
}

export const tablet = { type: 'SET_DEVICE_TYPE', deviceType: 'tablet' };
export const phone = { type: 'SET_DEVICE_TYPE', deviceType: 'phone' };
