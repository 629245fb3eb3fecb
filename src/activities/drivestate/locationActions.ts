import { locationActionTypes } from '@/core/bff/driverBFFRoutes';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import type { AppThunk } from '@/core/store/storeTypes';
import { failureText } from '@/core/utils/failures';
import type { LocationSample } from '../data/LocationSample';
import { LocationSender } from './LocationSender';

export const locationActions = {
  /** Reports the position of the linked vehicle, if there is one. A failure is only logged. */
  setLocation:
    (sample: LocationSample): AppThunk =>
    (_dispatch, getState) => {
      const { vehicle } = getState().auth;
      if (!vehicle) return;
      try {
        LocationSender(locationActionTypes.setLocation, sample, vehicle.id);
      } catch (error) {
        logger.error(LogFeatures.LOCATIONS, 'LocationActions | setLocation error: ', failureText(error));
      }
    },
};
