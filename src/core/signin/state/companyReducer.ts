import type { UnknownAction } from 'redux';
import type { Asset, RecentVehicleCache } from '../../vehiclelink/vehicleLinkTypes';
import { auth0ActionTypes } from './auth0ActionTypes';
import type { CompanyAction } from './CompanyAction';
import { companyActionTypes as types } from './companyActionTypes';

export interface SelectedCompany {
  companyId?: string | number;
  companyName?: string;
  /** The vehicles loaded so far, without those that a driver's card holds; unset until the first page came. */
  vehicleList?: Asset[];
  /** Where the next page begins; -1 after the last one. */
  vehicleListOffset?: number;
  currentRecentVehicleList: Asset[];
  searchedVehicleList: Asset[];
  searchListOffset?: number;
  searchedTachoVehicles: Asset[];
  tachoLinkedVehicles: Asset[];
  paginationError: boolean;
  /** The vehicles are being fetched. */
  loadingStates: boolean;
  setScheduledTripAccess: 'Available' | 'NotAvailable';
}

export interface CompanyState {
  selectedCompany: SelectedCompany;
  companySelectedFlag: boolean;
  /** False once the driver has closed the card that speaks of the missing vehicle. */
  showVehicleCard: boolean;
  recentVehicleCache: RecentVehicleCache;
}

export const companyStartState: CompanyState = {
  selectedCompany: {
    currentRecentVehicleList: [],
    searchedVehicleList: [],
    searchedTachoVehicles: [],
    tachoLinkedVehicles: [],
    paginationError: false,
    loadingStates: false,
    setScheduledTripAccess: 'NotAvailable',
  },
  companySelectedFlag: false,
  showVehicleCard: true,
  recentVehicleCache: [],
};

export function companyReducer(
  state: CompanyState | undefined = companyStartState,
  unknownAction: UnknownAction,
): CompanyState {
  const action = unknownAction as CompanyAction | { type: typeof auth0ActionTypes.logout };
  const change = (fields: Partial<SelectedCompany>): CompanyState => ({
    ...state,
    selectedCompany: { ...state.selectedCompany, ...fields },
  });
  switch (action.type) {
    case auth0ActionTypes.logout:
      return companyStartState;
    case types.setCompany: {
      const { companyId, companyName } = action.payload ?? {};
      return { ...change({ companyId, companyName }), companySelectedFlag: action.payload !== undefined };
    }
    case types.setVehicleCard:
      return { ...state, showVehicleCard: action.state };
    case types.setVehicleCache:
      return { ...state, recentVehicleCache: action.payload.cache };
    case types.setVehicleForOrg:
      return change({ vehicleList: action.payload });
    case types.setVehicleListOffset:
      return change({ vehicleListOffset: action.payload });
    case types.setSearchedVehicleList:
      return change({ searchedVehicleList: action.payload });
    case types.setCurrentRecentVehicleList:
      return change({ currentRecentVehicleList: action.payload });
    case types.setSearchVehicleOffset:
      return change({ searchListOffset: action.payload });
    case types.setTachoLinkedVehicles:
      return change({ tachoLinkedVehicles: action.payload });
    case types.setSearchedTachoVehicles:
      return change({ searchedTachoVehicles: action.payload });
    case types.setPaginationError:
      return change({ paginationError: action.payload });
    case types.setVehicleFetching:
      return change({ loadingStates: action.payload });
    case types.setScheduledTripAccess:
      return change({ setScheduledTripAccess: action.payload });
    default:
      return state;
  }
}
