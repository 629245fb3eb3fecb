import type { Coordinate } from '@/core/utils/getDistance';
import type { TripActivity, TripLocation } from '../ActivityTrip';

interface VehicleHeader {
  assetId: string;
}

export interface ActivityEventDetails {
  activity: Pick<
    TripActivity,
    'activityId' | 'activityType' | 'startTime' | 'activityDefinitionId' | 'activityDefinitionName'
  >;
  position: Coordinate;
  mileage: number;
}

export interface PositionEventDetails {
  timestamp: string;
  lat: number;
  lon: number;
  speed?: number;
  heading?: number;
}

/** The activity of a real-time event, as the history has it. */
export function formatEventForActivity(
  { activity, position, mileage }: ActivityEventDetails,
  { assetId }: VehicleHeader,
): TripActivity {
  const { activityId, activityType, startTime, activityDefinitionId, activityDefinitionName } = activity;
  const { latitude, longitude } = position;
  return {
    assetId,
    activityId,
    activityType,
    startTime,
    activityDefinitionId,
    activityDefinitionName,
    startPosition: { latitude, longitude },
    latitude,
    longitude,
    startMileage: mileage,
    address: '',
    udId: `${assetId}_${Date.parse(startTime)}`,
    endTime: null,
    endPosition: null,
    endMileage: null,
  };
}

/** The position of a real-time event, as the history has it. */
export function formatStatusResult(
  { timestamp, lat, lon, speed, heading }: PositionEventDetails,
  { assetId }: VehicleHeader,
): TripLocation {
  return {
    assetId,
    positionTime: timestamp,
    latitude: lat,
    longitude: lon,
    speed: speed ?? 0,
    heading: heading ?? 0,
    udId: `${assetId}_${Date.parse(timestamp)}`,
  };
}
