/** Action types of the vehicle-link slice; other slices hear some of them. */
export const linkVehicleActionTypes = {
  setVehicleData: 'SET_VEHICLE_DATA',
} as const;
