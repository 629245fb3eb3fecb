import { onPosition } from '@/platform/location/backgroundLocation';

/**
 * The system may start the app without any screen, only to tell where the vehicle is. `work` is the code that hears it
 * by itself as soon as it is loaded.
 */
export function wakeForPositions(work: { module?: unknown; load(): Promise<void> }): void {
  onPosition(async (position) => {
    if (work.module) return;
    await work.load();
    const { TrackingModule } = await import('@/activities/drivestate/TrackingModule');
    await TrackingModule.setNewLocation(position);
  });
}
