import type {
  LegEvent,
  ScheduleAction,
  ScheduleLeg,
  ScheduleLegPage,
  ScheduleMission,
} from '../data/scheduleRecords';

export const action = (id: string, fields?: Partial<ScheduleAction>): ScheduleAction => ({
  id,
  instanceId: `${id}-i`,
  activityName: `Work ${id}`,
  status: 'created',
  ...fields,
});

export const mission = (
  id: string,
  actions?: ScheduleAction[],
  fields?: Partial<ScheduleMission>,
): ScheduleMission => ({
  id,
  name: `Stop ${id}`,
  status: 'created',
  actions,
  ...fields,
});

/** By default, each leg belongs to a trip of its own. */
export const leg = (id: string, fields?: Partial<ScheduleLeg>): ScheduleLeg => ({
  id,
  tripId: `trip-${id}`,
  name: `Leg ${id}`,
  status: 'created',
  canExecute: true,
  ...fields,
});

export const pageOf = (items: ScheduleLeg[], currentPage = 1): ScheduleLegPage => ({
  items,
  metadata: {
    pagination: { currentPage, limit: 7, offset: 0, pageCount: currentPage, totalCount: items.length },
    sortedBy: [],
  },
});

export const legEvent = (
  event: string,
  legId: string,
  notification?: boolean,
  changes?: string[],
): LegEvent => ({
  notification,
  detail: { detailHeader: { driverId: 'ben' }, detail: { event, tripId: `trip-${legId}`, legId, changes } },
});
