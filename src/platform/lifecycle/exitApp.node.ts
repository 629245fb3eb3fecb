/** For tests: how often the app closed itself. */
export const exits = { count: 0 };

export function exitApp(): void {
  exits.count += 1;
}
