import type { AppThunk } from '@/core/store/storeTypes';
import type { Asset, RecentVehicleCache } from '@/vehiclelink/vehicleLinkTypes';
import type { CompanyAction } from './companyReducer';
import { companyActionTypes as types } from './companyReducer';

/**
 * The lists of vehicles held by a driver's card and the paging error have no creators: they are dispatched as
 * `{ type: companyActionTypes.setTachoLinkedVehicles, payload } satisfies CompanyAction`.
 */
export const companyActions = {
  setVehicleForOrg:
    (list?: Asset[]): AppThunk =>
    (dispatch) => {
      dispatch({ type: types.setVehicleForOrg, payload: list } satisfies CompanyAction);
    },
  setCompany: (company?: { companyId: string | number; companyName: string }) =>
    ({ type: types.setCompany, payload: company }) satisfies CompanyAction,
  setVehicleCard: (flag: boolean) => ({ type: types.setVehicleCard, state: flag }) satisfies CompanyAction,
  setVehicleCache: (cache: RecentVehicleCache) =>
    ({ type: types.setVehicleCache, payload: { cache } }) satisfies CompanyAction,
  /** -1 after the last page. */
  setVehicleListOffset: (offset?: number) =>
    ({ type: types.setVehicleListOffset, payload: offset }) satisfies CompanyAction,
  setSearchedVehicleList: (list: Asset[]) =>
    ({ type: types.setSearchedVehicleList, payload: list }) satisfies CompanyAction,
  setCurrentRecentVehicleList: (list: Asset[]) =>
    ({ type: types.setCurrentRecentVehicleList, payload: list }) satisfies CompanyAction,
  setSearchVehicleOffset: (offset?: number) =>
    ({ type: types.setSearchVehicleOffset, payload: offset }) satisfies CompanyAction,
  setVehicleFetching: (flag: boolean) =>
    ({ type: types.setVehicleFetching, payload: flag }) satisfies CompanyAction,
  setScheduledTripAccess: (value: 'Available' | 'NotAvailable') =>
    ({ type: types.setScheduledTripAccess, payload: value }) satisfies CompanyAction,
};
