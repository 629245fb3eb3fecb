/**
 * A page cannot close its tab; it starts anew, as the app does when the driver opens it again. Without network it
 * could not be loaded, and stays.
 */
export function exitApp(): void {
  if (navigator.onLine) window.location.reload();
}
