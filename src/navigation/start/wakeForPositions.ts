import { onPosition } from '@/platform/location/backgroundLocation';

/**
 * Handles positions for which the system has started the app without any screen. `work`: the code that listens to
 * positions itself as soon as it is loaded.
 */
export function wakeForPositions(work: { module?: unknown; load(): Promise<void> }): void {
  onPosition(async (position) => {
    if (work.module) return;
    await work.load();
    const { TrackingModule } = await import('@/activities/drivestate/TrackingModule');
    await TrackingModule.setNewLocation(position);
  });
}
