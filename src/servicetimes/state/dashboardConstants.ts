import type { DashboardCard } from '@/core/configuration/state/ConfigState';
import type { DrivingTimeFlags, RestingTimeFlags } from '@/settings/data/DriverPreferences';

/** The cards of the dashboard. Each has the name of the driver's preference that shows it. */
export const dashboardConstants = {
  biWeeklyDrivingTime: 'biweeklyDrivingTimes',
  dailyAmplitude: 'amplitude',
  dailyDrivingTime: 'dailyDrivingTimes',
  dailyRestingTime: 'dailyRestingTime',
  daysConsecutiveDriving: 'daysOfConsecutiveDriving',
  daysDrivingMoreThan9Hours: 'daysOfDriving',
  daysOfReducedRest: 'daysOfReducedRest',
  drivingTime: 'drivingTimes',
  restingTime: 'currentRestingTime',
  weeklyDrivingTime: 'weeklyDrivingTimes',
  weeklyRestingTime: 'weeklyRestingTime',
  weeklyRestingTimeMinus1: 'week1Resting',
  weeklyRestingTimeMinus2: 'week2Resting',
  weeklyRestingTimeMinus3: 'week3Resting',
  weeklyRestingTimeMinus4: 'week4Resting',
} as const satisfies Record<DashboardCard, keyof DrivingTimeFlags | keyof RestingTimeFlags>;
