import type { Action } from 'questionpath';
import { Activity } from '@/core/activity/Activity';
import type { LinkedVehicle } from '@/signin/signInTypes';
import { serverText } from '../serverText';

interface Circumstances {
  vehicle?: LinkedVehicle;
  latitude?: number;
  longitude?: number;
  userId?: string;
  odoMeter?: number;
}

/** The record of a started action in the driver's day. */
export function createActivity(
  { id, textId }: Action,
  startTime: Date,
  { vehicle, latitude, longitude, userId, odoMeter }: Circumstances,
): Activity {
  return new Activity(
    undefined,
    undefined,
    id,
    serverText(textId),
    vehicle as Activity['vehicle'],
    startTime,
    undefined,
    undefined,
    latitude,
    longitude,
    userId,
    textId,
    odoMeter,
  );
}
