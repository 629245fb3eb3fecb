import type { UnknownAction } from 'redux';
import type { Asset, RecentVehicleCache } from '@/vehiclelink/vehicleLinkTypes';
import { auth0ActionTypes } from './authActions';

export const companyActionTypes = {
  setVehicleForOrg: 'SET_VEHICLE_FOR_ORG',
  setCompany: 'SET_COMPANY',
  setVehicleCard: 'SET_VEHICLE_NOT_SELECTED_CARD',
  setVehicleCache: 'SET_VEHICLE_CACHE',
  setVehicleListOffset: 'SET_VEHICLE_LIST_OFFSET',
  setSearchedVehicleList: 'SET_SEARCHED_VEHICLE_LIST',
  setCurrentRecentVehicleList: 'SET_CURRENT_RECENT_VEHICLE_LIST',
  setSearchVehicleOffset: 'SET_SEARCH_VEHICLE_OFFSET',
  setTachoLinkedVehicles: 'SET_TACHO_LINKED_VEHICLES',
  setSearchedTachoVehicles: 'SET_SEARCHED_TACHO_VEHICLES',
  setPaginationError: 'SET_PAGINATION_ERROR',
  setVehicleFetching: 'SET_VEHICLE_FETCHING',
  setScheduledTripAccess: 'SET_SCHEDULDED_TRIP_ACCESS',
} as const;

/** Every action of the company slice in its exact form. */
export type CompanyAction =
  | { type: typeof companyActionTypes.setVehicleForOrg; payload?: Asset[] }
  | {
      type:
        | typeof companyActionTypes.setSearchedVehicleList
        | typeof companyActionTypes.setCurrentRecentVehicleList
        | typeof companyActionTypes.setTachoLinkedVehicles
        | typeof companyActionTypes.setSearchedTachoVehicles;
      payload: Asset[];
    }
  | {
      type: typeof companyActionTypes.setCompany;
      payload?: { companyId: string | number; companyName: string };
    }
  | { type: typeof companyActionTypes.setVehicleCard; state: boolean }
  | { type: typeof companyActionTypes.setVehicleCache; payload: { cache: RecentVehicleCache } }
  | {
      type: typeof companyActionTypes.setVehicleListOffset | typeof companyActionTypes.setSearchVehicleOffset;
      payload?: number;
    }
  | {
      type: typeof companyActionTypes.setPaginationError | typeof companyActionTypes.setVehicleFetching;
      payload: boolean;
    }
  | { type: typeof companyActionTypes.setScheduledTripAccess; payload: 'Available' | 'NotAvailable' };

interface SelectedCompany {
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
  /** Whether the vehicles are being fetched. */
  loadingStates: boolean;
  setScheduledTripAccess: 'Available' | 'NotAvailable';
}

export interface CompanyState {
  selectedCompany: SelectedCompany;
  companySelectedFlag: boolean;
  /** False once the driver has closed the card about the missing vehicle. */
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
    case companyActionTypes.setCompany: {
      const { companyId, companyName } = action.payload ?? {};
      return { ...change({ companyId, companyName }), companySelectedFlag: action.payload !== undefined };
    }
    case companyActionTypes.setVehicleCard:
      return { ...state, showVehicleCard: action.state };
    case companyActionTypes.setVehicleCache:
      return { ...state, recentVehicleCache: action.payload.cache };
    case companyActionTypes.setVehicleForOrg:
      return change({ vehicleList: action.payload });
    case companyActionTypes.setVehicleListOffset:
      return change({ vehicleListOffset: action.payload });
    case companyActionTypes.setSearchedVehicleList:
      return change({ searchedVehicleList: action.payload });
    case companyActionTypes.setCurrentRecentVehicleList:
      return change({ currentRecentVehicleList: action.payload });
    case companyActionTypes.setSearchVehicleOffset:
      return change({ searchListOffset: action.payload });
    case companyActionTypes.setTachoLinkedVehicles:
      return change({ tachoLinkedVehicles: action.payload });
    case companyActionTypes.setSearchedTachoVehicles:
      return change({ searchedTachoVehicles: action.payload });
    case companyActionTypes.setPaginationError:
      return change({ paginationError: action.payload });
    case companyActionTypes.setVehicleFetching:
      return change({ loadingStates: action.payload });
    case companyActionTypes.setScheduledTripAccess:
      return change({ setScheduledTripAccess: action.payload });
    default:
      return state;
  }
}
