/** The levels of a log line, by how serious they are. */
export const logLevels = { debug: 0, info: 1, warn: 2, error: 3, trace: 4 } as const;

export type LogLevel = keyof typeof logLevels;

/** The parts of the app that log. A value is the tag in a line and in the name of its log file. */
export const LogFeatures = {
  ACTIVITIES: 'ACTIVITIES',
  SERVICETIMES: 'SERVICETIMES',
  COMMUNICATION: 'COMMUNICATION',
  DRIVESTATE: 'DRIVESTATE',
  GENERAL: 'GENERAL',
  OTHER: 'OTHER',
  LOGIN: 'LOGIN',
  UI: 'UI',
  CONFIG: 'CONFIG',
  REDUX: 'REDUX',
  CRASH: 'CRASH',
  LOCATIONS: 'LOCATIONS',
  MESSAGING: 'MESSAGING',
  QUESTIONPATH: 'QUESTIONPATH',
  PLANNING: 'PLANNING',
  WORKFLOW: 'WORKFLOW',
  SIGNOUT: 'SIGNOUT',
  CHANGEPASSWORD: 'CHANGEPASSWORD',
  CURRENT_SPEED: 'CURRENT_SPEED',
  PUSH_NOTIFICATION: 'PUSH_NOTIFICATION',
  EXCEPTION: 'EXCEPTION',
  RESETPASSWORD: 'RESET_PASSWORD',
  QILVEHICLE: 'QIL_VEHICLE',
  MESSAGING2: 'MESSAGING2',
  ACTIVITIESV2: 'ACTIVITIESV2',
  SELECTVEHICLEV2: 'SELECTVEHICLEV2',
  ECOREPORTING: 'ECOREPORTING',
  SCHEDULE: 'SCHEDULE',
} as const;

/**
 * The features whose log files may leave the phone when nobody is signed in. They tell why a driver cannot sign in, and
 * not where he was.
 */
export const featuresOfSignIn: readonly LogFeature[] = [
  LogFeatures.LOGIN,
  LogFeatures.SIGNOUT,
  LogFeatures.CHANGEPASSWORD,
  LogFeatures.RESETPASSWORD,
  LogFeatures.SELECTVEHICLEV2,
];

export type LogFeature = (typeof LogFeatures)[keyof typeof LogFeatures];
