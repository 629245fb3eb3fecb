import { convertMinsToDaysHrsMins, getTimeDifference } from '@/activities/history/historyDates';
import type { EcoTripScore } from './ecoRecords';
import {
  convertEcoMinsToDaysHrsMins,
  getEcoUTCDateTime,
  getTimeSpan,
  kilometres,
  missing,
  type Translate,
  withUnit,
} from './ecoTexts';

export const KPIKeys = {
  overSpeeding: 'overSpeeding',
  cruiseControl: 'cruiseControl',
  highRpm: 'highRpm',
  panicBreak: 'panicBreak',
  fuelConsumption: 'fuelConsumption',
  coasting: 'coasting',
  idling: 'Idling',
} as const;

export type KPIKey = (typeof KPIKeys)[keyof typeof KPIKeys];

/** One of the seven indicators of a trip. */
export interface KPIEntry {
  key: KPIKey;
  /** The value as the card shows it. */
  fractionCount?: number | string;
  fractionTitle: string;
  grade?: string;
}

export interface TripInfoItem {
  key: string;
  text: string;
  description: string;
  iconName: string;
}

export interface ScoreCard {
  id: string;
  value: string;
  subTitle: string;
}

export function KPIData(trip: EcoTripScore, t: Translate): KPIEntry[] {
  const { panicBrakesOrHarshBrake, averageFuelConsumption } = trip;
  return [
    {
      key: KPIKeys.overSpeeding,
      fractionCount: trip.durationOverspeedingPercentage,
      fractionTitle: t('ecoReporting.KPICardTitle.OverSpeeding', 'Overspeeding'),
      grade: trip.gradeOverspeeding,
    },
    {
      key: KPIKeys.cruiseControl,
      // A trip from the cache has only `distanceCruiseControl`.
      fractionCount: shareOfDistance(trip, trip.distanceOnCruiseControl ?? trip.distanceCruiseControl),
      fractionTitle: t('ecoReporting.KPICardTitle.CruiseControl', 'Cruise control'),
      grade: trip.gradeCruiseControl,
    },
    {
      key: KPIKeys.highRpm,
      fractionCount: trip.durationHighRpmPercentage,
      fractionTitle: t('ecoReporting.KPICardTitle.HighRPM', 'High RPM'),
      grade: trip.gradeHighRpm,
    },
    {
      key: KPIKeys.panicBreak,
      fractionCount: withUnit(panicBrakesOrHarshBrake),
      fractionTitle: t('ecoReporting.KPICardTitle.HarshBraking', 'Harsh braking'),
      grade: trip.gradePanicBrakes,
    },
    {
      key: KPIKeys.fuelConsumption,
      fractionCount: withUnit(averageFuelConsumption, 'L'),
      fractionTitle: t('ecoReporting.KPICardTitle.FuelConsumption', 'Fuel consumption'),
      grade: trip.gradeFuelConsumption,
    },
    {
      key: KPIKeys.coasting,
      fractionCount: shareOfDistance(trip, trip.distanceCoasting),
      fractionTitle: t('ecoReporting.KPICardTitle.Coasting', 'Coasting'),
      grade: trip.gradeDistanceCoasting,
    },
    {
      key: KPIKeys.idling,
      fractionCount: trip.durationIdlingPercentage,
      fractionTitle: t('ecoReporting.KPICardTitle.Idling', 'Idling'),
      grade: trip.gradeIdling,
    },
  ];
}

function shareOfDistance({ tripDistance = 0 }: EcoTripScore, distance = 0): string {
  const share = (distance / tripDistance) * 100;
  return (Number.isFinite(share) ? share : 0).toFixed(2);
}

/** The kind of ring that an indicator has. */
export function getKPIKey(key: string): 'percentage' | 'topValueDescription' | 'fraction' | undefined {
  if (key === KPIKeys.panicBreak) return 'topValueDescription';
  if (key === KPIKeys.fuelConsumption) return 'fraction';
  return Object.values<string>(KPIKeys).includes(key) ? 'percentage' : undefined;
}

/** The time that the driver has spent in the way that the indicator measures, and that of the whole trip. */
export function getKPITimes(key: KPIKey, trip: EcoTripScore, t: Translate): { spent: string; whole: string } {
  const { tripDuration = Number.NaN } = trip;
  const shareOfTime = (percent = Number.NaN) => (percent / 100) * tripDuration;
  const seconds: Partial<Record<KPIKey, number>> = {
    [KPIKeys.overSpeeding]: shareOfTime(trip.durationOverspeedingPercentage),
    [KPIKeys.cruiseControl]: trip.durationOnCruiseControl,
    [KPIKeys.highRpm]: shareOfTime(trip.durationHighRpmPercentage),
    [KPIKeys.coasting]: trip.coastingDuration,
    [KPIKeys.idling]: shareOfTime(trip.durationIdlingPercentage),
  };
  const asText = (minutes: number) =>
    Number.isFinite(minutes) ? convertEcoMinsToDaysHrsMins(minutes, t) : missing;
  return { spent: asText((seconds[key] ?? Number.NaN) / 60), whole: asText(Math.round(tripDuration / 60)) };
}

export function getDrivingTimeDetails(trip: EcoTripScore, t: Translate, timeZone?: string): TripInfoItem[] {
  const start = getEcoUTCDateTime(trip.tripStartDate);
  const end = getEcoUTCDateTime(trip.tripEndDate);
  return [
    {
      key: 'drivingTime',
      text: t('ecoReporting.drivingInfo.drivingTime', 'Driving time'),
      description: getTimeSpan(trip, timeZone),
      iconName: 'ClockRegular',
    },
    {
      key: 'duration',
      text: t('ecoReporting.drivingInfo.duration', 'Duration'),
      description: start && end ? convertMinsToDaysHrsMins(getTimeDifference(end, start), t) : missing,
      iconName: 'CalendarClockRegular',
    },
  ];
}

export function getTripDistanceDetails(trip: EcoTripScore, t: Translate): TripInfoItem[] {
  return [
    {
      key: 'totalDistance',
      text: t('ecoReporting.drivingInfo.totalDistance', 'Total distance'),
      description: withUnit(trip.tripDistance, ` ${kilometres(t)} `),
      iconName: 'LocationRegular',
    },
    {
      key: 'licensePlate',
      text: t('ecoReporting.drivingInfo.licensePlate', 'License plate'),
      description: withUnit(trip.displayName),
      iconName: 'VehicleBusRegular',
    },
  ];
}

export function scoreViewData(trip: EcoTripScore, t: Translate, isTablet: boolean): ScoreCard[] {
  const scoreTitle = isTablet
    ? t('ecoReporting.scoreCard.avgScoreTablet', 'Average Score')
    : t('ecoReporting.scoreCard.avgScore', 'Avg. Score');
  return [
    { id: 'score', value: withUnit(trip.score, ' %'), subTitle: scoreTitle },
    { id: 'grade', value: withUnit(trip.grade), subTitle: t('ecoReporting.gradeCard.grade', 'Grade') },
  ];
}
