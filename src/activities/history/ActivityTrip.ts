import type { Coordinate } from '@/core/utils/getDistance';

/** A position of the vehicle on a trip. */
export interface TripLocation extends Coordinate {
  assetId: string;
  positionTime: string;
  speed: number;
  heading: number;
  udId: string;
}

/** An activity of the driver or the vehicle, in the form of the fleet platform. */
export interface TripActivity {
  /** Unset for an activity that was started on this device and is not confirmed yet. */
  udId: string | null;
  id?: string | null;
  activityId?: string;
  /** When the backend has accepted an activity that was started on this device, in milliseconds since 1970. */
  acceptedAt?: number;
  /** "driving" in small or capital letters; every other text is a kind of standstill. */
  activityType?: string;
  activityName?: string | null;
  activityDefinitionId?: string | number;
  activityDefinitionName?: string;
  assetId: string;
  startTime: string;
  /** Absent or null while the activity runs. */
  endTime?: string | null;
  startPosition?: Coordinate | null;
  endPosition?: Coordinate | null;
  latitude?: number | null;
  longitude?: number | null;
  startMileage?: number | null;
  endMileage?: number | null;
  comments?: string;
  /** The driver has written the comment on this device, and the backend does not have it yet. */
  isCommentNew?: boolean;
  address?: string;
  /** The way driven, newest first. */
  coordinates?: TripLocation[];
  activityState?: string;
  /** Only some activities have these: the name of their kind, and the vehicle's name and direction. */
  state?: string;
  assetName?: string;
  heading?: number;
}

/** The activities of one vehicle from its link to its unlink, newest first. */
export interface ActivityTrip {
  tripId?: string;
  assetId: string;
  assetName?: string;
  startDate: string | Date;
  /** Absent or null while the trip is open. */
  endDate?: string | Date | null;
  data: TripActivity[];
}

export interface PositionAddress extends Coordinate {
  address?: string;
}

export interface TripAsset {
  assetId: string;
  assetName?: string;
}

/** The period that the driver chose on the calendar. After a restart its dates are texts. */
export interface CustomRange {
  startTime: Date | string;
  endTime: Date | string;
}

/** The context of a request for the history, which comes back with the answer. */
export interface HistoryRequest {
  /** Whether the answer replaces only the history from `from` on. */
  isPartialUpdate: boolean;
  from: Date;
  until: Date;
  /** In milliseconds since 1970. */
  askedAt?: number;
}
