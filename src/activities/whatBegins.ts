import { type Activity, ActivityActionIds } from '@/core/activity/Activity';
import { FixedActionId } from '@/core/activity/FixedActionId';
import { trackingConstants } from '@/core/constants/trackingConstants';
import type { DriveStateResult, LocationSample } from './data/LocationSample';

const { DRIVING, ROLLING, STANDSTILL, STOPPING } = trackingConstants;
const { Driving, Standstill } = ActivityActionIds;

/** All that decides what a new drive state makes of the driver's day. Times are in milliseconds since 1970. */
export interface Moment {
  /** The drive state before, and where it began. */
  last: DriveStateResult;
  now: DriveStateResult;
  /** When the shift began. */
  linkTime?: number;
  /** What runs, or ran last. */
  current?: Pick<Activity, 'actionId' | 'startTime' | 'endTime'>;
  /** What the phone's clock says. */
  clock: number;
}

export interface Beginning {
  actionId: typeof Driving | typeof Standstill;
  time: number;
  location?: LocationSample;
}

/** What the vehicle begins by itself with its new drive state, and since when. Nothing when the day goes on as it is. */
export function whatBegins({ last, now, linkTime = 0, current, clock }: Moment): Beginning | undefined {
  const actionId = now.state === DRIVING ? Driving : Standstill;
  // A clock that was set back since leaves beginnings in the future, and those say nothing.
  const [shift, running] = [linkTime, Number(current?.startTime ?? 0)].map((time) =>
    time > clock ? 0 : time,
  );
  const timeOf = ({ location }: DriveStateResult) => location?.time || clock;
  const isBefore = timeOf(last) <= timeOf(now);

  const began = now.state === DRIVING ? beginOfDrive() : beginOfStandstill();
  if (!began) return undefined;
  // The phone may begin with a position from before the shift, or from before what the driver has just chosen.
  const time = Math.max(timeOf(began), shift!, running!);
  if (current?.actionId === actionId && time <= running!) return undefined;
  return { actionId, time, location: began.location };

  function beginOfDrive(): DriveStateResult | undefined {
    // Work that the driver has begun while the vehicle rolled ends when the drive begins, and not earlier.
    if (last.state === ROLLING) return isBefore && !isChosenSince(timeOf(last)) ? last : now;
    return last.state === STANDSTILL || isChosen(current) ? now : undefined;
  }

  /** What the driver has chosen himself goes on until he drives. */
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

/** Whether the driver has begun the activity himself, and it goes on. The end of his shift counts as well. */
function isChosen(activity: Moment['current']): boolean {
  const { actionId = 0, endTime } = activity ?? {};
  return !endTime && (actionId > FixedActionId.MaxFixedActionId || actionId === FixedActionId.End);
}
