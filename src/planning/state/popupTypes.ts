/** The notices of the planning that appear over whatever page is open. */
export const popupTypes = {
  PLANNING_UPDATE: 'PlanningUpdatePopup',
  HYPERLINK_ERROR: 'HyperlinkError',
} as const;

export type PopupType = (typeof popupTypes)[keyof typeof popupTypes];
