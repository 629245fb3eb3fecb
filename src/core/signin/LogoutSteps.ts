/** Keys of the steps that run before a driver's queue is sent and the session ends. */
export const LogoutSteps = {
  EndDriverRegistration: 'send_end_driver_registration',
  UnlinkVehicle: 'unlink_vehicle',
  StopServices: 'stop_services',
} as const;

export type LogoutStep = (typeof LogoutSteps)[keyof typeof LogoutSteps];
