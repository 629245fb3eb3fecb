/** For tests: how often the app was asked to start again. */
export const restarts = { count: 0 };

export function restartApp(): void {
  restarts.count += 1;
}
