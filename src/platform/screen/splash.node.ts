/** For tests: whether the splash screen covers the app. */
export const splash = { isShown: true };

export function keepSplash(): void {
  splash.isShown = true;
}

export function hideSplash(): void {
  splash.isShown = false;
}
