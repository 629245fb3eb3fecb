/** Under this text id stands the name that the schedule gives to the running activity. */
export const WORKFLOW_ACTION_TEXT_ID = 1_000_000;
