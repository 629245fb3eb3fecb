import type { DriverPreferences } from '@/settings/data/DriverPreferences';

/** The default preferences, for a driver for whom the backend has not sent any yet. */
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
