/** Which driving times the driver sees on the dashboard. */
export interface DrivingTimeFlags {
  drivingTimes: boolean;
  dailyDrivingTimes: boolean;
  amplitude: boolean;
  weeklyDrivingTimes: boolean;
  biweeklyDrivingTimes: boolean;
  daysOfConsecutiveDriving: boolean;
  daysOfDriving: boolean;
}

export interface RestingTimeFlags {
  currentRestingTime: boolean;
  dailyRestingTime: boolean;
  daysOfReducedRest: boolean;
  weeklyRestingTime: boolean;
  week1Resting: boolean;
  week2Resting: boolean;
  week3Resting: boolean;
  week4Resting: boolean;
}

/** What a driver of the fleet platform has chosen. The backend sends and takes the record whole. */
export interface DriverPreferences {
  driverId?: string;
  organizationId?: string;
  userId?: string;
  driverPreferences: {
    profile?: { driverLanguage?: string };
    showServiceTimes: { showService: boolean };
    serviceTimesDashboard: { drivingTimes: DrivingTimeFlags; restingTimes: RestingTimeFlags };
  };
}
