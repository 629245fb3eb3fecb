import { type Activity, ActivityActionIds } from '@/core/activity/Activity';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { trackingConstants } from '@/core/constants/trackingConstants';
import type { DriveStateResult, LocationSample } from './data/LocationSample';

const { DRIVING, ROLLING, STANDSTILL, STOPPING } = trackingConstants;
const { Driving, Standstill } = ActivityActionIds;

/** Everything that decides whether a new drive state begins an activity. Times are in milliseconds since 1970. */
export interface Moment {
  /** The former drive state, and where it began. */
  last: DriveStateResult;
  now: DriveStateResult;
  /** When the shift began. */
  linkTime?: number;
  /** The running activity, or the last one. */
  current?: Pick<Activity, 'actionId' | 'startTime' | 'endTime'>;
  /** The present time of the phone's clock. */
  clock: number;
}

export interface Beginning {
  actionId: typeof Driving | typeof Standstill;
  time: number;
  location?: LocationSample;
}

/**
 * The drive or standstill that begins with the new drive state, and its start time. Nothing when the current activity
 * goes on.
 */
export function whatBegins({ last, now, linkTime = 0, current, clock }: Moment): Beginning | undefined {
  const actionId = now.state === DRIVING ? Driving : Standstill;
  // After the clock was set back, these times can lie in the future. They are then ignored.
  const [shift, running] = [linkTime, Number(current?.startTime ?? 0)].map((time) =>
    time > clock ? 0 : time,
  );
  const timeOf = ({ location }: DriveStateResult) => location?.time || clock;
  const isBefore = timeOf(last) <= timeOf(now);

  const began = now.state === DRIVING ? beginOfDrive() : beginOfStandstill();
  if (!began) return undefined;
  // The first position can be older than the shift, or than the activity that the driver has just chosen.
  const time = Math.max(timeOf(began), shift!, running!);
  if (current?.actionId === actionId && time <= running!) return undefined;
  return { actionId, time, location: began.location };

  function beginOfDrive(): DriveStateResult | undefined {
    // The driver may have begun to work before the app had read that he drove there.
    if (isChosen(current) && timeOf(now) < running!) return undefined;
    // Work that the driver has begun while the vehicle was rolling ends when the drive is certain, and not earlier.
    if (last.state === ROLLING) return isBefore && !isChosenSince(timeOf(last)) ? last : now;
    return last.state === STANDSTILL || isChosen(current) ? now : undefined;
  }

  /** An activity that the driver has chosen himself goes on until he drives. */
  function beginOfStandstill(): DriveStateResult | undefined {
    if (now.state !== STANDSTILL || last.state === ROLLING || isChosen(current)) return undefined;
    if (last.state === STOPPING && isBefore) return last;
    const isPlaceNews = !last.location?.latitude && Boolean(now.location?.latitude);
    return last.state !== STANDSTILL || isPlaceNews ? now : undefined;
  }

  function isChosenSince(time: number): boolean {
    return isChosen(current) && running! >= time;
  }
}

/** Whether the activity runs and was chosen by the driver. The end of his shift counts as well. */
function isChosen(activity: Moment['current']): boolean {
  const { actionId = 0, endTime } = activity ?? {};
  return !endTime && (actionId > FixedActionId.MaxFixedActionId || actionId === FixedActionId.End);
}
