import { expect, it } from 'vitest';
import { rootReducer } from '@/core/store/rootReducer';
import { linkVehicleActions } from '@/vehiclelink/state/linkVehicleActions';
import { getDrivingTimesData } from '../data/serviceTimeCards';
import { serviceTimesReducer, serviceTimesStartState } from './serviceTimesReducer';

it('keeps its loader apart from that of the vehicle link', () => {
  const linking = rootReducer(undefined, linkVehicleActions.updateLoaderState(true));
  expect(linking).toMatchObject({
    serviceTimesData: { loader: false },
    linkVehicleReducer: { loaderVisible: true },
  });
  const loading = rootReducer(linking, { type: 'SET_LOADER_VISIBLE', payload: true });
  expect(loading.serviceTimesData.loader).toBe(true);
  expect(loading.linkVehicleReducer).toBe(linking.linkVehicleReducer);
});

it('remembers the last success over a failure', () => {
  const type = 'UPDATE_DRIVING_TIMES_LOADING_STATE';
  const loaded = serviceTimesReducer(undefined, { type, payload: { loadingState: 'success' } });
  const failed = serviceTimesReducer(loaded, { type, payload: { loadingState: 'failed', error: 'gone' } });
  expect(failed.loadingStates).toEqual({
    drivingTimes: { loadingState: 'failed', error: 'gone', lastSuccess: expect.any(Number) },
    restingTimes: { loadingState: 'init' },
  });
});

it('forgets only the cards at sign-out', () => {
  const kept = { ...serviceTimesStartState, activeTabIndex: 2, dontShowReorderAlert: true };
  const cards = getDrivingTimesData();
  expect(
    serviceTimesReducer(
      { ...kept, drivingTimes: cards, restingTimes: cards, timesAsOf: 5 },
      { type: 'LOGOUT' },
    ),
  ).toEqual(kept);
});
