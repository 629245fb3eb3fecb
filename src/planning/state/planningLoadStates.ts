/** How far the planning's database is. */
export const planningLoadStates = {
  init: 'init',
  ready: 'ready',
  success: 'success',
  fail: 'fail',
  clear: 'clear',
} as const;

export type PlanningLoadState = (typeof planningLoadStates)[keyof typeof planningLoadStates];
