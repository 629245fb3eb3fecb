/** When something has last happened to a message, to a conversation as a whole, or to one of those below. */
const moments = new Map<string, number>();
let now = 0;

/** Names for things that change together: all favourites, and the stored history of a conversation. */
export const favouriteMarks = 'favourites';
/** What waited in the offline queue was sent. */
export const queueReplay = 'queue';
/** The driver has left the app, or has come back. */
export const appInFront = 'app in front';
export const storedHistoryOf = (conversationId: string): string => `history ${conversationId}`;

export function noteChange(...ids: readonly string[]): void {
  now += 1;
  for (const id of ids) moments.set(id, now);
}

/**
 * Gives a question for later: has anything happened to that message or conversation meanwhile? An answer that was on its
 * way does not know of it, and must not take it back.
 */
export function watchChanges(): (id: string) => boolean {
  const start = now;
  return (id) => (moments.get(id) ?? 0) > start;
}
