export const authenticationStates = {
  logged_out: 'logged_out',
  logging_in: 'logging_in',
  log_in_failed: 'log_in_failed',
  log_in_success: 'log_in_success',
  refresh_tokens_failed: 'refresh_tokens_failed',
  begin_logout: 'begin_logout',
  force_logout: 'force_logout',
} as const;
