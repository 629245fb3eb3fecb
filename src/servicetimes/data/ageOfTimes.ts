import type { RootState } from '@/core/store/storeTypes';

/**
 * Whether the vehicle's unit sends nothing. The backend works with the unit's figures, so a new answer then has old
 * ones.
 */
export function isUnitSilent({ device, setting }: RootState): boolean {
  return !setting.skipVehicle && !device.comUnitConnectionState;
}

/** The time up to which the figures are right in an answer that arrives now, in seconds since 1970. */
export function answerAsOf(state: RootState): number {
  // `lastConnectionTime` is cleared whenever the phone's network returns, although the unit may still be silent.
  const silentSince = state.bffReducer.lastConnectionTime ?? state.serviceTimesData.timesAsOf;
  return isUnitSilent(state) && silentSince ? silentSince : Date.now() / 1000;
}

/**
 * The time up to which the cards are right. It can be long before the loss of the connection, since the app may have
 * been closed.
 */
export function cardsAsOf(state: RootState): number | undefined {
  const lostAt = state.bffReducer.lastConnectionTime;
  const { timesAsOf = lostAt } = state.serviceTimesData;
  return isUnitSilent(state) && lostAt && timesAsOf ? Math.min(lostAt, timesAsOf) : timesAsOf;
}
