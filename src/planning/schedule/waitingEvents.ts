import { IScheduleNotificationEventType } from './data/scheduleConstants';
import type { LegEvent, ScheduleLeg } from './data/scheduleRecords';

const { CREATED, UPDATED } = IScheduleNotificationEventType;

/**
 * The events whose legs are still to be fetched. Each request for trips remembers the events that were waiting when it
 * was sent. Its answer settles these, and none that came later.
 */
export type WaitingEvents = readonly LegEvent[];

/** Stands for events that the phone may have missed while it slept, was closed or had no network. */
export const missedEvents = (): LegEvent => ({});

const detailOf = (event: LegEvent) => event.detail?.detail ?? {};
export const legIdOf = (event: LegEvent) => detailOf(event).legId;

/** Replaces an earlier event of the same type and leg. A leg that was created and then updated keeps both. */
export const withEvent = (waiting: WaitingEvents, event: LegEvent): WaitingEvents => [
  ...waiting.filter(
    (one) => legIdOf(one) !== legIdOf(event) || detailOf(one).event !== detailOf(event).event,
  ),
  event,
];

/** The last event, if all are of one leg. Otherwise only a new list brings all changes. */
export const findOnlyEvent = (waiting: WaitingEvents): LegEvent | undefined =>
  new Set(waiting.map(legIdOf)).size === 1 ? waiting.at(-1) : undefined;

/** The leg as the list shows it: with the tag "New" or "Updated" if one of the events is about it. */
export function withTag(leg: ScheduleLeg, events: WaitingEvents): ScheduleLeg {
  const event = events.find((one) => legIdOf(one) === leg.id);
  if (!event) return leg;
  const notificationType = detailOf(event).event === CREATED ? CREATED : UPDATED;
  return { ...leg, showNotificationBadge: true, notificationType };
}
