/** A page cannot open the browser's settings. */
export async function openAppSettings(): Promise<void> {}

export async function openLocationSettings(): Promise<void> {}
