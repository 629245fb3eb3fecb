import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import { ServiceTimesCardType } from '@/core/configuration/state/serviceTimesTabEnums';
import { cardTexts, type LimitType, max, min } from './cardTexts';

/** A card with its legal limit, as the settings list it. */
export interface CatalogueCard extends LimitType {
  id: DashboardCard;
  titleKey: string;
  title: string;
  dataType: ServiceTimesCardType;
  /** Seconds or, for a counter, days. */
  duration: number;
  fixedText: string | number;
}

type Row = [
  id: DashboardCard,
  duration: number,
  fixedText: string | number,
  type: LimitType,
  ownTitle?: string,
];

function catalogue(dataType: ServiceTimesCardType, rows: Row[]): readonly CatalogueCard[] {
  return rows.map(([id, duration, fixedText, type, title = cardTexts[id].title]) => ({
    id,
    titleKey: cardTexts[id].titleKey,
    title,
    dataType,
    duration,
    fixedText,
    ...type,
  }));
}

const hour = 3600;

export const DrivingTimesData = catalogue(ServiceTimesCardType.Driving, [
  ['drivingTime', 4.5 * hour, '04:30', max, 'Current Driving Time'],
  ['dailyDrivingTime', 10 * hour, '10h', max],
  ['dailyAmplitude', 13 * hour, '13h', max],
  ['weeklyDrivingTime', 56 * hour, '56h', max],
  ['biWeeklyDrivingTime', 90 * hour, '90h', max],
  ['daysConsecutiveDriving', 6, '6', max],
  ['daysDrivingMoreThan9Hours', 2, 2, max, 'Day of working > 9h'],
]);

export const RestingTimesData = catalogue(ServiceTimesCardType.Resting, [
  ['restingTime', 0.75 * hour, '45m', min, 'Current Resting Time'],
  ['dailyRestingTime', 9 * hour, '09h', min, 'Daily Resting Time'],
  ['daysOfReducedRest', 3, '03', max],
  ['weeklyRestingTime', 45 * hour, '45h', min],
  ['weeklyRestingTimeMinus1', 45 * hour, '45h', min],
  ['weeklyRestingTimeMinus2', 45 * hour, '45h', min],
  ['weeklyRestingTimeMinus3', 45 * hour, '45h', min],
  ['weeklyRestingTimeMinus4', 45 * hour, '45h', min],
]);
