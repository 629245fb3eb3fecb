import { activityMessageTypes, activityUpdateType } from '@/activities/data/activityMessageTypes';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { store } from '@/core/store/store';
import type { TripActivity } from '../ActivityTrip';
import { ActivitySender } from './ActivitySender';

/** Comes back with the answer to the request. */
interface CommentContext {
  id?: string;
}

/**
 * Saves the driver's comment on an activity. It is in the history at once: otherwise the driver would find an empty
 * field until the backend has the comment, and delete it by saving that field.
 */
export function saveComment(id: string, comments: string): void {
  const comment = { comments, isCommentNew: true };
  changeActivity(id, comment);
  const { activityDetails, isActivityDetailsOpen } = store.getState().activities;
  if (activityDetails.id === id) {
    store.dispatch(
      activityActionsV2.setActivityDetails({ ...activityDetails, ...comment }, isActivityDetailsOpen),
    );
  }
  const update = { updateType: activityUpdateType.comments, value: comments, id };
  void ActivitySender(activityMessageTypes.activityUpdate, update, { id } satisfies CommentContext);
}

/** Called when the backend has accepted or refused the comment. From now on the comment in its history counts. */
export function settleComment(context: unknown): void {
  const { id } = (context ?? {}) as CommentContext;
  if (id) changeActivity(id, { isCommentNew: false });
}

function changeActivity(id: string, change: Partial<TripActivity>): void {
  const trips = store.getState().activities.activityGroup.map((trip) => ({
    ...trip,
    data: trip.data.map((activity) => (activity.id === id ? { ...activity, ...change } : activity)),
  }));
  store.dispatch(activityActionsV2.setActivityHistory(trips));
}
