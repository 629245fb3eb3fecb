import { type PageId, PageIds } from '../core/pages/PageIds';

export interface BadgeCounters {
  newMessages?: number;
  isPlanningChanged?: boolean;
  visiblePageId?: PageId;
  planningItemsCounter?: { trips: number; places: number };
  newConversations?: number;
}

/** What the badge of a menu entry says; nothing for no badge. */
export function getBadgeContent(pageId: PageId, counters: BadgeCounters): string | undefined {
  const { newMessages, isPlanningChanged, visiblePageId, planningItemsCounter, newConversations } = counters;
  // Without the planning's counter the state is not complete yet.
  if (!planningItemsCounter) return undefined;
  switch (pageId) {
    case PageIds.Messaging:
      return newMessages ? String(newMessages) : undefined;
    case PageIds.PlanningModule: {
      const isNews = isPlanningChanged && visiblePageId !== PageIds.PlanningModule;
      return isNews ? String(planningItemsCounter.trips + planningItemsCounter.places) : undefined;
    }
    case PageIds.Conversations:
      return newConversations ? String(newConversations) : undefined;
    default:
      return undefined;
  }
}
