export const configurationMessageTypes = {
  getConfigSettings: 'GET_CONFIG_SETTINGS',
  sendLogFile: 'SEND_LOG_FILE',
  sendDiagnostics: 'SEND_DIAGNOSTICS_DATA',
} as const;
