// The process of an app whose driver starts one activity after the other in a dead spot. The system ends it before the
// SQL statement with the given number, in whichever database. Without a number, the app only starts.
import { StatementSync } from 'node:sqlite';
import { configureStore, type UnknownAction } from '@reduxjs/toolkit';
import { Activity, Vehicle } from '@/core/activity/Activity';
import { BFFClient } from '@/core/bff/BFFClient';
import { type BffState, bffReducer } from '@/core/bff/state/bffReducer';
import { userTokenClaims } from '@/core/constants/userTokenClaims';
import type { AppStore } from '@/core/store/storeTypes';
import { activityMessageTypes } from '../data/activityMessageTypes';
import { activityActionThunks } from '../state/activityActionThunks';
import { type ActivityV1State, activityReducer } from '../state/activityReducer';
import { activityReports } from '../state/activityReports';

const fatalStatement = Number(process.argv[2]);
let statements = 0;
for (const method of ['run', 'all'] as const) {
  const execute = StatementSync.prototype[method] as (...parameters: unknown[]) => never;
  StatementSync.prototype[method] = function (...parameters: unknown[]) {
    statements += 1;
    if (statements === fatalStatement) process.kill(process.pid, 'SIGKILL');
    return execute.apply(this, parameters);
  };
}

const others = {
  auth: { user: { sub: 'driver|1', [userTokenClaims.dovra]: { driverId: 1001 } } },
  config: {},
  language: { language: 'nl' },
};
interface Slices {
  bffReducer?: BffState;
  activityReducer?: ActivityV1State;
}
const store = configureStore({
  reducer: (state: Slices = {}, action: UnknownAction) => ({
    ...others,
    bffReducer: bffReducer(state.bffReducer, action),
    activityReducer: activityReducer(state.activityReducer, action as never),
  }),
  middleware: (getDefaultMiddleware) =>
    getDefaultMiddleware({ serializableCheck: false, immutableCheck: false }),
}) as unknown as AppStore;

BFFClient.addMessageTypeToBeQueued(activityMessageTypes.insertActivity);
BFFClient.addStore(store);
BFFClient.setConnectionState('NO_NETWORK_CONNECTION', true);
await BFFClient.initQueueDb();
await store.dispatch(activityActionThunks.initActivityDb());
await store.dispatch(activityReports.sendOwed());

while (fatalStatement) {
  const activity = new Activity(undefined, undefined, 1001, 'Loading', new Vehicle(12), new Date());
  await store.dispatch(activityActionThunks.insertActivity(activity));
  const located = activity.clone().setLatitude(51).setLongitude(5);
  await store.dispatch(activityActionThunks.updateActivityLocation(located));
}
