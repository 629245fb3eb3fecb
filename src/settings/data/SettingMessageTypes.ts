/** Longitude first. */
type RoutePoint = [longitude: number, latitude: number];

/** Asks for the best way from one place to another. */
export interface RouteRequest {
  source: { heading: number; coordinate: RoutePoint };
  destination: { coordinate: RoutePoint };
  optimize: string;
  profile: string;
}

export interface RouteAnswer {
  path: RoutePoint[];
}

/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const SettingMessageTypes = {
  getSettingConfiguration: 'GET_SETTING_CONFIGURATION',
  /** Writes all preferences, whichever has changed. */
  updateLanguage: 'UPDATE_LANGUAGE',
  getBestRoute: 'GET_ROUTE',
} as const;

export type SettingMessageType = (typeof SettingMessageTypes)[keyof typeof SettingMessageTypes];
