/*
 * Turns the driving activities of past shifts into graded trips. Seven marks are computed for each
 * drive from its place in the list, and the score, grades, rank and percentages all follow from
 * them. The drives stay oldest first until each has been compared with the one before it, and only
 * then is the list reversed.
 */
import { pastTrips } from '../activities/ActivityLog';
import type { Fleet } from '../Fleet';

export const rankedDrivers = 42;

export type EcoTrip = ReturnType<typeof monthOfTrips>[number];

const round = (amount: number) => Math.round(amount * 100) / 100;
/**
 * Counts the limits above the score: 72 is below 85 only, so the index is 1 and the grade B. Below
 * 48 it is E.
 */
const gradeOf = (score: number) => 'ABCDE'.charAt([85, 72, 60, 48].filter((least) => score < least).length);
/**
 * A score of 70 gives 30 / 70 * 42 = 18. The lower bound keeps a score of 100 from becoming rank
 * 0.
 */
export const rankOf = (score: number) => Math.max(1, Math.round(((100 - score) / 70) * rankedDrivers));

/** In the time zone of this machine, which the app uses too. */
function toText(time: number): string {
  const local = new Date(time - new Date(time).getTimezoneOffset() * 60_000);
  return local.toISOString().slice(0, 19).replace('T', ' ');
}

/** All graded drives in the shifts of a month, newest first. The last days are the same as in the driver's history. */
export function monthOfTrips(driverId: string, fleet: Fleet) {
  const drives = pastTrips(31).flatMap(({ assetId, activities }) =>
    activities.flatMap(({ activityType, start, mileage }, index) => {
      // A drive ends where the next activity starts, so a drive that is the last activity of its
      // shift is left out.
      const next = activities[index + 1];
      return activityType === 'driving' && next
        ? [{ assetId, start, end: next.start, km: next.mileage - mileage }]
        : [];
    }),
  );
  const graded = drives.map(({ assetId, start, end, km }, index) => {
    // Varied, but the same at every start.
    const marks = [3, 5, 7, 11, 13, 17, 19].map((step) =>
      Math.round(70 + 18 * Math.sin(index * 1.9) + 11 * Math.sin(index * step + step)),
    );
    const [speed = 0, cruise = 0, rpm = 0, brakes = 0, fuel = 0, coasting = 0, idling = 0] = marks;
    const score = Math.round(marks.reduce((sum, mark) => sum + mark) / marks.length);
    const seconds = (end - start) / 1000;
    // A mark of 80 puts 80 * 0.008 = 64% of the distance on cruise control.
    const onCruiseControl = round(km * cruise * 0.008);
    return {
      tripId: `${driverId}-${index + 1}`,
      assetId,
      driverId,
      displayName: fleet.find(assetId)?.licensePlate,
      tripStartDate: toText(start),
      tripEndDate: toText(end),
      tripDuration: seconds,
      tripDistance: km,
      score,
      grade: gradeOf(score),
      rank: rankOf(score),
      durationOverspeedingPercentage: round((100 - speed) * 0.17),
      durationHighRpmPercentage: round((100 - rpm) * 0.11),
      durationIdlingPercentage: round((100 - idling) * 0.21),
      durationOnCruiseControl: Math.round(seconds * cruise * 0.007),
      distanceOnCruiseControl: onCruiseControl,
      distanceCruiseControl: onCruiseControl,
      coastingDuration: Math.round(seconds * coasting * 0.002),
      distanceCoasting: round(km * coasting * 0.0018),
      averageFuelConsumption: round(24 + (100 - fuel) * 0.23),
      panicBrakesOrHarshBrake: round((100 - brakes) * 0.04),
      gradeOverspeeding: gradeOf(speed),
      gradeCruiseControl: gradeOf(cruise),
      gradeHighRpm: gradeOf(rpm),
      gradePanicBrakes: gradeOf(brakes),
      gradeFuelConsumption: gradeOf(fuel),
      gradeDistanceCoasting: gradeOf(coasting),
      gradeIdling: gradeOf(idling),
    };
  });
  return graded
    .map((trip, index) => {
      // The oldest drive is compared with itself, so both of its changes are 0. For the others a
      // positive change is an improvement, as from B to A or from rank 18 to 12.
      const before = graded[index - 1] ?? trip;
      return {
        ...trip,
        trendChange: before.grade.localeCompare(trip.grade),
        rankChange: before.rank - trip.rank,
      };
    })
    .reverse();
}
