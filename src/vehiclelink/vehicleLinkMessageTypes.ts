import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { type HttpResponse, isStatusOk } from '@/core/bff/HttpResponse';

/** The token has expired, the backend was too slow, or it was asked too often. */
const unrelatedRefusals: readonly number[] = [401, 408, 429];

/** Whether the status says something about the vehicle. Otherwise another try can have a better result. */
export const isAboutVehicle = (statusCode: number): boolean =>
  statusCode < 500 && !unrelatedRefusals.includes(statusCode);

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const vehicleLinkMessageTypes = {
  fetchVehicles: 'FETCH_VEHICLES',
  linkVehicle: 'LINK_VEHICLE',
  unlinkVehicle: 'UNLINK_VEHICLE',
  loginSession: 'LOGIN_SESSION',
  logLine: 'LOG_LINE',
  linkQilVehicle: 'LINK_QIL_VEHICLE',
  unlinkQilVehicle: 'UNLINK_QIL_VEHICLE',
  getDriverStatus: 'GET_DRIVER_STATUS',
  searchVehicles: 'SEARCH_VEHICLES',
  getAssetDetail: 'GET_ASSET_DETAIL',
  getAssetsByIds: 'GET_ASSETS_BY_IDS',
} as const;

const { getDriverStatus, getAssetDetail, linkQilVehicle } = vehicleLinkMessageTypes;

/** Whether the answer says which vehicle of the fleet platform the driver has. */
export const tellsVehicle = (messageType: string): boolean =>
  [getDriverStatus, getAssetDetail, linkQilVehicle].some((type) => type === messageType);

/**
 * Whether the answer has settled which vehicle of the fleet platform the driver has. The login page of a guest network
 * has not. Neither has a refused link: he may just have put his card into a vehicle.
 */
export const isAnswered = ({ statusCode, json }: HttpResponse): boolean =>
  isStatusOk(statusCode) && isPlainRecord(json);
