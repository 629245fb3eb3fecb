/**
 * The vocabulary of configurable behaviour. The backend sends a member's number; the configuration keeps its
 * name, and readers compare names. Every enumeration looks up both ways.
 */

enum Availability {
  NotAvailable = 0,
  Available = 1,
}

export {
  Availability as AlarmOption,
  Availability as AvailablityOption,
  Availability as DocBrowserOption,
  Availability as NavigationAvailabilityOption,
  Availability as PictureAvailabilityOption,
  Availability as PlanningOption,
  Availability as PlanningVisibleOption,
  Availability as PopupShowMuteMenuOption,
  Availability as ScanAvailabilityOption,
  Availability as ScanNfcOption,
  Availability as ScheduledTripOption,
  Availability as SignatureAvailabilityOption,
  Availability as TextMessagingOption,
  Availability as TextToSpeechOption,
  Availability as ZebraScanner,
};

export enum ProcessSignatureOption {
  NotAvailable = 0,
  Optional = 1,
  Mandatory = 2,
}

export enum ProcessSecurity {
  NotAvailable = 0,
  BeforeWarning = 1,
  BeforeBlocking = 2,
  After = 3,
  BeforeWarningAndAfter = 4,
  BeforeBlockingAndAfter = 5,
}

export enum QuestionPathSecurityOption {
  NotActive = 0,
  Active = 1,
}

/** The kinds of configuration that a planning item can carry. */
export enum PlanningConfig {
  Signature = 200,
  Process = 201,
  UrlBlock = 202,
  Pallet = 203,
  Picture = 204,
  Scan = 205,
  TextMessage = 206,
  NavigationApp = 207,
}

export enum SearchOption {
  Load = 0,
  Unload = 1,
  NotAvailable = 2,
}

export enum ScanOption {
  Load = 0,
  Unload = 1,
  NotAvailable = 2,
}

export enum AmountOption {
  Load = 0,
  Unload = 1,
  LoadAndUnload = 2,
}

export enum MaxInputLengthOption {
  size_3 = 3,
  size_4 = 4,
  size_5 = 5,
}

export enum PictureDimensionsAndQualityOption {
  Dim_Normal_Q_70 = 0,
  Dim_Normal_Q_80 = 1,
  Dim_Normal_Q_90 = 2,
  Dim_Normal_Q_100 = 3,
  Dim_Medium_Q_70 = 4,
  Dim_Medium_Q_80 = 5,
  Dim_Medium_Q_90 = 6,
  Dim_Medium_Q_100 = 7,
  Dim_Large_Q_70 = 8,
  Dim_Large_Q_80 = 9,
  Dim_Large_Q_90 = 10,
  Dim_Large_Q_100 = 11,
}

export enum UnplannedProductOption {
  NotAllowedWithoutConfirmation = 0,
  AllowedAfterConfirmation = 1,
  AllowedWithoutConfirmation = 2,
  NotAllowedWithConfirmation = 3,
}

export enum ScanBeepOption {
  NoBeep = 0,
  BeepAndVibrate = 1,
}

/** The number is that of the comment lines shown. */
export enum NumberOfLines {
  OnlyTitle = 1,
  TitleWithOneLine = 2,
  TitleWithTwoLine = 3,
  TitleWithThreeLine = 4,
}

export enum ServiceTimesOption {
  NotAvailable = 0,
  AvailableWithPopup = 1,
  AvailableWithoutPopup = 2,
}

export enum UnplannedActivitiesOption {
  NotAvailable = 0,
  AvailableActivitiesOnly = 1,
  AvailableActivitiesAndRegistrations = 2,
}

export enum RddOption {
  NotAvailable = 0,
  Available = 1,
  Undefined = 2,
}

export enum DocScannerOption {
  NotAvailable = 0,
  AvailableViaCamScanner = 1,
  AvailableViaRegularPicture = 2,
}

export enum ExitButtonOptions {
  NotAvailable = 0,
  AvailableStopCommAfter2Mins = 1,
  AvailableStopCommImmediately = 2,
}

export enum PopupWhenInBackgroundOption {
  Notification = 0,
  Popup = 1,
}

export enum PopupBeepOption {
  NoBeep = 0,
  SingleBeep = 1,
  RepetitiveBeep = 2,
}

export enum CloseQpWhenDrivingOption {
  Disabled = 0,
  Enabled = 1,
}

export enum MileagePopupOptions {
  DontShowPopup = 0,
  ShowPopupWithMileageQuestionWithPlanningOnly = 1,
  ShowPopupWithMileageQuestionForEachActivity = 2,
}

/** A set of bits: the backend sends the sum of several kinds as one number. */
export enum BarcodeScanTypes {
  UNSUPPORTED = 0,
  UPC_E = 1,
  UPC_A = 2,
  RSS_14 = 4,
  QR_CODE = 8,
  PDF_417 = 16,
  ITF = 32,
  EAN_8 = 64,
  EAN_13 = 128,
  DATA_MATRIX = 256,
  CODE_93 = 512,
  CODE_39 = 1024,
  CODE_128 = 2048,
  CODEBAR = 4096,
  AZTEC = 8192,
}

export enum DriveStateModeOption {
  Automatic = 0,
  Manual = 1,
}

/** Seconds until "what happened?" is asked again. */
export enum PopUpWhatHappenOption {
  NotActive = 0,
  StandStill_30 = 30,
  StandStill_60 = 60,
  StandStill_90 = 90,
  StandStill_120 = 120,
  StandStill_150 = 150,
  StandStill_180 = 180,
  StandStill_210 = 210,
  StandStill_240 = 240,
  StandStill_270 = 270,
  StandStill_300 = 300,
}

export enum CommunicationRetryOption {
  NotAvailable = 0,
  Available = 10,
}

/** The configuration holds this option as its number, and not by name. */
export enum SecurePlanningOrderOption {
  FreePlanningActive = 0,
  FreePlanningNotActive = 1,
}

/** What a scanned barcode turned out to be. */
export enum ScanProductFound {
  PlannedItem = 0,
  UnPlannedItem = 1,
  NotFound = 2,
}

/** Milliseconds that the outcome of a scan stays on the screen. */
export const ScanStatusAlertDuration = { success: 3000, failure: 3000 } as const;

/** Milliseconds that a changed pallet row stays highlighted. */
export const SetPalletHighlightDuration = 1000;

/** Milliseconds from the closing of a picture-source sheet to the opening of the camera or gallery. */
export const BottomsheetCameraTimeout = 1200;

export type BarcodeScanTypeName = keyof typeof BarcodeScanTypes;

export const BarcodeScanTypeArray: readonly BarcodeScanTypeName[] = [
  'UNSUPPORTED',
  'UPC_E',
  'UPC_A',
  'RSS_14',
  'QR_CODE',
  'PDF_417',
  'ITF',
  'EAN_8',
  'EAN_13',
  'DATA_MATRIX',
  'CODE_93',
  'CODE_39',
  'CODE_128',
  'CODEBAR',
  'AZTEC',
];

/** The symbologies that the camera looks for. */
export const BarcodeScanTypeConstantArray = [
  'upc_e',
  'interleaved2of5',
  'qr',
  'pdf417',
  'itf14',
  'ean8',
  'ean13',
  'datamatrix',
  'code93',
  'code39',
  'code128',
  'code39mod43',
  'aztec',
] as const;

export interface UnplannedProductConfig {
  confirmRequired?: boolean;
  unplannedAllowed?: boolean;
}

const unplannedProductConfigs = new Map<string | undefined, UnplannedProductConfig>([
  ['AllowedAfterConfirmation', { confirmRequired: true, unplannedAllowed: true }],
  ['AllowedWithoutConfirmation', { confirmRequired: false, unplannedAllowed: true }],
  ['NotAllowedWithConfirmation', { confirmRequired: true, unplannedAllowed: false }],
  ['NotAllowedWithoutConfirmation', { confirmRequired: false, unplannedAllowed: false }],
]);

/** What the configured `unplannedProduct` means for a scan; an unknown name leaves both flags unset. */
export function getConfigs(unplannedProduct?: string): UnplannedProductConfig {
  return { ...unplannedProductConfigs.get(unplannedProduct) };
}
