/** Selectors for the screens of all features. */
import { useSelector } from 'react-redux';
import { bffConnectionStates } from '@/core/bff/bffConnectionStates';
import { deviceTypes } from '@/core/constants/appConstants';
import type { RootState } from './storeTypes';

export const useIsTablet = (): boolean =>
  useSelector(({ device }: RootState) => device.deviceType === deviceTypes.tablet);

/** The driver's own time zone, when the office has named one. */
export const useTimeZone = () => useSelector(({ config }: RootState) => config.user.timezone);

/** Whether there is no network. A backend that does not answer is something else. */
export const selectIsOffline = ({ bffReducer }: RootState): boolean =>
  bffReducer.connectionState === bffConnectionStates.noNetworkConnection;
