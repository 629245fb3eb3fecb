import type { DriverPreferences } from '@/settings/data/DriverPreferences';

/** The preferences of a driver of whom the backend has not told any yet. */
export const requestBody: DriverPreferences = {
  driverPreferences: {
    profile: {},
    showServiceTimes: { showService: false },
    serviceTimesDashboard: {
      drivingTimes: {
        drivingTimes: false,
        dailyDrivingTimes: false,
        amplitude: false,
        weeklyDrivingTimes: false,
        biweeklyDrivingTimes: false,
        daysOfConsecutiveDriving: false,
        daysOfDriving: false,
      },
      restingTimes: {
        currentRestingTime: false,
        dailyRestingTime: false,
        daysOfReducedRest: false,
        weeklyRestingTime: false,
        week1Resting: false,
        week2Resting: false,
        week3Resting: false,
        week4Resting: false,
      },
    },
  },
};
