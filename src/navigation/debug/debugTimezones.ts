/** The time zones in which the app is tried out. */
export const debugTimezones = {
  Europe: { Brussels: 'Europe/Brussels' },
  America: { NewYork: 'America/New_York' },
  Asia: { India: 'Asia/Colombo' },
  Utc: 'UTC',
} as const;
