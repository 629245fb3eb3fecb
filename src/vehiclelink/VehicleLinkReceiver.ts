import { isPlainRecord } from 'component-kit/utils/isPlainRecord';
import { BaseReceiver } from '@/core/bff/BaseReceiver';
import { type ErrorBody, HttpResponse, httpStatusCodes } from '@/core/bff/HttpResponse';
import { appConstants } from '@/core/constants/appConstants';
import { settingActions } from '@/core/device/state/settingActions';
import { duties } from '@/core/duties';
import { LogFeatures } from '@/core/logging/LogFeatures';
import { logger } from '@/core/logging/logger';
import { store } from '@/core/store/store';
import { failureText } from '@/core/utils/failures';
import { messagingActions } from '@/messaging/state/messagingActions';
import type { LinkedVehicle } from '@/signin/signInTypes';
import type { AuthAction } from '@/signin/state/authActions';
import { auth0ActionTypes, clearErrorState } from '@/signin/state/authActions';
import { vehicleLinkStates } from '@/signin/state/authStates';
import { companyActions } from '@/signin/state/companyActions';
import type { CompanyAction } from '@/signin/state/companyReducer';
import { companyActionTypes } from '@/signin/state/companyReducer';
import { handlingEventsBasedOnTimestamp } from '@/vehiclelink/events/handlingEventsBasedOnTimestamp';
import { chooseGenerationWithoutStatus } from './chooseGenerationWithoutStatus';
import { handleAssetDetailResponse } from './handleAssetDetailResponse';
import { isOfSession, isTooLate } from './lateAnswers';
import { linkVehicleActions } from './state/linkVehicleActions';
import { vehicleLinkHelper } from './vehicleLinkHelper';
import {
  isAboutVehicle,
  isAnswered,
  tellsVehicle,
  vehicleLinkMessageTypes as types,
} from './vehicleLinkMessageTypes';
import type {
  Asset,
  DriverLinkEvent,
  DriverStatusAnswer,
  VehicleLinkContexts,
  VehicleLinkMessageType,
} from './vehicleLinkTypes';

interface VehiclePage {
  assets?: Asset[];
  recentVehicles?: { assets?: Asset[] };
  tachoLinkedAssets?: Asset[];
  metadata?: { pagination?: { offset?: number; nextOffset?: number } };
}

interface LinkAnswer {
  sessionId?: string;
  vehicleInfo?: { vehicleId: number | string; [field: string]: unknown }[];
}

/** The offset after the last page. */
const noFurtherPage = -1;

const dispatchToCompany = (action: CompanyAction) => store.dispatch(action);
const dispatchToSession = (action: AuthAction) => store.dispatch(action);
const selectedCompany = () => store.getState().company.selectedCompany;
const hideLinkLoader = () => store.dispatch(linkVehicleActions.updateLoaderState(false));

/** Puts the answers about vehicles into the store. */
export class VehicleLinkReceiver extends BaseReceiver {
  getMessageTypes(): readonly VehicleLinkMessageType[] {
    return Object.values(types);
  }

  override parseSuccess(messageType: string, response: HttpResponse, context?: unknown): void {
    const { json } = response;
    if (this.isTooLate(messageType, context)) return;
    if (tellsVehicle(messageType) && !isAnswered(response)) {
      this.parseError(messageType, new HttpResponse(httpStatusCodes.serviceUnavailable_503), context);
      return;
    }
    handleSuccess(messageType, json ?? {}, context).catch((error) =>
      logger.error(
        LogFeatures.COMMUNICATION,
        'VehicleLinkReceiver | exception while parsing response, ',
        failureText(error),
      ),
    );
  }

  private isTooLate(messageType: string, context: unknown): boolean {
    const isLate = isTooLate(messageType, context);
    // While the driver signs in, even a late answer about his status lets him go on.
    if (isLate && messageType === types.getDriverStatus && isOfSession(context))
      chooseGenerationWithoutStatus();
    return isLate;
  }

  override parseError(messageType: string, response: HttpResponse, context?: unknown): void {
    super.parseError(messageType, response, context);
    if (this.isTooLate(messageType, context)) return;
    switch (messageType) {
      case types.linkVehicle: {
        const { errors, message } = (response.json ?? {}) as Partial<ErrorBody>;
        // An error with a message tells the driver that there is no such vehicle.
        showLinkingError(isAboutVehicle(response.statusCode) ? (errors?.at(-1) ?? { message }) : {});
        break;
      }
      case types.linkQilVehicle:
        store.dispatch(companyActions.setSearchedVehicleList([]));
        // With another status the vehicle may have been linked all the same. It is kept, so that a sign-out unlinks it.
        if (isAboutVehicle(response.statusCode)) store.dispatch(linkVehicleActions.setInProgressAlert({}));
        hideLinkLoader();
        break;
      case types.unlinkQilVehicle:
        store.dispatch(settingActions.setTachoInserted(false));
        hideLinkLoader();
        break;
      case types.getDriverStatus:
        chooseGenerationWithoutStatus();
        break;
      case types.searchVehicles:
        dispatchToCompany({ type: companyActionTypes.setPaginationError, payload: true });
        hideLinkLoader();
        break;
      case types.fetchVehicles:
        store.dispatch(companyActions.setVehicleFetching(false));
        dispatchToCompany({ type: companyActionTypes.setPaginationError, payload: true });
        break;
    }
  }
}

async function handleSuccess(messageType: string, answer: object, context: unknown): Promise<void> {
  switch (messageType) {
    case types.fetchVehicles:
      takeVehiclePage(answer);
      break;
    case types.searchVehicles:
      takeSearchPage(answer);
      break;
    case types.getAssetsByIds:
      refreshVehicles(answer);
      break;
    case types.linkVehicle:
      await takeLinkedVehicle(answer, context as VehicleLinkContexts['LINK_VEHICLE']);
      break;
    case types.unlinkVehicle:
      await forgetLinkedVehicle(answer, context as VehicleLinkContexts['UNLINK_VEHICLE']);
      break;
    case types.linkQilVehicle: {
      // `timeStamp` would mark the event as that of a sign-in.
      const { timeStamp: _, ...event } = answer as DriverLinkEvent;
      if (appConstants.supportOfflineLinking) void handlingEventsBasedOnTimestamp(event);
      hideLinkLoader();
      break;
    }
    case types.unlinkQilVehicle:
      store.dispatch(settingActions.setTachoInserted(false));
      break;
    case types.getDriverStatus:
      await vehicleLinkHelper(
        answer as DriverStatusAnswer,
        context as VehicleLinkContexts['GET_DRIVER_STATUS'],
      );
      break;
    case types.getAssetDetail:
      takeAssetDetail(answer as Asset, context as VehicleLinkContexts['GET_ASSET_DETAIL']);
      break;
    default:
      logger.warn(LogFeatures.COMMUNICATION, 'VehicleLinkReceiver | Unknown messageType:', messageType);
  }
}

function takeAssetDetail(vehicle: Asset, context: VehicleLinkContexts['GET_ASSET_DETAIL']): void {
  try {
    if (!vehicle.assetId) throw new Error('the answer names no vehicle');
    handleAssetDetailResponse(vehicle, context);
  } catch (error) {
    logger.error(
      LogFeatures.COMMUNICATION,
      'VehicleLinkReceiver | Get Asset Detail |exception while parsing response :  ',
      failureText(error),
    );
  }
}

/** Leaves out everything that is no vehicle: it would break the page. */
const vehiclesOf = (list: unknown): Asset[] =>
  Array.isArray(list) ? list.filter((vehicle) => isPlainRecord(vehicle) && Boolean(vehicle.assetId)) : [];

function takeVehiclePage({ assets, recentVehicles, tachoLinkedAssets, metadata }: VehiclePage): void {
  store.dispatch(companyActions.setVehicleFetching(false));
  const { vehicleListOffset: current, vehicleList = [], tachoLinkedVehicles } = selectedCompany();
  const pagination = metadata?.pagination;
  // The page was answered twice, or was asked for after the last one.
  if (pagination?.nextOffset !== current && current !== noFurtherPage) {
    if (!assets) return;
    const isFurtherPage = current !== undefined && current > 0;
    const page = vehiclesOf(assets);
    const list = isFurtherPage ? [...vehicleList, ...page] : page;
    store.dispatch(companyActions.setVehicleForOrg(list.filter(({ tachoLinked }) => !tachoLinked)));
    if (recentVehicles?.assets) {
      store.dispatch(companyActions.setCurrentRecentVehicleList(vehiclesOf(recentVehicles.assets)));
    }
    if (pagination) {
      store.dispatch(companyActions.setVehicleListOffset(pagination.nextOffset ?? noFurtherPage));
    }
    if (tachoLinkedAssets) {
      const held = vehiclesOf(tachoLinkedAssets);
      dispatchToCompany({
        type: companyActionTypes.setTachoLinkedVehicles,
        payload: isFurtherPage ? [...tachoLinkedVehicles, ...held] : held,
      });
    }
  }
  if (selectedCompany().paginationError) {
    dispatchToCompany({ type: companyActionTypes.setPaginationError, payload: false });
  }
}

function takeSearchPage({ assets, tachoLinkedAssets, metadata }: VehiclePage): void {
  const { searchedVehicleList, searchListOffset, searchedTachoVehicles } = selectedCompany();
  if (assets || tachoLinkedAssets) {
    const pagination = metadata?.pagination;
    const found = vehiclesOf(assets);
    store.dispatch(
      companyActions.setSearchedVehicleList(
        pagination?.offset === 0 ? found : [...searchedVehicleList, ...found],
      ),
    );
    if (pagination) {
      store.dispatch(companyActions.setSearchVehicleOffset(pagination.nextOffset ?? noFurtherPage));
    }
    if (tachoLinkedAssets) {
      const isFurtherPage = searchListOffset !== undefined && searchListOffset > 0;
      dispatchToCompany({
        type: companyActionTypes.setSearchedTachoVehicles,
        payload: [...(isFurtherPage ? searchedTachoVehicles : []), ...vehiclesOf(tachoLinkedAssets)],
      });
    }
  } else {
    store.dispatch(companyActions.setSearchedVehicleList([]));
  }
  hideLinkLoader();
}

/** Updates the vehicles on screen. */
function refreshVehicles({ assets, tachoLinkedAssets }: VehiclePage): void {
  const { searchedVehicleList, vehicleList } = selectedCompany();
  const isSearch = searchedVehicleList.length > 0;
  const fresh = new Map(vehiclesOf(assets).map((vehicle) => [vehicle.assetId, vehicle]));
  const held = new Set(tachoLinkedAssets?.map(({ assetId }) => assetId));
  const list = (isSearch ? searchedVehicleList : vehicleList)?.map((old) => {
    const vehicle = fresh.get(old.assetId) ?? old;
    return held.has(vehicle.assetId) ? { ...vehicle, tachoLinked: true } : vehicle;
  });
  if (tachoLinkedAssets) {
    const { setSearchedTachoVehicles, setTachoLinkedVehicles } = companyActionTypes;
    dispatchToCompany({
      type: isSearch ? setSearchedTachoVehicles : setTachoLinkedVehicles,
      payload: tachoLinkedAssets,
    });
  }
  if (!list) return;
  store.dispatch(
    isSearch ? companyActions.setSearchedVehicleList(list) : companyActions.setVehicleForOrg(list),
  );
}

async function takeLinkedVehicle(
  { sessionId, vehicleInfo }: LinkAnswer,
  context: VehicleLinkContexts['LINK_VEHICLE'],
): Promise<void> {
  logger.info(LogFeatures.LOGIN, 'Auth0Actions | linkVehicle success', 'sessionId:', sessionId);
  const info = vehicleInfo?.[0];
  if (!info) {
    showLinkingError();
    return;
  }
  const vehicle: LinkedVehicle = { ...context, ...info, id: info.vehicleId, sessionId };
  // Clears the error of an earlier link. If the instruction set does not come, the page would show it.
  store.dispatch(clearErrorState());
  dispatchToSession({ type: auth0ActionTypes.linkVehicle, payload: vehicle });
  await duties().insertVehicle(vehicle.id, vehicle.code, vehicle.licensePlate);
}

async function forgetLinkedVehicle(
  answer: object,
  context: VehicleLinkContexts['UNLINK_VEHICLE'],
): Promise<void> {
  logger.info(LogFeatures.LOGIN, 'Auth0Actions | unlinkVehicle success', 'response: ', answer);
  const linked = store.getState().auth.vehicle;
  // The request has waited in the queue, and the driver has taken another vehicle since.
  if (linked && String(linked.id) !== String(context.vehicleId)) return;
  dispatchToSession({ type: auth0ActionTypes.unlinkVehicle, payload: context });
  store.dispatch(messagingActions.updateAddressBook());
  await duties().clearPlanningData();
}

function showLinkingError(error: { message?: string } = {}): void {
  dispatchToSession({
    type: auth0ActionTypes.updateLinkVehicleStatus,
    payload: { state: vehicleLinkStates.linkingError, error },
  });
}
