/** A page cannot close its tab; it starts anew, as the app does when the driver opens it again. */
export function exitApp(): void {
  window.location.reload();
}
