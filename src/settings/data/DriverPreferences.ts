/** The driving times that the dashboard shows. */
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

/** The choices of a fleet driver. The backend sends and takes the whole record. */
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
