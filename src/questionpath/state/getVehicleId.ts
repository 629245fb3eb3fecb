import type { RootState } from '@/core/store/storeTypes';

/** The vehicle whose images they are, by the name that the driver's platform has for it. */
export const getVehicleId = ({ auth, linkVehicleReducer }: RootState): string | number | undefined =>
  auth.vehicle?.id ?? (linkVehicleReducer.selectedVehicle || undefined)?.assetId;
