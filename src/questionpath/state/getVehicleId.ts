import type { RootState } from '@/core/store/storeTypes';

/** The vehicle to report images for. Each platform has its own id for it. */
export const getVehicleId = ({ auth, linkVehicleReducer }: RootState): string | number | undefined =>
  auth.vehicle?.id ?? (linkVehicleReducer.selectedVehicle || undefined)?.assetId;
