export const SettingMessageTypes = {
  getSettingConfiguration: 'GET_SETTING_CONFIGURATION',
  /** Writes all preferences, whichever has changed. */
  updateLanguage: 'UPDATE_LANGUAGE',
  getBestRoute: 'GET_ROUTE',
} as const;

export type SettingMessageType = (typeof SettingMessageTypes)[keyof typeof SettingMessageTypes];
