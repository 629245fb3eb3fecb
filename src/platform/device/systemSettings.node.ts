/** For tests: the pages of the system's settings that were opened. */
export const openedSettings: ('app' | 'location')[] = [];

export async function openAppSettings(): Promise<void> {
  openedSettings.push('app');
}

export async function openLocationSettings(): Promise<void> {
  openedSettings.push('location');
}
