import type { PlanningStatus } from '@/planningstore/PlanningStatus';

interface TreeItem {
  PlanningId: number;
  PlanningLevelId?: number;
  Comment?: string;
  Order?: number;
  Flags?: number;
  Status?: PlanningStatus;
  StatusTime?: number | string;
  Displaytext?: string;
}

/** The settings that the office has given an item. */
type Settings = Readonly<Record<string, unknown>>;

/** `MinExecutionTime` and `MaxExecutionTime` are whole seconds since the year 2000. */
interface PlannedTimes {
  ExternalId?: string;
  MinExecutionTime?: number;
  MaxExecutionTime?: number;
}

export interface ProductTreeItem extends TreeItem {
  ParentId?: number;
  /** Base64 text of a JSON object. */
  PlanningConfig?: string;
}

export interface JobTreeItem extends TreeItem {
  ParentId?: number;
  PlanningConfig?: Settings;
  Products: readonly ProductTreeItem[];
}

export interface PlaceTreeItem extends TreeItem, PlannedTimes {
  /** The id of the trip; absent for a free place. */
  ParentId?: number;
  RouteId?: number;
  RouteLinkParameter?: number;
  /** In units of 0.0001 degree, like the longitude. 0 stands for unknown. */
  Latitude?: number;
  Longitude?: number;
  MaxDuration?: number;
  PlanningConfig?: Settings;
  StatusQp?: number;
  PlannedActionId?: number;
  Jobs: readonly JobTreeItem[];
  Products: readonly ProductTreeItem[];
}

export interface TripTreeItem extends TreeItem, PlannedTimes {
  StartActionId?: number;
  EndActionId?: number;
  PlanningConfig?: Settings;
  Places: readonly PlaceTreeItem[];
}

export type PlanningTreeItem = TripTreeItem | PlaceTreeItem | JobTreeItem | ProductTreeItem;

/** The planning as the screens show it. */
export interface PlanningTree {
  trips?: readonly TripTreeItem[];
  /** The free places, which belong to no trip. */
  places?: readonly PlaceTreeItem[];
}
