export const automaticAuthenticationTypes = {
  updateIsVehicleUsed: 'SET_IS_VEHICLE_USED',
  updateVehicleAccessStatus: 'SET_VEHICLE_ACCESS_STATUS',
} as const;
