import { act, cleanup } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { DriveStateHandler } from '@/activities/drivestate/DriveStateHandler';
import { renderInApp } from '@/core/screens/testing/renderInApp';
import { stateRestored } from '@/core/store/rootReducer';
import type { RootState } from '@/core/store/storeTypes';
import { resetStore } from '@/core/store/testing/resetStore';
import { ScheduleCleaner } from '@/planning/schedule/ScheduleCleaner';
import { PlanningCleaner } from '@/planning/screens/PlanningUpkeep';

type Slice = Exclude<keyof RootState, '_persist'>;

const ofDevice = 'the device is the same, whoever drives';
const ofSignInPage = 'the sign-in page shows it or goes by it';
const ofQueue = 'what the driver has entered may still wait to be sent';
const ofVehicle = 'it is of the vehicle: another one replaces it when it is linked';
const ofWorkflow = 'a workflow clears it at its end, and a sign-out ends the running one first';
const ofStandstill = 'the vehicle stood still then, whoever drives';
const saidForGood = 'the driver wants no more such hints';
/** Weak reasons. To improve, find a better reason for a field, or clear the field at the sign-out. */
const ofOffice = 'the office keeps what it has, whoever drives';
const ofPage = 'a page or workflow has left it behind; the next one is believed to set it anew';
const untilReplaced = 'the next driver sees it until his own has arrived';

/** Fields that may outlive a sign-out, and why. A new field must be cleared at the sign-out, or be named here. */
const staying: { [Of in Slice]?: Record<string, string> } = {
  device: {
    [ofDevice]: 'colorMode comUnitConnectionState deviceType dimensions isConnected orientation size',
  },
  auth: {
    [ofDevice]: 'auth0Config auth0ConfigChangePassword isPrivacyPolicy',
    [ofSignInPage]: `error isDriverIdNull linkedVehicles previousUser resetPassword resetPasswordWebView
      showAppAccessForceLogout showAuthenticationLoader showForceLogoutAlert showPasswordLoader`,
  },
  serviceTimesData: {
    [saidForGood]: 'dontShowReorderAlert',
    [ofPage]: `activeTabIndex detailedView detailedViewOpenedFrom goToServiceTimeSetting isServiceTimesShadow
      loader loadingStates selectedIdForDetailedView`,
    [untilReplaced]: 'dashboardScreenContent preferenceRequestContent',
  },
  activityReducer: {
    [ofDevice]: 'db',
  },
  activities: {
    [ofStandstill]: 'lastWorkTime',
  },
  language: {
    [ofSignInPage]: 'activeLanguage language showLanguageSelectionCard',
    [untilReplaced]: 'previousLanguageDetails',
  },
  config: {
    [ofDevice]: 'environment isSocialLogin log map socialLogin',
    [ofVehicle]: 'atWork driveState general planning questionPath',
    [untilReplaced]: 'features serviceTimes user',
  },
  bffReducer: {
    [ofDevice]: 'connectionState lastConnectionTime',
    [ofQueue]: 'hasDueMessages hasMessagesInQueue lastSavedRequest pendingUnlinkRequest',
  },
  pubnub: {
    [ofVehicle]: `channelInfo channelVehicleId persistentChannelInfo persistentChannelVehicleId pubnubConnectedState
      pubnubState token`,
  },
  questionPath: {
    [ofVehicle]: 'buffersOf doubleBuffers intBuffers pauseTripAction stringBuffers',
    [ofOffice]: 'earlierImages',
    [ofWorkflow]: 'activities attachedImages forms registrations scannedPages sentImages',
    [ofPage]: `activeTabIndex allowBack currentFeedbackIndex entryError focusedAlphanumericId
      hyperlinkDocumentProgress hyperlinks isDocumentType isEntryLoading isQPCameraTimeOut
      isQPCameraVisible isSearchBarVisible isSearchButton jobsByLevel loadISManually nextActionId
      nextError nextViewId odoMeterValue palletEntryVisible previousFeedbacks processing productsByLevel
      qpDetails regId searchText setPicturesLevel shares showIncompleteWorkflowPopup showOdometer
      showWhatHappensPopup specialPalletVisible startQp stcPlanningItems title`,
  },
  planning: {
    [saidForGood]: 'disableAlertFor',
  },
  setting: {
    [ofDevice]: 'usersImageList',
  },
  profile: {
    [ofQueue]: `isErrorInSendingQueueRequest isSendingQueueRequest queueRequestCount queueRequestProgress
      totalQueueLength`,
    [ofPage]: 'showProfileCard',
  },
  setScan: {
    [ofWorkflow]: 'barcodes',
    [ofPage]: `SearchPallet hasError manualBarcodeValue manualEntryVisible message showAlert showConfirm
      unPlannedItem`,
  },
  setPallet: {
    [ofWorkflow]: 'pallets',
    [ofPage]: 'hasError message',
  },
  barcodeScanner: {
    [ofPage]: `amountSelectedIndex manualBarcodeValue manualEntryVisible scanState zebraBarcodeCount
      zebraBarcodeValue`,
  },
  automaticAuthenticationReducer: {
    [ofSignInPage]: 'automaticLinkVehicleData isVehicleUsed vehicleAccessStatus',
  },
  conversations: {
    [ofDevice]: 'db',
    [ofSignInPage]: 'showSignOutMessage',
  },
  ecoReporting: {
    [ofDevice]: 'ecoDB',
  },
  schedule: {
    [ofDevice]: 'workflows',
    [saidForGood]: 'notificationExclusion',
    [ofPage]: `actionOverviewPageDetails deletedLegId notificationEventType selectedLoadCarrierId selectedOrderId
      toResumeWorkflowAction`,
  },
  alerts: {
    [untilReplaced]: 'ignoredDriverAlerts',
  },
};

/**
 * Fields that the state does not have at the start. The test fills them like all others, to see whether they are
 * cleared. The compiler reports when one is missing here.
 */
type LaterField<State> = keyof {
  [Name in keyof State as string extends Name ? never : object extends Pick<State, Name> ? Name : never]: 1;
};
const laterFields: { [Of in Slice]: Record<LaterField<RootState[Of]>, 1> } = {
  device: { deviceType: 1, isConnected: 1 },
  auth: {
    accessToken: 1,
    accessTokenExp: 1,
    auth0Config: 1,
    auth0ConfigChangePassword: 1,
    changePasswordApiError: 1,
    driverId: 1,
    forceLogoutData: 1,
    idToken: 1,
    ident: 1,
    isPrivacyPolicy: 1,
    isSocialLogin: 1,
    linkTime: 1,
    lostSessionId: 1,
    previousUser: 1,
    resetPassword: 1,
    resetPasswordWebView: 1,
    selectedAppVersion: 1,
    sessionId: 1,
    user: 1,
    userManagementAuthToken: 1,
    userPwd: 1,
    vehicle: 1,
    veldorFeaturesConfig: 1,
  },
  serviceTimesData: {
    drivingTimes: 1,
    restingTimes: 1,
    timesAsOf: 1,
    selectedIdForDetailedView: 1,
    detailedViewOpenedFrom: 1,
  },
  activityReducer: { currentActivity: 1, selectedActivity: 1, db: 1, visiblePageId: 1, visiblePageName: 1 },
  mainNavigation: { qpOpenedFrom: 1 },
  language: {},
  config: { environment: 1, socialLogin: 1 },
  driveState: { lastSeenState: 1, stateLocation: 1, location: 1, roughPlace: 1, completeFrom: 1 },
  bffReducer: { connectionState: 1, lastConnectionTime: 1, pendingUnlinkRequest: 1, lastSavedRequest: 1 },
  messagingReducer: {
    addressBook: 1,
    currentSearchIndex: 1,
    deleteMessageId: 1,
    deleteUnsentId: 1,
    markFavoriteMessageId: 1,
    messageIndex: 1,
    pushNotificationInfo: 1,
    pushNotificationMessage: 1,
    replyMessageId: 1,
    searchProgress: 1,
    searchText: 1,
  },
  pubnub: {
    channelInfo: 1,
    persistentChannelInfo: 1,
    channelVehicleId: 1,
    persistentChannelVehicleId: 1,
    token: 1,
  },
  questionPath: {
    buffersOf: 1,
    focusedAlphanumericId: 1,
    nextActionId: 1,
    nextViewId: 1,
    odoMeterValue: 1,
    owedActionId: 1,
    regId: 1,
    searchText: 1,
    setPicturesLevel: 1,
    title: 1,
  },
  planning: {
    index: 1,
    isGotoPlanningActionCalled: 1,
    isPlacesOfTrips: 1,
    item: 1,
    owedTripStep: 1,
    planningData: 1,
    section: 1,
  },
  setting: {
    profilePicture: 1,
    selectedVehicle: 1,
    snackBarWithMessage: 1,
    stackScreenPage: 1,
    switchPage: 1,
    usersImageList: 1,
    validatePasswordStatus: 1,
    visibleSettingScreen: 1,
  },
  profile: {},
  setScan: { manualBarcodeValue: 1, unPlannedItem: 1, SearchPallet: 1 },
  setPallet: { hasError: 1 },
  barcodeScanner: { manualEntryVisible: 1, manualBarcodeValue: 1, zebraBarcodeValue: 1 },
  company: {},
  automaticAuthenticationReducer: { vehicleAccessStatus: 1, automaticLinkVehicleData: 1 },
  linkVehicleReducer: {},
  conversations: {},
  activities: {},
  ecoReporting: { rank: 1, nextCursor: 1, nextCursorRank: 1, ecoDB: 1 },
  schedule: {},
  driveStateEvents: {},
  alerts: {},
};

afterEach(cleanup);

test('only fields that are named here with a reason outlive a sign-out', async () => {
  /**
   * A value for every field. It looks like a vehicle and a planning, for components that check whether there is one.
   */
  const ofLastDriver = { assetId: 'truck', driveState: 'Driving', trips: ['to Ghent'] };
  const store = resetStore();
  const { _persist, ...slices } = store.getState();
  const payload = Object.fromEntries(
    Object.entries(slices).map(([name, start]) => {
      const fields = Object.keys({ ...start, ...laterFields[name as Slice] });
      return [name, Object.fromEntries(fields.map((field) => [field, ofLastDriver]))];
    }),
  );
  store.dispatch({ type: stateRestored, payload });
  renderInApp(
    store,
    <>
      <DriveStateHandler />
      <PlanningCleaner />
      <ScheduleCleaner />
    </>,
  );
  // A forced sign-out dispatches only this.
  await act(async () => void store.dispatch({ type: 'LOGOUT' }));
  await vi.waitFor(() => expect(store.getState().planning.planningData).toBeUndefined());

  const left = Object.entries(store.getState()).flatMap(([slice, fields]) =>
    Object.entries(fields)
      .filter(([, value]) => JSON.stringify(value)?.includes('Ghent'))
      .map(([field]) => `${slice}.${field}`),
  );
  const named = Object.entries(staying).flatMap(([slice, reasons]) =>
    Object.values(reasons).flatMap((fields) => fields.split(/\s+/).map((field) => `${slice}.${field}`)),
  );
  expect(left.sort()).toEqual(named.sort());
});
