import { MAX_JS_INDEX } from './planningConstants';

interface Sortable {
  PlanningId: number;
  Order?: number;
  MinExecutionTime?: number;
}

type Compare = (one: Sortable, other: Sortable) => number;

export const hasValidOrder = ({ Order }: Sortable): boolean =>
  Boolean(Number(Order ?? 0)) && Number(Order) !== MAX_JS_INDEX;

const hasTime = ({ MinExecutionTime }: Sortable): boolean => Boolean(Number(MinExecutionTime ?? 0));

const compareIds: Compare = (one, other) => Number(one.PlanningId) - Number(other.PlanningId);

/** Items without a time come last, in the order that they have. */
const compareTimes: Compare = (one, other) => {
  if (!hasTime(one) || !hasTime(other)) return Number(hasTime(other)) - Number(hasTime(one));
  return Number(one.MinExecutionTime) - Number(other.MinExecutionTime) || compareIds(one, other);
};

const compareOrders: Compare = (one, other) =>
  Number(one.Order) - Number(other.Order) || compareTimes(one, other);

/** A new list in the driver's order of work: by the office's numbers, then by time, then by id. */
export function getSortedForPlanning<Item extends Sortable>(items: readonly Item[], level?: unknown): Item[];
export function getSortedForPlanning<Item extends Sortable>(
  items: readonly Item[] | undefined,
  level?: unknown,
): Item[] | undefined;
export function getSortedForPlanning<Item extends Sortable>(
  items: readonly Item[] | undefined,
): Item[] | undefined {
  return items && [...items].sort(chooseOrder(items));
}

function chooseOrder(items: readonly Sortable[]): Compare {
  const ordered = items.filter(hasValidOrder);
  if (ordered.length === items.length) return compareOrders;
  return ordered.every(hasTime) ? compareTimes : compareIds;
}
