/** The token has expired, the backend was too slow, or was asked too often. */
const unrelatedRefusals: readonly number[] = [401, 408, 429];

/** Whether the backend has looked at the vehicle before it gave this status. If not, another try may do better. */
export const isAboutVehicle = (statusCode: number): boolean =>
  statusCode < 500 && !unrelatedRefusals.includes(statusCode);
