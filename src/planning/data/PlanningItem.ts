import type { JobItem } from './JobItem';
import type { PlaceItem } from './PlaceItem';
import type { ProductItem } from './ProductItem';
import type { TripItem } from './TripItem';

/** An item of any level; `instanceof` or `getPlanningLevel()` tells which. */
export type PlanningItem = TripItem | PlaceItem | JobItem | ProductItem;
