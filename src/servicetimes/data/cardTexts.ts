import type { DashboardCard } from '@/core/configuration/state/ConfigState';

export interface CardTexts {
  titleKey: string;
  title: string;
  descriptionKey: string;
  /** The legal rule on which the card is based. */
  description: string;
}

export interface LimitType {
  typeKey: string;
  type: string;
}

/** A limit that must not be passed. */
export const max: LimitType = { typeKey: 'serviceTimes.max', type: 'Max' };
/** A rest that must be reached. */
export const min: LimitType = { typeKey: 'serviceTimes.min', type: 'Min' };

const dailyDrivingRule =
  'The daily driving time cannot exceed 9 hours. However, the daily driving time can be extended to maximum 10 hours not more than twice during the week.';
const dailyRestRule =
  'A regular daily rest of minimum 11 hours must be taken within 24 hours of the last daily or weekly rest period. A regular daily rest can be split into minimum 3 hours followed by minimum 9 hours. However, a daily rest can be reduced to minimum 9 hours not more than 3 times per week.';
const weeklyRestRule =
  'A weekly rest must be taken no later than at the end of six 24-hour periods from the end of the previous weekly rest period. A regular weekly rest of minimum 45 hours must be taken in any 2 consecutive week. Any reduced weekly rest must be compensated before the end of the third following week by a rest period amount equal to the reduction.';

function texts(titleKey: string, title: string, description: string): CardTexts {
  return { titleKey, title, descriptionKey: `${titleKey}Description`, description };
}

export const cardTexts: Readonly<Record<DashboardCard, CardTexts>> = {
  drivingTime: texts(
    'serviceTimes.current4h30',
    'Driving Time',
    'The driving period cannot exceed 4,5 hours without taking a 45 minute break.Breaks can also be split into a 15 minutes break followed by a 30 mintutes break.',
  ),
  dailyDrivingTime: texts('serviceTimes.dailyDriven', 'Daily Driving Time', dailyDrivingRule),
  dailyAmplitude: texts(
    'serviceTimes.amplitude',
    'Amplitude',
    'The daily amplitude cannot exceed 13 hours in case a regular daily rest of 11 hours shall be taken. However, the amplitude can be extended to maximum 15 hours in case a reduced daily rest of 9 hours shall be taken.',
  ),
  weeklyDrivingTime: texts(
    'serviceTimes.weeklyDriven',
    'Weekly driving time',
    'The accumulated driving time cannot exceed 56 hours per week.',
  ),
  biWeeklyDrivingTime: texts(
    'serviceTimes.biWeeklyDriven',
    'Bi-weekly driving time',
    'The accumulated driving time cannot exceed 90 hours per 2 consecutive weeks.',
  ),
  daysConsecutiveDriving: texts(
    'serviceTimes.daysConsecutiveDriving',
    'Day of consecutive driving',
    'Lorem ipsum',
  ),
  daysDrivingMoreThan9Hours: texts(
    'serviceTimes.daysMoreThan9Hours',
    'Day of driving > 9h',
    dailyDrivingRule,
  ),
  restingTime: texts(
    'serviceTimes.currentRest',
    'Current resting Time',
    'The driving period cannot exceed 4,5 hours without taking a 45 minute break. Breaks can also be split into a 15 minutes break followed by a 30 mintutes break.',
  ),
  dailyRestingTime: texts('serviceTimes.dailyRest', 'Daily resting Time', dailyRestRule),
  daysOfReducedRest: texts('serviceTimes.daysOfReducedRest', 'Days of reduced rest', `${dailyRestRule} `),
  weeklyRestingTime: texts('serviceTimes.weeklyRest', 'Weekly resting time', weeklyRestRule),
  weeklyRestingTimeMinus1: texts('serviceTimes.weeklyRest1', 'Weekly resting time, Week 1', weeklyRestRule),
  weeklyRestingTimeMinus2: texts('serviceTimes.weeklyRest2', 'Weekly resting time, Week 2', weeklyRestRule),
  weeklyRestingTimeMinus3: texts('serviceTimes.weeklyRest3', 'Weekly resting time, Week 3', weeklyRestRule),
  weeklyRestingTimeMinus4: texts('serviceTimes.weeklyRest4', 'Weekly resting time, Week 4', weeklyRestRule),
};
