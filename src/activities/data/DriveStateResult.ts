import type { LocationSample } from './LocationSample';

/** A drive state and where it began. */
export interface DriveStateResult {
  /** "Standstill", "Rolling", "Driving" or "Stopping". */
  state: string;
  location?: LocationSample;
}
