/** Longitude comes first. */
type RoutePoint = [longitude: number, latitude: number];

/** The request for the best route from one place to another. */
export interface RouteRequest {
  source: { heading: number; coordinate: RoutePoint };
  destination: { coordinate: RoutePoint };
  optimize: string;
  profile: string;
}

export interface RouteAnswer {
  path: RoutePoint[];
}

/** `navigation/queuedMessageTypes.ts` names the types that wait in the queue until the backend has answered. */
export const SettingMessageTypes = {
  getSettingConfiguration: 'GET_SETTING_CONFIGURATION',
  /** Sends all preferences, and not only the language. */
  updateLanguage: 'UPDATE_LANGUAGE',
  getBestRoute: 'GET_ROUTE',
} as const;

export type SettingMessageType = (typeof SettingMessageTypes)[keyof typeof SettingMessageTypes];
