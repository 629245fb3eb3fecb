import type { RootState } from '@/core/store/storeTypes';

/** The backend counts what the vehicle's unit tells it. While the unit is silent, a new answer has old figures. */
export function isUnitSilent({ device, setting }: RootState): boolean {
  return !setting.skipVehicle && !device.comUnitConnectionState;
}

/** Up to when an answer that arrives now has counted, in seconds since 1970. */
export function answerAsOf(state: RootState): number {
  // The time at which the unit was lost is forgotten whenever the phone's network returns.
  const silentSince = state.bffReducer.lastConnectionTime ?? state.serviceTimesData.timesAsOf;
  return isUnitSilent(state) && silentSince ? silentSince : Date.now() / 1000;
}

/** Up to when the cards have counted. That can be long before the connection was missed: the app may have been closed. */
export function cardsAsOf(state: RootState): number | undefined {
  const lostAt = state.bffReducer.lastConnectionTime;
  const { timesAsOf = lostAt } = state.serviceTimesData;
  return isUnitSilent(state) && lostAt && timesAsOf ? Math.min(lostAt, timesAsOf) : timesAsOf;
}
