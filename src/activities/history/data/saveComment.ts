import { activityMessageTypes, activityUpdateType } from '@/activities/data/activityMessageTypes';
import { activityActionsV2 } from '@/activities/state/activityActionsV2';
import { store } from '@/core/store/store';
import type { TripActivity } from '../ActivityTrip';
import { ActivitySender } from './ActivitySender';

/** Travels with the request. */
interface CommentContext {
  id?: string;
}

/**
 * Saves the driver's comment on an activity. The history has it at once: he would find an empty field until the office
 * has it, and delete his comment by saving that.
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

/** The backend has taken or refused the comment: from now on, answers of the history tell what it has. */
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
