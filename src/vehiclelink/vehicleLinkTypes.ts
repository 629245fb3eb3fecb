import type { ForcedLogoutData } from '@/signin/signInTypes';
import type { vehicleLinkMessageTypes } from './vehicleLinkMessageTypes';

export type VehicleLinkMessageType = (typeof vehicleLinkMessageTypes)[keyof typeof vehicleLinkMessageTypes];

/** A vehicle of the fleet platform. */
export interface Asset {
  assetId: string;
  licensePlate?: string;
  displayName?: string;
  internalCode?: string;
  inUse?: boolean;
  /** The vehicle is in use by a driver with his card, so nobody can choose it. */
  tachoLinked?: boolean;
  organizationId?: string;
  /** Only on the selected vehicle: the driver has moved his card here from another vehicle. */
  isReAssigned?: boolean;
}

/**
 * The vehicle that the driver works with. Without one: null after an unlink; '' at first, after a sign-out and while
 * another vehicle is being linked. Only with '' does the app load the list of vehicles.
 */
export type SelectedVehicle = Asset | '' | null;

interface LinkMoment {
  /** A value of `linkType`. */
  method?: number;
  /** Times of the platform and of the vehicle, as text. */
  serverTime?: string;
  obcTime?: string;
}

/** A link, an unlink or a manual request for a vehicle, as the platform reports it. */
export interface DriverLinkEvent {
  assignmentId?: string | number;
  linkEvent?: LinkMoment;
  /** Only in reports of an unlink. */
  unlinkEvent?: LinkMoment;
  manualRequestTime?: string;
  serverTime?: string;
  /** Milliseconds since 1970: only in the mark that a sign-in leaves. */
  timeStamp?: number;
  /** The event is replayed. */
  validOldEvent?: boolean;
  assetId?: string;
  hasAssetDetails?: boolean;
  userId?: string;
  driverId?: string;
}

export interface DriverStatusAnswer {
  /** "tacho", "default" (no vehicle) or another text. */
  linkMethod?: string;
  assignmentId?: string | number;
  timeStamp?: string;
  assetDetail?: Asset;
}

/** The vehicles that a driver chose last, oldest first, by his id. */
type RecentVehicles = Record<string, { assetId: string }[]>;
/** One record for each driver, oldest first. */
export type RecentVehicleCache = RecentVehicles[];

/** The context of each request, which is handed to the receiver of its answer. */
export interface VehicleLinkContexts {
  FETCH_VEHICLES: { payload: { assetIds?: { assetId: string }[] }; offset: number };
  LINK_VEHICLE: { code: string };
  /** `sessionId` is that of the link that ends. */
  UNLINK_VEHICLE: { vehicleId?: number | string; sessionId?: string; forceLogoutData?: ForcedLogoutData };
  LOGIN_SESSION: { vehicleId?: number | string };
  LOG_LINE: {
    vehicleId?: number | string;
    type: string;
    dateTime: string;
    feature: string;
    line: string;
    customerIdDovra?: number;
  };
  LINK_QIL_VEHICLE: {
    vehicleData: Asset;
    assetId: string;
    driverId?: string;
    organizationId?: string;
    timestamp?: string;
    asyncCall?: boolean;
  };
  UNLINK_QIL_VEHICLE: { assetId?: string; driverId?: string; timestamp?: string };
  GET_DRIVER_STATUS: { driverId?: string; validOldEvent?: boolean };
  SEARCH_VEHICLES: { licensePlate: string; offset: number };
  GET_ASSET_DETAIL: { assetId?: string; isTachoLinked?: boolean };
  GET_ASSETS_BY_IDS: { assetIds: { assetId: string; index: number }[]; tachoAssetIds: Asset[] };
}
