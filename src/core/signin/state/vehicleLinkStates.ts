/** How the session stands to a vehicle of the older platform. */
export const vehicleLinkStates = {
  not_linked: 'not_linked',
  linking: 'linking',
  linked: 'linked',
  /** The end-of-shift questions run; the main screen stays until they are answered. */
  unlinking: 'unlinking',
  linkingError: 'linkingError',
} as const;
