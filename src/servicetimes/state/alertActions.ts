export const alertActionTypes = { ignoreAlert: 'IGNORE_ALERT' } as const;

/** A notice to one driver. */
export interface DriverAlert {
  driverId?: string;
  alertKey: string;
}

export const alertActions = {
  /** The driver does not want to see it again. */
  ignoreAlert: (alert: DriverAlert) => ({ type: alertActionTypes.ignoreAlert, payload: alert }),
};
