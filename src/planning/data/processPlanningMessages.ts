import { getPlanningLevelMapping, PlanningLevels } from '@/planningstore/PlanningLevels';
import type {
  PlanningDeleteMessage,
  PlanningInsertMessage,
  PlanningItemUpdate,
  PlanningUpdateMessage,
  SentPlanningItem,
} from './PlanningMessage';

export type ByLevel<Item> = Record<PlanningLevels, Item[]>;

const emptyLists = <Item>(): ByLevel<Item> => ({ Trip: [], Place: [], Job: [], Product: [] });

/** The items of all messages, in the order in which they arrived. Throws when a message lacks one of its four lists. */
export function processPlanningData(messages: readonly PlanningInsertMessage[]) {
  const merged: Record<'trips' | 'places' | 'jobs' | 'products', SentPlanningItem[]> = {
    trips: [],
    places: [],
    jobs: [],
    products: [],
  };
  for (const { Message } of messages) {
    for (const trip of Message.Trips) merged.trips.push(trip);
    for (const place of Message.Places) merged.places.push(place);
    for (const job of Message.Jobs) merged.jobs.push(job);
    for (const product of Message.Products) merged.products.push(product);
  }
  return merged;
}

export function processUpdatePlanningMessage(
  messages: readonly PlanningUpdateMessage[],
): ByLevel<PlanningItemUpdate> {
  const updates = emptyLists<PlanningItemUpdate>();
  for (const { Message } of messages) {
    updates[PlanningLevels.Trip].push(...(Message.Trips ?? []));
    updates[PlanningLevels.Place].push(...(Message.Places ?? []));
    updates[PlanningLevels.Job].push(...(Message.Jobs ?? []));
    updates[PlanningLevels.Product].push(...(Message.Products ?? []));
  }
  return updates;
}

/** The ids of the withdrawn items. */
export function processCancelPlanningMessage(messages: readonly PlanningDeleteMessage[]): ByLevel<number> {
  const withdrawn = emptyLists<number>();
  for (const { PlanningLevelId, PlanningId } of messages.flatMap(({ Message }) => Message.Items ?? [])) {
    const level = getPlanningLevelMapping(PlanningLevelId);
    if (level) withdrawn[level].push(PlanningId);
  }
  return withdrawn;
}
