import type { Store, ThunkAction, ThunkDispatch, UnknownAction } from '@reduxjs/toolkit';
import type { RootState } from './RootState';

export type AppDispatch = ThunkDispatch<RootState, undefined, UnknownAction> &
  (<Action extends UnknownAction>(action: Action | undefined) => Action | undefined);
/** An action that is a function: it gets `dispatch` and `getState` and may dispatch at any time. */
export type AppThunk<Result = void> = ThunkAction<Result, RootState, undefined, UnknownAction>;
export type AppStore = Omit<Store<RootState, UnknownAction>, 'dispatch'> & { dispatch: AppDispatch };
