/*
 * Supplies the configuration that holds before a vehicle's settings arrive. The reducer spreads
 * `defaultConfig` into its start state and lays partial configurations over it, so a field that
 * the settings do not name keeps the value given here. The map provider and the navigation app are
 * read from the map configuration once, when the module loads. The objects are shared by reference
 * with the start state, so they must be replaced by copies and not changed in place.
 */
import { MAPPROVIDER, mapConfig } from '@/core/map/mapConfig';
import { PopUpWhatHappenOption, SecurePlanningOrderOption } from '../options/configurationOptions';
import type { Config, ServiceTimesConfig } from './ConfigState';

/**
 * Starts with three cards shown, `drivingTime`, `dailyDrivingTime` and `dailyAmplitude`, and the
 * other twelve off. `defaultConfig` uses this same object as its `serviceTimes`, so an edit here
 * also changes the start state of the reducer. It has to stay above `defaultConfig`, which reads
 * it while the module loads; below it, the read would throw a ReferenceError. Turning on one card
 * through the reducer copies the dashboard first: with `weeklyDrivingTime` set to 'Available', the
 * state shows four cards and this object still shows three.
 */
export const defaultServiceTimes: ServiceTimesConfig = {
  dashboard: {
    drivingTime: 'Available',
    dailyDrivingTime: 'Available',
    dailyAmplitude: 'Available',
    weeklyDrivingTime: 'NotAvailable',
    biWeeklyDrivingTime: 'NotAvailable',
    daysConsecutiveDriving: 'NotAvailable',
    daysDrivingMoreThan9Hours: 'NotAvailable',
    restingTime: 'NotAvailable',
    dailyRestingTime: 'NotAvailable',
    daysOfReducedRest: 'NotAvailable',
    weeklyRestingTime: 'NotAvailable',
    weeklyRestingTimeMinus1: 'NotAvailable',
    weeklyRestingTimeMinus2: 'NotAvailable',
    weeklyRestingTimeMinus3: 'NotAvailable',
    weeklyRestingTimeMinus4: 'NotAvailable',
  },
};

/** How the app behaves until a vehicle's settings say otherwise. */
export const defaultConfig: Config = {
  atWork: {
    docScanner: 'NotAvailable',
    documentBrowser: 'NotAvailable',
    planning: 'Available',
    planningVisible: 'NotAvailable',
    serviceTimes: 'NotAvailable',
    textMessaging: 'NotAvailable',
    unplannedActivities: 'AvailableActivitiesAndRegistrations',
  },
  driveState: { mode: 'Automatic', sendIntervalInSeconds: 60 },
  general: {
    closeByDriving: 'NotAvailable',
    communicationRetry: 'Available',
    docBrowser: 'NotAvailable',
    eventMute: 'NotAvailable',
    eventSound: 'SingleBeep',
    eventUI: 'Notification',
    exitButton: 'NotAvailable',
    maxPictureSizeToServer: 0,
    popupBeepBehaviour: 'SingleBeep',
    popupShowMuteMenu: 'NotAvailable',
    popupWhenInBackground: 'Notification',
    textToSpeech: 'NotAvailable',
    scannerZebraOrMoto: 'NotAvailable',
    securePlanningViaOrder: SecurePlanningOrderOption.FreePlanningNotActive,
    startOnDeviceStartUp: 'NotAvailable',
    unSupportedBarcodeTypes: [],
    clearStorageEnabled: 'Available',
  },
  log: {
    features: [{ logLevel: 'INFO', name: 'QUESTIONPATH', numberOfDays: 7, numberOfDaysStartTime: 0 }],
  },
  map: {
    provider: MAPPROVIDER.GOOGLE,
    isUserDraggingMap: false,
    colorMode: 'lightMode',
    mapType: 'standard',
  },
  planning: {
    pallet: { amount: 'LoadAndUnload', maxInputLength: 3, search: 'NotAvailable', scan: 'Load' },
    picture: { place: 'NotAvailable', job: 'NotAvailable', product: 'Available', separate: 'Available' },
    pictureDimensionsAndQuality: {
      place: 'Dim_Normal_Q_70',
      job: 'Dim_Normal_Q_70',
      product: 'Dim_Normal_Q_70',
      separate: 'Dim_Normal_Q_70',
    },
    process: {
      placeSignature: 'Optional',
      jobSignature: 'Optional',
      processSecurity: 'NotAvailable',
      questionPathSecurity: 'NotActive',
    },
    scan: {
      jobOverviewScanButton: 'Available',
      productOverviewScanButton: 'Available',
      manualCheckOff: 'NotAvailable',
      unplannedProduct: 'AllowedAfterConfirmation',
      scanBeep: 'NoBeep',
      scanNfc: 'NotAvailable',
      numberOfLines: 'OnlyTitle',
    },
    signature: {
      summary: 'Available',
      customerName: 'Available',
      emailAddress: 'Available',
      signature: 'Available',
      customerPresence: 'Available',
      comment: 'Available',
      customerRating: 'Available',
    },
    navigationApp: {
      name: mapConfig.name.value,
      uri: mapConfig.uri.value,
      package: mapConfig.package.value,
      action: mapConfig.action.value,
    },
  },
  questionPath: {
    closeQpWhenDriving: 'Disabled',
    mileagePopup: 'DontShowPopup',
    minutesToRetryEntryFeedbackCalls: 10,
    whatHappensRepeatIntervalInSec: PopUpWhatHappenOption.StandStill_180,
  },
  user: { timezone: '' },
  serviceTimes: defaultServiceTimes,
  features: { ecoReporting: 'NotAvailable' },
};
