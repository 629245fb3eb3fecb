import type { Fleet } from '../Fleet';
import { activities } from './activityData';

interface Position {
  latitude: number;
  longitude: number;
}

interface LoggedActivity {
  activityName?: string;
  activityType: 'driving' | 'standstill';
  /** Milliseconds since 1970. An activity lasts until the next one begins or the trip ends. */
  start: number;
  position: Position;
  mileage: number;
  via?: string;
}

interface Trip {
  assetId: string;
  /** The id of the link during which the trip takes place. Absent for trips of the past days. */
  assignmentId?: string;
  start: number;
  end?: number;
  activities: LoggedActivity[];
}

const minute = 60_000;
const day = 1440 * minute;
const daysOfHistory = 5;
const depot = activities.places[0]!;

/** The activities of the fleet's drivers as their vehicles report them, for today and a few days before. */
export class ActivityLog {
  private readonly trips = new Map<string, Trip[]>();
  /** Comments by the id of their activity. */
  readonly comments = new Map<string, string>();

  constructor(private readonly fleet: Fleet) {}

  reset(): void {
    this.trips.clear();
    this.comments.clear();
  }

  /** The driver's trips that overlap with the period, newest first. */
  history(driverId: string, from: number, until: number): object[] {
    return this.tripsOf(driverId)
      .filter(({ start, end = Date.now() }) => start <= until && end >= from)
      .map((trip) => this.describe(trip))
      .reverse();
  }

  /**
   * Registers an activity that the driver has started. It may arrive after he has left the vehicle. Returns false if he
   * did not have the vehicle at that time.
   */
  start(driverId: string, assetId: string, activityName: string, start: number): boolean {
    const trips = this.tripsOf(driverId).filter((trip) => trip.assetId === assetId);
    const trip = trips.findLast((candidate) => candidate.start <= start) ?? trips.at(-1);
    if (!trip || (trip.end && start >= trip.end)) return false;
    const { mileage = 0, position = depot } = trip.activities.at(-1) ?? {};
    trip.activities.push({ activityName, activityType: 'standstill', start, position, mileage });
    trip.activities.sort((one, other) => one.start - other.start);
    return true;
  }

  private tripsOf(driverId: string): Trip[] {
    const trips = this.trips.get(driverId) ?? pastTrips();
    this.trips.set(driverId, trips);
    const link = this.fleet.linkOf(driverId);
    const last = trips.at(-1);
    if (last && !last.end && last.assignmentId !== link?.assignmentId) {
      last.end = link ? Date.parse(link.time) : Date.now();
    }
    if (link && last?.assignmentId !== link.assignmentId) {
      const start = Date.parse(link.time);
      const standstill = { activityType: 'standstill' as const, start, position: depot, mileage: 120_400 };
      trips.push({
        assetId: link.assetId,
        assignmentId: link.assignmentId,
        start,
        activities: [standstill],
      });
    }
    return trips;
  }

  private describe({ assetId, start, end, activities }: Trip): object {
    const toText = (time: number) => new Date(time).toISOString();
    const data = activities.map((activity, index) => {
      const next = activities[index + 1];
      const { position, mileage, activityName, activityType } = activity;
      const udId = `${assetId}_${activity.start}`;
      return {
        udId,
        comments: this.comments.get(udId),
        activityId: `act-${assetId}-${activity.start}`,
        activityType,
        activityName,
        assetId,
        startTime: toText(activity.start),
        endTime: next || end ? toText(next?.start ?? end!) : null,
        startPosition: position,
        endPosition: next?.position ?? (end ? position : null),
        ...position,
        startMileage: mileage,
        endMileage: next?.mileage ?? (end ? mileage : null),
        activityState: 'reliable',
      };
    });
    return {
      tripId: `${assetId}_${start}`,
      assetId,
      assetName: this.fleet.find(assetId)?.licensePlate,
      startDate: toText(start),
      endDate: end ? toText(end) : null,
      data: data.reverse(),
      locations: activities.flatMap((activity, index) => route(assetId, activity, activities[index + 1])),
    };
  }
}

/** A shift on each of the last days. The last one ended two hours ago, so that the history is never empty. */
export function pastTrips(days = daysOfHistory): Trip[] {
  const { shift, places } = activities;
  const length = (shift.at(-1)?.minute ?? 0) * minute;
  return Array.from({ length: days }, (_, index) => {
    const daysAgo = days - 1 - index;
    const end = Math.floor(Date.now() / minute) * minute - 120 * minute - daysAgo * day;
    const start = end - length;
    let mileage = 119_400 - daysAgo * 350;
    let place = 0;
    const log = shift.slice(0, -1).map((entry): LoggedActivity => {
      const activity: LoggedActivity = {
        activityName: entry.name || undefined,
        activityType: entry.drivesTo === undefined ? 'standstill' : 'driving',
        start: start + entry.minute * minute,
        position: positionOf(places[place]!),
        mileage,
        via: entry.via,
      };
      place = entry.drivesTo ?? place;
      mileage += entry.km ?? 0;
      return activity;
    });
    return { assetId: `a-${110 + (daysAgo % 2)}`, start, end, activities: log };
  });
}

const positionOf = ({ latitude, longitude }: Position): Position => ({ latitude, longitude });

/** The position of the vehicle in every minute of a drive. */
function route(
  assetId: string,
  { activityType, start, position, via }: LoggedActivity,
  next?: LoggedActivity,
) {
  if (activityType !== 'driving' || !next) return [];
  const points = (via?.split(' ') ?? []).map((point) => point.split(',').map(Number));
  const way = [
    position,
    ...points.map(([latitude = 0, longitude = 0]) => ({ latitude, longitude })),
    next.position,
  ];
  const count = Math.floor((next.start - start) / minute);
  return Array.from({ length: count + 1 }, (_, index) => {
    const progress = (index / count) * (way.length - 1);
    const stretch = Math.min(Math.floor(progress), way.length - 2);
    const [from, to] = [way[stretch]!, way[stretch + 1]!];
    const [north, east] = [to.latitude - from.latitude, to.longitude - from.longitude];
    const heading = (Math.atan2(east * Math.cos((from.latitude * Math.PI) / 180), north) * 180) / Math.PI;
    return {
      assetId,
      positionTime: new Date(start + index * minute).toISOString(),
      latitude: from.latitude + north * (progress - stretch),
      longitude: from.longitude + east * (progress - stretch),
      speed: 78,
      heading: Math.round(heading + 360) % 360,
    };
  });
}
