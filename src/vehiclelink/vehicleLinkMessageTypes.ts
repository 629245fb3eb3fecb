import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { type HttpResponse, isStatusOk } from '@/core/bff/HttpResponse';

/** The token has expired, the backend was too slow, or was asked too often. */
const unrelatedRefusals: readonly number[] = [401, 408, 429];

/** Whether the backend has looked at the vehicle before it gave this status. If not, another try may do better. */
export const isAboutVehicle = (statusCode: number): boolean =>
  statusCode < 500 && !unrelatedRefusals.includes(statusCode);

/** Whether the backend says something of the driver's vehicle. A guest network answers with a page of its own. */
export const isAnswer = ({ statusCode, json }: HttpResponse): boolean =>
  isStatusOk(statusCode) && isPlainRecord(json);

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
