import type { CompanyAction } from '../../signin/state/CompanyAction';
import { companyActionTypes } from '../../signin/state/companyActionTypes';
import type { AppThunk } from '../../store/AppStore';
import { vehicleLinkMessageTypes } from '../vehicleLinkMessageTypes';
import { vehicleLinkStateSender } from '../vehicleLinkStateSender';

/** Asks for a page of the vehicles whose licence plate has the text in it. */
export const searchVehicles =
  (licensePlate: string, offset: number): AppThunk<Promise<void>> =>
  async (dispatch, getState) => {
    try {
      await vehicleLinkStateSender(vehicleLinkMessageTypes.searchVehicles, { licensePlate, offset });
    } catch {
      // Without network the driver sees what the phone knows.
      if (!getState().device.isConnected) return;
      dispatch({ type: companyActionTypes.setPaginationError, payload: true } satisfies CompanyAction);
    }
  };
