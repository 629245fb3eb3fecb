/** A page cannot close its tab. It reloads, as if the driver had opened the app again, but not without network. */
export function exitApp(): void {
  if (navigator.onLine) window.location.reload();
}
