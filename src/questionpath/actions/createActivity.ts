import type { Action } from 'questionpath';
import { Activity } from '@/core/activity/Activity';
import { TextCache } from '@/core/textcache/TextCache';
import type { LinkedVehicle } from '@/signin/signInTypes';

interface Circumstances {
  vehicle?: LinkedVehicle;
  latitude?: number;
  longitude?: number;
  userId?: string;
  odoMeter?: number;
}

/** The record of a started action in the driver's day. Throws when the action has no text. */
export function createActivity(
  { id, textId }: Action,
  startTime: Date,
  { vehicle, latitude, longitude, userId, odoMeter }: Circumstances,
): Activity {
  return new Activity(
    undefined,
    undefined,
    id,
    TextCache.getTextById(textId),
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
