/** The drive states that the fleet platform reports. Those that the phone finds itself begin with a capital. */
export const DriveStateEventType = {
  UNKNOWN: 'unknown',
  ROLLING: 'rolling',
  DRIVING: 'driving',
  STOPPING: 'stopping',
  STANDSTILL: 'standstill',
} as const;

export interface DriveStateEventDetails {
  driveState: (typeof DriveStateEventType)[keyof typeof DriveStateEventType];
  /** A date text; empty while nothing is known. */
  timestamp: string;
}
