/** Feature key to "Available" or "NotAvailable"; "driver-app" may stand beside the five. */
export type VeldorFeaturesConfig = Record<string, 'Available' | 'NotAvailable'>;

/** What a driver may use before an identity token grants anything. */
export const defaultVeldorFeaturesConfig: Readonly<VeldorFeaturesConfig> = {
  messaging: 'NotAvailable',
  serviceTimes: 'NotAvailable',
  activities: 'NotAvailable',
  ecoReporting: 'NotAvailable',
  scheduler: 'NotAvailable',
};
