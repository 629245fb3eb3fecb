/** The fields of a trip that the cache keeps, in the order of its columns. */
export const tripColumns = {
  tripId: 'text',
  assetId: 'text',
  /** YYYY-MM-DD HH:mm:ss on the device's clock. */
  tripStartDate: 'text',
  tripEndDate: 'text',
  /** Percent. */
  score: 'amount',
  /** Seconds, like all durations without "Percentage" in their name. */
  tripDuration: 'amount',
  /** Kilometres, like all distances. */
  tripDistance: 'amount',
  /** Per 100 km. */
  panicBrakesOrHarshBrake: 'amount',
  durationOverspeedingPercentage: 'amount',
  durationOnCruiseControl: 'amount',
  durationIdlingPercentage: 'amount',
  durationHighRpmPercentage: 'amount',
  driverId: 'text',
  coastingDuration: 'amount',
  /** Litres per 100 km. */
  averageFuelConsumption: 'amount',
  /** From "A", the best, to "E". */
  grade: 'text',
  /** Above 0 if the trip was better than the one before it. */
  trendChange: 'change',
  /** The licence plate. */
  displayName: 'text',
  gradeDistanceCoasting: 'text',
  gradeHighRpm: 'text',
  gradeIdling: 'text',
  gradeOverspeeding: 'text',
  gradeFuelConsumption: 'text',
  gradePanicBrakes: 'text',
  gradeCruiseControl: 'text',
  rank: 'amount',
  rankChange: 'change',
  distanceCoasting: 'amount',
  distanceCruiseControl: 'amount',
} as const;

const tripFields = { ...tripColumns, distanceOnCruiseControl: 'amount' } as const;
const rankFields = { rank: 'amount', total: 'amount' } as const;

type Fields = Record<string, 'text' | 'amount' | 'change'>;
type RecordOf<Kinds extends Fields> = {
  -readonly [Name in keyof Kinds]?: Kinds[Name] extends 'text' ? string : number;
};

/** A trip with the backend's grades. Fields may be missing, since a vehicle's unit may have measured only a part. */
export type EcoTripScore = RecordOf<typeof tripFields>;

/** The driver's rank, with 1 as the best, and the number of ranked drivers. */
export type OverallRank = RecordOf<typeof rankFields>;

export interface EcoRank {
  overallRank?: OverallRank;
}

/** The fields of an answer or a stored row that can be shown. */
export function readTrip(trip: object): EcoTripScore {
  return readFields(tripFields, trip);
}

export function readRank(rank: object): OverallRank {
  return readFields(rankFields, rank);
}

function readFields<Kinds extends Fields>(kinds: Kinds, record: object): RecordOf<Kinds> {
  const fields = Object.entries(record).flatMap(([name, value]): [string, string | number][] => {
    if (!Object.hasOwn(kinds, name) || !['string', 'number'].includes(typeof value) || value === '')
      return [];
    if (kinds[name] === 'text') return [[name, String(value)]];
    const amount = Number(value);
    return Number.isFinite(amount) && (amount >= 0 || kinds[name] === 'change') ? [[name, amount]] : [];
  });
  return Object.fromEntries(fields) as RecordOf<Kinds>;
}
