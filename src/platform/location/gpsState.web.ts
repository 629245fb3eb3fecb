/** A browser asks for the location when it is needed. Until then it counts as on. */
export async function isLocationEnabled(): Promise<{ isGranted: boolean; isAllowAlways: boolean }> {
  return { isGranted: true, isAllowAlways: true };
}

export const canFindPositions = async (): Promise<boolean> => true;

export async function checkForGpsState(): Promise<void> {}

export function onGpsState(_listener: (isOn: boolean) => void): () => void {
  return () => undefined;
}
