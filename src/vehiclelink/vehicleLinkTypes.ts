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
  /** A driver's card holds the vehicle, so nobody can choose it. */
  tachoLinked?: boolean;
  organizationId?: string;
  /** Only on the selected vehicle: the card of its driver moved here from another vehicle. */
  isReAssigned?: boolean;
}

/**
 * The vehicle that the driver works with. Without one it is '' at first, after a sign-out and while another
 * vehicle is asked for, and null after an unlink: only '' makes the app fetch the vehicles.
 */
export type SelectedVehicle = Asset | '' | null;

interface LinkMoment {
  /** A value of `linkType`. */
  method?: number;
  /** Date texts: on the platform, and in the vehicle. */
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
  /** A status that is played again. */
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

/** A driver id and the vehicles that this driver chose last, oldest first. */
type RecentVehicles = Record<string, { assetId: string }[]>;
/** One entry a driver, oldest first. */
export type RecentVehicleCache = RecentVehicles[];

/** What a request carries along and the handling of its answer gets back. */
export interface VehicleLinkContexts {
  FETCH_VEHICLES: { payload: { assetIds?: { assetId: string }[] }; offset: number };
  LINK_VEHICLE: { code: string };
  /** `sessionId`: of the link that ends. */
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
