import type { RootState } from './storeTypes';

/** The platform of a generation of the app: `v1` is the older one's app, `v2` the fleet platform's. */
export function platformOf(generation: unknown): 'older' | 'fleet' | undefined {
  if (generation === 'v1') return 'older';
  return generation === 'v2' ? 'fleet' : undefined;
}

/** The driver's platform. Absent until the sign-in has found it out, and after the sign-out. */
export const driverPlatform = ({ auth }: Pick<RootState, 'auth'>) => platformOf(auth.selectedAppVersion);
