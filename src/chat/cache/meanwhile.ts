/** When something has last happened to a message, or to a conversation as a whole. */
const moments = new Map<string, number>();
let now = 0;

/** Names for things that change together: all favourites, and the stored history of a conversation. */
export const favouriteMarks = 'favourites';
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
