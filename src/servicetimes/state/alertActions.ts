export const alertActionTypes = { ignoreAlert: 'IGNORE_ALERT' } as const;

/** A notice for one driver. */
export interface DriverAlert {
  driverId?: string;
  alertKey: string;
}

export const alertActions = {
  /** Hides the notice until the app is closed. */
  ignoreAlert: (alert: DriverAlert) => ({ type: alertActionTypes.ignoreAlert, payload: alert }),
};
