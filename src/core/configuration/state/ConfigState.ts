import type { Environment } from '@/core/environments/environments';
import type { MapRegion } from '@/platform/map/mapTypes';
import type { VeldorFeaturesConfig, VeldorMenuEntry } from '../features/defaultVeldorFeaturesConfig';
import type * as options from '../options/configurationOptions';
import type { ServiceTimesCard } from './serviceTimesTabEnums';

/** The name of an option's member; absent when the backend sent a number that no member has. */
type NameOf<Enumeration> = keyof Enumeration | undefined;

type Availability = NameOf<typeof options.AvailablityOption>;
type Picture = NameOf<typeof options.PictureAvailabilityOption>;
type PictureQuality = NameOf<typeof options.PictureDimensionsAndQualityOption>;
type Scan = NameOf<typeof options.ScanAvailabilityOption>;
type Signature = NameOf<typeof options.SignatureAvailabilityOption>;
type ProcessSignature = NameOf<typeof options.ProcessSignatureOption>;

/** The cards of the service-time dashboard, driving times first. */
export type DashboardCard =
  | 'drivingTime'
  | 'dailyDrivingTime'
  | 'dailyAmplitude'
  | 'weeklyDrivingTime'
  | 'biWeeklyDrivingTime'
  | 'daysConsecutiveDriving'
  | 'daysDrivingMoreThan9Hours'
  | 'restingTime'
  | 'dailyRestingTime'
  | 'daysOfReducedRest'
  | 'weeklyRestingTime'
  | 'weeklyRestingTimeMinus1'
  | 'weeklyRestingTimeMinus2'
  | 'weeklyRestingTimeMinus3'
  | 'weeklyRestingTimeMinus4';

export interface ServiceTimesConfig {
  dashboard: Record<DashboardCard, keyof typeof ServiceTimesCard>;
}

/** The vehicle's settings, which the backend sends, and choices of the driver. Options are held by name. */
export interface Config {
  /** The modules that the driver has at work. */
  atWork: {
    docScanner: NameOf<typeof options.DocScannerOption>;
    documentBrowser: Availability;
    planning: Availability;
    planningVisible: Availability;
    serviceTimes: NameOf<typeof options.ServiceTimesOption>;
    textMessaging: Availability;
    unplannedActivities: NameOf<typeof options.UnplannedActivitiesOption>;
  };
  driveState: {
    mode: NameOf<typeof options.DriveStateModeOption>;
    sendIntervalInSeconds: number;
  };
  general: {
    closeByDriving: Availability;
    communicationRetry: NameOf<typeof options.CommunicationRetryOption>;
    docBrowser: Availability;
    eventMute: Availability;
    eventSound: NameOf<typeof options.PopupBeepOption>;
    eventUI: NameOf<typeof options.PopupWhenInBackgroundOption>;
    exitButton: NameOf<typeof options.ExitButtonOptions>;
    maxPictureSizeToServer: number;
    popupBeepBehaviour: NameOf<typeof options.PopupBeepOption>;
    popupShowMuteMenu: Availability;
    popupWhenInBackground: NameOf<typeof options.PopupWhenInBackgroundOption>;
    textToSpeech: Availability;
    scannerZebraOrMoto: Availability;
    /** A number of `SecurePlanningOrderOption`. */
    securePlanningViaOrder: number;
    startOnDeviceStartUp: Availability;
    unSupportedBarcodeTypes: options.BarcodeScanTypeName[];
    clearStorageEnabled: Availability;
  };
  log: {
    features: { logLevel: string; name: string; numberOfDays: number; numberOfDaysStartTime: number }[];
  };
  map: {
    provider: number;
    /** The last region shown. */
    currentRegion?: MapRegion;
    isUserDraggingMap: boolean;
    colorMode: 'lightMode' | 'darkMode';
    mapType: 'standard' | 'satellite';
    sourceMapUrlLightMode?: string;
    sourceMapUrlDarkMode?: string;
  };
  planning: {
    pallet: {
      amount: NameOf<typeof options.AmountOption>;
      /** A number at first, the member's name once the backend has set it. */
      maxInputLength: number | NameOf<typeof options.MaxInputLengthOption>;
      search: NameOf<typeof options.SearchOption>;
      scan: NameOf<typeof options.ScanOption>;
    };
    picture: { place: Picture; job: Picture; product: Picture; separate: Picture };
    pictureDimensionsAndQuality: {
      place: PictureQuality;
      job: PictureQuality;
      product: PictureQuality;
      separate: PictureQuality;
    };
    process: {
      placeSignature: ProcessSignature;
      jobSignature: ProcessSignature;
      processSecurity: NameOf<typeof options.ProcessSecurity>;
      questionPathSecurity: NameOf<typeof options.QuestionPathSecurityOption>;
    };
    scan: {
      jobOverviewScanButton: Scan;
      productOverviewScanButton: Scan;
      manualCheckOff: Scan;
      unplannedProduct: NameOf<typeof options.UnplannedProductOption>;
      scanBeep: NameOf<typeof options.ScanBeepOption>;
      scanNfc: Availability;
      numberOfLines: NameOf<typeof options.NumberOfLines>;
    };
    signature: {
      summary: Signature;
      customerName: Signature;
      emailAddress: Signature;
      signature: Signature;
      customerPresence: Signature;
      comment: Signature;
      customerRating: Signature;
    };
    /** The outside app that guides the driver to a destination. */
    navigationApp: {
      name: string;
      /** With placeholders for the destination. */
      uri: string;
      package: string;
      /** The intent that starts the navigation app; -1 when the driver has none. */
      action: string | -1;
    };
  };
  questionPath: {
    closeQpWhenDriving: NameOf<typeof options.CloseQpWhenDrivingOption>;
    mileagePopup: NameOf<typeof options.MileagePopupOptions>;
    minutesToRetryEntryFeedbackCalls: number;
    whatHappensRepeatIntervalInSec: number;
  };
  /** The empty time zone is that of the device. */
  user: { timezone: string | undefined };
  serviceTimes: ServiceTimesConfig;
  features: { ecoReporting: 'Available' | 'NotAvailable' };
}

export interface ConfigState extends Config {
  /** The deployment that the driver signed in to. */
  environment?: Environment;
  isSocialLogin: boolean;
  /** The sign-in page also offers accounts of other services. */
  socialLogin?: boolean;
  /** The entries of the fleet platform's main menu that this driver sees. */
  activeVeldorModules: readonly VeldorMenuEntry[];
  veldorFeaturesConfig: VeldorFeaturesConfig;
}
