/**
 * When something has last happened, counted by `now`: to a message, to a conversation, or to one of the names below.
 */
const moments = new Map<string, number>();
let now = 0;

/** Names for data that changes as a whole: all favourites, and the stored history of a conversation. */
export const favouriteMarks = 'favourites';
/** Noted when the requests in the offline queue are sent. */
export const queueReplay = 'queue';
/** Noted when the driver leaves the app or comes back. */
export const appInFront = 'app in front';
export const storedHistoryOf = (conversationId: string): string => `history ${conversationId}`;

export function noteChange(...ids: readonly string[]): void {
  now += 1;
  for (const id of ids) moments.set(id, now);
}

/**
 * Returns a function that tells whether anything has happened to a message or conversation since this call. An answer
 * that was on its way does not know of the change, and must not take it back.
 */
export function watchChanges(): (id: string) => boolean {
  const start = now;
  return (id) => (moments.get(id) ?? 0) > start;
}
