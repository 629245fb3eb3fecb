import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { type HttpResponse, isStatusOk } from '@/core/bff/HttpResponse';

/** The token has expired, the backend was too slow, or was asked too often. */
const unrelatedRefusals: readonly number[] = [401, 408, 429];

/** Whether the backend has looked at the vehicle before it gave this status. If not, another try may do better. */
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

/** Whether the answer tells which vehicle of the fleet platform the driver has. */
export const tellsVehicle = (messageType: string): boolean =>
  [getDriverStatus, getAssetDetail, linkQilVehicle].some((type) => type === messageType);

/**
 * Whether it is known now which vehicle of the fleet platform the driver has, or has not got. A guest network answers
 * with a page of its own, and after a refusal the question is as open as before.
 */
export function isAnswered(messageType: string, response: HttpResponse | undefined): boolean {
  if (!response) return false;
  const { statusCode, json } = response;
  if (isStatusOk(statusCode)) return isPlainRecord(json);
  return messageType === linkQilVehicle && isAboutVehicle(statusCode);
}
