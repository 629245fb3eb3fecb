/** `navigation/queuedMessageTypes.ts` says which of them wait in the queue until the backend has answered. */
export const configurationMessageTypes = {
  getConfigSettings: 'GET_CONFIG_SETTINGS',
  sendLogFile: 'SEND_LOG_FILE',
  sendDiagnostics: 'SEND_DIAGNOSTICS_DATA',
} as const;
