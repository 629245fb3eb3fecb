/** The codes by which the backend names groups of log features. */
export const LogTypes = {
  ACTIVITIES: 'F_ACTIVI',
  LOGIN: 'F_LOGIN',
  SERVER: 'F_SERVER',
  PLYX: 'F_PLYX',
  CRASH: 'F_CRASH',
  TEXT: 'F_TEXT',
  PLAN: 'F_PLAN',
  QP: 'F_QP',
  IS: 'F_IS',
  UI: 'F_UI',
} as const;
