import { deviceInfo } from '@/platform/device/deviceInfo';
import { passwordConstants } from './passwordConstants';
import { privacyPolicyConstants } from './privacyPolicyConstants';
import { userTokenClaims } from './userTokenClaims';

/** In layout points: tablets narrower than `mediumSize`, and phones lower than `smallPhone`, are the smaller of their kind. */
export const componentSizesMaxDimension = { mediumSize: 750, smallPhone: 667 } as const;

/** A device names the way in which it is held, for example "LANDSCAPE-LEFT". Its names begin with these words. */
export const orientationConstants = { landscape: 'LANDSCAPE', portrait: 'PORTRAIT' } as const;

export const landscapeOrientation = { right: 'LANDSCAPE-RIGHT', left: 'LANDSCAPE-LEFT' } as const;

/** What the app is called: `name` in addresses and ids, `displayName` in texts. */
export const appConfig = { name: 'Corvanta', displayName: 'Corvanta' } as const;

/** The kinds of device; many layouts and the navigator's rules depend on it. */
export const deviceTypes = { tablet: 'tablet', phone: 'phone' } as const;

export type DeviceType = (typeof deviceTypes)[keyof typeof deviceTypes];

const eventType = {
  linkingEvents: 'driver.assetLink',
  linkEventsV2: 'driver.assetLink.v2',
  tripUpdated: 'scheduled.trip.updated',
  tripCreated: 'scheduled.trip.created',
  tripDeleted: 'scheduled.trip.removed',
  comUnitStatus: 'comunit.status',
  others: 'other',
  serviceTimesEvent: 'serviceTimesEvent',
} as const;

export const appConstants = {
  /** The two generations of the app. */
  versions: { v1: 'v1', v2: 'v2' },
  /** The Android API level at which permissions and some file paths change. */
  platformVersion: { android: 29 },
  appName: deviceInfo.appName,
  userTokenClaims,
  passwordConstants,
  auth0Realms: {
    UMQuillon: 'UM-quillon',
    MyMorvestaUserSync: 'MyMorvestaUserSync',
    MyMorvestaUserSyncProdB: 'MyMorvestaUserSyncProdB',
  },
  /** Error codes of the identity provider that sign-in treats specially. */
  auth0Errors: { invalidGrant: 'invalid_grant', noDriverAppAccess: 'no_driver_app_access' },
  /** Feature ids of the identity token and the modules that they open. */
  featIdsMappedToModule: {
    'driver-app': 'driver-app',
    'act-history': 'activities',
    'st-schedule': 'scheduler',
    'eco-driver': 'ecoReporting',
    'rem-times': 'serviceTimes',
    comm: 'messaging',
    tickets: 'tickets',
  },
  FeatureOption: { Available: 'Available', NotAvailable: 'NotAvailable' },
  EcoTripOption: { NotAvailable: 'NotAvailable', Available: 'Available' },
  /** Build switch: the identity token's feature ids decide which modules, menus and events are there. */
  featureControl: false as boolean,

  privacyPolicy: privacyPolicyConstants,
  languageConstants: { asyncKeyRef: 'active_language' },
  settingConstant: {
    NotificationSound: 'NotificationSound',
    enabled: 'true',
    disabled: 'false',
    lightMode: 'Light mode',
    forceLogout: 'forceLogout',
  },
  switchPages: { company: 'COMPANY', vehicle: 'VEHICLE' },
  /** Tab indexes of the service-time page. */
  serviceTimeTabs: { dashboard: 0, driving: 1, resting: 2 },
  /** Count-down of the pages that sign in and out by themselves. */
  timerDuration: { seconds: 120 },
  /** After this long the vehicle selection is skipped. */
  MAX_REQUEST_TIME_IN_SECONDS: 20,
  /** Build switch of the vehicle selection. */
  reverseAssetLinker: false as boolean,
  MAX_ACTIVITY_API_CALLS: 10,
  YESTERDAY_INDEX_VALUE: 2,
  permissionGrantType: { checkPermissions: 0, requestPermissions: 1 },
  appState: { active: 'active', background: 'background' },

  /** Device models with a built-in barcode reader. */
  zebraDevices: ['TC25', 'TC55', 'TC56', 'TC57', 'TC75', 'MC67', 'CN51', '70e', 'PA700'],
  /** The device event that carries a barcode from that reader. */
  deviceEmitListenerConstants: { barCodeReceiver: 'barCodeReceiver' },
  notificationType: {
    mobilePush: 'core.mobilePush',
    position: 'position.registered',
    activityChanged: 'driver.activity.changed',
    activityUpdate: 'driver.activity.update',
    language: 'driver.language.update',
    tripUpdated: 'scheduled.trip.updated',
    tripCreated: 'scheduled.trip.created',
    tripDeleted: 'scheduled.trip.removed',
    comUnitStatus: 'comunit.status',
    serviceTimesNotification: 'serviceTimesNotification',
    driveStateChanged: 'drive.state.changed',
  },
  eventType,
  /** The version of vehicle link events in use. */
  driverLinkVersion: eventType.linkEventsV2 as 'driver.assetLink' | 'driver.assetLink.v2',
  /** Build switch: link events that came while offline are applied by their time stamps. */
  supportOfflineLinking: true as boolean,
  /** How a vehicle link came about. */
  linkType: { mobile: 0, tacho: 1, forced: 2, driver: 3 },
  assetEventType: { manualRequest: 0, link: 1, unlink: 2 },
  pushEventType: { positions: 'positions', activity: 'activity' },
  /** State of a chat contact who can be written to. */
  IS_ACTIVE: 'Active',
  broadcastAPIStatus: { success: 'success', failed: 'failed', notcalled: 'notcalled' },
  /** Where a chat notification came from. */
  pushFrom: { MirrorFly: 'MirrorFly', localMF: 'Local_Notification_for_NewMessage' },
  /** Texts of chat notifications, by the content of the message. */
  chatType: { image: 'Image Received', file: 'PDF Received', newMessage: 'New message' },
  timeInSeconds: { year: 31536000, month: 2592000, day: 86400, hour: 3600, minute: 60 },
} as const;
