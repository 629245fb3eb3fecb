import { messagingConstants } from './messagingConstants';

const navigationApps = {
  GMAPS: 'Google Maps',
  SYGIC: 'Sygic',
  WAZE: 'Waze',
  SYGICTRUCK: 'Sygic Truck',
  SYGICFLEET: 'Sygic Professional',
} as const;

export type NavigationApp = (typeof navigationApps)[keyof typeof navigationApps];

/** Milliseconds between position updates. The drive state sets `interval`, the one in force. */
const trackConfig = { normalInterval: 50000, fastInterval: 2000, interval: 50000 };

/** The developer page changes `default` while the app runs. */
const navigate: { readonly app: typeof navigationApps; default: NavigationApp } = {
  app: navigationApps,
  default: navigationApps.GMAPS,
};

/** How a text message announces itself; both follow the driver's settings while the app runs. */
const messageConfig = { priority: false, mute: false };

/** Speeds are in km/h, distances in metres, times in milliseconds. */
export const trackingConstants = {
  TRACK_NOTIFICATION_TITLE: 'App is tracking location',
  trackConfig,
  navigate,
  messageConfig,
  /** From here up to `DRIVING_MIN_SPEED` the vehicle rolls. */
  ROLLING_MIN_SPEED: 12.5,
  DRIVING_MIN_SPEED: 20,
  /** At or below this speed a driving vehicle starts stopping; below it a rolling one comes to a standstill. */
  MAX_SPEED: 5,
  /** How long a stop lasts before it becomes a standstill. */
  MIN_TIME: 60000,
  /** How far the vehicle goes before driving counts. */
  DRIVING_MILEAGE: 1000,
  STANDSTILL: 'Standstill',
  ROLLING: 'Rolling',
  DRIVING: 'Driving',
  STOPPING: 'Stopping',
  /** Groups of the preference file. */
  DRIVER_PREFERENCE: 'driver',
  ACTIVITY_LOG_PREFERENCE: 'log',
  BACKGROUND_API_PREFERENCE: 'backgroundApi',
  /** The addressee that stands for the whole back office. */
  REMOTE_USER_ID: '0',
  REMOTE_USER_NAME: 'All Dispatchers',
  ACCURACY_RANGE: 100,
  /** The real-time features that a vehicle subscribes to, in this order. */
  features: [
    { name: 'ToVehicleSettings', format: 'Default' },
    { name: 'ToVehicleRequestLogFile', format: 'Default' },
    { name: 'ToVehicleForcedUnlink', format: 'Default' },
    { name: 'ToVehiclePlanning', format: 'Default' },
    { name: 'ToVehicleTextMessageWithContent', format: 'Default' },
    { name: 'ToVehicleTextMessageFullRefresh', format: 'Default' },
    { name: 'ToVehicleTextMessageStatusChange', format: 'Default' },
    { name: 'ToVehicleAddressBooks', format: 'Default' },
    { name: 'ToVehicleNewInstructionSet', format: 'Default' },
  ],
  /** Between two calls that keep the real-time channel alive. */
  pushAccessTimeout: 600000,
  /** Opens the main navigation on a home page in place of the driver's activities. */
  IS_HOME: false as boolean,
  /** Stands for a document type that cannot be found. */
  DEFAULT_DOC_ID: -1,
  MESSAGING_MODULE: messagingConstants.MessagingModule.Mirrorfly,
} as const;
