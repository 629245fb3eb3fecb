import type { Asset, RecentVehicleCache } from '../../vehiclelink/vehicleLinkTypes';
import type { companyActionTypes as types } from './companyActionTypes';

/** Every action of the company slice in its exact form. */
export type CompanyAction =
  | { type: typeof types.setVehicleForOrg; payload?: Asset[] }
  | {
      type:
        | typeof types.setSearchedVehicleList
        | typeof types.setCurrentRecentVehicleList
        | typeof types.setTachoLinkedVehicles
        | typeof types.setSearchedTachoVehicles;
      payload: Asset[];
    }
  | { type: typeof types.setCompany; payload?: { companyId: string | number; companyName: string } }
  | { type: typeof types.setVehicleCard; state: boolean }
  | { type: typeof types.setVehicleCache; payload: { cache: RecentVehicleCache } }
  | { type: typeof types.setVehicleListOffset | typeof types.setSearchVehicleOffset; payload?: number }
  | { type: typeof types.setPaginationError | typeof types.setVehicleFetching; payload: boolean }
  | { type: typeof types.setScheduledTripAccess; payload: 'Available' | 'NotAvailable' };
